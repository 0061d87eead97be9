import { create } from 'zustand'
import { requestAttentionFlash } from '../desktop/attention'
import { closeAllOrderNotifications, closeOrderNotification, showOrderNotification } from '../desktop/notifications'
import { alarmRingMs, keepCallRingOnly, stopAlertAlarm } from '../sound/alarm'
import { isListFiltered } from './filteredLists'
import {
  type AlertKind,
  type Announcement,
  EMPTY_QUEUE,
  type OrderAlertQueue,
  orderAlertKey,
  pushOrderAlert,
  type RingingKind,
  removeOrderAlert,
} from './orderQueue'

/** A short note in the corner of the window. */
export interface AlertToast {
  /** Also the key of the alert's card and of its desktop notification. */
  key: string
  kind: AlertKind
  title: string
  body: string
  /** Address of the screen that shows the alert best, whatever the user's rights. Undefined for a chat. */
  route?: string
  /** The chat that the toast opens instead of a screen. */
  threadId?: string
}

interface ShownAlerts {
  queue: OrderAlertQueue
  /** The oldest first. */
  toasts: readonly AlertToast[]
}

const MOST_TOASTS = 5
const NOTHING: ShownAlerts = { queue: EMPTY_QUEUE, toasts: [] }

export const useOrderAlertQueue = create<ShownAlerts>(() => NOTHING)
const { getState: shown, setState: show } = useOrderAlertQueue

const timers = new Map<string, ReturnType<typeof setTimeout>>()
let lastToast = 0

function forgetTimer(key: string) {
  clearTimeout(timers.get(key))
  timers.delete(key)
}

/** Whether a toast takes the former one's place: the next waiter call of a table, or message of a chat. */
const replaces = (next: Omit<AlertToast, 'key'>, former: AlertToast) =>
  next.kind === 'call'
    ? former.kind === 'call' && former.body === next.body
    : Boolean(next.threadId) && former.threadId === next.threadId

/** Shows a toast for as long as the alarm would ring. */
export function showAlertToast(content: Omit<AlertToast, 'key'>): AlertToast {
  const { toasts } = shown()
  const former = toasts.find(toast => replaces(content, toast))
  const toast = { ...content, key: former?.key ?? `resto-alert-${++lastToast}` }
  if (former) {
    forgetTimer(former.key)
    show({ toasts: toasts.map(other => (other === former ? toast : other)) })
  } else {
    for (const { key } of toasts.slice(0, 1 - MOST_TOASTS)) forgetTimer(key)
    show({ toasts: [...toasts.slice(1 - MOST_TOASTS), toast] })
  }
  timers.set(
    toast.key,
    setTimeout(() => dismissAlertToast(toast.key), alarmRingMs()),
  )
  return toast
}

export function dismissAlertToast(key: string) {
  forgetTimer(key)
  const before = shown().toasts
  const toasts = before.filter(toast => toast.key !== key)
  if (toasts.length === before.length) return
  show({ toasts })
  if (toasts.length === 0) stopAlertAlarm()
}

/**
 * Announces a waiter call or an order by a toast, a desktop notification and the taskbar. An order also gets a card
 * that stays until an employee reacts; while it has one, it isn't announced again.
 */
export function announceAlert(alert: Announcement, open: (toast: AlertToast) => void) {
  const cardKey = orderAlertKey(alert)
  if (shown().queue.entries.some(({ key }) => key === cardKey)) return
  const { kind, title, body, route } = alert
  const isOrder = kind !== 'call'
  const toast = showAlertToast({ kind, title, body, route })
  if (isOrder) show({ queue: pushOrderAlert(shown().queue, cardKey, alert, toast.key) })
  void showOrderNotification({ key: toast.key, title, body, isPersistent: isOrder, onClick: () => open(toast) })
  requestAttentionFlash(isOrder)
}

/** Closes an alert's toast, card and notification. The alarm goes on for other orders and called waiters. */
export function closeAlert(toastKey: string) {
  dismissAlertToast(toastKey)
  closeOrderNotification(toastKey)
  const before = shown().queue
  const queue = removeOrderAlert(before, toastKey)
  if (queue === before) return
  show({ queue })
  if (queue.entries.length === 0) keepCallRingOnly()
}

/** Closes the alerts of orders that were handled. */
export function closeOrderAlerts(kind: RingingKind, ids: readonly string[]) {
  const ended = new Set(ids.map(id => orderAlertKey({ kind, id })))
  for (const { key, toastKey } of shown().queue.entries) if (ended.has(key)) closeAlert(toastKey)
}

/** The screen of such an order shows all others with the same address, whose cards would only cover it. */
const LISTED_TOGETHER: readonly AlertKind[] = ['courier', 'online', 'qr']

/** Closes an alert whose screen opens, and all others that this screen shows. */
export function closeOpenedAlert({ kind, route }: Pick<AlertToast, 'kind' | 'route'>, toastKey: string) {
  closeAlert(toastKey)
  if (!LISTED_TOGETHER.includes(kind) || isListFiltered(route)) return
  for (const entry of shown().queue.entries)
    if (entry.kind === kind && entry.route === route) closeAlert(entry.toastKey)
}

export function clearAlerts() {
  for (const key of timers.keys()) forgetTimer(key)
  show(NOTHING)
  stopAlertAlarm()
  closeAllOrderNotifications()
}
