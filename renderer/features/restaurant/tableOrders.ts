import { use, useCallback, useEffect, useEffectEvent } from 'react'
import toast from 'react-hot-toast'
import { createStore, type StoreApi, useStore } from 'zustand'
import { isUnsent } from '@/features/payments/order'
import type { MenuItem } from '@/services/api/menu'
import type { PosOrder } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { keptForSession } from '@/services/keptForSession'
import { forgetTriesWhen, isUnderWay, type Tried } from '@/ui/tries'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { notifyNewPrices } from './newPrices'
import { atMenuPrices, type RestoCartLine } from './restoCart'

type Lines = readonly RestoCartLine[]

interface UnsentOrder extends Tried {
  lines: Lines
  tableName?: string
  /** Ids of the table's open checks when a waiter last worked on the order, even before a restart of the program. */
  beside?: readonly string[]
}

/** Orders that the waiter has changed since opening the table. They are kept even if the table's bill gets paid. */
const editedOrders = new WeakSet<StoreApi<UnsentOrder>>()

export const createOrder = () =>
  forgetTriesWhen(
    ({ lines }) => lines.length === 0,
    createStore<UnsentOrder>(() => ({ lines: [] })),
  )

/** Unsent orders, by table id. */
const orderOfTable = keptForSession(
  createOrder,
  order => {
    const { lines, tableName } = order.getState()
    return lines.length > 0 && { title: 'Masa Sipariş', detail: tableName, page: '/resto-orders', isOfBranch: true }
  },
  { as: 'table-order', storeOf: order => order },
)

/** The lines of an order, which follow the menu's prices, and a function to change them. */
export function useOrderLines(order: StoreApi<UnsentOrder>, menuItems: readonly MenuItem[]) {
  useEffect(() => {
    const { lines } = order.getState()
    const repriced = atMenuPrices(lines, menuItems)
    const changed = repriced.filter(line => !lines.includes(line))
    if (changed.length === 0) return
    order.setState({ lines: repriced })
    notifyNewPrices(changed)
  }, [order, menuItems])
  const changeLines = useCallback(
    (change: (lines: Lines) => Lines) => {
      editedOrders.add(order)
      order.setState(({ lines }) => ({ lines: change(lines) }))
    },
    [order],
  )
  return { lines: useStore(order).lines, changeLines }
}

interface Floor {
  tables?: readonly RestoTable[]
  /** Undefined until the checks are known. */
  checksOfTable?: ReadonlyMap<string, readonly PosOrder[]>
}

const CHECK_AGAIN_MS = 1000

/**
 * Returns the unsent order of the open table. It is kept when the waiter leaves the screen, but cleared once the bill
 * beside it was paid: the order was for guests who have gone. When a colleague has moved the guests to another table,
 * their order moves too, and `openTable` opens that table if the waiter was working on the order.
 */
export function useTableOrder(
  table: RestoTable,
  { tables = [], checksOfTable }: Floor,
  openTable: (to: RestoTable) => void,
) {
  const tableId = table.id
  const order = orderOfTable(tableId)
  const place = use(UnsavedChanges)
  // Checks from the offline queue are left out: their id changes as soon as the server has them.
  const openCheckIds = (id: string) =>
    (checksOfTable?.get(id) ?? []).map(check => check.id).filter(checkId => !isUnsent(checkId))
  /** The table to which the guests of `fromId` were moved. Undefined if they weren't, or have no unsent order. */
  const newTableOf = (fromId: string) => {
    const { lines, beside = [] } = orderOfTable(fromId).getState()
    const areAt = (id: string) => openCheckIds(id).some(checkId => beside.includes(checkId))
    return lines.length > 0 && !areAt(fromId) ? tables.find(({ id }) => areAt(id)) : undefined
  }
  const noteChecks = useEffectEvent(() => {
    order.setState({ tableName: table.name })
    if (!checksOfTable || newTableOf(tableId)) return
    order.setState(({ lines }) => ({ beside: lines.length > 0 ? openCheckIds(tableId) : undefined }))
  })
  const follow = (fromId: string, to: RestoTable) => {
    toast(`Misafirler “${to.name}” masasına taşındı; gönderilmemiş ürünler de orada.`)
    moveOrder(fromId, to, openCheckIds(to.id))
  }
  /** Returns true to check again soon: unsaved input or a running request keeps the waiter at this table. */
  const followChecks = useEffectEvent(() => {
    for (const { id } of tables) if (newTableOf(id)?.id === tableId && !isUnderWay(orderOfTable(id))) follow(id, table)
    const isEdited = editedOrders.has(order)
    const to = newTableOf(tableId)
    if (isUnderWay(order) || (to && isEdited && (place.hasUnsaved() || place.isSaving()))) return true
    if (to) {
      follow(tableId, to)
      if (!isEdited) return
      editedOrders.add(orderOfTable(to.id))
      return openTable(to)
    }
    if (isEdited) return noteChecks()
    const { lines, beside = [] } = order.getState()
    const open = openCheckIds(tableId)
    if (beside.length === 0 || beside.some(id => open.includes(id))) return
    order.setState({ lines: [], beside: undefined })
    if (lines.length > 0) toast('Önceki hesap kapandı; gönderilmemiş ürünler sepetten çıkarıldı.')
  })
  useEffect(() => {
    const end = order.subscribe(({ lines }, before) => {
      if (lines !== before.lines && editedOrders.has(order)) noteChecks()
    })
    return () => {
      end()
      editedOrders.delete(order)
      noteChecks()
    }
  }, [order])
  useEffect(() => {
    if (!checksOfTable) return
    let timer: ReturnType<typeof setTimeout>
    const check = () => {
      if (followChecks()) timer = setTimeout(check, CHECK_AGAIN_MS)
    }
    check()
    return () => clearTimeout(timer)
  }, [checksOfTable])
  return order
}

/** Moves the guests' unsent order to their new table. `beside`: ids of that table's open checks, if known. */
export function moveOrder(fromTableId: string, to: RestoTable, beside?: readonly string[]) {
  const from = orderOfTable(fromTableId)
  const { lines, tries = [] } = from.getState()
  from.setState({ lines: [] })
  if (lines.length === 0) return
  orderOfTable(to.id).setState(order => ({
    tableName: to.name,
    lines: [...order.lines, ...lines],
    tries: [...(order.tries ?? []), ...tries],
    beside,
  }))
}
