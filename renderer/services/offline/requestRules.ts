import { fieldsOf, filledText } from '@/utils/foreignData'
import type { QueuedWrite } from './writeQueue'

/** Lists that the cash desk and the tables need. Without a server they are answered from the cache. */
const CACHEABLE_READS: ReadonlySet<string> = new Set([
  '/bank-accounts',
  '/branches/my',
  '/business-modes',
  '/business-modes/active',
  '/cash-registers',
  '/ingredients',
  '/menu-categories',
  '/menu-items',
  '/menu-subcategories',
  '/pos/orders',
  '/pos/search-packages',
  '/printer-settings',
  '/product-groups',
  '/resto-brands',
  '/resto-tables',
  '/resto-zones',
  '/settings/modules',
  '/settings/resto-order',
  '/settings/resto-pos',
  '/warehouses',
])

export const isCacheableRead = (method: string, path: string) => method === 'GET' && CACHEABLE_READS.has(path)

/**
 * The writes that are accepted without a server and sent later. `…` stands for one segment of a path. All are payments
 * and orders except those that `mayBeDropped`: if the server refuses one of these later, a general notice is enough.
 */
const QUEUEABLE_WRITES = [
  { method: 'POST', path: '/pos/send-to-kitchen', label: 'Mutfağa gönder' },
  { method: 'POST', path: '/pos/send-to-cashier', label: 'Kasaya gönder' },
  { method: 'POST', path: '/pos/complete-sale', label: 'Hızlı satış' },
  { method: 'POST', path: '/pos/orders/…/pay', label: 'Ödeme' },
  { method: 'POST', path: '/pos/tables/…/split-pay', label: 'Hesap bölme' },
  { method: 'DELETE', path: '/pos/orders/…/lines/…', label: 'Sipariş satırı silme', mayBeDropped: true },
  { method: 'PUT', path: '/pos/orders/…/lines/…/quantity', label: 'Sipariş satırı adedi', mayBeDropped: true },
  { method: 'PUT', path: '/resto-tables/…/status', label: 'Masa durumu', mayBeDropped: true },
  { method: 'POST', path: '/resto-tables/…/move', label: 'Masa taşıma', mayBeDropped: true },
].map(({ path, ...write }) => ({ ...write, path: new RegExp(`^${path.replaceAll('…', '[^/]+')}$`) }))

/** A waiting write in the user's words. */
export function describeQueuedOperation(method: string, address: string): string {
  const [path = ''] = address.split('?')
  return QUEUEABLE_WRITES.find(write => write.path.test(path))?.label ?? `${method.toUpperCase()} ${path}`
}

const writeRule = (method: string, path: string) =>
  QUEUEABLE_WRITES.find(write => write.method === method && write.path.test(path))

export const isQueueableWrite = (method: string, path: string) => writeRule(method, path) !== undefined

/** Payments and orders must never get lost without telling the user. */
export function isPaymentOrOrder(method: string, path: string) {
  const rule = writeRule(method, path)
  return rule !== undefined && !rule.mayBeDropped
}

export const isKitchenSend = (method: string, path: string) => method === 'POST' && path === '/pos/send-to-kitchen'

export const isOrder = (path: string) => path.startsWith('/pos/send-to-')

const TABLE_MOVE = /^\/resto-tables\/([^/]+)\/move$/

/** The tables between which a write moves guests. Undefined for other writes. */
export function tableMoveOf({ url, body }: Pick<QueuedWrite, 'url' | 'body'>) {
  const [, from] = TABLE_MOVE.exec(url) ?? []
  const to = from && filledText(fieldsOf(body).targetTableId)
  return to ? { from, to } : undefined
}

const BILL_CHANGE = /^\/pos\/(?:orders|tables)\/([^/]+)\//

/** The tables and checks whose bills a waiting write changes. */
export function changedBillsOf(write: Pick<QueuedWrite, 'url' | 'body' | 'about'>): string[] {
  const { from, to } = tableMoveOf(write) ?? {}
  const [, changed] = BILL_CHANGE.exec(write.url) ?? []
  return [from, to, changed, ...(write.about?.moved ?? [])].filter(id => id !== undefined)
}

/** The cached lists that a write changes. */
export function cachedReadsAffectedBy(path: string): string[] {
  if (path.startsWith('/pos/')) return ['/pos/orders']
  return path.startsWith('/resto-tables') ? ['/resto-tables'] : []
}
