import { InvoiceStatus, InvoiceType } from '@/services/enums/documents'
import { AppointmentStatus } from '@/services/enums/salon'
import { StockDocumentStatus as Status, StockDocumentType as Type } from '@/services/enums/stock'
import type { DayRange } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { roundMoney, sumMoney } from '@/utils/money'
import { turkishDay } from '../../days'
import type { Tenant } from '../../people'
import type { Service } from '../../service'
import { customers } from '../customers/customers'
import { staffReport } from '../finance/staffReport'
import { report as sumTransactions, transactionsOf } from '../finance/transactions'
import { products, viewProduct } from '../products/products'
import { appointments } from '../salon/dayPlan'
import { staff, staffFullName } from '../staff/staff'
import { type StockDocument, stockDocuments, totalsOf } from '../stock/stockBooking'
import { returnsOf } from '../stock/stockReturns'
import { invoices, viewInvoice } from '../trade/invoices'

/** What a business's reports say. They keep no figures: each one adds up what the books hold. */

/** A missing day leaves that side open. */
type Period = Partial<DayRange>

const isWithin = ({ startDate = '', endDate = '' }: Period, time: string) => {
  const day = turkishDay(time)
  return day >= startDate && (!endDate || day <= endDate)
}

/** Each day's money; what was given back counts on the day on which it left. */
function revenue(tenant: Tenant, period: Period) {
  const counted = transactionsOf(tenant).filter(({ transactionDate }) => isWithin(period, transactionDate))
  const days = groupBy(counted, ({ transactionDate }) => turkishDay(transactionDate))
  return [...days]
    .sort(([a], [b]) => a.localeCompare(b))
    .map(([date, rows]) => {
      const { totalIncome: income, totalExpense: expense, netProfit: net, collectionReversals } = sumTransactions(rows)
      return { date, income, expense, net, collectionReversals }
    })
}

const isInForce = ({ status }: StockDocument) => status === Status.Confirmed || status === Status.PartiallyReturned

/** Goods that came back leave the day of the sale. */
function trade(tenant: Tenant, documentType: Type, period: Period) {
  const traded = stockDocuments(tenant).all.filter(
    document =>
      document.documentType === documentType && isInForce(document) && isWithin(period, document.documentDate),
  )
  const returned = traded.flatMap(({ id }) => returnsOf(tenant, id)).filter(isInForce)
  const sum = (amountOf: (document: StockDocument) => number) =>
    sumMoney([...traded.map(amountOf), ...returned.map(document => -amountOf(document))])
  return {
    total: sum(({ totalAmount }) => totalAmount),
    totalVat: sum(({ lines, totalAmount }) => totalsOf(lines, totalAmount).totalVat),
    invoiceCount: traded.filter(({ isInvoiced }) => isInvoiced).length,
    stockDocumentCount: traded.length,
  }
}

function sales(tenant: Tenant, period: Period) {
  const { total: totalSalesAmount, ...counts } = trade(tenant, Type.Sale, period)
  return { totalSalesAmount, ...counts }
}

function purchases(tenant: Tenant, period: Period) {
  const { total: totalPurchaseAmount, ...counts } = trade(tenant, Type.Purchase, period)
  return { totalPurchaseAmount, ...counts }
}

function invoiced(tenant: Tenant, period: Period) {
  const counted = invoices(tenant)
    .all.filter(({ status, invoiceDate }) => status !== InvoiceStatus.Cancelled && isWithin(period, invoiceDate))
    .map(invoice => viewInvoice(tenant, invoice))
  const of = (type: InvoiceType) => {
    const rows = counted.filter(({ invoiceType }) => invoiceType === type)
    const amount = sumMoney(rows.map(({ grandTotal }) => grandTotal))
    return { count: rows.length, amount, vat: sumMoney(rows.map(({ vatTotal }) => vatTotal)) }
  }
  const [sold, bought] = [of(InvoiceType.Sale), of(InvoiceType.Purchase)]
  return {
    totalCount: counted.length,
    saleCount: sold.count,
    purchaseCount: bought.count,
    totalSaleAmount: sold.amount,
    totalPurchaseAmount: bought.amount,
    vatCollected: sold.vat,
    vatPaid: bought.vat,
    netVat: sumMoney([sold.vat, -bought.vat]),
  }
}

/** Of today. What the books have below zero is worth nothing. */
function stock(tenant: Tenant, _: Period, service: Service) {
  const goods = products(tenant).all.map(product => viewProduct(product, { service, tenant }))
  const worth = (price: 'purchasePrice' | 'salePrice') =>
    sumMoney(goods.map(product => Math.max(0, product.currentStock) * (product[price] ?? 0)))
  return {
    totalProductCount: goods.length,
    lowStockCount: goods.filter(({ isLowStock, currentStock }) => isLowStock && currentStock > 0).length,
    outOfStockCount: goods.filter(({ trackStock, currentStock }) => trackStock && currentStock <= 0).length,
    totalStockValue: worth('purchasePrice'),
    totalSaleValue: worth('salePrice'),
  }
}

const appointmentsIn = (tenant: Tenant, period: Period) =>
  appointments(tenant).all.filter(({ appointmentDate }) => isWithin(period, appointmentDate))

const isCompleted = ({ status }: { status: AppointmentStatus }) => status === AppointmentStatus.Completed

function staffPerformance(tenant: Tenant, period: Period, service: Service) {
  const booked = groupBy(appointmentsIn(tenant, period), ({ staffId }) => staffId)
  return staff(tenant)
    .all.flatMap(member => {
      const own = booked.get(member.id)
      if (!own) return []
      const completed = own.filter(isCompleted)
      const earned = sumMoney(completed.map(({ totalAmount }) => totalAmount))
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

function servicePopularity(tenant: Tenant, period: Period) {
  const live = appointmentsIn(tenant, period).filter(
    ({ status }) => status !== AppointmentStatus.Cancelled && status !== AppointmentStatus.Rejected,
  )
  const performed = live.flatMap(appointment =>
    appointment.services.map(service => ({ ...service, isPaid: isCompleted(appointment) })),
  )
  return [...groupBy(performed, ({ serviceId }) => serviceId)]
    .map(([serviceId, bookings]) => ({
      serviceId,
      service: { name: bookings[0]?.serviceName, price: bookings[0]?.price },
      bookingCount: bookings.length,
      revenue: sumMoney(bookings.map(({ isPaid, price }) => (isPaid ? price : 0))),
      percentage: roundMoney((bookings.length / performed.length) * 100),
    }))
    .sort((a, b) => b.bookingCount - a.bookingCount)
}

/** Who bought something or came for an appointment counts as active. */
function customerStats(tenant: Tenant, period: Period) {
  const visits = appointmentsIn(tenant, period).filter(isCompleted)
  const bought = stockDocuments(tenant).all.filter(
    document => document.documentType === Type.Sale && isInForce(document) && isWithin(period, document.documentDate),
  )
  const spent = [...visits, ...bought].flatMap(({ customerId, totalAmount }) =>
    customerId ? { customerId, totalAmount } : [],
  )
  const activeCount = new Set(spent.map(({ customerId }) => customerId)).size
  const totalRevenue = sumMoney(spent.map(({ totalAmount }) => totalAmount))
  return {
    totalCount: customers(tenant).all.length,
    activeCount,
    newCount: customers(tenant).all.filter(({ createdAt }) => isWithin(period, createdAt)).length,
    totalRevenue,
    avgSpend: activeCount > 0 ? roundMoney(totalRevenue / activeCount) : 0,
  }
}

const staffAccounting = (tenant: Tenant, { startDate = '', endDate }: Period, service: Service) =>
  staffReport(service, tenant, startDate, endDate || '9999-12-31')

/** By the names that they have in the addresses. */
export const REPORTS: Record<string, (tenant: Tenant, period: Period, service: Service) => unknown> = {
  revenue,
  sales,
  purchases,
  invoices: invoiced,
  stock,
  'staff-performance': staffPerformance,
  'service-popularity': servicePopularity,
  'customer-stats': customerStats,
  'staff-accounting': staffAccounting,
}
