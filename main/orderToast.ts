import { isRecord } from '@bridge/foreignData'
import type { OrderToastEvent, OrderToastRequest } from '@bridge/operations'

/**
 * Windows keeps a toast of the reminder scenario on screen until the user acts on it. Nothing depends on the toast's
 * close event: Windows reports a dismissal, a time-out and quiet hours alike.
 */

const ORDER_TOAST_TITLE_MAX = 200
const ORDER_TOAST_BODY_MAX = 500
const ORDER_TOAST_CAP = 20
const ORDER_TOAST_KEY_PATTERN = /^[\w.:-]{1,120}$/

const isValidOrderToastKey = (key: unknown): key is string =>
  typeof key === 'string' && ORDER_TOAST_KEY_PATTERN.test(key)

/** At most `max` code points, without the characters that XML forbids. */
function clampToastText(value: unknown, max: number) {
  const text = typeof value === 'string' || typeof value === 'number' ? String(value) : ''
  const characters = [...text.replace(/[^\t\n\r\x20-\ufffd]/g, '')]
  return characters.length > max ? `${characters.slice(0, max - 1).join('')}…` : characters.join('')
}

export function parseOrderToastRequest(value: unknown): OrderToastRequest | undefined {
  if (!isRecord(value) || !isValidOrderToastKey(value.key)) return
  const title = clampToastText(value.title, ORDER_TOAST_TITLE_MAX).trim()
  return title ? { key: value.key, title, body: clampToastText(value.body, ORDER_TOAST_BODY_MAX) } : undefined
}

const XML_ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&apos;' }
const escapeToastXml = (text: string) => text.replace(/[&<>"']/g, character => XML_ENTITIES[character] ?? character)

export function buildOrderToastXml({ title, body }: OrderToastRequest) {
  const texts = (body ? [title, body] : [title]).map(text => `<text>${escapeToastXml(text)}</text>`)
  // Without a button Windows removes the toast after a few seconds. It is silent because the page rings the alarm.
  return (
    '<toast scenario="reminder" activationType="foreground" launch="order-toast-open">' +
    `<visual><binding template="ToastGeneric">${texts.join('')}</binding></visual>` +
    '<actions><action content="Siparişi Aç" activationType="foreground" arguments="order-toast-open"/></actions>' +
    '<audio silent="true"/></toast>'
  )
}

interface OrderToast {
  show(): void
  close(): void
  on(event: 'click', listener: () => void): unknown
  on(event: 'failed', listener: (event: unknown, error: string) => void): unknown
}

interface ToastHost {
  createToast(xml: string): OrderToast
  bringForward(): void
  send(event: OrderToastEvent): void
}

export function createOrderToasts({ createToast, bringForward, send }: ToastHost) {
  // By key, oldest first. A toast stays here until it is clicked or replaced, even after it left the screen: a late
  // click must still reach the page.
  const toasts = new Map<string, OrderToast>()

  function close(key: string) {
    const toast = toasts.get(key)
    toasts.delete(key)
    try {
      toast?.close()
    } catch {
      // Windows has already removed the toast.
    }
  }

  /** Forgets a toast. False when a newer toast has taken its key meanwhile. */
  const release = (key: string, toast: OrderToast) => toasts.get(key) === toast && toasts.delete(key)

  function show(request: OrderToastRequest) {
    const { key } = request
    const toast = createToast(buildOrderToastXml(request))
    toast.on('click', () => {
      const isCurrent = release(key, toast)
      bringForward()
      if (isCurrent) send({ key, action: 'open' })
    })
    toast.on('failed', (_event, error) => {
      console.error('[Main] Sipariş bildirimi gösterilemedi:', error)
      if (release(key, toast)) send({ key, action: 'failed' })
    })
    close(key)
    toasts.set(key, toast)
    // Closed, not only removed from the map: otherwise a toast would stay on the screen and ignore clicks.
    for (const oldest of [...toasts.keys()].slice(0, -ORDER_TOAST_CAP)) close(oldest)
    toast.show()
  }

  /** True for a valid request, even when there was no toast to close. */
  function closeOnRequest(request: unknown) {
    if (!isRecord(request)) return false
    if (request.all === true) for (const key of toasts.keys()) close(key)
    else if (isValidOrderToastKey(request.key)) close(request.key)
    else return false
    return true
  }

  return { show, closeOnRequest }
}
