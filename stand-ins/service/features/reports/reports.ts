/*
 * Computes the reports on money, invoices, stock, appointments, staff and customers, and serves
 * them by name. A request's query becomes a Scope, the route looks up the report's function in
 * REPORTS, and that function filters the tenant's records with covers or isWithin, groups them and
 * adds them up. Amounts are summed with sumMoney, and averages, shares and commissions are rounded
 * with roundMoney. Sales, purchases and the pivot come from the trade module, whose documents
 * already have their returns subtracted; the customer report builds on the same documents.
 */
import { InvoiceStatus, InvoiceType } from '@/services/enums/documents'
import { AppointmentStatus } from '@/services/enums/salon'
import { StockDocumentType as Type } from '@/services/enums/stock'
import { turkeyDayOf } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { roundMoney, sumMoney } from '@/utils/money'
import { feature, get } from '../../feature'
import { fullName, type Tenant } from '../../people'
import { NotBuilt } from '../../refusal'
import type { Service } from '../../service'
import { customers } from '../customers/customers'
import { staffReport } from '../finance/staffReport'
import { report as sumTransactions, transactionsOf } from '../finance/transactions'
import { products, viewProduct } from '../products/products'
import { appointments, type BookedAppointment } from '../salon/dayPlan'
import { staff, staffFullName } from '../staff/staff'
import { invoices, viewInvoice } from '../trade/invoices'
import { covers, isWithin, readScope, type Scope } from './scope'
import { purchases, sales, stockPivot, tradedDocuments } from './trade'

/** A business's reports. They store no figures: each one is computed from the business's records. */

/** Income and expenses of each day. A refund counts on the day on which the money was paid back. */
function revenue(tenant: Tenant, scope: Scope) {
  // A day without transactions gets no row, as the days come from the transactions themselves.
  const counted = transactionsOf(tenant).filter(row => covers(scope, row, row.transactionDate))
  const days = groupBy(counted, ({ transactionDate }) => turkeyDayOf(transactionDate))
  return [...days]
    .sort(([a], [b]) => a.localeCompare(b))
    .map(([date, rows]) => {
      const { totalIncome: income, totalExpense: expense, netProfit: net, collectionReversals } = sumTransactions(rows)
      return { date, income, expense, net, collectionReversals }
    })
}

/**
 * The limit for the recent invoices, the products of the highest value and the top customers.
 */
const MOST_LISTED = 20

function invoiced(tenant: Tenant, scope: Scope) {
  const written = invoices(tenant)
    .all.filter(invoice => covers(scope, invoice, invoice.invoiceDate))
    .map(invoice => viewInvoice(tenant, invoice))
  // Cancelled invoices stay out of the counts and amounts, but written keeps them for the status
  // breakdown and the recent invoices.
  const counted = written.filter(({ status }) => status !== InvoiceStatus.Cancelled)
  const inStatus = (wanted: InvoiceStatus) => written.filter(({ status }) => status === wanted).length
  const of = (type: InvoiceType) => {
    const rows = counted.filter(({ invoiceType }) => invoiceType === type)
    const amount = sumMoney(rows.map(({ grandTotal }) => grandTotal))
    return { count: rows.length, amount, vat: sumMoney(rows.map(({ vatTotal }) => vatTotal)) }
  }
  const [sold, bought] = [of(InvoiceType.Sale), of(InvoiceType.Purchase)]
  // Returns also reduce the VAT.
  const vatCollected = sumMoney([sold.vat, -of(InvoiceType.SaleReturn).vat])
  // With 300 on sales, 100 on their returns and 80 on purchases, 200 is collected and 80 paid, so
  // netVat is 120. It is negative when more was paid than collected.
  const vatPaid = sumMoney([bought.vat, -of(InvoiceType.PurchaseReturn).vat])
  // Return invoices are part of totalCount, but of neither saleCount nor purchaseCount, so those
  // two needn't add up to it. The sort below works in place, which is harmless to the stored
  // invoices because map has made a new array.
  return {
    totalCount: counted.length,
    saleCount: sold.count,
    purchaseCount: bought.count,
    totalSaleAmount: sold.amount,
    totalPurchaseAmount: bought.amount,
    vatCollected,
    vatPaid,
    netVat: sumMoney([vatCollected, -vatPaid]),
    statusBreakdown: {
      draft: inStatus(InvoiceStatus.Draft),
      approved: inStatus(InvoiceStatus.Approved),
      cancelled: inStatus(InvoiceStatus.Cancelled),
    },
    recentInvoices: written
      .sort((a, b) => b.invoiceDate.localeCompare(a.invoiceDate))
      .slice(0, MOST_LISTED)
      .map(({ id, invoiceNo, invoiceType, invoiceDate, customerName, supplierName, status, grandTotal }) => ({
        id,
        invoiceNo,
        invoiceType: InvoiceType[invoiceType],
        invoiceDate,
        partyName: customerName ?? supplierName ?? '',
        status: InvoiceStatus[status],
        grandTotal,
      })),
  }
}

const goodsOf = (tenant: Tenant, service: Service) =>
  products(tenant).all.map(product => viewProduct(product, { service, tenant }))
/**
 * Follows what viewProduct returns, so a field that is renamed there shows up as a type error
 * here.
 */
type Goods = ReturnType<typeof goodsOf>

/**
 * A product whose stock isn't tracked is never out of stock, whatever its currentStock says.
 */
const isOut = ({ trackStock, currentStock }: Goods[number]) => trackStock && currentStock <= 0

/** Products to buy, those with the lowest stock first. */
const shortOf = (goods: Goods) =>
  goods
    .filter(product => product.isActive && (product.isLowStock || isOut(product)))
    .sort((a, b) => a.currentStock - b.currentStock)
    .map(({ id, name, categoryName, barcode, currentStock, unit, minStockLevel }) => ({
      id,
      name,
      categoryName,
      barcode,
      currentStock,
      unit,
      minStockLevel,
    }))

/**
 * Callers may cut this list at the end: the products with the least stock stand at the front.
 */
export const lowStockProducts = (tenant: Tenant, service: Service) => shortOf(goodsOf(tenant, service))

/** Always today's stock, whatever days were requested. A stock below zero is worth nothing. */
function stock(tenant: Tenant, _: Scope, service: Service) {
  const goods = goodsOf(tenant, service)
  const active = goods.filter(({ isActive }) => isActive)
  // A missing price counts as 0. At a price of 50, a stock of 3 is worth 150 and a stock of -2 is
  // worth 0, so it takes nothing off the other products.
  const worth = (rows: Goods, price: 'purchasePrice' | 'salePrice') =>
    sumMoney(rows.map(product => Math.max(0, product.currentStock) * (product[price] ?? 0)))
  const [totalStockValue, totalSaleValue] = [worth(goods, 'purchasePrice'), worth(goods, 'salePrice')]
  // A product is in at most one of lowStockCount and outOfStockCount, because the first needs a
  // stock above zero, while lowStockProducts lists both kinds. The counts of low and missing stock
  // leave out inactive products, but the values, the categories and topValueProducts include them,
  // since their goods still have a worth.
  return {
    totalProductCount: goods.length,
    activeCount: active.length,
    lowStockCount: active.filter(({ isLowStock, currentStock }) => isLowStock && currentStock > 0).length,
    outOfStockCount: active.filter(isOut).length,
    totalStockValue,
    totalSaleValue,
    potentialProfit: sumMoney([totalSaleValue, -totalStockValue]),
    lowStockProducts: shortOf(goods),
    categoryBreakdown: [...groupBy(goods, ({ categoryId }) => categoryId)]
      .map(([categoryId, rows]) => ({
        categoryId,
        name: rows[0]?.categoryName,
        count: rows.length,
        value: worth(rows, 'purchasePrice'),
      }))
      .sort((a, b) => b.value - a.value),
    topValueProducts: goods
      .map(product => ({
        id: product.id,
        name: product.name,
        currentStock: product.currentStock,
        purchasePrice: product.purchasePrice,
        salePrice: product.salePrice ?? 0,
        stockValue: worth([product], 'purchasePrice'),
        potentialSaleValue: worth([product], 'salePrice'),
      }))
      .sort((a, b) => b.stockValue - a.stockValue)
      .slice(0, MOST_LISTED),
  }
}

/**
 * The period applies to the day of the appointment, and the branch to the appointment's own
 * branchId.
 */
const appointmentsIn = (tenant: Tenant, scope: Scope) =>
  appointments(tenant).all.filter(row => covers(scope, row, row.appointmentDate))

const isCompleted = ({ status }: { status: AppointmentStatus }) => status === AppointmentStatus.Completed

/** How each day's appointments ended. */
function appointmentDays(tenant: Tenant, scope: Scope) {
  // Other statuses have no column: a day with nothing but pending appointments still gets a row,
  // with three zeros.
  const days = groupBy(appointmentsIn(tenant, scope), ({ appointmentDate }) => appointmentDate.slice(0, 10))
  const count = (rows: BookedAppointment[], wanted: AppointmentStatus) =>
    rows.filter(({ status }) => status === wanted).length
  return [...days]
    .sort(([a], [b]) => a.localeCompare(b))
    .map(([date, rows]) => ({
      date,
      completed: count(rows, AppointmentStatus.Completed),
      cancelled: count(rows, AppointmentStatus.Cancelled),
      noShow: count(rows, AppointmentStatus.NoShow),
    }))
}

function staffPerformance(tenant: Tenant, scope: Scope, service: Service) {
  const booked = groupBy(appointmentsIn(tenant, scope), ({ staffId }) => staffId)
  return staff(tenant)
    .all.flatMap(member => {
      const own = booked.get(member.id)
      // Members without an appointment in the period get no row, as flatMap drops the empty array.
      if (!own) return []
      const completed = own.filter(isCompleted)
      // Only completed appointments earn revenue and commission: 2500 at a commissionRate of 10
      // gives 250. The rate is the member's present one, also for past periods.
      const earned = sumMoney(completed.map(({ totalAmount }) => totalAmount))
      // The first word is the first name and the rest is the last name: "A B C" becomes "A" and "B
      // C". A single word leaves the last name empty.
      const [firstName = '', ...rest] = staffFullName(service, member).split(' ')
      return {
        staffId: member.id,
        staff: { user: { firstName, lastName: rest.join(' ') } },
        appointmentCount: own.length,
        completedCount: completed.length,
        cancelledCount: own.filter(({ status }) => status === AppointmentStatus.Cancelled).length,
        revenue: earned,
        commissionEarned: roundMoney((earned * member.commissionRate) / 100),
      }
    })
    .sort((a, b) => b.revenue - a.revenue)
}

function servicePopularity(tenant: Tenant, scope: Scope) {
  // Pending, approved and missed appointments count as bookings here, although they bring no
  // revenue below.
  const live = appointmentsIn(tenant, scope).filter(
    ({ status }) => status !== AppointmentStatus.Cancelled && status !== AppointmentStatus.Rejected,
  )
  // One row per booked service, so an appointment with three services counts three times. The
  // status has to be copied onto the row, because the grouping below loses sight of the
  // appointment.
  const performed = live.flatMap(appointment =>
    appointment.services.map(service => ({ ...service, isPaid: isCompleted(appointment) })),
  )
  // The share is taken of all booked services, not of appointments: 3 of 12 give 25. Without
  // bookings there are no groups, so the division by performed.length never meets a zero. Name,
  // price and duration come from the first booking of the group, while the revenue adds up the
  // price of each paid one.
  return [...groupBy(performed, ({ serviceId }) => serviceId)]
    .map(([serviceId, bookings]) => ({
      serviceId,
      service: {
        name: bookings[0]?.serviceName,
        price: bookings[0]?.price,
        durationMinutes: bookings[0]?.durationMinutes,
      },
      bookingCount: bookings.length,
      revenue: sumMoney(bookings.map(({ isPaid, price }) => (isPaid ? price : 0))),
      percentage: roundMoney((bookings.length / performed.length) * 100),
    }))
    .sort((a, b) => b.bookingCount - a.bookingCount)
}

/** Customers who bought something or came for an appointment count as active. */
function customerStats(tenant: Tenant, scope: Scope) {
  const visits = appointmentsIn(tenant, scope).filter(isCompleted)
  const bought = tradedDocuments(tenant, scope).filter(({ documentType }) => documentType === Type.Sale)
  // Visits and sales are brought to one shape to be added up together. Those without a customer
  // are dropped, so totalRevenue covers known customers only and can be lower than the business's
  // sales.
  const spent = [...visits, ...bought].flatMap(({ customerId, totalAmount }) =>
    customerId ? { customerId, totalAmount } : [],
  )
  const activeCount = new Set(spent.map(({ customerId }) => customerId)).size
  const totalRevenue = sumMoney(spent.map(({ totalAmount }) => totalAmount))
  // totalCount ignores the scope, and newCount looks at the period but not at the branch. Two
  // customers who spent 300 and 100 give an avgSpend of 200; the check for zero avoids a division
  // by zero when nobody was active.
  return {
    totalCount: customers(tenant).all.length,
    activeCount,
    newCount: customers(tenant).all.filter(({ createdAt }) => isWithin(scope, createdAt)).length,
    totalRevenue,
    avgSpend: activeCount > 0 ? roundMoney(totalRevenue / activeCount) : 0,
    topCustomers: [...groupBy(spent, ({ customerId }) => customerId)]
      .flatMap(([id, visits]) => {
        // Someone whose customer record isn't found is left out of this list, but the amount stays
        // in totalRevenue and activeCount. visitCount includes sales as well as appointments.
        const customer = customers(tenant).find(id)
        const totalSpent = sumMoney(visits.map(({ totalAmount }) => totalAmount))
        if (!customer) return []
        const { phone, companyName } = customer
        return { id, name: companyName || fullName(customer), phone, totalSpent, visitCount: visits.length }
      })
      .sort((a, b) => b.totalSpent - a.totalSpent)
      .slice(0, MOST_LISTED),
  }
}

/**
 * staffReport gets a definite last day, so an open end becomes one that lies after any real
 * record. The branch of the scope isn't passed on.
 */
const staffAccounting = (tenant: Tenant, { startDate = '', endDate }: Scope, service: Service) =>
  staffReport(service, tenant, startDate, endDate || '9999-12-31')

/** By the names that the API's addresses use. */
export const REPORTS: Record<string, (tenant: Tenant, scope: Scope, service: Service) => unknown> = {
  revenue,
  sales,
  purchases,
  invoices: invoiced,
  stock,
  appointments: appointmentDays,
  'staff-performance': staffPerformance,
  'service-popularity': servicePopularity,
  'customer-stats': customerStats,
  'staff-accounting': staffAccounting,
}

// The home page of a shop shows this report to users of any of these modules.
feature({
  module: ['reports', 'products', 'stock_movements'],
  routes: get('/reports/stock', ({ service, tenant, query }) => stock(tenant, readScope(query), service)),
})

// The pivot needs a route of its own: it reads further filters from the query, and its name is no
// key of REPORTS, so the general route would refuse it.
feature({
  module: 'reports',
  routes: [
    get('/reports/stock-pivot', ({ tenant, query }) => stockPivot(tenant, readScope(query), query)),
    get('/reports/:type', ({ service, tenant, query }, type) => {
      const report = REPORTS[type]
      if (!report) throw new NotBuilt(`report "${type}"`)
      return report(tenant, readScope(query), service)
    }),
  ],
})
