import { askHost } from '@/services/desktopAttention'
import { asPress } from '@/utils/presses'
import { clampOrderAlertText } from '../queue/details'
import { showAndFocusWindow } from './attention'

// Notifications outside the window: on Windows the host's own toasts, which stay until the user reacts, elsewhere the
// browser's notifications.

interface DesktopNotice {
  /** A later notice with the same key takes the place of this one. */
  key: string
  title: string
  body: string
  /** Stays until the user reacts to it. */
  isPersistent: boolean
  onClick: () => void
}

/** The host has the same limit. */
const MOST_OPEN = 20

/** The open notices by key, the oldest first. Without `web`, the notice is a toast of the host. */
const open = new Map<string, { notice: DesktopNotice; web?: Notification }>()

let isListening = false

function listenToHost() {
  if (isListening) return
  isListening = true
  window.desktopBridge?.onOrderToastEvent?.(({ key, action }) => {
    const toast = open.get(key)
    if (!toast || toast.web) return
    open.delete(key)
    if (action === 'open') asPress(toast.notice.onClick)
    if (action === 'failed') showWebNotification(toast.notice)
  })
}

function remember(notice: DesktopNotice, web?: Notification) {
  closeOrderNotification(notice.key)
  const entry = { notice, web }
  open.set(notice.key, entry)
  for (const oldest of open.keys()) {
    if (open.size <= MOST_OPEN) break
    closeOrderNotification(oldest)
  }
  return entry
}

export async function showOrderNotification(wanted: DesktopNotice) {
  const notice = { ...wanted, title: clampOrderAlertText(wanted.title), body: clampOrderAlertText(wanted.body) }
  if (!notice.isPersistent || !window.desktopBridge?.showOrderToast) return showWebNotification(notice)
  listenToHost()
  const entry = remember(notice)
  const { key, title, body } = notice
  const isShown = await askHost(host => host.showOrderToast?.({ key, title, body }))
  // The notice may have been closed or replaced meanwhile.
  if (!isShown && open.get(key) === entry) {
    open.delete(key)
    showWebNotification(notice)
  }
}

function showWebNotification(notice: DesktopNotice) {
  if (!('Notification' in window) || Notification.permission !== 'granted') return
  const { title, body, isPersistent, onClick } = notice
  const web = new Notification(title, { body, silent: false, requireInteraction: isPersistent })
  const entry = remember(notice, web)
  const forget = () => {
    if (open.get(notice.key) === entry) open.delete(notice.key)
  }
  web.onclose = forget
  web.onerror = forget
  web.onclick = () => {
    void showAndFocusWindow()
    forget()
    web.close()
    onClick()
  }
}

export function closeOrderNotification(key: string) {
  const entry = open.get(key)
  if (!entry) return
  open.delete(key)
  if (entry.web) entry.web.close()
  else void askHost(host => host.closeOrderToast?.({ key }))
}

/** Also those that the host still shows from before a reload. */
export function closeAllOrderNotifications() {
  for (const { web } of open.values()) web?.close()
  open.clear()
  void askHost(host => host.closeOrderToast?.({ all: true }))
}

/** Requests the browser's permission once. Browsers may ignore it unless the user is pressing a key or button. */
export function askForNotifications() {
  if ('Notification' in window && Notification.permission === 'default')
    Notification.requestPermission().catch(() => {})
}
