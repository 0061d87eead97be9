/*
 * Describes every branch comparison as data: which figures a report yields, how they look and
 * which one the bars compare. The small functions below build a Figure, which takes a report of
 * unknown shape and returns a number. They cover three shapes: an object that holds the figures
 * itself, an array of rows to be counted or added up, and an object with `items` and `totals`. The
 * table component calls these figures once per business for the cells and again for totals and
 * bars, so they must stay free of side effects.
 */
import {
  FileText,
  type LucideIcon,
  Package,
  Scissors,
  ShoppingBag,
  ShoppingCart,
  TrendingUp,
  UserCog,
  Users,
  Wallet,
} from 'lucide-react'
import type { ContainerBreakpoint } from '@/ui/containerWidth'
import { isRecord } from '@/utils/foreignData'
import { sumIncomeExpense } from '@/utils/incomeSummary'
import { sumMoney } from '@/utils/money'
import { finiteOrZero } from '@/utils/numbers'

/** `sign` is green, and red below zero. */
export type Tone =
  'green' | 'red' | 'orange' | 'amber' | 'purple' | 'blue' | 'indigo' | 'pink' | 'sky' | 'teal' | 'sign'

/** Computes one figure from a business's report. Missing data counts as 0. */
type Figure = (report: unknown) => number

/**
 * One column of figures. The figure supplies the number; the other fields only steer how it is
 * worded, coloured, totalled and placed. Leaving out an optional field gives an uncoloured amount
 * of normal weight with a total.
 */
export interface FigureColumn {
  header: string
  /**
   * Runs for each business's report, and its results are added up for the total unless hasTotal is
   * false.
   */
  figure: Figure
  /** Undefined for an amount in lira. */
  unit?: 'count' | 'days'
  /**
   * Left out for neutral text. `sign` suits figures that can fall below zero, such as a profit.
   */
  tone?: Tone
  /** Coloured only if the figure isn't 0. */
  warns?: true
  isStrong?: true
  /**
   * Handed unchanged to the DataTable column.
   */
  from?: ContainerBreakpoint
  /** False for figures that can't be added up, such as an average. */
  hasTotal?: false
  /** The reversed payments, shown below the figure. */
  reversals?: Figure
}

/**
 * One tab's comparison. Its columns and its bar must read the shape that the report under this key
 * has: a Figure made for another shape doesn't fail but shows 0 for every business.
 */
export interface ReportTable {
  /** The report's name on the server. */
  key: string
  /**
   * Shown to the user; it also becomes part of the table's accessible label.
   */
  label: string
  icon: LucideIcon
  /** False for reports that only know the present state. */
  hasPeriod?: false
  /**
   * Shown in this order, after the business's name and before the bar.
   */
  columns: readonly FigureColumn[]
  /** A click on a business shows its staff. */
  opensStaff?: true
  /** Adds a column of bars that compares the businesses by one figure. */
  bar?: { figure: Figure; tone: Tone; from: ContainerBreakpoint }
}

/**
 * Gives the rows of a report that is a plain array. Anything else, such as null or an object,
 * gives an empty list, and entries that aren't records are dropped, so the functions that use it
 * can read fields without checks.
 */
const rowsOf = (report: unknown) => (Array.isArray(report) ? report.filter(isRecord) : [])

/**
 * Reads a figure that the report holds directly. field('invoiceCount') gives 12 for {
 * invoiceCount: 12 }, and 0 if the report isn't a record, the field is missing or its value isn't
 * a finite number.
 */
const field =
  (name: string): Figure =>
  report =>
    isRecord(report) ? finiteOrZero(report[name]) : 0

/**
 * Counts only the entries that are records: an array of two records and a null gives 2.
 */
const rowCount: Figure = report => rowsOf(report).length
/**
 * Adds up one field over the rows of an array report. Rows with bookingCount 3 and 4 give 7, and
 * an empty or missing report has nothing to add. It serves counts as well as amounts.
 */
const sumOf =
  (name: string): Figure =>
  report =>
    sumMoney(rowsOf(report).map(row => row[name]))

/**
 * Picks one part of the summary that sumIncomeExpense makes of the rows. Income, expense, net and
 * reversals all come from that one summary, so the columns of the revenue table follow the same
 * rules. The type of `part` limits it to the names the summary really has.
 */
const money =
  (part: keyof ReturnType<typeof sumIncomeExpense>): Figure =>
  report =>
    sumIncomeExpense(rowsOf(report))[part]

/**
 * Reads a figure from the `totals` object inside a report. The totals are taken as the report
 * states them, not added up from `items`. A report without `totals` gives 0, because field refuses
 * anything that isn't a record.
 */
const staffTotal =
  (name: string): Figure =>
  report =>
    isRecord(report) ? field(name)(report.totals) : 0

/**
 * The employees in a report's `items`, or an empty list for any other shape. The table component
 * uses it both to decide whether a business can stay open and to fill the opened row, and the
 * staff count is this list's length.
 */
export const staffOf = (report: unknown) => (isRecord(report) ? rowsOf(report.items) : [])

/**
 * Sales and purchases share this layout and differ in names, main amount and colour. The amount
 * and its tone feed both the first column and the bar, so the bar always compares the figure that
 * the table leads with. The other columns read the same field names for both reports.
 */
const tradeTable = (
  names: Pick<ReportTable, 'key' | 'label' | 'icon'>,
  header: string,
  amount: Figure,
  tone: 'green' | 'orange',
): ReportTable => ({
  ...names,
  columns: [
    { header, figure: amount, tone },
    { header: 'KDV', figure: field('totalVat') },
    { header: 'Fatura', figure: field('invoiceCount'), unit: 'count', from: 'sm' },
    { header: 'Stok Belge', figure: field('stockDocumentCount'), unit: 'count', from: 'sm' },
  ],
  bar: { figure: amount, tone, from: 'lg' },
})

/** All comparisons, in the order of their tabs. */
export const REPORT_TABLES: readonly ReportTable[] = [
  {
    key: 'revenue',
    label: 'Gelir',
    icon: TrendingUp,
    columns: [
      { header: 'Gelir', figure: money('income'), tone: 'green', reversals: money('collectionReversals') },
      { header: 'Gider', figure: money('expense'), tone: 'red', from: 'sm' },
      { header: 'Net', figure: money('net'), isStrong: true },
    ],
    bar: { figure: money('net'), tone: 'sign', from: 'lg' },
  },
  tradeTable({ key: 'sales', label: 'Satış', icon: ShoppingCart }, 'Toplam Satış', field('totalSalesAmount'), 'green'),
  tradeTable(
    { key: 'purchases', label: 'Alış', icon: ShoppingBag },
    'Toplam Alış',
    field('totalPurchaseAmount'),
    'orange',
  ),
  {
    key: 'invoices',
    label: 'Faturalar',
    icon: FileText,
    columns: [
      { header: 'Satış Fat.', figure: field('saleCount'), unit: 'count', from: 'md' },
      { header: 'Alış Fat.', figure: field('purchaseCount'), unit: 'count', from: 'md' },
      { header: 'Satış Tutarı', figure: field('totalSaleAmount'), tone: 'green' },
      { header: 'Alış Tutarı', figure: field('totalPurchaseAmount'), tone: 'orange', from: 'sm' },
      { header: 'Net KDV', figure: field('netVat'), isStrong: true },
    ],
  },
  {
    key: 'stock',
    label: 'Stok',
    icon: Package,
    hasPeriod: false,
    columns: [
      { header: 'Ürün', figure: field('totalProductCount'), unit: 'count', from: 'sm' },
      { header: 'Düşük Stok', figure: field('lowStockCount'), unit: 'count', tone: 'amber', warns: true, from: 'md' },
      { header: 'Tükenmiş', figure: field('outOfStockCount'), unit: 'count', tone: 'red', warns: true, from: 'md' },
      { header: 'Stok Değeri', figure: field('totalStockValue') },
      { header: 'Satış Değeri', figure: field('totalSaleValue'), tone: 'green' },
    ],
    bar: { figure: field('totalStockValue'), tone: 'blue', from: 'lg' },
  },
  {
    key: 'staff-performance',
    label: 'Personel',
    icon: UserCog,
    columns: [
      { header: 'Personel', figure: rowCount, unit: 'count', from: 'md' },
      { header: 'Randevu', figure: sumOf('appointmentCount'), unit: 'count', from: 'sm' },
      { header: 'Tamamlanan', figure: sumOf('completedCount'), unit: 'count', tone: 'green', from: 'md' },
      { header: 'Ciro', figure: sumOf('revenue') },
      { header: 'Komisyon', figure: sumOf('commissionEarned'), tone: 'purple' },
    ],
    bar: { figure: sumOf('revenue'), tone: 'indigo', from: 'lg' },
  },
  {
    key: 'service-popularity',
    label: 'Hizmetler',
    icon: Scissors,
    columns: [
      { header: 'Hizmet Sayısı', figure: rowCount, unit: 'count' },
      { header: 'Rezervasyon', figure: sumOf('bookingCount'), unit: 'count' },
      { header: 'Ciro', figure: sumOf('revenue'), tone: 'green' },
    ],
    bar: { figure: sumOf('revenue'), tone: 'pink', from: 'lg' },
  },
  {
    key: 'customer-stats',
    label: 'Müşteriler',
    icon: Users,
    columns: [
      { header: 'Toplam', figure: field('totalCount'), unit: 'count' },
      { header: 'Aktif', figure: field('activeCount'), unit: 'count', tone: 'green', from: 'sm' },
      { header: 'Yeni', figure: field('newCount'), unit: 'count', tone: 'purple', from: 'sm' },
      { header: 'Ciro', figure: field('totalRevenue') },
      { header: 'Ort. Harcama', figure: field('avgSpend'), from: 'sm', hasTotal: false },
    ],
    bar: { figure: field('totalRevenue'), tone: 'sky', from: 'lg' },
  },
  {
    key: 'staff-accounting',
    label: 'Personel Muhasebesi',
    icon: Wallet,
    opensStaff: true,
    columns: [
      { header: 'Personel', figure: report => staffOf(report).length, unit: 'count', from: 'md' },
      { header: 'Randevu', figure: staffTotal('totalCompletedAppointments'), unit: 'count', from: 'md' },
      { header: 'Paket', figure: staffTotal('totalPackageSales'), unit: 'count', from: 'lg' },
      { header: 'Ürün', figure: staffTotal('totalProductSales'), unit: 'count', from: 'lg' },
      { header: 'İzin', figure: staffTotal('totalLeaveDays'), unit: 'days', from: 'lg' },
      { header: 'Gelir', figure: staffTotal('totalRevenue'), tone: 'green' },
      { header: 'Maliyet', figure: staffTotal('totalCost'), tone: 'red', from: 'sm' },
      { header: 'Kârlılık', figure: staffTotal('totalNetProfitability'), tone: 'sign', isStrong: true },
    ],
    bar: { figure: staffTotal('totalRevenue'), tone: 'teal', from: 'xl' },
  },
]
