/*
 * Works out what each owner and active staff member brought in and cost over a range of days.
 * Owners and members are first brought into one shape, then `rowOf` picks each person's records
 * from the tenant's tables, and the totals are added up from the finished rows. Nothing is stored,
 * so a later change to a record shows in the next report. Days are compared as text, which orders
 * them correctly only in year-month-day form.
 */
import { ActivityLogType, ExpenseReceiptStatus } from '@/services/enums/finance'
import { AppointmentStatus, TransactionType } from '@/services/enums/salon'
import { turkeyDayOf } from '@/utils/days'
import { roundMoney, sumMoney } from '@/utils/money'
import { feature, get } from '../../feature'
import { ownersOf, type Tenant } from '../../people'
import { invalid } from '../../refusal'
import type { Service } from '../../service'
import { CheckStatus, checks, givenBackOf, totalOf } from '../restaurant/checks'
import { appointments } from '../salon/dayPlan'
import { staff } from '../staff/staff'
import { staffLeaves } from '../staff/staffLeaves'
import { activityLog } from './activityLog'
import { expenseReceipts } from './expenseReceipts'
import { transactionsOf } from './transactions'

const DAY_MS = 24 * 60 * 60_000

interface Worker {
  /** Id of the person in appointments and transactions; receipts name the `userId`. */
  staffId: string
  userId: string
  firstName: string
  lastName: string
  title: string
  isOwner: boolean
  commissionRate: number
  monthlySalary: number
  salaryPaymentDay: number
}

function workersOf(service: Service, tenant: Tenant): Worker[] {
  // Zeros let owners pass through the same sums as members: their only cost is their approved
  // expense receipts.
  const unpaid = { commissionRate: 0, monthlySalary: 0, salaryPaymentDay: 0 }
  const owners = ownersOf(service, tenant).map(({ id, firstName, lastName }) => {
    return { staffId: id, userId: id, firstName, lastName, title: 'İşletme Sahibi', isOwner: true, ...unpaid }
  })
  const members = staff(tenant).all.filter(({ isActive }) => isActive)
  // `staffId` comes after the spread because a staff record has its person's id under `id`.
  return [...owners, ...members.map(member => ({ ...member, staffId: member.id, isOwner: false }))]
}

/** Income from an employee, and the costs. A reversed receipt is taken off the day of its sale. */
function rowOf(tenant: Tenant, worker: Worker, isWanted: (day: string) => boolean, [from, to]: [string, string]) {
  const { staffId, userId, firstName, lastName, title, isOwner, commissionRate, monthlySalary, salaryPaymentDay } =
    worker
  // Visits of any status count as appointments; only the completed ones below bring revenue.
  const visits = appointments(tenant).all.filter(one => one.staffId === staffId && isWanted(one.appointmentDate))
  const completed = visits.filter(({ status }) => status === AppointmentStatus.Completed)
  // A check counts for the user who created it, on the Turkish day it was paid: opened at 23:50
  // and paid at 00:10, it belongs to the second day.
  const sales = checks(tenant).all.filter(
    check =>
      check.createdByUserId === userId && check.orderStatus === CheckStatus.Paid && isWanted(turkeyDayOf(check.paidAt)),
  )
  // A check of 400 with 150 given back yields 400 and -150, so it is worth 250.
  const worth = (some: typeof sales) =>
    sumMoney(some.flatMap(check => [totalOf(check), ...givenBackOf(check).map(({ amount }) => -amount)]))
  // The order `[true, false]` decides which list is which: checks with a table come first, checks
  // without one second.
  const [atTables, atCounter] = [true, false].map(isTable =>
    sales.filter(check => Boolean(check.restoTableId) === isTable),
  )
  // An income row marked as a reversal is a payment that came back, not something the person
  // earned. Rows marked as sales are already in the appointments or checks above.
  const income = transactionsOf(tenant).filter(
    row =>
      row.staffId === staffId &&
      row.type === TransactionType.Income &&
      !row.isSale &&
      !row.isReversal &&
      isWanted(turkeyDayOf(row.transactionDate)),
  )
  // An approved receipt is a cost from its expense day on, whether or not it has been paid back to
  // the person.
  const expenses = expenseReceipts(tenant).all.filter(
    receipt =>
      receipt.userId === userId && receipt.status === ExpenseReceiptStatus.Approved && isWanted(receipt.expenseDate),
  )
  const registered = activityLog(tenant).all.filter(
    ({ activityType, performedByUserId, createdAt }) =>
      activityType === ActivityLogType.NewCustomer && performedByUserId === userId && isWanted(turkeyDayOf(createdAt)),
  )
  // Gives one number per leave of the whole tenant; leaves of other people and leaves outside the
  // range give 0, which the sum at the end ignores.
  const leaves = staffLeaves(tenant).all.map(({ staffId: absent, startDate, endDate }) => {
    // Cuts the leave to the report's range. For a leave from 28 March to 3 April and a report on
    // April, this gives 1 to 3 April: a difference of 2 days, plus 1 because both ends count,
    // makes 3.
    const [first, last] = [startDate > from ? startDate : from, endDate < to ? endDate : to]
    return absent === staffId && first <= last ? (Date.parse(last) - Date.parse(first)) / DAY_MS + 1 : 0
  })

  const appointmentRevenue = sumMoney(completed.map(({ totalAmount }) => totalAmount))
  const [restoSalesAmount, productSalesAmount] = [worth(atTables ?? []), worth(atCounter ?? [])]
  const transactionIncomeAmount = sumMoney(income.map(({ amount }) => amount))
  // The rate is a percentage of completed appointments only: 2,000 at a rate of 15 gives 300.
  // Checks and other income earn no commission.
  const commissionEarned = roundMoney((appointmentRevenue * commissionRate) / 100)
  const expenseAmount = sumMoney(expenses.map(({ amount }) => amount))
  // The four sources must not overlap, or the same money would count twice. A new source has to be
  // kept out of the other filters.
  const totalRevenue = sumMoney([appointmentRevenue, restoSalesAmount, productSalesAmount, transactionIncomeAmount])
  const totalCost = sumMoney([commissionEarned, monthlySalary, expenseAmount])
  return {
    userId,
    firstName,
    lastName,
    title,
    isOwner,
    appointmentCount: visits.length,
    completedAppointmentCount: completed.length,
    appointmentRevenue,
    // Sold packages don't store their seller.
    packageSalesCount: 0,
    packageSalesAmount: 0,
    productSalesCount: atCounter?.length ?? 0,
    productSalesAmount,
    restoSalesCount: atTables?.length ?? 0,
    restoSalesAmount,
    commissionRate,
    commissionEarned,
    monthlySalary,
    salaryPaymentDay,
    expenseAmount,
    transactionIncomeAmount,
    totalRevenue,
    totalCost,
    netProfitability: sumMoney([totalRevenue, -totalCost]),
    leaveDays: leaves.reduce((sum, days) => sum + days, 0),
    registeredCustomerCount: registered.length,
  }
}
type Row = ReturnType<typeof rowOf>

function totalsOf(rows: Row[]) {
  // Adds up the values already in the rows, so each total agrees with its column: net results of
  // 500 and -200 give 300.
  const total = (name: keyof Row) => sumMoney(rows.map(row => row[name]))
  return {
    totalRevenue: total('totalRevenue'),
    totalCost: total('totalCost'),
    totalNetProfitability: total('netProfitability'),
    totalAppointments: total('appointmentCount'),
    totalCompletedAppointments: total('completedAppointmentCount'),
    totalPackageSales: total('packageSalesCount'),
    totalProductSales: total('productSalesCount'),
    totalRestoSales: total('restoSalesCount'),
    totalLeaveDays: total('leaveDays'),
    totalRegisteredCustomers: total('registeredCustomerCount'),
    totalCommission: total('commissionEarned'),
    totalSalary: total('monthlySalary'),
    totalExpenses: total('expenseAmount'),
    totalTransactionIncome: total('transactionIncomeAmount'),
  }
}

/** Income and costs of every employee and owner, both days included. */
export function staffReport(service: Service, tenant: Tenant, from: string, to: string) {
  // The range is passed in two forms: a test for records that fall on one day, and the two limits
  // for leaves, which have to be cut to it.
  const items = workersOf(service, tenant).map(worker =>
    rowOf(tenant, worker, day => day >= from && day <= to, [from, to]),
  )
  return { items, totals: totalsOf(items) }
}

feature({
  for: ['SalonOwner'],
  routes: get('/reports/staff-accounting', ({ service, tenant, query }) => {
    const [from, to] = [query.get('startDate') ?? '', query.get('endDate') ?? '']
    // A missing and an empty date are refused alike. With an empty end no day would match, and
    // with an empty start every day up to the end would.
    if (!from || !to) throw invalid('Başlangıç ve bitiş tarihi zorunludur.')
    return staffReport(service, tenant, from, to)
  }),
})
