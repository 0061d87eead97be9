/*
 * Shows the order that is being put together for a table and sends it to the kitchen. NewOrder
 * lists the cart's lines for editing, while SendOrder adds them to the total of the open checks
 * and starts the send. Both work on the same cart, so a change made in the list also counts in the
 * total and in what is sent. Once a send reports its lines, they are taken out of that cart. If
 * the table already has checks, the texts speak of an additional order.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Send } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { useStore } from 'zustand'
import { checksItemCount, checksTotal, formatQuantity } from '@/features/payments/order'
import type { PosOrder } from '@/services/api/pos'
import { productGroupsQuery } from '@/services/api/productGroups'
import { type RestoTable, type TableParticipant, tableParticipantsQuery } from '@/services/api/restoTables'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { useSentRows } from '@/ui/SentFields'
import { ToneBadge } from '@/ui/ToneBadge'
import { isUnderWay, keysUnderWay } from '@/ui/tries'
import { formatTlPrice, sumMoney } from '@/utils/money'
import { useNamesGuests } from '../orderSettings'
import { RestoCartLineRow } from '../RestoCartLineRow'
import { restoCartItemCount, restoCartTotal, withGuestsAtTable, withoutSentLines } from '../restoCart'
import { useKitchenSend } from '../useKitchenSend'
import type { useRestoCart } from '../useRestoCart'
import { participantTotals } from './participantTotals'

interface OrderProps {
  checks: readonly PosOrder[]
  /**
   * The hook's whole result is passed on, because the list needs the order and its lines, and
   * useKitchenSend takes the cart itself.
   */
  cart: ReturnType<typeof useRestoCart>
  /** Undefined where the table has one bill for all. */
  participants?: readonly TableParticipant[]
}

/** The order that the waiter puts together, before it is sent to the kitchen. */
export function NewOrder({ checks, cart: { order, lines, changeLines }, participants }: OrderProps) {
  const isAddition = checks.length > 0
  const itemCount = restoCartItemCount(lines)
  // isUnderWay is asked again whenever the store of running tries changes, so the list learns when
  // a send of this order starts or ends. The ref that comes back must stay on the list element, as
  // the effect below finds the last row through it.
  const list = useSentRows<HTMLUListElement>(useStore(keysUnderWay, () => isUnderWay(order)))
  const totalLine = useRef<HTMLDivElement>(null)
  // Depends on the number of lines, not on their content: going from 2 to 3 lines scrolls, a
  // change inside a line does not. The last child is taken as the newest dish, so this relies on
  // new lines being added at the end.
  useEffect(() => {
    if (lines.length === 0) return
    // 'nearest' leaves the page where it is if the element is already in view. The order of the
    // two calls matters, since the later one wins where both don't fit.
    totalLine.current?.scrollIntoView({ block: 'nearest' })
    // A low screen hasn't room for both: the name of the dish that was just added counts more than the total.
    list.current?.lastElementChild?.firstElementChild?.scrollIntoView({ block: 'nearest' })
  }, [list, lines.length])
  return (
    <Panel
      title={isAddition ? 'Ek Siparis' : 'Yeni Siparis'}
      actions={itemCount > 0 && <ToneBadge tone="purple">{itemCount} urun</ToneBadge>}
    >
      <ul ref={list}>
        {lines.length === 0 && (
          <li className="py-4 text-center text-faint">
            {isAddition ? 'Ek siparis icin urun ekleyin' : 'Siparis olusturmak icin urun ekleyin'}
          </li>
        )}
        {lines.map(line => (
          <RestoCartLineRow key={line.cartItemId} line={line} onChange={changeLines} participants={participants} />
        ))}
      </ul>
      <div ref={totalLine}>
        {lines.length > 0 && <Amount label="Yeni Siparis Toplami" lira={restoCartTotal(lines)} />}
      </div>
      {participants && <ParticipantTotals totals={participantTotals(participants, checks, lines)} />}
    </Panel>
  )
}

interface SendOrderProps extends Omit<OrderProps, 'participants'> {
  table: RestoTable
  /** Called at the press: focuses the search, so that the next typed words reach it. */
  onSend: () => void
}

/** The table's total with the new order, and the button that sends it to the kitchen. */
export function SendOrder({ table, checks, cart, onSend }: SendOrderProps) {
  const queryClient = useQueryClient()
  const { lines } = cart
  const { data: productGroups } = useQuery(productGroupsQuery())
  const send = useKitchenSend({
    table,
    cart,
    isCustomerMode: useNamesGuests(),
    productGroups,
    done: 'Siparis mutfaga gonderildi!',
    failed: 'Siparis gonderilemedi',
    // The updater gets the cart's lines as they are when the send reports back, not those of the
    // press. This way, a dish added in the meantime is not overwritten by an older list.
    onSent: sent => cart.changeLines(now => withoutSentLines(now, sent)),
  })
  // The total covers old and new together: checks of 120 TL and a cart of 45 TL show 165 TL. It
  // appears as soon as there is a check or a line, whereas the button needs at least one line in
  // the cart.
  return (
    <>
      {lines.length + checks.length > 0 && (
        <div className="rounded-md bg-gray-soft px-4 py-3 text-gray-ink">
          <Amount
            label={`Genel Toplam (${formatQuantity(checksItemCount(checks) + restoCartItemCount(lines))} urun)`}
            lira={sumMoney([checksTotal(checks), restoCartTotal(lines)])}
          />
        </div>
      )}
      <Button
        size="lg"
        icon={Send}
        disabled={lines.length === 0}
        busy={send.isPending && 'Gonderiliyor...'}
        onClick={() => {
          // Read from the cache at the press, so the newest known guests count without a
          // subscription. If they were not loaded, this is undefined and the lines go out
          // unchanged. An empty guest list still passes through withGuestsAtTable.
          const guests = queryClient.getQueryData(tableParticipantsQuery(table.id).queryKey)
          send.run(guests ? withGuestsAtTable(lines, guests) : lines)
          // Follows at once, without waiting for the answer, so it also runs for a send that fails
          // later.
          onSend()
        }}
      >
        {checks.length > 0 ? 'Ek Siparisi Mutfaga Gonder' : 'Mutfaga Gonder'}
      </Button>
    </>
  )
}

const Amount = ({ label, lira }: { label: string; lira: number }) => (
  <p className="flex justify-between gap-2 font-semibold">
    {label} <span className="whitespace-nowrap tabular-nums">{formatTlPrice(lira)}</span>
  </p>
)

/**
 * With no totals the result is false, which React renders as nothing. The entry whose id is null
 * belongs to no single guest and is set apart in muted italics.
 */
const ParticipantTotals = ({ totals }: { totals: ReturnType<typeof participantTotals> }) =>
  totals.length > 0 && (
    <section aria-label="Müşteri Bazlı Özet" className="mt-3 rounded-md bg-sunken p-3">
      <h3 className="mb-1 font-medium text-sm">Müşteri Bazlı Özet</h3>
      <ul>
        {totals.map(({ id, name, itemCount, total }) => (
          <li key={id} className={`flex justify-between gap-2 ${id === null ? 'text-muted italic' : ''}`}>
            <span>
              {name} ({formatQuantity(itemCount)})
            </span>
            <span className="tabular-nums">{formatTlPrice(total)}</span>
          </li>
        ))}
      </ul>
    </section>
  )
