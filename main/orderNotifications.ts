/*
 * Connects the order toasts to Electron: each is a native notification built from XML, a click
 * brings the main window forward, and events reach the page through `onOrderToastEvent`.
 */
import { Notification } from 'electron'
import { attempt } from './attempt'
import { createOrderToasts, parseOrderToastRequest } from './orderToast'
import { sendToPage } from './sendToPage'
import { showMainWindow } from './window/mainWindow'

const orderToasts = createOrderToasts({
  createToast: toastXml => new Notification({ toastXml }),
  bringForward: showMainWindow,
  send: event => sendToPage('onOrderToastEvent', event),
})

/** False where the page must use its own notification. */
export function showOrderToast(argument: unknown) {
  const isShown = attempt('Sipariş bildirimi kurulamadı', () => {
    // Electron takes toast XML on Windows only, so elsewhere the request isn't even parsed.
    if (process.platform !== 'win32' || !Notification.isSupported()) return false
    const request = parseOrderToastRequest(argument)
    if (request) orderToasts.show(request)
    return request !== undefined
  })
  return isShown === true
}

export const closeOrderToast = orderToasts.closeOnRequest
