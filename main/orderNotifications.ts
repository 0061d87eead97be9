import type { OrderToastEvent } from '@bridge/operations'
import { Notification } from 'electron'
import { attempt } from './attempt'
import { getMainWindow } from './hostState'
import { showMainWindow } from './mainWindow'
import { createOrderToasts, parseOrderToastRequest } from './orderToast'

const orderToasts = createOrderToasts({
  createToast: toastXml => new Notification({ toastXml }),
  bringForward: showMainWindow,
  send: (event: OrderToastEvent) => getMainWindow()?.webContents.send('notification:order-toast', event),
})

/** False where the page must use its own notification. */
export function showOrderToast(argument: unknown) {
  const isShown = attempt('Sipariş bildirimi kurulamadı', () => {
    if (process.platform !== 'win32' || !Notification.isSupported()) return false
    const request = parseOrderToastRequest(argument)
    if (request) orderToasts.show(request)
    return request !== undefined
  })
  return isShown === true
}

export const closeOrderToast = orderToasts.closeOnRequest
