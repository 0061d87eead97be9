import type { CourierOrder } from '@/services/api/courierOrders'
import type { CourierOrderStatus } from '@/services/enums/courier'
import { isKitchenSendInFlight, wasSentFromHere } from '@/services/offline/kitchenSends'
import { isPageAt } from '@/services/pageAddress'
import { useAuthStore } from '@/services/session'
import type { Announcement, RingingKind } from '../queue/orderQueue'
import { type AlertToast, announceAlert, closeOrderAlerts } from '../queue/useOrderAlertQueue'
import { settleAlarm, startAlertAlarm } from '../sound/alarm'
import { KITCHEN_ROUTE } from './decide'
import { AlertMemory } from './seen'

const normalized = (id: string | null | undefined) => id?.trim().toLowerCase() ?? ''

/** Whoever sends an order to the kitchen needs no alarm for it. The order may arrive before the answer that names it. */
function isOwnOrder({ id, createdByUserId }: Announcement) {
  if (wasSentFromHere(id)) return true
  const creator = normalized(createdByUserId)
  return creator !== '' && isKitchenSendInFlight() && creator === normalized(useAuthStore.getState().user?.id)
}

interface AlertDeskOptions {
  open: (toast: AlertToast) => void
  /** Whether packages are announced to the user when they arrive. */
  hearsArrivals: () => boolean
}

/** Rings and tells of everything once, whether the hub or a list brings it first. */
export function createAlertDesk({ open, hearsArrivals }: AlertDeskOptions) {
  const memories: Record<RingingKind, AlertMemory> = {
    call: new AlertMemory(),
    order: new AlertMemory(),
    qr: new AlertMemory(),
    online: new AlertMemory(),
    courier: new AlertMemory(true),
  }

  /** In which state each open package order was seen first. */
  let firstStatuses: ReadonlyMap<string, CourierOrderStatus> = new Map()

  /** A cook may be signed in as the owner, so packages ring again in front of the kitchen's screen. */
  const isKnownPackage = ({ isPackage }: Announcement) => isPackage && hearsArrivals() && !isPageAt(KITCHEN_ROUTE)

  function tell(kind: RingingKind, alerts: readonly Announcement[]) {
    const news = alerts.filter(alert => !isOwnOrder(alert) && !isKnownPackage(alert))
    if (news.length === 0) return
    startAlertAlarm(
      kind,
      news.flatMap(({ id }) => id || []),
    )
    for (const alert of news) announceAlert(alert, open)
  }

  return {
    takeEvent(alert: Announcement) {
      if (memories[alert.kind].tell(alert.id)) tell(alert.kind, [alert])
    },
    /** A whole list as it is now. What left it was dealt with, here or elsewhere. Answers whether there was news. */
    takeList(kind: RingingKind, alerts: readonly Announcement[]) {
      const ids = new Set(alerts.map(({ id }) => id))
      // The courier list leaves out what this computer has handled.
      if (kind !== 'courier') settleAlarm(kind, id => ids.has(id))
      const { news, gone } = memories[kind].takeList([...ids])
      closeOrderAlerts(kind, gone)
      tell(
        kind,
        alerts.filter(({ id }) => news.has(id)),
      )
      return news.size > 0
    },
    /** The open package orders. Their feed can't tell when somebody has begun with one. */
    takePackages(orders: readonly CourierOrder[]) {
      const open = new Map(orders.map(order => [order.id, order]))
      const isDealtWith = ([id, firstStatus]: [string, CourierOrderStatus]) => {
        const order = open.get(id)
        // A courier who was found automatically changes the state too, and nobody cooks yet.
        return !order || (order.status !== firstStatus && Boolean(order.kitchenDocumentId))
      }
      const ended = [...firstStatuses].filter(isDealtWith).map(([id]) => id)
      firstStatuses = new Map(orders.map(({ id, status }) => [id, firstStatuses.get(id) ?? status]))
      closeOrderAlerts('courier', ended)
    },
    forgetLists() {
      firstStatuses = new Map()
      for (const memory of Object.values(memories)) memory.forgetList()
    },
  }
}
