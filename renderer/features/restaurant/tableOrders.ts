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
  forgetTriesWhen(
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

interface Floor {
  tables?: readonly RestoTable[]
  /** Undefined until the checks are known. */
  checksOfTable?: ReadonlyMap<string, readonly PosOrder[]>
}

const LOOKS_AGAIN_MS = 1000

/**
 * The order of a table that is open on the screen. Whoever leaves finds it again, unless the bill beside it was paid
 * meanwhile: then it was for guests who have gone. If a colleague has moved the guests, their order follows them, and
 * `lead` takes along the waiter who has it in hand.
 */
export function useTableOrder(
  table: RestoTable,
  { tables = [], checksOfTable }: Floor,
  lead: (to: RestoTable) => void,
) {
  const tableId = table.id
  const order = orderOfTable(tableId)
  const place = use(UnsavedChanges)
  // A check that still waits in this computer gets another id when the server has it.
  const openCheckIds = (id: string) =>
    (checksOfTable?.get(id) ?? []).map(check => check.id).filter(checkId => !isUnsent(checkId))
  /** The table to which the guests were moved for whom an order is being put together. */
  const movedFrom = (fromId: string) => {
    const { lines, beside = [] } = orderOfTable(fromId).getState()
    const areAt = (id: string) => openCheckIds(id).some(checkId => beside.includes(checkId))
    return lines.length > 0 && !areAt(fromId) ? tables.find(({ id }) => areAt(id)) : undefined
  }
  const noteChecks = useEffectEvent(() => {
    order.setState({ tableName: table.name })
    if (!checksOfTable || movedFrom(tableId)) return
    order.setState(({ lines }) => ({ beside: lines.length > 0 ? openCheckIds(tableId) : undefined }))
  })
  const follow = (fromId: string, to: RestoTable) => {
    toast(`Misafirler “${to.name}” masasına taşındı; gönderilmemiş ürünler de orada.`)
    moveOrder(fromId, to, openCheckIds(to.id))
  }
  /** Answers whether to look again soon: the waiter isn't led away from typed work, nor from a request under way. */
  const followChecks = useEffectEvent(() => {
    for (const { id } of tables) if (movedFrom(id)?.id === tableId && !isUnderWay(orderOfTable(id))) follow(id, table)
    const isInHand = inHand.has(order)
    const to = movedFrom(tableId)
    if (isUnderWay(order) || (to && isInHand && (place.hasUnsaved() || place.isSaving()))) return true
    if (to) {
      follow(tableId, to)
      if (!isInHand) return
      inHand.add(orderOfTable(to.id))
      return lead(to)
    }
    if (isInHand) return noteChecks()
    const { lines, beside = [] } = order.getState()
    const open = openCheckIds(tableId)
    if (beside.length === 0 || beside.some(id => open.includes(id))) return
    order.setState({ lines: [], beside: undefined })
    if (lines.length > 0) toast('Önceki hesap kapandı; gönderilmemiş ürünler sepetten çıkarıldı.')
  })
  useEffect(() => {
    const end = order.subscribe(({ lines }, before) => {
      if (lines !== before.lines && inHand.has(order)) noteChecks()
    })
    return () => {
      end()
      inHand.delete(order)
      noteChecks()
    }
  }, [order])
  useEffect(() => {
    if (!checksOfTable) return
    let timer: ReturnType<typeof setTimeout>
    const look = () => {
      if (followChecks()) timer = setTimeout(look, LOOKS_AGAIN_MS)
    }
    look()
    return () => clearTimeout(timer)
  }, [checksOfTable])
  return order
}

/** The guests take along what they are about to order. `beside` are the open checks of their new table, if known. */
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
