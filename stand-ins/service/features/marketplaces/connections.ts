/*
 * Keeps the business's marketplace accounts, their access data and the log of their
 * synchronisations. `PLATFORMS` drives the rest: it is sent to the client, decides which accounts
 * can be created, and tells the connection test which fields are required. Access data goes out
 * masked through `view` and comes back through `readCredentials`, which recognises the masks.
 * `noteSync` is the shared end of a synchronisation, also for other modules: it writes the log
 * entry and copies the outcome to the connection.
 */
import { fieldsOf } from '@bridge/foreignData'
import {
  MarketplacePlatform as Platform,
  PlatformSyncStatus as Status,
  MarketplaceSyncType as Type,
} from '@/services/enums/marketplaces'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { offerGoods } from './catalogue'

export const connections = table({
  platform: Platform.Trendyol as number,
  displayName: '',
  isActive: true,
  isSandbox: false,
  credentials: {} as Record<string, string>,
  lastSyncAt: null as string | null,
  lastSyncStatus: null as Status | null,
  lastErrorMessage: null as string | null,
})
export type Connection = RowOf<typeof connections>

/**
 * One row per run, or per series of groups that belong together. `startedAt` stays empty until
 * `noteSync` fills it.
 */
const syncLogs = table({
  connectionId: '',
  syncType: Type.Stock,
  status: Status.Succeeded,
  startedAt: '',
  recordsProcessed: 0,
  recordsFailed: 0,
  message: null as string | null,
})

/**
 * Describes one input of the access form. `details` is spread last, so it can override the
 * defaults, as `required: false` does for the optional fields.
 */
const field = (key: string, label: string, details = {}) => ({
  key,
  label,
  inputType: 'text',
  required: true,
  ...details,
})
const secret = (key: string, label: string, details = {}) => field(key, label, { inputType: 'password', ...details })
const sellerKeys = [
  field('sellerId', 'Satıcı ID', { placeholder: '123456' }),
  field('apiKey', 'API Key'),
  secret('apiSecret', 'API Secret', { helpText: 'Satıcı panelindeki "Entegrasyon Bilgileri" sayfasında yazar.' }),
]

/**
 * `key` is the name under which a value is stored in `credentials`, so renaming one would make the
 * test report existing accounts as incomplete.
 */
const PLATFORMS = [
  { platform: Platform.Trendyol, name: 'Trendyol', description: 'Stok, sipariş ve ürün aktarımı.', fields: sellerKeys },
  {
    platform: Platform.N11,
    name: 'N11',
    description: 'Stok ve sipariş.',
    fields: [field('appKey', 'App Key'), secret('appSecret', 'App Secret')],
  },
  {
    platform: Platform.Hepsiburada,
    name: 'Hepsiburada',
    description: 'Stok ve sipariş.',
    fields: [field('merchantId', 'Merchant ID'), field('username', 'Kullanıcı Adı'), secret('password', 'Şifre')],
  },
  {
    platform: Platform.Ciceksepeti,
    name: 'Çiçeksepeti',
    description: 'Stok ve sipariş.',
    fields: [secret('apiKey', 'API Key')],
  },
  {
    platform: Platform.AmazonTr,
    name: 'Amazon TR',
    description: 'Stok ve sipariş.',
    fields: [
      field('sellerId', 'Seller ID'),
      secret('refreshToken', 'Refresh Token'),
      field('region', 'Bölge', { required: false, placeholder: 'eu-west-1' }),
    ],
  },
  {
    platform: Platform.Shopify,
    name: 'Shopify',
    description: 'Stok ve sipariş.',
    fields: [field('shopDomain', 'Mağaza Adresi'), secret('accessToken', 'Access Token')],
  },
  {
    platform: Platform.Demo,
    name: 'Demo / Test',
    description: 'Sahte veriyle deneme bağlantısı.',
    fields: [field('storeName', 'Mağaza Adı', { required: false })],
  },
]

/**
 * A number that isn't in the list still gets a readable name: 99 gives "Pazaryeri 99".
 */
export const platformName = (platform: number) =>
  PLATFORMS.find(known => known.platform === platform)?.name ?? `Pazaryeri ${platform}`

/**
 * Shows the last three characters of values longer than eight: "abcdefghi" becomes "••••••ghi". A
 * shorter value shows dots alone, since three characters would reveal much of it. An empty value
 * stays empty, so the form can tell that nothing is stored.
 */
const mask = (value: string) => value && `••••••${value.length > 8 ? value.slice(-3) : ''}`

const maskAll = (credentials: Record<string, string>) =>
  Object.fromEntries(Object.entries(credentials).map(([key, value]) => [key, mask(value)]))

/**
 * Takes `credentials` out before the spread, so the stored values can't slip into the answer
 * beside the masked ones.
 */
function view({ credentials, ...connection }: Connection) {
  return {
    ...connection,
    platformName: platformName(connection.platform),
    maskedCredentials: maskAll(credentials),
  }
}

/** A secret that the client sends back in its masked form keeps its stored value. */
function readCredentials({ body }: Call, stored: Record<string, string> = {}) {
  // The result holds just the keys that were sent: a key left out of the request is lost, and a
  // value that isn't a string is dropped.
  const sent = fieldsOf(fieldsOf(body.raw).credentials)
  // Masks the stored values anew with the function that `view` uses, so an untouched field
  // compares equal. If "••••••ghi" comes back, "abcdefghi" is kept. A new connection has no masks,
  // so its values are taken as sent.
  const masked = maskAll(stored)
  return Object.fromEntries(
    Object.entries(sent).flatMap(([key, value]) =>
      typeof value === 'string' ? [[key, value === masked[key] ? (stored[key] ?? '') : value]] : [],
    ),
  )
}

function readFields({ body }: Call) {
  const displayName = body.text('displayName', '')
  if (!displayName.trim()) throw invalid('Bağlantı adı zorunludur')
  return { displayName, isActive: body.flag('isActive'), isSandbox: body.flag('isSandbox', false) }
}

interface SyncResult {
  processed: number
  failed?: number
  message?: string | null
  /** Whether the result is added to the log entry of the previous group, in place of a new entry. */
  continuesLog?: boolean
}

/** Logs the result of a synchronisation, and shows it on the connection's card. */
export function noteSync(
  tenant: Tenant,
  connection: Connection,
  syncType: Type,
  { processed, failed = 0, message = null, continuesLog = false }: SyncResult,
) {
  // Finds the last entry of the same connection and type. If there is none, a new entry is begun
  // even though the caller asked to continue.
  const before = continuesLog
    ? syncLogs(tenant).all.findLast(log => log.connectionId === connection.id && log.syncType === syncType)
    : undefined
  const log = before ?? syncLogs(tenant).add({ connectionId: connection.id, syncType })
  // Totals run over all groups: 50 records with 2 failures, then 50 with none, give 100 and 2, so
  // the run stays partly successful.
  const recordsProcessed = (before?.recordsProcessed ?? 0) + processed
  const recordsFailed = (before?.recordsFailed ?? 0) + failed
  const lines = [before?.message, message].filter(Boolean).join('\n') || null
  // No failures means success, even when nothing was processed. One failure in one record means
  // failed, because the failures aren't fewer than the records.
  const status =
    recordsFailed === 0 ? Status.Succeeded : recordsFailed < recordsProcessed ? Status.PartlySucceeded : Status.Failed
  const now = new Date().toISOString()
  // Later groups keep the start time of the first.
  Object.assign(log, { recordsProcessed, recordsFailed, message: lines, status, startedAt: log.startedAt || now })
  // The card shows a message only when records failed; otherwise it clears the previous error, and
  // the message remains in the log alone.
  Object.assign(connection, {
    lastSyncAt: now,
    lastSyncStatus: status,
    lastErrorMessage: recordsFailed > 0 ? lines : null,
  })
  return log
}

/** Tests the stored access data. The marketplace refuses it when a required field is missing. */
function testConnection({ tenant }: Call, id: string) {
  const connection = connections(tenant).get(id)
  const { fields = [] } = PLATFORMS.find(({ platform }) => platform === connection.platform) ?? {}
  // Reports the first gap in the order of the form. A value of spaces counts as missing, and so
  // does a key that was never sent.
  const missing = fields.find(({ key, required }) => required && !connection.credentials[key]?.trim())
  const message = missing ? `${missing.label} eksik` : null
  // A test counts as one record, so it ends as succeeded or failed, never as partly succeeded.
  noteSync(tenant, connection, Type.ConnectionTest, { processed: 1, failed: missing ? 1 : 0, message })
  return missing ? { success: false, message } : { success: true, accountInfo: connection.displayName }
}

/** Without a module: prices are sent from the products' pages, which staff use, too. */
feature({ routes: get('/marketplace/connections', ({ tenant }) => connections(tenant).all.map(view)) })

feature({
  module: 'marketplace_integrations',
  routes: [
    get('/marketplace/platforms', () => PLATFORMS),
    post('/marketplace/connections', call => {
      const platform = call.body.number('platform')
      if (!PLATFORMS.some(known => known.platform === platform)) throw invalid('Bu pazaryeri desteklenmiyor.')
      const credentials = readCredentials(call)
      const connection = connections(call.tenant).add({ ...readFields(call), platform, credentials })
      // The goods need the connection's id, so they come after it is added. Invalid fields throw
      // before that and leave neither behind.
      offerGoods(call.tenant, connection.id)
      return view(connection)
    }),
    put('/marketplace/connections/:id', (call, id) => {
      const connection = connections(call.tenant).get(id)
      const credentials = readCredentials(call, connection.credentials)
      // The platform isn't read here, so it can't change after creation, and the fields of the
      // access form stay the same.
      return view(Object.assign(connection, readFields(call), { credentials }))
    }),
    del('/marketplace/connections/:id', ({ tenant }, id) => connections(tenant).remove(id)),
    post('/marketplace/connections/:id/test', testConnection),
    get('/marketplace/connections/:id/logs', ({ tenant, query }, id) =>
      syncLogs(tenant)
        .all.filter(log => log.connectionId === id)
        .toReversed()
        .slice(0, Number(query.get('limit')) || 50),
    ),
  ],
})
