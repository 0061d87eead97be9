import type { CourierOrder } from '@/services/api/courierOrders'
import type { CourierOrderStatus } from '@/services/enums/courier'
import { isKitchenSendInFlight, wasSentFromHere } from '@/services/offline/kitchenSends'
import { isPageAt } from '@/services/pageAddress'
import { useAuthStore } from '@/services/session'
import { hearsTables } from '../queue/alertPages'
import type { Announcement, RingingKind } from '../queue/orderQueue'
import { type AlertToast, announceAlert, closeOrderAlerts } from '../queue/useOrderAlertQueue'
import { settleAlarm, startAlertAlarm } from '../sound/alarm'
import { KITCHEN_ROUTE } from './announcements'
import { AlertMemory } from './seen'

const normalized = (id: string | null | undefined) => id?.trim().toLowerCase() ?? ''

/** The employee who sent the order needs no alarm for it. The hub may announce it before the request is answered. */
function isOwnOrder({ id, createdByUserId }: Announcement) {
  if (wasSentFromHere(id)) return true
  const creator = normalized(createdByUserId)
  return creator !== '' && isKitchenSendInFlight() && creator === normalized(useAuthStore.getState().user?.id)
}

/** Alerts that ring only for users for whom `hearsTables` is true. */
const FROM_TABLES: readonly RingingKind[] = ['call', 'order', 'qr']

interface AlertDeskOptions {
  open: (toast: AlertToast) => void
  /** Whether packages are announced to the user when they arrive. */
  announcesArrivals: () => boolean
}

/** Announces each order and call once, whether the hub or a polled list brings it first. */
export function createAlertDesk({ open, announcesArrivals }: AlertDeskOptions) {
  const memories: Record<RingingKind, AlertMemory> = {
    call: new AlertMemory(),
    order: new AlertMemory(),
    qr: new AlertMemory(),
    online: new AlertMemory(),
    courier: new AlertMemory(true),
  }

  /** The status that each open package order had when it was first seen, by the order's id. */
  let firstStatuses: ReadonlyMap<string, CourierOrderStatus> = new Map()

  /** Packages were announced on arrival. They ring again at the kitchen's screen: a cook may use the owner account. */
  const isKnownPackage = ({ isPackage }: Announcement) => isPackage && announcesArrivals() && !isPageAt(KITCHEN_ROUTE)

  function announce(kind: RingingKind, alerts: readonly Announcement[]) {
    const news = alerts.filter(alert => !isOwnOrder(alert) && !isKnownPackage(alert))
    if (news.length === 0 || (FROM_TABLES.includes(kind) && !hearsTables())) return
    startAlertAlarm(
      kind,
      news.flatMap(({ id }) => id || []),
    )
    for (const alert of news) announceAlert(alert, open)
  }

  return {
    takeEvent(alert: Announcement) {
      if (memories[alert.kind].markAnnounced(alert.id)) announce(alert.kind, [alert])
    },
    /** Takes a list as it is now. Entries that left it were handled, here or elsewhere. Returns whether any are new. */
    takeList(kind: RingingKind, alerts: readonly Announcement[]) {
      const { news, gone, isOpen } = memories[kind].takeList(alerts.map(({ id }) => id))
      // The courier list leaves out the orders that this computer has handled.
      if (kind !== 'courier') settleAlarm(kind, isOpen)
      closeOrderAlerts(kind, gone)
      announce(
        kind,
        alerts.filter(({ id }) => news.has(id)),
      )
      return news.size > 0
    },
    /** Takes the open package orders. Their alert feed doesn't tell when an employee has started on one. */
    takePackages(orders: readonly CourierOrder[]) {
      const open = new Map(orders.map(order => [order.id, order]))
      const isDealtWith = ([id, firstStatus]: [string, CourierOrderStatus]) => {
        const order = open.get(id)
        // The status also changes when a courier is found automatically, before the kitchen has the order.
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
