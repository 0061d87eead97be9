/*
 * Collects dishes and products in a basket for a room and sends them to the kitchen as one order.
 * The search offers candidates, a chosen one goes into the basket, and the basket is passed as a
 * snapshot to the write, which takes the sent lines out again when it is done. The basket is a
 * store for each stay outside the component, so it survives a change of page, and the check-out
 * can warn of it. Search text is local and is lost with the page.
 */
import { useQuery } from '@tanstack/react-query'
import { ChefHat, Plus, Trash2 } from 'lucide-react'
import { useEffect, useMemo, useState } from 'react'
import { useStore } from 'zustand'
import { plusVat } from '@/features/products/plusVat'
import { printKitchenTicketForSend } from '@/features/restaurant/kitchenTicket'
import {
  addToRestoCart,
  type RestoCartCandidate,
  type RestoCartLine,
  removeCartLine,
  restoCartItemCount,
  restoCartTotal,
  withoutSentLines,
} from '@/features/restaurant/restoCart'
import { useRestoMenu } from '@/features/restaurant/useRestoMenu'
import type { HotelReservation } from '@/services/api/hotel'
import { posApi } from '@/services/api/pos'
import { posProductsQuery } from '@/services/api/posCatalogue'
import { Button, IconButton } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { Panel } from '@/ui/Panel'
import { QuantityInput } from '@/ui/QuantityInput'
import { useSentRows } from '@/ui/SentFields'
import { Spinner } from '@/ui/Spinner'
import { TextInput } from '@/ui/TextInput'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { useWrite } from '@/ui/useWrite'
import { lineAmounts } from '@/utils/lineAmounts'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { orderable, toRoomOrder } from './order'
import { statusIfKnown } from './stayFacts'
import { type Basket, basketOf, useHasUnsent } from './unsent'

/** Orders to the room: the kitchen makes them, and the guest pays for them at check-out. */
export function RoomService({ stay }: { stay: HotelReservation }) {
  const basket = basketOf(stay.id)
  const { lines } = useStore(basket)
  // Edits are functions of the lines in the store at that moment, not of the lines last rendered.
  // So an edit made while an order is being sent and the removal of the sent lines don't overwrite
  // each other. `setState` merges, so `room` stays as it is.
  const change = (next: (lines: Basket) => Basket) => basket.setState(state => ({ lines: next(state.lines) }))
  const [search, setSearch] = useState('')
  const room = `Oda ${stay.roomName ?? '-'}`
  const hasUnsent = useHasUnsent(stay.id)
  // The room's name is stored beside the lines because the list of unfinished work is built
  // without the reservation at hand. It is also set when only a charge was typed, as the charge
  // form's entry takes its room from this store.
  useEffect(() => {
    if (hasUnsent) basket.setState({ room })
  }, [hasUnsent, basket, room])
  // The status is compared only if it is known, because an order may also be accepted offline.
  // `stock` is among the changes here, unlike for a manual charge.
  const send = useWrite({
    send: (ordered: Basket, { idempotencyKey }) =>
      posApi.sendToKitchen(toRoomOrder(stay.id, ordered), idempotencyKey, { about: { place: room } }),
    about: basket,
    seen: statusIfKnown(stay.id),
    changes: ['rooms', 'floor', 'stock'],
    done: 'Sipariş mutfağa gönderildi ve folyoya işlendi',
    failed: 'Sipariş gönderilemedi',
    onDone({ queuedOffline, documentNo }, ordered) {
      // A queued order reaches the kitchen's screen only when the server is back, so its ticket is printed from here.
      if (queuedOffline) printKitchenTicketForSend({ documentNo, tableNo: room, items: ordered })
      // The basket isn't simply emptied: `ordered` is what was sent, while `current` may have
      // gained lines during the request.
      change(current => withoutSentLines(current, ordered))
    },
  })
  const rows = useSentRows<HTMLUListElement>(send.isPending)
  return (
    <Panel title="Oda Servisi / Restoran Siparişi">
      <ProductSearch
        basket={lines}
        search={search}
        onSearch={setSearch}
        onChoose={chosen => change(current => addToRestoCart(current, chosen))}
      />
      <h3 className="mt-4 mb-2 font-medium">Sepet ({lines.length})</h3>
      {lines.length === 0 ? (
        <p className="text-faint">Sepet boş. Yukarıdan ürün ekleyin.</p>
      ) : (
        <ul ref={rows} className="divide-y divide-line">
          {lines.map(line => (
            <BasketLine key={line.cartItemId} line={line} onChange={change} />
          ))}
        </ul>
      )}
      <div className="mt-3 flex flex-wrap items-center justify-between gap-3">
        {lines.length > 0 && (
          <p className="font-semibold tabular-nums">
            Toplam <span className="text-lg">{formatMoney(restoCartTotal(lines))}</span>
          </p>
        )}
        <Button
          look="secondary"
          icon={ChefHat}
          className="ml-auto"
          disabled={lines.length === 0}
          busy={send.isPending && 'Gönderiliyor...'}
          onClick={() => {
            // The search text is held in this component, not in `ProductSearch`, so that sending
            // can clear it and hide the results.
            setSearch('')
            // These lines reach both `send` and `onDone` as `ordered`, whatever happens to the
            // basket meanwhile.
            send.run(lines)
          }}
        >
          Mutfağa Gönder
        </Button>
      </div>
    </Panel>
  )
}

interface ProductSearchProps {
  /**
   * Needed only to show how much of each product found is already in the basket.
   */
  basket: Basket
  search: string
  onSearch: (text: string) => void
  onChoose: (chosen: RestoCartCandidate) => void
}

function ProductSearch({ basket, search, onSearch, onChoose }: ProductSearchProps) {
  // The request follows the delayed text, but `isSearching` follows the field itself. When the
  // field is cleared, the results vanish at once instead of after the delay.
  const term = useDebouncedValue(search).trim()
  const isSearching = search.trim() !== ''
  // The menu isn't asked for until something is typed. It is needed to tell which of the stock
  // cards found are dishes.
  const { dishesOfCards, reloadMenu } = useRestoMenu({ enabled: isSearching, hasIngredients: false })
  const { data, isFetching, isError, refetch } = useQuery({ ...posProductsQuery(term), enabled: term !== '' })
  const found = useMemo(
    () => (isSearching && data ? orderable(data, dishesOfCards) : []),
    [isSearching, data, dishesOfCards],
  )
  // Waiting has three causes: a request is running, the delayed text lags behind the field, or the
  // menu has neither arrived nor failed. Right after "su" is typed, `term` is still empty and no
  // request runs; without the second check, "Ürün bulunamadı" would flash up before the search
  // began.
  const isWaiting = isSearching && (isFetching || term !== search.trim() || !(dishesOfCards || reloadMenu))
  // A single message covers both sources. If the menu and the products have failed, the first
  // retry reloads the menu, and the next one repeats the product search.
  return (
    <>
      <div className="relative">
        <TextInput
          type="search"
          aria-label="Ürün ara"
          placeholder="Ürün ara..."
          value={search}
          onChange={event => onSearch(event.target.value)}
        />
        {isWaiting && (
          <span className="absolute inset-y-0 right-9 flex items-center">
            <Spinner size="sm" />
          </span>
        )}
      </div>
      {isSearching && (isError || reloadMenu) && (
        <div className="mt-2">
          <ErrorState variant="inline" message="Ürün araması başarısız" onRetry={reloadMenu ?? refetch} />
        </div>
      )}
      {isSearching && !isWaiting && !isError && !reloadMenu && found.length === 0 && (
        <p className="mt-2 text-faint">Ürün bulunamadı</p>
      )}
      {found.length > 0 && (
        <ul aria-label="Bulunan ürünler" className="mt-2 max-h-64 overflow-y-auto rounded-md border border-line">
          {found.map(product => (
            <li key={product.id} className="border-line border-b last:border-b-0">
              <button
                type="button"
                className="flex min-h-10 w-full items-center gap-3 px-3 py-2 text-left hover:bg-sunken"
                onClick={() => onChoose(product)}
              >
                <Plus size={16} aria-hidden className="shrink-0 text-faint" />
                <span className="min-w-0 flex-1 wrap-anywhere">{product.name}</span>
                <InBasket lines={basket.filter(({ mergeKey }) => mergeKey === product.id)} />
                <span className="money">
                  {formatMoney(product.salePrice)}
                  {plusVat(product.salePrice, product.vatRate)}
                </span>
              </button>
            </li>
          ))}
        </ul>
      )}
    </>
  )
}

/** Shown on each product found, because the search results hide the basket itself. */
const InBasket = ({ lines }: { lines: Basket }) =>
  lines.length > 0 && (
    <span className="shrink-0 font-medium text-accent-ink text-sm tabular-nums">
      Sepette {formatNumber(restoCartItemCount(lines), [0, 3])}
    </span>
  )

interface BasketLineProps {
  line: RestoCartLine
  /**
   * Takes a function instead of finished lines, so that a row never writes back an outdated copy
   * of the basket.
   */
  onChange: (next: (lines: Basket) => Basket) => void
}

/**
 * A line is found by its `cartItemId`, not by its product, so a change to one line leaves the
 * others untouched.
 */
const BasketLine = ({ line, onChange }: BasketLineProps) => (
  <li className="flex items-center gap-2 py-2">
    <span className="min-w-0 flex-1 wrap-anywhere">{line.name}</span>
    <QuantityInput
      label={`${line.name}: adet`}
      value={line.quantity}
      onValueChange={quantity =>
        onChange(lines => lines.map(other => (other.cartItemId === line.cartItemId ? { ...other, quantity } : other)))
      }
    />
    <span className="money min-w-24">{formatMoney(lineAmounts(line).total)}</span>
    <IconButton
      icon={Trash2}
      label="Kaldır"
      onClick={() => onChange(lines => removeCartLine<RestoCartLine>(lines, line.cartItemId))}
    />
  </li>
)
