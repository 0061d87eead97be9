/*
 * Manages a business's connections to ordering platforms and brings in their orders. A connection
 * holds its settings and secrets, and also platformSide, the state kept for the platform itself:
 * platformCustomerOrders adds orders there, and pull turns the ones not yet known into courier
 * orders. A pull starts by hand or through the webhook address, whose key identifies the
 * connection. Tests and pulls report through logExchange, which also puts the latest result on the
 * connection. Connections are shown through view, which masks secrets; a full webhook address is
 * returned only when its key is created or rotated.
 */
import { randomBytes } from 'node:crypto'
import { fieldsOf } from '@bridge/foreignData'
import { CourierOrderStatus } from '@/services/enums/courier'
import { PlatformSyncType, StoreOpenStatus } from '@/services/enums/courierFinance'
import { PlatformSyncStatus } from '@/services/enums/marketplaces'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import { type Tenant, tenants } from '../../people'
import { conflict, invalid, notFound } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { receiveCourierOrder } from '../courier/courierOrders'
import { courierOrders, moveOrder } from '../courier/orderProgress'
import { courierConnections, type PlatformOrder } from '../menu/platformMenus'
import { PLATFORMS, platformList } from './platforms'

type Connection = RowOf<typeof courierConnections>

const MASK = '••••'
/** Shows the last four characters, but none of a short secret. */
const masked = (secret: string) => MASK + (secret.length < 12 ? '' : secret.slice(-4))

/**
 * The defaults describe a successful synchronisation. pull relies on this and passes neither type
 * nor status.
 */
const logs = table({
  connectionId: '',
  syncType: PlatformSyncType.Sync,
  status: PlatformSyncStatus.Succeeded,
  startedAt: '',
  recordsProcessed: 0,
  recordsFailed: 0,
  message: '',
})

type Exchange = Partial<RowOf<typeof logs>>

/** Adds an entry to the log of exchanges with the platform. The connection shows the latest one. */
export function logExchange(tenant: Tenant, connection: Connection, exchange: Exchange) {
  const startedAt = new Date().toISOString()
  // The caller's fields come last, so an exchange may bring its own start time. The connection
  // then takes its values from the stored row, not from the local time above.
  const { status, message, startedAt: at } = logs(tenant).add({ connectionId: connection.id, startedAt, ...exchange })
  connection.lastSyncAt = at
  connection.lastSyncStatus = status
  // A success clears the error of an earlier failure.
  connection.lastErrorMessage = status === PlatformSyncStatus.Failed ? message : null
}

/**
 * Builds the address on the origin of the current request. The key may be a real one or its masked
 * form.
 */
const webhookUrl = ({ request }: Call, key: string) => `${new URL(request.url).origin}/api/webhooks/${key}`

function view(call: Call, connection: Connection) {
  // Takes the secrets and the platform's own state out before the rest is spread into the answer.
  // A new secret field on the connection must be removed here as well, or it would be sent in
  // clear.
  const { credentials, webhookKey, platformSide: _, menu: _menu, ...shown } = connection
  return {
    ...shown,
    hasWebhook: webhookKey !== '',
    webhookUrlMasked: webhookKey && webhookUrl(call, masked(webhookKey)),
    maskedCredentials: Object.fromEntries(Object.entries(credentials).map(([key, value]) => [key, masked(value)])),
  }
}

/** A secret that the client sends back in its masked form keeps its stored value. */
function readCredentials({ body }: Call, { platform, credentials }: Pick<Connection, 'platform' | 'credentials'>) {
  const sent = fieldsOf(fieldsOf(body.raw).credentials)
  // Goes through the fields that the platform defines, so other keys sent by the client are
  // dropped and a defined field that is missing is stored as empty.
  return Object.fromEntries(
    PLATFORMS[platform].fields.map(({ key, label, required }) => {
      const known = credentials[key] ?? ''
      const value = String(sent[key] ?? '').trim()
      if (required && !value) throw invalid(`${label} zorunludur.`)
      // With abcdefgh1234 stored, the client sees ••••1234, and sending that back keeps the stored
      // secret. Any other text replaces it, even one that contains dots. On a new connection
      // nothing is known, so the text is stored as sent.
      return [key, known && value === masked(known) ? known : value]
    }),
  )
}

/**
 * Shared by create and update, so both apply the same limits. The commission rate is a percentage,
 * with 0 and 100 allowed. Flags that are not sent become false.
 */
function readSettings(call: Call, connection: Pick<Connection, 'platform' | 'credentials'>) {
  const { body } = call
  const [commissionRate, defaultCourierFee] = [body.number('commissionRate', 0), body.number('defaultCourierFee', 0)]
  if (commissionRate < 0 || commissionRate > 100) throw invalid('Komisyon oranı 0 ile 100 arasında olmalıdır.')
  if (defaultCourierFee < 0) throw invalid('Kurye ücreti negatif olamaz.')
  return {
    displayName: body.text('displayName').trim(),
    isSandbox: body.flag('isSandbox', false),
    credentials: readCredentials(call, connection),
    commissionRate,
    defaultCourierFee,
    autoAccept: body.flag('autoAccept', false),
    autoPrint: body.flag('autoPrint', false),
  }
}

/**
 * 24 random bytes become 32 characters that can stand in a URL path without escaping.
 */
const newKey = () => randomBytes(24).toString('base64url')

function create(call: Call) {
  // The platform must be one from the list. Its name is copied to the connection and later labels
  // the orders that come from it.
  const platform = platformList().find(known => known.platform === call.body.number('platform'))
  if (!platform) throw invalid('Platform desteklenmiyor.')
  const webhookKey = newKey()
  // Empty credentials are passed because there is no stored secret that a masked value could refer
  // to.
  const connection = courierConnections(call.tenant).add({
    ...readSettings(call, { platform: platform.platform, credentials: {} }),
    platform: platform.platform,
    platformName: platform.name,
    webhookKey,
  })
  // Returns the full address at this point because view carries only the masked one.
  return { ...view(call, connection), webhookUrl: webhookUrl(call, webhookKey) }
}

function update(call: Call, id: string) {
  const connection = courierConnections(call.tenant).get(id)
  // readSettings finishes before anything is assigned, so a refused value leaves the connection as
  // it was. The platform and the webhook key are not changed here, and an update without isActive
  // makes the connection active.
  Object.assign(connection, readSettings(call, connection), { isActive: call.body.flag('isActive', true) })
  return {}
}

/** The platform refuses a secret that was stored in its masked form by mistake. */
const isAccepted = ({ platform, credentials }: Connection) =>
  PLATFORMS[platform].fields.every(({ key }) => credentials[key] && !credentials[key].includes('•'))

const REFUSED = 'Platform kimlik bilgilerini kabul etmedi.'

/**
 * Refused credentials are a normal answer with success false, not an error, and the failure is
 * logged on the connection.
 */
function test({ tenant }: Call, id: string) {
  const connection = courierConnections(tenant).get(id)
  const success = isAccepted(connection)
  const message = success ? 'Bağlantı doğrulandı.' : REFUSED
  const status = success ? PlatformSyncStatus.Succeeded : PlatformSyncStatus.Failed
  logExchange(tenant, connection, { syncType: PlatformSyncType.Test, status, message })
  return { success, message, accountInfo: null }
}

/** Customers order at the platform. The business gets the orders with its next request to the platform. */
export function platformCustomerOrders(connection: Connection, orders: PlatformOrder[]) {
  // Only queues the orders on the platform's side. No courier order exists until pull runs.
  connection.platformSide.orders.push(...orders)
}

/**
 * A line without a price counts as 0 and one without a quantity as a single item, the same rule
 * that addPlatformOrder uses for the order total.
 */
const receiptOf = ({ id, items }: PlatformOrder, total: number) => ({
  orderNo: id,
  total,
  items: items.map(({ name, quantity, price }) => ({
    name,
    quantity,
    unitPrice: price,
    total: (price ?? 0) * (quantity ?? 1),
  })),
})

function addPlatformOrder(service: Service, tenant: Tenant, connection: Connection, ordered: PlatformOrder) {
  const { id: connectionId, platform, platformName, defaultCourierFee, autoAccept, autoPrint } = connection
  // Sums the lines before any discount, which is passed on separately: 2 × 50 and 1 × 30 give 130,
  // even with a discount of 10.
  const totalAmount = sumMoney(ordered.items.map(({ price, quantity }) => (price ?? 0) * (quantity ?? 1)))
  const order = receiveCourierOrder(service, tenant, {
    connectionId,
    externalPlatform: PLATFORMS[platform].source,
    platformLabel: platformName,
    platformOrderId: ordered.id,
    platformCustomerId: ordered.customerId ?? null,
    customerName: ordered.customerName,
    customerPhone: ordered.customerPhone ?? '',
    customerAddress: ordered.customerAddress ?? '',
    items: ordered.items,
    discountAmount: ordered.discountAmount ?? 0,
    totalAmount,
    courierFee: defaultCourierFee,
    print: autoPrint ? receiptOf(ordered, totalAmount) : null,
  })
  // Runs after the order has been received, since moveOrder needs an existing order. The
  // platform's name is recorded as the one who moved it.
  if (autoAccept) moveOrder(service, tenant, order, CourierOrderStatus.Preparing, { by: platformName })
}

function pull(service: Service, tenant: Tenant, connection: Connection) {
  // Known ids are collected for this connection only, because two connections may use the same
  // order id.
  const known = new Set(
    courierOrders(tenant)
      .all.filter(({ connectionId }) => connectionId === connection.id)
      .map(({ platformOrderId }) => platformOrderId),
  )
  const { orders } = connection.platformSide
  // Orders stay in the platform's list after a pull, so this filter is what prevents duplicates.
  // With 5 orders held and 3 of them known, 2 are created and 3 skipped; pulling again creates
  // none.
  const fresh = orders.filter(({ id }) => !known.has(id))
  for (const ordered of fresh) addPlatformOrder(service, tenant, connection, ordered)
  const result = { created: fresh.length, skipped: orders.length - fresh.length, failed: 0 }
  logExchange(tenant, connection, {
    recordsProcessed: orders.length,
    message: `${result.created} yeni, ${result.skipped} atlandı`,
  })
  return result
}

function pullByHand({ service, tenant }: Call, id: string) {
  const connection = courierConnections(tenant).get(id)
  // An inactive connection is refused before any exchange takes place, so nothing is logged.
  if (!connection.isActive) throw conflict('Pasif bağlantıdan sipariş çekilemez.')
  if (isAccepted(connection)) return pull(service, tenant, connection)
  // Logged before the throw, so the connection shows the failure although the request ends in an
  // error.
  logExchange(tenant, connection, { status: PlatformSyncStatus.Failed, message: REFUSED })
  throw conflict(REFUSED)
}

/**
 * Copies the platform's state to the connection with the time of the check, so the last known
 * status can be shown without asking again.
 */
function fetchStoreStatus(connection: Connection) {
  const { isOpen } = connection.platformSide
  connection.storeStatus = isOpen ? StoreOpenStatus.Open : StoreOpenStatus.Closed
  connection.storeStatusCheckedAt = new Date().toISOString()
  return { supported: true, success: true, isOpen }
}

function storeStatus(call: Call, id: string) {
  const connection = courierConnections(call.tenant).get(id)
  // Returns before reading or changing anything when the platform has no store status.
  if (!PLATFORMS[connection.platform].hasStoreStatus) return { supported: false, success: false }
  // GET and POST share this handler. A POST first changes the state on the platform's side, then
  // both read it back the same way.
  if (call.request.method === 'POST') connection.platformSide.isOpen = call.body.flag('open')
  return fetchStoreStatus(connection)
}

// The log route returns the newest entries first, and 50 of them when the limit is absent, zero or
// not a number.
feature({
  module: 'courier',
  routes: [
    get('/courier/integrations/connections', call =>
      courierConnections(call.tenant).all.map(connection => view(call, connection)),
    ),
    get('/courier/integrations/platforms', platformList),
    post('/courier/integrations/connections', create),
    put('/courier/integrations/connections/:id', update),
    del('/courier/integrations/connections/:id', ({ tenant }, id) => courierConnections(tenant).remove(id)),
    post('/courier/integrations/connections/:id/test', test),
    post('/courier/integrations/connections/:id/pull-orders', pullByHand),
    get('/courier/integrations/connections/:id/store-status', storeStatus),
    post('/courier/integrations/connections/:id/store-status', storeStatus),
    post('/courier/integrations/connections/:id/webhook/rotate', (call, id) => {
      // Replaces the key at once: the webhook route compares with the stored key, so calls to the
      // previous address are no longer matched.
      const webhookKey = newKey()
      courierConnections(call.tenant).change(id, { webhookKey })
      return { webhookUrl: webhookUrl(call, webhookKey) }
    }),
    get('/courier/integrations/connections/:id/logs', ({ tenant, query }, id) =>
      logs(tenant)
        .all.filter(({ connectionId }) => connectionId === id)
        .sort((a, b) => b.startedAt.localeCompare(a.startedAt))
        .slice(0, Number(query.get('limit')) || 50),
    ),
  ],
})

// Called by the platform itself, which only the secret address identifies.
feature({
  for: 'everyone',
  routes: post('/webhooks/:key', ({ service }, key) => {
    // The request names no business, so the key is looked for among the connections of all of
    // them, and the match decides whose orders are pulled.
    for (const tenant of tenants(service).all) {
      const connection = courierConnections(tenant).all.find(({ webhookKey }) => webhookKey === key)
      // An inactive connection ends in the same not-found answer as an unknown key. void drops the
      // counts, so the caller does not receive them.
      if (connection?.isActive) return void pull(service, tenant, connection)
    }
    throw notFound()
  }),
})
