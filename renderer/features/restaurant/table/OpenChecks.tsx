/*
 * Shows a table's open checks in a section that starts folded, with the number of checks and their
 * total on its button. Unfolded, it lists the lines of each check, where a line can be given to a
 * guest or removed after a confirmation. Neither write touches the shown data directly: the rows
 * show what the checks prop holds, and the writes name 'floor' as changed.
 */
import { ChevronDown, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { OrderIngredients } from '@/features/payments/OrderIngredients'
import {
  checksTotal,
  formatQuantity,
  isComboComponent,
  kitchenReminder,
  lineName,
  orderLineTotal,
} from '@/features/payments/order'
import { hasLockedLines } from '@/features/payments/waitingBills'
import { openChecksQuery, type PosOrder, type PosOrderLine, posApi } from '@/services/api/pos'
import type { TableParticipant } from '@/services/api/restoTables'
import { queuedText, useOfflineStatus } from '@/services/offline/status'
import { IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { bringIntoView } from '@/ui/intoView'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn, ifKnown } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { formatTlPrice } from '@/utils/money'
import { SHARED_NAME } from './participantTotals'

interface OpenChecksProps {
  checks: readonly PosOrder[]
  /** Undefined where the table has one bill for all. */
  participants?: readonly TableParticipant[]
}

/** The lines that the table has ordered so far. */
export function OpenChecks({ checks, participants }: OpenChecksProps) {
  // The list is mounted only while this is true, so folding the section also forgets a line that
  // was chosen for removal.
  const [isOpen, setOpen] = useState(false)
  const total = formatTlPrice(checksTotal(checks))
  return (
    <section aria-label="Mevcut Siparis" className="rounded-lg border border-line bg-surface">
      <button
        type="button"
        aria-expanded={isOpen}
        className="flex min-h-12 w-full items-center justify-between gap-2 px-4 text-left font-medium"
        onClick={() => setOpen(!isOpen)}
      >
        Mevcut Siparis · {checks.length} adisyon · {total}
        <ChevronDown size={18} aria-hidden className={`shrink-0 transition-transform ${isOpen ? 'rotate-180' : ''}`} />
      </button>
      {isOpen && (
        <div ref={bringIntoView} className="scroll-mt-12 space-y-4 border-line border-t p-4">
          <CheckList checks={checks} participants={participants} />
          <Total label="Mevcut Toplam" amount={total} />
        </div>
      )}
    </section>
  )
}

interface Assignment {
  orderId: string
  lineId: string
  /**
   * Null when the line is for the whole table. The select shows that as SHARED_NAME, and its
   * handler turns a choice without a guest into null.
   */
  participantId: string | null
}

/** A colleague may add pieces to a line while the question is open. They would be removed too. */
const quantityOf = (checks: readonly PosOrder[], lineId: string) =>
  checks.flatMap(({ lines = [] }) => lines).find(({ id }) => id === lineId)?.quantity

/**
 * Kept from the moment the bin was pressed. The check is needed beside the line, because the
 * delete call takes both ids and kitchenReminder works on the check.
 */
interface LineToDelete {
  check: PosOrder
  line: PosOrderLine
}

/**
 * The guest select appears only where the table has participants. A combo component has no bin of
 * its own, but gets an empty box of the same size, so that the amounts stay aligned. A check
 * without `lines` still shows its heading and subtotal.
 */
function CheckList({ checks, participants }: OpenChecksProps) {
  // Undefined means that no question is open. One state serves all checks, so at most one line is
  // asked about at a time.
  const [toDelete, setToDelete] = useState<LineToDelete>()
  const queued = useOfflineStatus(queuedText)
  // One write is shared by all rows. While an assignment runs, the selects of every line are
  // disabled, so a second one can't overtake it.
  const assign = useWrite({
    send: ({ orderId, lineId, participantId }: Assignment) => posApi.assignOrderLine(orderId, lineId, participantId),
    changes: ['floor'],
    failed: 'Kalem ataması yapılamadı',
  })
  // The question's `seen` looks up the line's quantity in the open checks query, not in the line
  // that was kept at the press. If a colleague raises a line from 2 to 3 pieces, it yields 3, and
  // it yields undefined once the line is gone.
  return (
    <>
      {checks.map(check => {
        // One answer for the whole check. If it is true, the queued text appears and the select
        // and bin of each line in this check are disabled, while the table's other checks stay
        // editable.
        const isWaiting = hasLockedLines(check)
        return (
          <div key={check.id}>
            <h3 className="font-medium text-muted text-sm">Adisyon: {check.documentNo}</h3>
            {isWaiting && <p className="text-amber-ink text-sm">{queued}</p>}
            <ul className="divide-y divide-line">
              {check.lines?.map(line => (
                <li key={line.id} className="flex flex-wrap items-center justify-end gap-2 py-2">
                  <LineTexts line={line} />
                  {participants && (
                    <SelectInput
                      aria-label={`${lineName(line)} kimin`}
                      className="max-w-40"
                      placeholder={SHARED_NAME}
                      options={participants.map(({ id, name }) => ({ value: id, label: name }))}
                      value={line.restoTableCustomerId ?? ''}
                      disabled={assign.isPending || isWaiting}
                      onChange={({ target }) =>
                        assign.run({ orderId: check.id, lineId: line.id, participantId: target.value || null })
                      }
                    />
                  )}
                  <span className="font-medium tabular-nums">{formatTlPrice(orderLineTotal(line))}</span>
                  {isComboComponent(line) ? (
                    <span className="size-11" />
                  ) : (
                    <IconButton
                      icon={Trash2}
                      label={`${lineName(line)}: çıkar`}
                      className="size-11"
                      disabled={isWaiting}
                      onClick={() => setToDelete({ check, line })}
                    />
                  )}
                </li>
              ))}
            </ul>
            <Total label={`Ara Toplam (${check.documentNo})`} amount={formatTlPrice(check.totalAmount)} />
          </div>
        )
      })}
      {toDelete && (
        <ConfirmWrite
          title="Ürünü Çıkar"
          message={`"${lineName(toDelete.line)}" urununu siparisten cikarmak istiyor musunuz? ${kitchenReminder(toDelete.check)}`}
          confirmText="Çıkar"
          send={() => posApi.deleteOrderLine(toDelete.check.id, toDelete.line.id)}
          seen={ifKnown(factsIn(openChecksQuery(), checks => quantityOf(checks, toDelete.line.id)))}
          changes={['floor']}
          done="Urun siparisten cikarildi"
          failed="Urun silinemedi"
          onClose={() => setToDelete(undefined)}
        />
      )}
    </>
  )
}

/**
 * A combo component is indented and muted, which shows that it is part of another line. The small
 * print gives quantity and unit price, such as 2 x 45 TL. The line's amount is not worked out
 * here: the list gets it from orderLineTotal.
 */
const LineTexts = ({ line }: { line: PosOrderLine }) => (
  <div className={`mr-auto min-w-0 wrap-anywhere ${isComboComponent(line) ? 'pl-4 text-muted' : ''}`}>
    <p>{lineName(line)}</p>
    <OrderIngredients ingredients={line.ingredients} />
    <p className="text-faint text-sm">
      {formatQuantity(line.quantity)} x {formatTlPrice(line.unitPrice)}
    </p>
  </div>
)

/**
 * Used both for a check's subtotal and for the total of all checks. The amount arrives already
 * formatted.
 */
const Total = ({ label, amount }: { label: string; amount: string }) => (
  <p className="flex justify-between gap-2 border-line border-t pt-2 font-medium">
    {label} <span className="tabular-nums">{amount}</span>
  </p>
)
