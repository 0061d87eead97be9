/*
 * Manages a business's accounts with delivery platforms through the server: connection settings,
 * order pulls, store status, settlements and menu imports. `courierIntegrationsApi` builds the
 * requests, and the query functions below it wrap most of its reads in TanStack Query options,
 * each with its own cache key. Writes and the store status read have no such wrapper, and no write
 * here touches the query cache itself. Creating a connection, pulling orders and renewing a
 * webhook address each need an idempotency key from the caller.
 */
import { queryOptions } from '@tanstack/react-query'
import type { CourierOrderStatus, IntegrationPlatform } from '../enums/courier'
import type { StoreOpenStatus } from '../enums/courierFinance'
import { chosenOnly, get, getList, once, path, post, put, remove, takesLong, unwrapped, withLists } from '../http/calls'
import type { OpenPeriod } from './courierPayments'
import type { ConnectionTestResult, Credentials, PlatformDescriptor, SyncLog, SyncState } from './platformAccounts'

/** The business's own choices for its account with a platform. */
interface ConnectionSettings {
  displayName: string
  isSandbox: boolean
  /**
   * Required in updates too, so a caller that changes only another setting still has to send it.
   * The masked values from `PlatformConnection.maskedCredentials` can serve for that.
   */
  credentials: Credentials
  /** Percent. */
  commissionRate: number
  /** Lira for each package. */
  defaultCourierFee: number
  autoAccept: boolean
  autoPrint: boolean
}

/**
 * The platform is chosen here only: `ConnectionUpdate` has no such field, so moving to another
 * platform takes a new connection. In turn, `isActive` can only be sent with an update.
 */
export type NewConnection = ConnectionSettings & { platform: IntegrationPlatform }
export type ConnectionUpdate = ConnectionSettings & { isActive: boolean }

/** The business's account with a delivery platform. */
export interface PlatformConnection
  extends SyncState,
    Partial<Omit<ConnectionSettings, 'credentials' | 'displayName'>> {
  id: string
  isActive: boolean
  /**
   * Left out of the inherited settings because it may be null here, and an interface can't widen
   * an inherited `string` to `string | null`.
   */
  displayName?: string | null
  platform?: IntegrationPlatform | null
  platformName: string
  storeStatus?: StoreOpenStatus | null
  storeStatusCheckedAt?: string | null
  hasWebhook?: boolean
  /** The address without its secret part. */
  webhookUrlMasked?: string | null
  /** Secret parts are masked. The server keeps the stored value when its masked form is sent back. */
  maskedCredentials?: Credentials | null
}

/** The full webhook address is only sent when a connection is created or its address is renewed. */
interface WebhookAnswer {
  webhookUrl?: string | null
}

interface PullResult {
  created: number
  skipped: number
  failed: number
}

interface StoreStatusResult {
  /** False if the platform doesn't let the business read or change its status from here. */
  supported: boolean
  /**
   * Optional like the two fields below, so undefined has to be told apart from false, above all
   * when `supported` is false.
   */
  success?: boolean
  isOpen?: boolean
  message?: string | null
}

export interface PlatformOrderFilter extends OpenPeriod {
  /** Number of an `IntegrationPlatform`; "" for all platforms. */
  platform: string
}

/** An order with the amount that is left for the business. Amounts are in lira. */
export interface PlatformOrderRow {
  id: string
  orderNo: string
  externalPlatform?: IntegrationPlatform | null
  platformName?: string | null
  customerName?: string | null
  totalAmount?: number
  discountAmount?: number
  platformCommissionAmount?: number
  courierFee?: number
  net?: number
  status: CourierOrderStatus
  statusName?: string | null
  createdAt: string
}

export interface SettlementFigures {
  orderCount?: number
  gross?: number
  discount?: number
  platformCommission?: number
  courierFee?: number
  net?: number
}

export type SettlementDay = SettlementFigures & { date: string }

interface PlatformSettlement {
  items?: SettlementDay[]
  totals?: SettlementFigures | null
}

interface PlatformAnswer {
  /** False if the platform's menu can't be read at all. */
  supported: boolean
  platform: string
  /** Reason why the response is empty. */
  diagnostic?: string | null
}

export interface PlatformMenuItem {
  externalId?: string | null
  name: string
  description?: string | null
  category?: string | null
  price: number | null
  imageUrl?: string | null
  /** Whether customers can order the item on the platform. */
  isActive: boolean
  existsInOurMenu: boolean
}

interface PlatformMenu extends PlatformAnswer {
  items: PlatformMenuItem[]
}

export type MenuMatchType = 'Exact' | 'Similar' | 'Missing' | 'PlatformOnly'

export interface MenuComparisonRow {
  /** Empty for items that only the platform has. */
  ourName?: string | null
  category?: string | null
  ourPrice: number | null
  platformName?: string | null
  /**
   * With an `ourPrice` of 100, a price of 120 here gives a `priceDiff` of 20, and a price of 90
   * gives -10.
   */
  platformPrice: number | null
  priceEqual: boolean
  /** Lira by which the platform's price is higher than `ourPrice`. Below 0 if it is lower. */
  priceDiff: number | null
  matchType: MenuMatchType
}

interface MenuComparison extends PlatformAnswer {
  rows: MenuComparisonRow[]
}

export interface MenuImportRequest {
  /**
   * Items are picked by name, not by `externalId`, so a request can't tell two items of the same
   * name apart.
   */
  names: string[]
  updateExistingPrices: boolean
  importImages: boolean
}

export interface PlatformImportResult {
  imported: number
  stockCardsCreated: number
  imagesImported: number
  imagesFailed: number
  categoriesCreated: number
  pricesUpdated: number
  skipped: number
}

const CONNECTIONS = '/courier/integrations/connections'
/**
 * Base of all calls for one connection; the methods append suffixes such as `/test`. The id goes
 * through the `path` tag, so build new paths from this function instead of inserting the id into a
 * plain string.
 */
const connectionPath = (id: string) => path`/courier/integrations/connections/${id}`

export const courierIntegrationsApi = {
  getPlatforms: () => getList<PlatformDescriptor>('/courier/integrations/platforms'),
  getConnections: () => getList<PlatformConnection>(CONNECTIONS),
  // A repeated attempt at the same creation has to pass the same key, since a new key marks a
  // separate request.
  createConnection: (data: NewConnection, idempotencyKey: string) =>
    unwrapped(post<WebhookAnswer>(CONNECTIONS, data, once(idempotencyKey))),
  // The answer may be undefined, so check it before reading `warning`.
  updateConnection: (id: string, data: ConnectionUpdate) =>
    put<{ warning?: string | null } | undefined>(connectionPath(id), data),
  deleteConnection: (id: string) => remove(connectionPath(id)),
  testConnection: (id: string) => post<ConnectionTestResult>(`${connectionPath(id)}/test`, undefined, takesLong),
  // Both option sets have to be merged because `post` takes a single options argument. `undefined`
  // fills the place of the body, which this call doesn't need.
  pullOrders: (id: string, idempotencyKey: string) =>
    post<PullResult>(`${connectionPath(id)}/pull-orders`, undefined, { ...once(idempotencyKey), ...takesLong }),
  getStoreStatus: (id: string, forceRefresh = false) =>
    get<StoreStatusResult>(`${connectionPath(id)}/store-status`, { forceRefresh }, takesLong),
  // Sends the wanted state rather than a toggle, so repeating the call asks for the same result.
  // That is why it can do without an idempotency key.
  setStoreStatus: (id: string, open: boolean) =>
    post<StoreStatusResult>(`${connectionPath(id)}/store-status`, { open }, takesLong),
  // The caller has to pick up the new address from this answer: connections that are read later
  // carry only `webhookUrlMasked`.
  rotateWebhook: (id: string, idempotencyKey: string) =>
    unwrapped(post<WebhookAnswer>(`${connectionPath(id)}/webhook/rotate`, undefined, once(idempotencyKey))),
  getLogs: (id: string, limit = 50) => getList<SyncLog>(`${connectionPath(id)}/logs`, { limit }),
  // Empty strings in the filter mean "no restriction", hence `chosenOnly` instead of passing the
  // filter as it is.
  getOrders: (filter: PlatformOrderFilter) =>
    getList<PlatformOrderRow>('/courier/integrations/orders', chosenOnly(filter)),
  getSettlement: (filter: PlatformOrderFilter) =>
    get<PlatformSettlement>('/courier/integrations/settlement', chosenOnly(filter)),
  // The last argument names the list field of the answer and has to match `PlatformMenu`; for the
  // comparison below it is `rows`.
  getPlatformMenu: (id: string) =>
    withLists(get<PlatformMenu>(`${connectionPath(id)}/menu`, undefined, takesLong), 'items'),
  getMenuComparison: (id: string) =>
    withLists(get<MenuComparison>(`${connectionPath(id)}/menu-comparison`, undefined, takesLong), 'rows'),
  importPlatformMenu: (id: string, request: MenuImportRequest) =>
    post<PlatformImportResult>(`${connectionPath(id)}/menu-import`, request, takesLong),
}

const AN_HOUR_MS = 60 * 60_000

/**
 * The list of platforms counts as fresh for 3,600,000 ms, so a component that mounts within that
 * hour gets the cached list without a new request.
 */
export const platformsQuery = () =>
  queryOptions({
    queryKey: ['courier-integration-platforms'],
    queryFn: () => courierIntegrationsApi.getPlatforms(),
    meta: { shows: [] },
    staleTime: AN_HOUR_MS,
  })

/**
 * With a `staleTime` of 0, cached connections are shown at once but fetched again when another
 * component mounts.
 */
export const courierConnectionsQuery = () =>
  queryOptions({
    queryKey: ['courier-integration-connections'],
    queryFn: () => courierIntegrationsApi.getConnections(),
    meta: { shows: ['settings'] },
    staleTime: 0,
  })

export const platformMenuQuery = (connectionId: string) =>
  queryOptions({
    queryKey: ['platform-menu', connectionId],
    queryFn: () => courierIntegrationsApi.getPlatformMenu(connectionId),
    meta: { shows: ['products'] },
    staleTime: 0,
  })

/**
 * Shares no key prefix with `platformMenuQuery`, so invalidating one leaves the other as it was,
 * even for the same connection.
 */
export const menuComparisonQuery = (connectionId: string) =>
  queryOptions({
    queryKey: ['menu-comparison', connectionId],
    queryFn: () => courierIntegrationsApi.getMenuComparison(connectionId),
    meta: { shows: ['products'] },
    staleTime: 0,
  })

export const platformLogsQuery = (connectionId: string) =>
  queryOptions({
    queryKey: ['courier-integration-logs', connectionId],
    // Relies on the default limit of 50. A limit chosen by the caller would also have to be in the
    // query key, or results of different lengths would share one cache entry.
    queryFn: () => courierIntegrationsApi.getLogs(connectionId),
    meta: { shows: ['settings'] },
    staleTime: 0,
  })

/**
 * The key is compared by the filter's content, so a new object with the same days and platform
 * finds the same cache entry, while a change to any of them starts a separate one.
 */
export const platformOrdersQuery = (filter: PlatformOrderFilter) =>
  queryOptions({
    queryKey: ['courier-integration-orders', filter],
    queryFn: () => courierIntegrationsApi.getOrders(filter),
    meta: { shows: ['couriers', 'deliveries'] },
    staleTime: 0,
  })

/**
 * Takes the same filter as `platformOrdersQuery`, but is cached and fetched separately, so the two
 * results can date from different moments.
 */
export const platformSettlementQuery = (filter: PlatformOrderFilter) =>
  queryOptions({
    queryKey: ['courier-integration-settlement', filter],
    queryFn: () => courierIntegrationsApi.getSettlement(filter),
    meta: { shows: ['couriers', 'deliveries'] },
    staleTime: 0,
  })
