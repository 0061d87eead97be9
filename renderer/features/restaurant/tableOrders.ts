import { useCallback, useEffect, useEffectEvent } from 'react'
import toast from 'react-hot-toast'
import { createStore, type StoreApi, useStore } from 'zustand'
import { isUnsent } from '@/features/payments/order'
import type { MenuItem } from '@/services/api/menu'
import type { PosOrder } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { keptForSession } from '@/services/keptForSession'
import { beginsAnewWhen, type Tried } from '@/ui/tries'
import { tellNewPrices } from './newPrices'
import { atMenuPrices, type RestoCartLine } from './restoCart'

type Lines = readonly RestoCartLine[]

interface UnsentOrder extends Tried {
  lines: Lines
  tableName?: string
  /** The open checks of its table when somebody last had it in hand, also if the program ended over it. */
  beside?: readonly string[]
}

/** Whoever works on an order keeps it, whatever becomes of the bill beside it. */
const inHand = new WeakSet<StoreApi<UnsentOrder>>()

export const createOrder = () =>
  beginsAnewWhen(
    ({ lines }) => lines.length === 0,
    createStore<UnsentOrder>(() => ({ lines: [] })),
  )

/** What was put together for a table and not sent yet, by the table's id. */
const orderOfTable = keptForSession(
  createOrder,
  order => {
    const { lines, tableName } = order.getState()
    return lines.length > 0 && { title: 'Masa Sipariş', detail: tableName, page: '/resto-orders', isOfBranch: true }
  },
  { as: 'table-order', storeOf: order => order },
)

/** The lines of an order, which follow the menu's prices, and the way to change them. */
export function useOrderLines(order: StoreApi<UnsentOrder>, menuItems: readonly MenuItem[]) {
  useEffect(() => {
    const { lines } = order.getState()
    const repriced = atMenuPrices(lines, menuItems)
    const changed = repriced.filter(line => !lines.includes(line))
    if (changed.length === 0) return
    order.setState({ lines: repriced })
    tellNewPrices(changed)
  }, [order, menuItems])
  const changeLines = useCallback(
    (change: (lines: Lines) => Lines) => {
      inHand.add(order)
      order.setState(({ lines }) => ({ lines: change(lines) }))
    },
    [order],
  )
  return { lines: useStore(order).lines, changeLines }
}

/**
 * The order of a table that is open on the screen. Whoever leaves finds it again, unless the bill beside it was paid
 * meanwhile: then it was for guests who have gone.
 */
export function useTableOrder(
  { id: tableId, name: tableName }: RestoTable,
  checksOfTable: ReadonlyMap<string, readonly PosOrder[]> | undefined,
) {
  const order = orderOfTable(tableId)
  // A check that still waits in this computer gets another id when the server has it.
  const openCheckIds = () => (checksOfTable?.get(tableId) ?? []).map(({ id }) => id).filter(id => !isUnsent(id))
  const noteChecks = useEffectEvent(() => order.setState({ tableName, beside: openCheckIds() }))
  const leave = useEffectEvent(() => {
    if (inHand.delete(order) || checksOfTable) noteChecks()
  })
  useEffect(() => {
    const end = order.subscribe(({ lines }, before) => {
      if (lines !== before.lines && inHand.has(order)) noteChecks()
    })
    return () => {
      end()
      leave()
    }
  }, [order])
  const followChecks = useEffectEvent(() => {
    if (inHand.has(order)) return noteChecks()
    const { lines, beside = [] } = order.getState()
    const open = openCheckIds()
    if (beside.length === 0 || beside.some(id => open.includes(id))) return
    order.setState({ lines: [], beside: undefined })
    if (lines.length > 0) toast('Önceki hesap kapandı; gönderilmemiş ürünler sepetten çıkarıldı.')
  })
  useEffect(() => {
    if (checksOfTable) followChecks()
  }, [checksOfTable])
  return order
}

/** The guests take along what they are about to order. */
export function moveOrder(fromTableId: string, to: RestoTable) {
  const from = orderOfTable(fromTableId)
  const { lines, tries = [] } = from.getState()
  from.setState({ lines: [] })
  if (lines.length === 0) return
  orderOfTable(to.id).setState(order => ({
    tableName: to.name,
    lines: [...order.lines, ...lines],
    tries: [...(order.tries ?? []), ...tries],
    beside: undefined,
  }))
}
