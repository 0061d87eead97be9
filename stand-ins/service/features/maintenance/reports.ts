/*
 * Builds the monthly and yearly maintenance reports from receipts and appointments. `figures`
 * picks the records of a period by the beginning of their dates and adds up the money; `monthly`
 * adds rankings to that, and `yearly` calls it once for the year and once for each month. Nothing
 * is stored, so a cancelled receipt drops out of the revenue at the next request.
 */
import {
  MAINTENANCE_EQUIPMENT_TYPES,
  MaintenanceReceiptStatus as ReceiptStatus,
  MaintenanceAppointmentStatus as VisitStatus,
} from '@/services/enums/maintenance'
import { groupBy } from '@/utils/lists'
import { sumMoney } from '@/utils/money'
import { feature, get } from '../../feature'
import { sumQuantities } from '../../ledger'
import type { Tenant } from '../../people'
import { viewReceipt } from './receiptView'
import { appointments, equipment, type Receipt, receipts } from './records'

const TOP = 5

/** Adds up the rows with the same name, and puts the most valuable first. */
function ranked<Row extends { name: string; quantity: number; total: number }>(rows: Row[]) {
  // Lines "A" at 100 and 50 and "B" at 120 give A first with a count of 2 and a total of 150, then
  // B. `count` is the number of lines, `quantity` the sum of their amounts.
  const groups = groupBy(rows, ({ name }) => name)
  return Array.from(groups, ([name, members]) => ({
    name,
    count: members.length,
    quantity: sumQuantities(members.map(({ quantity }) => quantity)),
    total: sumMoney(members.map(({ total }) => total)),
  })).sort((a, b) => b.total - a.total)
}

/** `period` is the beginning of the records' dates: "2026-03" for a month, "2026" for a year. */
function figures(tenant: Tenant, period: string) {
  // Keeps receipts of every status, because drafts and cancelled ones are counted too; money is
  // taken from the completed ones below.
  const written = receipts(tenant).all.filter(({ receiptDate }) => receiptDate.startsWith(period))
  const completed = written
    .filter(({ status }) => status === ReceiptStatus.Completed)
    .map(receipt => viewReceipt(tenant, receipt))
  // Visits go by their scheduled date, so a visit and its receipt can fall into different periods.
  const visits = appointments(tenant).all.filter(({ scheduledDate }) => scheduledDate.startsWith(period))
  const revenue = sumMoney(completed.map(({ grandTotal }) => grandTotal))
  const cost = sumMoney(completed.map(({ costTotal }) => costTotal))
  // Profit is added up with the cost negated, so it goes through `sumMoney` like the other
  // amounts: 1341.1 and -480 give 861.1.
  return {
    completed,
    money: { revenue, cost, profit: sumMoney([revenue, -cost]) },
    countReceipts: (wanted: ReceiptStatus) => written.filter(({ status }: Receipt) => status === wanted).length,
    countVisits: (wanted: VisitStatus) => visits.filter(({ status }) => status === wanted).length,
    visitCount: visits.length,
  }
}

function monthly(tenant: Tenant, period: string) {
  const { completed, money, countReceipts, countVisits, visitCount } = figures(tenant, period)
  const labor = completed.flatMap(({ laborItems }) => laborItems)
  const parts = completed.flatMap(receipt => receipt.parts)
  // Left unrounded per line; the amounts are added up by `sumMoney` in `ranked`.
  const worth = ({ quantity, unitPrice }: { quantity: number; unitPrice: number }) => quantity * unitPrice
  // Each receipt is one row, so the count in the breakdown is a number of receipts. The quantity
  // of 1 is there only because `ranked` requires the field. Equipment with receipts cannot be
  // removed, so its type can still be looked up.
  const byType = completed.map(({ equipmentId, grandTotal }) => ({
    name: MAINTENANCE_EQUIPMENT_TYPES[equipment(tenant).get(equipmentId).equipmentType],
    quantity: 1,
    total: grandTotal,
  }))
  // Jobs are reported by how many lines name them, parts by how many pieces were sold. Both are
  // ranked by value before the cut to `TOP`, while the breakdown by equipment type is left whole.
  return {
    ...money,
    completedReceiptCount: completed.length,
    draftReceiptCount: countReceipts(ReceiptStatus.Draft),
    cancelledReceiptCount: countReceipts(ReceiptStatus.Cancelled),
    invoicedReceiptCount: completed.filter(({ isInvoiced }) => isInvoiced).length,
    totalAppointmentCount: visitCount,
    plannedAppointmentCount: countVisits(VisitStatus.Planned),
    completedAppointmentCount: countVisits(VisitStatus.Completed),
    cancelledAppointmentCount: countVisits(VisitStatus.Cancelled),
    noAccessAppointmentCount: countVisits(VisitStatus.NoAccess),
    topJobs: ranked(labor.map(line => ({ name: line.description, quantity: line.quantity, total: worth(line) })))
      .slice(0, TOP)
      .map(({ name, count, total }) => ({ description: name, count, total })),
    topParts: ranked(parts.map(line => ({ name: line.productName, quantity: line.quantity, total: worth(line) })))
      .slice(0, TOP)
      .map(({ name, quantity, total }) => ({ productName: name, quantity, total })),
    equipmentTypeBreakdown: ranked(byType).map(({ name, count, total }) => ({
      equipmentTypeName: name,
      receiptCount: count,
      revenue: total,
    })),
  }
}

/**
 * `totalReceiptCount` covers completed receipts only, in line with the `receiptCount` of the
 * months.
 */
function yearly(tenant: Tenant, year: string) {
  const { completed, money, countVisits } = figures(tenant, year)
  return {
    totalRevenue: money.revenue,
    totalCost: money.cost,
    totalProfit: money.profit,
    totalReceiptCount: completed.length,
    totalCompletedAppointmentCount: countVisits(VisitStatus.Completed),
    months: Array.from({ length: 12 }, (_, index) => {
      // Index 0 becomes "01", giving a period such as "2026-01". Months without records keep their
      // place, so the list has twelve entries.
      const month = figures(tenant, `${year}-${String(index + 1).padStart(2, '0')}`)
      return {
        month: index + 1,
        ...month.money,
        receiptCount: month.completed.length,
        completedAppointmentCount: month.countVisits(VisitStatus.Completed),
      }
    }),
  }
}

// The month is padded because the period is matched as text: a request for month 3 must become
// "2026-03", as "2026-3" would match no ISO date.
feature({
  module: 'maintenance',
  routes: [
    get('/maintenance/reports/monthly', ({ tenant, query }) =>
      monthly(tenant, `${query.get('year')}-${query.get('month')?.padStart(2, '0')}`),
    ),
    get('/maintenance/reports/yearly', ({ tenant, query }) => yearly(tenant, query.get('year') ?? '')),
  ],
})
