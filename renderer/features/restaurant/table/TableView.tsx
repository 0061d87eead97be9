import { useCallback, useEffect, useRef } from 'react'
import type { RestoTable } from '@/services/api/restoTables'
import { ErrorState } from '@/ui/ErrorState'
import { focusQuietly } from '@/ui/focusQuietly'
import type { useTableBoardData } from '../board/useTableBoardData'
import { MenuPicker } from '../MenuPicker'
import { useParticipants, usePrintsKitchenTicket } from '../orderSettings'
import { restoCartItemCount, withoutParticipant, withoutSentLines } from '../restoCart'
import { useTableOrder } from '../tableOrders'
import { useRestoCart } from '../useRestoCart'
import { GuestOrders } from './GuestOrders'
import { KitchenTicketIssues } from './KitchenTicketIssues'
import { NewOrder, SendOrder } from './NewOrder'
import { OpenChecks } from './OpenChecks'
import { Participants } from './Participants'
import { possibleActions } from './possibleActions'
import { TableActions } from './TableActions'
import { TableHeader } from './TableHeader'

const MENU_TEXTS = {
  search: 'Urun ara... (isim, barkod, kod)',
  allCategories: 'Tumu',
  products: 'Urunler',
  notFound: 'Urun bulunamadi',
  empty: "Menu ogesi veya urun eklemek icin arama yapin. Menu Ayarlari'ndan menu ogeleri ekleyebilirsiniz",
}

const PARTICIPANTS_POLL_MS = 15_000

interface TableViewProps {
  table: RestoTable
  board: ReturnType<typeof useTableBoardData>
  /** Category of the menu; null for all. Kept from table to table: one waiter may only serve the drinks. */
  categoryId: string | null
  onCategoryChange: (categoryId: string | null) => void
  /** Called with the guests' new table if a colleague moves them while the waiter works on their order. */
  onOpenTable: (table: RestoTable) => void
  onLeave: () => void
}

/** One table: the menu beside everything that its guests have ordered. */
export function TableView({ table, board, categoryId, onCategoryChange, onOpenTable, onLeave }: TableViewProps) {
  const cart = useRestoCart(useTableOrder(table, board, onOpenTable))
  const printsTicket = usePrintsKitchenTicket()
  const participants = useParticipants(table.id, PARTICIPANTS_POLL_MS)
  const menu = useRef<HTMLDivElement>(null)
  // The waiter can type the guest's order without tapping the search first.
  const focusSearch = useCallback(() => focusQuietly(menu.current?.querySelector('input')), [])
  useEffect(focusSearch, [focusSearch])

  /** Whether the ingredients of a dish are being chosen. A late answer needs the state of now. */
  const isChoosing = useRef(false)
  useEffect(() => {
    isChoosing.current = cart.dialogs !== undefined
  })
  /** For late answers: the waiter may have begun the next guests' order. */
  const leaveWhenEmpty = () => {
    if (cart.order.getState().lines.length === 0 && !isChoosing.current) onLeave()
  }
  const checks = board.checksOfTable?.get(table.id) ?? []
  const guestOrders = board.pendingQrOrders.get(table.id)
  const can = possibleActions({
    status: table.status,
    checkCount: board.checksOfTable && checks.length,
    cartLineCount: cart.lines.length,
  })
  return (
    <div className="flex flex-col cw-xs:h-full">
      <TableHeader
        table={table}
        canActivate={can.activate}
        guestsOrder={board.guestsOrder}
        onActivate={focusSearch}
        onLeave={onLeave}
      />
      <div className="grid min-h-80 flex-1 grid-cols-1 gap-4 cw-xs:grid-cols-[1fr_18rem] cw-sm:grid-cols-[1fr_22rem] cw-lg:grid-cols-[1fr_28rem]">
        <div ref={menu} className="min-h-0 overflow-y-auto p-0.5">
          <MenuPicker
            menu={cart.menu}
            onPickMenuItem={cart.pickMenuItem}
            onPickProduct={cart.pickProduct}
            categoryId={categoryId}
            onCategoryChange={onCategoryChange}
            texts={MENU_TEXTS}
          />
        </div>
        <div className="flex min-h-0 flex-col gap-2">
          <div className="min-h-0 flex-1 space-y-3 overflow-y-auto">
            {participants && (
              <Participants
                tableId={table.id}
                participants={participants}
                onRemoved={id => cart.changeLines(lines => withoutParticipant(lines, id))}
              />
            )}
            <KitchenTicketIssues issues={board.printIssues.get(table.id) ?? []} />
            {guestOrders && <GuestOrders table={table} orders={guestOrders} printsTicket={printsTicket} />}
            {board.isCheckLoadFailed && (
              <ErrorState variant="inline" message="Açık adisyonlar alınamadı" onRetry={board.reload} />
            )}
            {checks.length > 0 && <OpenChecks checks={checks} participants={participants} />}
            <NewOrder checks={checks} cart={cart} participants={participants} />
          </div>
          <SendOrder table={table} checks={checks} cart={cart} onSend={focusSearch} />
          <TableActions
            table={table}
            checks={checks}
            participants={participants}
            unsentCount={restoCartItemCount(cart.lines)}
            board={board}
            can={can}
            onLeave={leaveWhenEmpty}
            onPaid={() => {
              // `cart.lines` are those at the time of the payment. The waiter may have begun the next guests' order
              // while the open checks were fetched.
              cart.changeLines(now => withoutSentLines(now, cart.lines))
              leaveWhenEmpty()
            }}
          />
        </div>
      </div>
      {cart.dialogs}
    </div>
  )
}
