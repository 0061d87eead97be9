import { buildOrderAlertDetails, clampOrderAlertText, type DetailRow, type OrderDetails } from './details'

/** Alerts that ring. "qr" waits for approval; a guest's order that went straight to the kitchen is an "order". */
export type RingingKind = 'call' | 'order' | 'courier' | 'qr' | 'online'
export type AlertKind = RingingKind | 'chat'

export interface Announcement {
  kind: RingingKind
  /** Empty when the server sent none: such an alert can't be recognised again. */
  id: string
  title: string
  body: string
  /** Address of the screen that shows the alert best. The user may lack the right to open it: see `alertPage`. */
  route: string
  details?: OrderDetails
  /** The employee who sent the order to the kitchen. */
  createdByUserId?: string | null
  /** The order went into the kitchen as a package, whose arrival was announced before. */
  isPackage?: boolean
}

/** An order that waits for an employee's reaction. */
export interface OrderAlertEntry {
  key: string
  /** Key of the order's toast and of its desktop notification. */
  toastKey: string
  kind: RingingKind
  title: string
  body: string
  details: DetailRow[]
  receivedAt: Date
  route: string
}

export interface OrderAlertQueue {
  /** The oldest first. */
  entries: readonly OrderAlertEntry[]
  /** Number of orders that were dropped for lack of space since the queue was last empty. */
  droppedCount: number
}

export const EMPTY_QUEUE: OrderAlertQueue = { entries: [], droppedCount: 0 }
const MOST_ENTRIES = 50

let anonymous = 0

export const orderAlertKey = ({ kind, id }: Pick<Announcement, 'kind' | 'id'>) =>
  id.trim() ? `${kind}:${id.trim().toLowerCase()}` : `${kind}:anon-${++anonymous}`

export function pushOrderAlert(
  { entries, droppedCount }: OrderAlertQueue,
  key: string,
  { kind, title, body, route, details = {} }: Announcement,
  toastKey: string,
): OrderAlertQueue {
  const entry = {
    key,
    toastKey,
    kind,
    route,
    title: clampOrderAlertText(title),
    body: clampOrderAlertText(body),
    details: buildOrderAlertDetails(details),
    receivedAt: new Date(),
  }
  if (entries.length < MOST_ENTRIES) return { entries: [...entries, entry], droppedCount }
  // The first card stays in sight: a card that has just appeared takes no press.
  return { entries: [...entries.toSpliced(1, 1), entry], droppedCount: droppedCount + 1 }
}

export function removeOrderAlert(queue: OrderAlertQueue, toastKey: string): OrderAlertQueue {
  const entries = queue.entries.filter(entry => entry.toastKey !== toastKey)
  if (entries.length === queue.entries.length) return queue
  return entries.length > 0 ? { ...queue, entries } : EMPTY_QUEUE
}
