import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react'
import { showLostTickets } from '@/print/lostTickets'
import { printPackageTicket } from '@/print/packagePapers'
import { loadPrinterListAllowStale } from '@/print/printerList'
import {
  acquireRealtimeConnection,
  getRealtimeState,
  onRealtimeConnect,
  subscribeRealtimeState,
  subscribeRestoAlert,
} from '@/realtime/connection'
import { isMenuChatAlert, readRestoAlert } from '@/realtime/payloads'
import { activeOrdersQuery } from '@/services/api/courierOrders'
import { pendingTableQrOrdersQuery } from '@/services/api/restoQrOrders'
import { activeWaiterCallsQuery, isUnanswered } from '@/services/api/waiterCalls'
import { onSessionReset, useAuthStore } from '@/services/session'
import { refreshAfterEvent } from '@/services/subjects'
import { canOpenPage } from '@/shell/app/access'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { announceChatMessage } from '../chat/announceChatMessage'
import { requestOpenMenuChatThread } from '../chat/panels'
import { isPackageBoardInSight } from '../courier/packageBoard'
import { useCourierAlertFeed } from '../courier/useCourierAlertFeed'
import { requestKeepAwake } from '../desktop/attention'
import { askForNotifications } from '../desktop/notifications'
import { flushPendingQrCompletions } from '../qr/completions'
import { pendingQrOrdersSorted } from '../qr/pending'
import { useGuestOrderPrinting } from '../qr/useGuestOrderPrinting'
import { AlertColumn } from '../queue/AlertColumn'
import { alertPage, hearsTables } from '../queue/alertPages'
import { OrderAlertModal } from '../queue/OrderAlertModal'
import type { Announcement } from '../queue/orderQueue'
import { type AlertToast, clearAlerts, closeOpenedAlert, useOrderAlertQueue } from '../queue/useOrderAlertQueue'
import { closeAlarm, settleAlarm, stopAlertAlarm, unlockSound } from '../sound/alarm'
import { createAlertDesk } from './alertDesk'
import {
  alertOf,
  changedSubjects,
  concernsKitchenPrint,
  courierOrderAlert,
  kitchenOrderAlert,
  kitchenPrintsOf,
  onlineOrderAlert,
  pendingQrAlert,
  waiterCallAlert,
} from './announcements'
import { kitchenAlertsQuery, onlineAlertsQuery, readKitchen, refreshAlertLists, useAlertFeed } from './feeds'
import { printsCourierTickets } from './gates'
import { useAlertSettings } from './useAlertSettings'

/** Rings and notifies for each new order and waiter call, whichever screen is open. */
export default function RestoAlertCenter() {
  const client = useQueryClient()
  const navigate = useWorkspaceNavigate()
  const { gates, settings } = useAlertSettings()
  // Renders again when the hub connects or disconnects: the lists are polled more often while it is disconnected.
  useSyncExternalStore(subscribeRealtimeState, getRealtimeState)

  const openScreen = (alert: Pick<AlertToast, 'kind' | 'route'>) => {
    const page = alertPage(alert)
    if (page && !(alert.kind === 'courier' && isPackageBoardInSight())) navigate(page)
  }
  const openAlert = (toast: AlertToast) => {
    stopAlertAlarm()
    closeOpenedAlert(toast, toast.key)
    if (toast.threadId) requestOpenMenuChatThread(toast.threadId)
    else openScreen(toast)
  }
  const openFromDesktop = useEffectEvent(openAlert)
  const announcesArrivals = useEffectEvent(() => gates.courier)
  const [desk] = useState(() =>
    createAlertDesk({ open: toast => openFromDesktop(toast), announcesArrivals: () => announcesArrivals() }),
  )

  useAlertFeed(activeWaiterCallsQuery(), gates.calls, calls =>
    desk.takeList('call', calls.filter(isUnanswered).map(waiterCallAlert)),
  )
  useAlertFeed(kitchenAlertsQuery, gates.kitchen, orders => desk.takeList('order', orders.map(kitchenOrderAlert)))
  useAlertFeed(pendingTableQrOrdersQuery(), gates.guestsOrder, orders =>
    desk.takeList('qr', pendingQrOrdersSorted(orders).map(pendingQrAlert)),
  )
  useAlertFeed(onlineAlertsQuery, gates.online, orders => desk.takeList('online', orders.map(onlineOrderAlert)))
  const courier = useCourierAlertFeed(gates.courier, orders => {
    const hasNews = desk.takeList('courier', orders.map(courierOrderAlert))
    if (hasNews) refreshAfterEvent(client, ['deliveries', 'couriers'])
  })
  const hasPackageCards = useOrderAlertQueue(({ queue }) => queue.entries.some(({ kind }) => kind === 'courier'))
  useAlertFeed(activeOrdersQuery(), gates.courier && hasPackageCards, desk.takePackages)
  const printGuestOrder = useGuestOrderPrinting(gates)

  /** An event without a table may be about a package or a sale at the counter: only the kitchen's list shows which. */
  const takeKitchenEvent = async (alert: Announcement) => {
    const orders = await readKitchen(client)
    if (!useAuthStore.getState().isAuthenticated) return
    if (!orders || !alert.id) return desk.takeEvent(alert)
    const order = orders.find(({ id }) => id === alert.id)
    if (order) desk.takeEvent(kitchenOrderAlert(order))
  }
  const takeEvent = useEffectEvent((payload: unknown) => {
    const event = readRestoAlert(payload)
    if (!event || (event.type === 'online_order' && !gates.online)) return
    if (event.type === 'courier_order' && !gates.courier) return
    refreshAfterEvent(client, changedSubjects(event))
    if (event.type === 'courier_order') courier.printFromEvent(event.payload)
    if (event.type === 'courier_order_status') {
      const isWanted = printsCourierTickets(settings)
      for (const ticket of kitchenPrintsOf(event)) void printPackageTicket(ticket, { isWanted, isFromHub: true })
    }
    printGuestOrder(event)
    if (event.type === 'table_qr_order_status' && !concernsKitchenPrint(event)) {
      settleAlarm('qr', id => id !== event.text('qrOrderId'))
    }
    if (isMenuChatAlert(payload)) announceChatMessage(event)
    const alert = alertOf(event)
    if (alert && event.type === 'resto_order' && !event.text('tableName') && gates.courier) void takeKitchenEvent(alert)
    else if (alert) desk.takeEvent(alert)
  })

  const catchUp = useEffectEvent(() => {
    refreshAlertLists(client)
    void flushPendingQrCompletions()
  })
  const resetFeeds = useEffectEvent(() => {
    desk.forgetLists()
    courier.reset()
    // At once: an answer for the former branch, still on its way, would pass for the new branch's list.
    refreshAlertLists(client)
  })

  useEffect(() => {
    requestKeepAwake(true)
    // Shows a former user's lost kitchen tickets only to users who deal with orders. Others would just close the list.
    if (hearsTables() || canOpenPage('/courier/orders')) showLostTickets()
    // Loaded early, so that the printers are known when a ticket must be printed in an outage.
    void loadPrinterListAllowStale()
    const endings = [
      subscribeRestoAlert(payload => takeEvent(payload)),
      onRealtimeConnect(() => catchUp()),
      onBranchChange(() => resetFeeds()),
      onSessionReset(clearAlerts),
      unlockOnGesture(),
      acquireRealtimeConnection(),
    ]
    return () => {
      for (const end of endings) end()
      clearAlerts()
      closeAlarm()
      requestKeepAwake(false)
    }
  }, [])

  return (
    <>
      <OrderAlertModal onOpen={openScreen} />
      <AlertColumn onOpen={openAlert} />
    </>
  )
}

const onBranchChange = (react: () => void) =>
  useAuthStore.subscribe((session, before) => {
    if (session.activeBranchId !== before.activeBranchId) react()
  })

/** Pages may play sounds and show notifications only after the user has touched them. */
function unlockOnGesture() {
  const listening = new AbortController()
  const unlock = async () => {
    askForNotifications()
    if (await unlockSound()) listening.abort()
  }
  for (const gesture of ['pointerdown', 'keydown']) {
    window.addEventListener(gesture, unlock, { capture: true, signal: listening.signal })
  }
  return () => listening.abort()
}
