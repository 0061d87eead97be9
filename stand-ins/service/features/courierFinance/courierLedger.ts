/*
 * Keeps a signed ledger of delivery income and expenses for each tenant and answers the accounting
 * routes. Lines are entered by hand, by the order watcher registered here for commissions and
 * refunds, or by other callers of `writeCourierLine`. The balance and the transaction list are
 * read from these lines, whereas the income and cost reports are calculated from the orders
 * themselves. The watcher is registered when the module loads, so status changes before that leave
 * no line.
 */
import { CourierOrderStatus, CourierType } from '@/services/enums/courier'
import {
  CourierTransactionDirection as Direction,
  CourierTransactionType as Type,
} from '@/services/enums/courierFinance'
import { formatTime } from '@/utils/dates'
import { addLocalDays, turkeyDayOf } from '@/utils/days'
import { groupBy } from '@/utils/lists'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { table } from '../../tables'
import { couriers } from '../courier/couriers'
import { byOutcome, moneyOf, totalMoney } from '../courier/orderMoney'
import { type DemoCourierOrder, watchOrders } from '../courier/orderProgress'
import { ordersAsked } from './windows'

/**
 * Costs and income of deliveries, line by line. Kept apart from the ledger that moves the money: its reports would
 * count payouts twice.
 */
const courierLedger = table({
  createdAt: '',
  type: Type.ManualExpense,
  /** In lira; an expense is below zero. */
  change: 0,
  description: '',
  sourceId: null as string | null,
})

interface Reason {
  description: string
  sourceId?: string
  /** A moment, by default now. */
  at?: string
}

/**
 * A change of zero writes nothing, so callers can book a difference without checking whether there
 * is one. `at` is taken out of the reason because the row stores it as `createdAt`.
 */
export function writeCourierLine(tenant: Tenant, type: Type, change: number, { at, ...reason }: Reason) {
  if (change !== 0) courierLedger(tenant).add({ ...reason, type, change, createdAt: at ?? new Date().toISOString() })
}

/** Newest first, each with the balance after it. */
function linesOf(tenant: Tenant) {
  // The balance has to run from the oldest line to the newest, so the list is reversed only at the
  // end. Changes of 100 and then -30 give balances of 100 and 70, and the line with 70 comes
  // first.
  let balanceAfter = 0
  return courierLedger(tenant)
    .all.sort((a, b) => a.createdAt.localeCompare(b.createdAt))
    .map(({ type, change, ...line }) => {
      balanceAfter = sumMoney([balanceAfter, change])
      const direction = change > 0 ? Direction.Income : Direction.Expense
      return { ...line, type, transactionType: Type[type], direction, amount: Math.abs(change), balanceAfter }
    })
    .reverse()
}

function transactions({ tenant, query }: Call) {
  // Rows are selected after the balances are worked out, so a filtered line still shows the
  // balance of the whole ledger, while the totals cover only the selected lines.
  const items = selectRows(linesOf(tenant), query, { date: 'createdAt' })
  const total = (wanted: Direction) =>
    sumMoney(items.filter(({ direction }) => direction === wanted).map(({ amount }) => amount))
  return {
    items,
    totalCount: items.length,
    totalCredit: total(Direction.Income),
    totalDebit: total(Direction.Expense),
  }
}

function balance({ tenant }: Call) {
  const lines = linesOf(tenant)
  // Nets income against expenses within one type before dropping the sign: lines of -50 and 20
  // give 30.
  const total = (wanted: Type) =>
    Math.abs(
      sumMoney(
        lines
          .filter(({ type }) => type === wanted)
          .map(({ amount, direction }) => (direction === Direction.Income ? amount : -amount)),
      ),
    )
  // Lines come newest first, so the first holds the current balance and the last the start of the
  // period. Commissions have no total of their own here, but they do count in `netBalance`. An
  // empty ledger gives 0 and no period.
  return {
    totalCourierPayments: total(Type.CourierPayment),
    totalPoolCourierFees: total(Type.PoolCourierFee),
    totalVehicleExpenses: total(Type.VehicleExpense),
    totalRefunds: total(Type.Refund),
    totalManualExpenses: total(Type.ManualExpense),
    totalManualIncome: total(Type.ManualIncome),
    netBalance: lines[0]?.balanceAfter ?? 0,
    periodStart: lines.at(-1)?.createdAt ?? null,
    periodEnd: lines.length > 0 ? new Date().toISOString() : null,
  }
}

function writeByHand({ tenant, body }: Call) {
  const type = body.number('transactionType')
  const amount = body.number('amount')
  // The other types can't be entered by hand. The amount is given without a sign, and the type
  // decides it: 50 as an expense is stored as -50.
  if (type !== Type.ManualExpense && type !== Type.ManualIncome) throw invalid('İşlem tipi geçersiz.')
  if (amount < 0.01) throw invalid("Tutar 0'dan büyük olmalıdır.")
  const description = body.text('description', '')
  if (!description) throw invalid('Açıklama zorunludur.')
  writeCourierLine(tenant, type, type === Type.ManualIncome ? amount : -amount, { description })
}

/**
 * Books the platform's commission for an order. After a correction or return, it books only the difference to the
 * earlier lines.
 */
export function bookCommission(tenant: Tenant, order: DemoCourierOrder, at?: string) {
  if (!order.connectionId) return
  // An order that isn't delivered owes nothing, so leaving that status takes back whatever was
  // booked.
  const owed = order.status === CourierOrderStatus.Delivered ? moneyOf(tenant, order).commission : 0
  const booked = courierLedger(tenant).all.filter(
    ({ type, sourceId }) => type === Type.PlatformCommission && sourceId === order.id,
  )
  // Booked commissions are negative. If 12.49 was booked and 20.01 is owed, the change is -20.01 +
  // 12.49 = -7.52; after a return it is +20.01. Calling this again without a change gives 0 and
  // writes no line.
  const change = sumMoney([-owed, ...booked.map(line => -line.change)])
  writeCourierLine(tenant, Type.PlatformCommission, change, {
    description: `${order.orderNo} komisyonu`,
    sourceId: order.id,
    at,
  })
}

// `moveOrder` sets the new status before it notifies, so `order.status` is the new one here. A
// refund is written only when an order goes from Delivered to a later status. One that is sent out
// again gets its commission taken back, but no refund line.
watchOrders((tenant, order, before) => {
  bookCommission(tenant, order)
  const { Delivered } = CourierOrderStatus
  if (before === Delivered && order.status > Delivered)
    writeCourierLine(tenant, Type.Refund, -order.totalAmount, {
      description: `${order.orderNo} iadesi`,
      sourceId: order.id,
    })
})

/** The ISO week: it begins on Monday, and a year's first week contains its first Thursday. */
function weekOf(day: string) {
  const date = new Date(`${day}T00:00`)
  // The remainder counts days since Monday, from 0 to 6 on Sunday, and the shift leads to the
  // Thursday of the same week. That Thursday decides the year: if 1 January is a Friday, the shift
  // is 3 - 4 = -1, and the day belongs to the old year's last week.
  const thursday = addLocalDays(date, 3 - ((date.getDay() + 6) % 7))
  // Rounding absorbs the hour that a clock change between 1 January and the Thursday adds or
  // removes.
  const dayOfYear = Math.round((thursday.getTime() - new Date(thursday.getFullYear(), 0, 1).getTime()) / 86_400_000)
  return `${formatTime(thursday, 'yyyy')}-W${String(Math.floor(dayOfYear / 7) + 1).padStart(2, '0')}`
}

/**
 * The keys run from the year down with padded numbers, so sorting them as text also sorts them by
 * time.
 */
const PERIODS: Partial<Record<string, (day: string) => string>> = {
  Day: day => day,
  Week: weekOf,
  Month: day => day.slice(0, 7),
}

function incomeAndExpense({ tenant, query }: Call) {
  const periodOf = PERIODS[query.get('groupBy') ?? 'Day']
  if (!periodOf) throw invalid('Gruplama geçersiz.')
  const courierId = query.get('courierId')
  const delivered = byOutcome(ordersAsked(tenant, query)).delivered.filter(
    ({ assignedCourierId }) => !courierId || assignedCourierId === courierId,
  )
  // An order belongs to the Turkish day on which it was created, even if it was delivered after
  // midnight.
  const periods = groupBy(delivered, ({ createdAt }) => periodOf(turkeyDayOf(createdAt)))
  return [...periods]
    .sort(([a], [b]) => b.localeCompare(a))
    .map(([period, orders]) => {
      // The expense is everything between gross and net: 349.90 and 277.40 give 72.50.
      const { gross, net } = totalMoney(orders.map(order => moneyOf(tenant, order)))
      return { period, income: gross, expense: sumMoney([gross, -net]), net, deliveryCount: orders.length }
    })
}

function costComparison({ tenant, query }: Call) {
  const { delivered } = byOutcome(ordersAsked(tenant, query))
  // An order without a courier, or whose courier is no longer found, has no type. It counts for
  // neither group and stays out of the total and the average.
  const typeOf = ({ assignedCourierId }: DemoCourierOrder) =>
    assignedCourierId ? couriers(tenant).find(assignedCourierId)?.courierType : undefined
  const of = (type: CourierType) => delivered.filter(order => typeOf(order) === type)
  const cost = (orders: DemoCourierOrder[]) => totalMoney(orders.map(order => moneyOf(tenant, order))).courierCost
  const [staff, pool] = [of(CourierType.Staff), of(CourierType.Freelance)]
  const [staffCourierCost, poolCourierCost] = [cost(staff), cost(pool)]
  const totalDeliveries = staff.length + pool.length
  return {
    staffCourierCost,
    poolCourierCost,
    staffDeliveryCount: staff.length,
    poolDeliveryCount: pool.length,
    totalDeliveries,
    avgCostPerDelivery: totalDeliveries > 0 ? (staffCourierCost + poolCourierCost) / totalDeliveries : 0,
  }
}

feature({
  module: 'courier',
  routes: [
    get('/courier/accounting/balance', balance),
    get('/courier/accounting/transactions', transactions),
    post('/courier/accounting/transactions', writeByHand),
    get('/courier/accounting/reports/income-expense', incomeAndExpense),
    get('/courier/accounting/reports/cost-comparison', costComparison),
  ],
})
