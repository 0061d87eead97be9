/*
 * Loads the figures for reports about money, trade, stock, staff, customers and appointments, and
 * describes their shape. A query calls its loader in `reportsApi`, which sends the filter to an
 * address under `/reports`. Reports that need just a period and a branch get their query from
 * `reportQuery`, while stock, the stock pivot and staff accounting have their own because their
 * filters differ. Query keys contain the filter, so each period or branch is cached separately. No
 * query here sets `staleTime`, so the default of the query client applies.
 */
import { queryOptions } from '@tanstack/react-query'
import type { DayRange } from '@/utils/days'
import { get, getList, quiet, unwrapped, withLists } from '../http/calls'
import type { Subject } from '../subjects'

/** Revenue and costs of one employee. Amounts are in lira. */
export interface StaffAccountingRow {
  /**
   * Rows of this report are identified by `userId`, but those of `StaffPerformanceRow` by
   * `staffId`. Both are plain strings, so the compiler doesn't notice if one is used in place of
   * the other.
   */
  userId: string
  firstName: string
  lastName?: string | null
  title?: string | null
  isOwner?: boolean
  appointmentCount: number
  completedAppointmentCount: number
  appointmentRevenue: number
  packageSalesCount: number
  packageSalesAmount: number
  productSalesCount: number
  productSalesAmount: number
  /**
   * Unlike the package and product figures, these two may be absent. Use a fallback such as `?? 0`
   * before adding them up, because a number plus undefined gives NaN.
   */
  restoSalesCount?: number
  restoSalesAmount?: number
  /** Percent. */
  commissionRate: number
  commissionEarned: number
  monthlySalary: number
  /** Day of the month; 0 for none. */
  salaryPaymentDay?: number
  expenseAmount?: number
  transactionIncomeAmount?: number
  totalRevenue: number
  totalCost: number
  netProfitability: number
  leaveDays: number
  registeredCustomerCount: number
}

export interface StaffAccountingTotals {
  totalRevenue: number
  totalCost: number
  /**
   * The names of the totals don't simply repeat those of the rows: `netProfitability` of a row
   * corresponds to `totalNetProfitability` here, so a total can't be looked up by prefixing every
   * field in the same way.
   */
  totalNetProfitability: number
  totalAppointments: number
  totalCompletedAppointments: number
  totalPackageSales: number
  totalProductSales: number
  totalRestoSales?: number
  totalLeaveDays: number
  totalRegisteredCustomers: number
  totalCommission: number
  totalSalary: number
  totalExpenses?: number
  totalTransactionIncome?: number
}

export interface StaffAccountingReport {
  items: StaffAccountingRow[]
  totals: StaffAccountingTotals
}

export interface RevenueReportDay {
  date: string
  /** Already reduced by the day's refunds, which don't count as expenses. */
  income?: number
  expense?: number
  net?: number
  collectionReversals?: number
}

interface TradedProduct {
  productId: string
  name?: string | null
  quantity: number
  amount?: number
}

/** A customer or supplier. */
export interface TradedParty {
  /**
   * The same type serves `topCustomers` and `topSuppliers`. Both ids are optional and the compiler
   * doesn't require either, so code that handles both lists has to check which one is set.
   */
  customerId?: string
  supplierId?: string
  name?: string | null
  count: number
  amount?: number
}

interface DayAmount {
  date: string
  amount: number
}

interface TradeReport {
  totalVat?: number
  invoiceCount?: number
  stockDocumentCount?: number
  topProducts?: TradedProduct[]
}

export interface SalesReport extends TradeReport {
  totalSalesAmount?: number
  dailySales?: DayAmount[]
  topCustomers?: TradedParty[]
}

export interface PurchasesReport extends TradeReport {
  totalPurchaseAmount?: number
  dailyPurchases?: DayAmount[]
  topSuppliers?: TradedParty[]
}

export interface InvoiceReport {
  totalCount?: number
  saleCount?: number
  purchaseCount?: number
  totalSaleAmount?: number
  totalPurchaseAmount?: number
  netVat?: number
  vatCollected?: number
  vatPaid?: number
  /**
   * Both the breakdown and each count in it may be absent, so a reader needs a fallback at both
   * levels, such as `statusBreakdown?.draft ?? 0`.
   */
  statusBreakdown?: { draft?: number; approved?: number; cancelled?: number }
  recentInvoices?: RecentInvoice[]
}

export interface RecentInvoice {
  id: string
  invoiceNo: string
  /** Name of the type, not its number. `status` is a name too. */
  invoiceType: string
  invoiceDate: string
  partyName?: string | null
  status: string
  grandTotal: number
}

/** Today's stock. Earlier stock isn't known. */
export interface StockReport {
  totalProductCount?: number
  activeCount?: number
  totalStockValue?: number
  totalSaleValue?: number
  potentialProfit?: number
  lowStockCount?: number
  outOfStockCount?: number
  lowStockProducts?: {
    id: string
    name: string
    categoryName?: string | null
    barcode?: string | null
    currentStock: number
    unit?: string | null
    minStockLevel?: number
  }[]
  categoryBreakdown?: { categoryId: string; name?: string | null; count: number; value?: number }[]
  topValueProducts?: {
    id: string
    name: string
    currentStock: number
    purchasePrice?: number
    salePrice?: number
    stockValue?: number
    potentialSaleValue?: number
  }[]
}

export interface StaffPerformanceRow {
  staffId: string
  /**
   * Each level may be null or absent. Reading a name takes `staff?.user?.firstName`, and the
   * result may still be empty.
   */
  staff?: { user?: { firstName?: string | null; lastName?: string | null } | null } | null
  appointmentCount?: number
  completedCount?: number
  cancelledCount?: number
  revenue?: number
  commissionEarned?: number
}

export interface ServicePopularityRow {
  serviceId: string
  service?: { name?: string | null; price?: number; durationMinutes?: number } | null
  bookingCount?: number
  revenue?: number
  percentage?: number
}

export interface CustomerStatsReport {
  totalCount?: number
  activeCount?: number
  newCount?: number
  avgSpend?: number
  totalRevenue?: number
  topCustomers?: { id: string; name: string; phone?: string | null; totalSpent?: number; visitCount?: number }[]
}

/** How a day's appointments ended. */
export interface AppointmentReportDay {
  date: string
  completed?: number
  cancelled?: number
  noShow?: number
}

/**
 * The pivot has three levels: the report, its documents and their lines. Both lists are optional,
 * so code that walks down must accept a report without documents and a document without lines.
 */
export interface StockPivotReport {
  totalAmount?: number
  totalSubTotal?: number
  totalVat?: number
  totalDiscount?: number
  documentCount?: number
  totalQuantity?: number
  documents?: StockPivotDocument[]
}

export interface StockPivotDocument {
  id: string
  documentNo: string
  documentDate: string
  documentTypeName: string
  partyName?: string | null
  subTotal?: number
  totalDiscount?: number
  totalVat?: number
  totalAmount?: number
  lines?: StockPivotLine[]
}

export interface StockPivotLine {
  id: string
  productName: string
  quantity?: number
  unitPrice?: number
  discountAmount?: number
  vatRate?: number
  vatAmount?: number
  lineTotal?: number
}

/** The branch that a report covers. Empty for all branches; `unassignedOnly` selects records without a branch. */
export interface BranchFilter {
  branchId?: string
  /**
   * The type allows `true` but not `false`: to turn the choice off, leave the field out.
   */
  unassignedOnly?: true
}

interface PivotFilter {
  documentType?: number
  supplierId?: string
  customerId?: string
  productId?: string
}

export const reportsApi = {
  // Takes a period but no branch, unlike the other reports that have a period.
  getStaffAccounting: (period: DayRange) =>
    withLists(unwrapped(get<StaffAccountingReport>('/reports/staff-accounting', period)), 'items'),
  getRevenue: (filter: DayRange & BranchFilter) => getList<RevenueReportDay>('/reports/revenue', filter),
  getSales: (filter: DayRange & BranchFilter) => unwrapped(get<SalesReport>('/reports/sales', filter)),
  getPurchases: (filter: DayRange & BranchFilter) => unwrapped(get<PurchasesReport>('/reports/purchases', filter)),
  getInvoices: (filter: DayRange & BranchFilter) => get<InvoiceReport>('/reports/invoices', filter),
  // Takes no filter, since the report has neither a period nor a branch.
  getStock: () => unwrapped(get<StockReport>('/reports/stock')),
  /** Quiet, because employees who see the appointments may not be allowed to see reports. */
  getAppointments: (filter: DayRange & BranchFilter) =>
    getList<AppointmentReportDay>('/reports/appointments', filter, quiet),
  getStaffPerformance: (filter: DayRange & BranchFilter) =>
    getList<StaffPerformanceRow>('/reports/staff-performance', filter),
  getServicePopularity: (filter: DayRange & BranchFilter) =>
    getList<ServicePopularityRow>('/reports/service-popularity', filter),
  getCustomerStats: (filter: DayRange & BranchFilter) => get<CustomerStatsReport>('/reports/customer-stats', filter),
  getStockPivot: (filter: DayRange & BranchFilter & PivotFilter) =>
    get<StockPivotReport>('/reports/stock-pivot', filter),
}

/** Creates the query function of a report, such as `revenueQuery(range, branch)`. */
const reportQuery =
  <Report>(name: string, load: (filter: DayRange & BranchFilter) => Promise<Report>, shows: readonly Subject[]) =>
  (range: DayRange, branch: BranchFilter = {}) =>
    queryOptions({
      queryKey: ['reports', name, range, branch],
      // Period and branch are merged into one flat filter. A range from 2026-06-01 to 2026-06-30
      // with `{ branchId: 'b1' }` becomes an object with `startDate`, `endDate` and `branchId`.
      // Without a branch, the default `{}` adds nothing, so the period alone is sent. The key
      // keeps both parts, so switching the branch doesn't show the figures of another one.
      queryFn: () => load({ ...range, ...branch }),
      meta: { shows },
    })

/**
 * Each constant is a function that takes a range and an optional branch. The name given here must
 * differ between reports, because two with the same name, range and branch would share one cache
 * entry. The loaders can be passed without `reportsApi` because they are arrow functions that
 * don't use `this`.
 */
export const revenueQuery = reportQuery('revenue', reportsApi.getRevenue, ['money'])
export const salesQuery = reportQuery('sales', reportsApi.getSales, ['documents', 'money'])
export const purchasesQuery = reportQuery('purchases', reportsApi.getPurchases, ['documents'])
export const invoicesReportQuery = reportQuery('invoices', reportsApi.getInvoices, ['documents'])
export const appointmentDaysQuery = reportQuery('appointments', reportsApi.getAppointments, ['calendar'])
export const staffPerformanceQuery = reportQuery('staff-performance', reportsApi.getStaffPerformance, ['calendar'])
export const servicePopularityQuery = reportQuery('service-popularity', reportsApi.getServicePopularity, ['calendar'])
export const customerStatsQuery = reportQuery('customer-stats', reportsApi.getCustomerStats, [
  'customers',
  'documents',
  'calendar',
])

/**
 * Has a single cache entry, as there is nothing to filter by. Invalidating `['reports', 'stock']`
 * doesn't reach the pivot below, whose second key element is `stock-pivot`.
 */
export const stockReportQuery = () =>
  queryOptions({
    queryKey: ['reports', 'stock'],
    queryFn: () => reportsApi.getStock(),
    meta: { shows: ['stock', 'products'] },
  })

/**
 * The whole filter is part of the key. React Query ignores the order of an object's fields and
 * those that are undefined, so `{ supplierId: undefined }` and a filter without `supplierId` share
 * an entry if the rest is equal.
 */
export const stockPivotQuery = (filter: DayRange & BranchFilter & PivotFilter) =>
  queryOptions({
    queryKey: ['reports', 'stock-pivot', filter],
    queryFn: () => reportsApi.getStockPivot(filter),
    meta: { shows: ['documents', 'stock'] },
  })

/**
 * The two days are picked out so that other fields of the object passed in reach neither the key
 * nor the request. The key doesn't start with `reports`, so invalidating `['reports']` leaves this
 * query alone; it has to be addressed by `['staff-accounting']`.
 */
export const staffAccountingQuery = ({ startDate, endDate }: DayRange) =>
  queryOptions({
    queryKey: ['staff-accounting', startDate, endDate],
    queryFn: () => reportsApi.getStaffAccounting({ startDate, endDate }),
    meta: { shows: ['money', 'staff', 'calendar'] },
  })
