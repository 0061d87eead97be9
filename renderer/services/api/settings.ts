import { queryOptions } from '@tanstack/react-query'
import { get, post, put, takesLong } from '../http/calls'

/** Steps that new orders take automatically. */
export interface OrderAutomationSettings {
  autoApproveOrder: boolean
  /** Ships sales and receives purchases, and books the goods in the stock. */
  autoShipOrder: boolean
  autoInvoiceOrder: boolean
}

export const orderAutomationSettingsApi = {
  get: () => get<OrderAutomationSettings>('/settings/order-automation'),
  update: (data: OrderAutomationSettings) => put('/settings/order-automation', data),
}

export const orderAutomationSettingsQuery = () =>
  queryOptions({
    queryKey: ['orderAutomationSettings'],
    queryFn: () => orderAutomationSettingsApi.get(),
    meta: { shows: ['settings'] },
  })

interface TestMode {
  isTestMode: boolean
}

/** Whether the business tries the program with demo records, and the number of records in its tables. */
export interface DemoDataStatus extends TestMode {
  seededRecordCount?: number | null
  seededByName?: string | null
  seededAt?: string | null
  tableCounts?: DemoDataTableCount[] | null
  canResetAll?: boolean
}

export interface DemoDataTableCount {
  tableName: string
  displayName: string
  totalRows: number
  testRows: number
}

const DEMO_DATA = '/settings/demo-data'

export const demoDataApi = {
  getStatus: () => get<DemoDataStatus>(DEMO_DATA),
  seed: () => post<TestMode>(`${DEMO_DATA}/seed`, {}, takesLong),
  purgeTest: (confirmText: string) => post<TestMode>(`${DEMO_DATA}/purge-test`, { confirmText }, takesLong),
  /** `confirmText` is the name of the business, `password` that of the user. */
  resetAll: (confirmText: string, password: string) =>
    post<TestMode>(`${DEMO_DATA}/reset-all`, { confirmText, password }, takesLong),
}

export const demoDataQuery = () =>
  queryOptions({
    queryKey: ['demo-data-status'],
    queryFn: () => demoDataApi.getStatus(),
    meta: { shows: ['settings'] },
    // Always fetched again, because the status counts records of every kind.
    staleTime: 0,
  })
