/*
 * Books income and expenses in tills and bank accounts and reports on them. A transaction has two
 * halves under one id: the ledger movement holds the money, its text and its time, while the
 * details hold the category, the person and the flags. `bookTransaction` writes both halves and
 * `transactionsOf` joins them again. Lists and reports are computed from that join on each call,
 * so a corrected movement shows up in them without further work.
 */
import { ActivityLogType } from '@/services/enums/finance'
import { PaymentMethod } from '@/services/enums/payments'
import { TransactionType } from '@/services/enums/salon'
import { addLocalDays, toLocalIsoDate, turkeyDayOf } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import { activeBranchId } from '../../activeBranch'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { SALON_SERVICES } from '../../demo/salon'
import { feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import { correctMovement, movementsOf, postAccountMovement } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import { type Tenant, users } from '../../people'
import { invalid, notFound } from '../../refusal'
import { table } from '../../tables'
import { staff } from '../staff/staff'
import { logActivity } from './activityLog'
import { bankAccounts, cashRegisters, holderOf, type PaymentPart, readPart } from './moneyHolders'

const { Income, Expense } = TransactionType

/**
 * The type limits where a category can be used: `create` refuses one whose type differs from the
 * transaction's.
 */
const transactionCategories = table({ name: '', type: Income })

/**
 * Details of a movement of a till or bank account besides money, under the movement's id. Movements that are neither
 * income nor expense, such as an opening balance, have no details.
 */
export const transactionDetails = table({
  categoryName: '',
  staffId: null as string | null,
  cashRegisterId: null as string | null,
  cashRegisterName: null as string | null,
  bankAccountId: null as string | null,
  bankAccountName: null as string | null,
  /** Whether an appointment or a receipt reports the same money: the staff report must not add it twice. */
  isSale: false,
  /**
   * Whether the money went back. A returned collection lowers the income and is no expense; a returned payment lowers
   * the expenses.
   */
  isReversal: false,
  branchId: null as string | null,
})

/** Details of a till's or account's movement; undefined when it is neither income nor expense. */
export const categoryOf = (tenant: Tenant, movementId: string) => transactionDetails(tenant).find(movementId)

/** Sorted by the time of entry, not by day. */
export function transactionsOf(tenant: Tenant) {
  const holders = [...cashRegisters(tenant).all, ...bankAccounts(tenant).all]
  // Indexed by id, so that each details row finds its movement directly instead of searching every
  // holder.
  const movements = new Map(
    holders.flatMap(({ id }) => movementsOf(tenant, id).map(movement => [movement.id, movement] as const)),
  )
  return transactionDetails(tenant).all.flatMap(details => {
    const movement = movements.get(details.id)
    // Details whose movement isn't found in a present till or account are left out.
    if (!movement) return []
    const { type, amount, description, transactionDate } = movement
    return { ...details, type, amount, description, transactionDate }
  })
}
type Transaction = ReturnType<typeof transactionsOf>[number]

/**
 * Part of this goes to the ledger and part to the details; `bookTransaction` does the splitting.
 */
interface Reason {
  categoryName: string
  description: string
  transactionDate?: string
  staffId?: string | null
  isReversal?: boolean
  isSale?: boolean
  /** The account entry that caused the transaction. */
  sourceId?: string
}

/** The only way to book an income or expense in a till or bank account. */
export function bookTransaction(tenant: Tenant, type: TransactionType, part: PaymentPart, reason: Reason): string {
  const { cashRegisterId, cashRegisterName, bankAccountId, bankAccountName, amount } = part
  // What isn't named here, such as `description`, `transactionDate` and `sourceId`, goes on to the
  // ledger. A new field of `Reason` that belongs in the details must be named here too.
  const { categoryName, staffId = null, isReversal = false, isSale = false, ...movement } = reason
  // The sign sets the direction for the holder's balance: 100 of income adds 100, an expense of
  // 100 takes 100 off.
  const { id } = postAccountMovement(tenant, holderOf(part), type === Income ? amount : -amount, { type, ...movement })
  const holder = { cashRegisterId, cashRegisterName, bankAccountId, bankAccountName }
  // Has to follow the ledger posting, because the details take over the movement's id. The branch
  // is the one active at the time of booking.
  transactionDetails(tenant).add({
    id,
    categoryName,
    staffId,
    isReversal,
    isSale,
    ...holder,
    branchId: activeBranchId(),
  })
  return id
}

export function bookPayment(tenant: Tenant, parts: PaymentPart[], reason: Reason) {
  // Each part becomes its own transaction: a bill paid with 60 in cash and 40 by card gives two
  // incomes that share one reason and one `sourceId`.
  for (const part of parts) bookTransaction(tenant, Income, part, reason)
}

/** Refunds collected money. */
export function payBack(tenant: Tenant, parts: PaymentPart[], reason: Omit<Reason, 'categoryName'>) {
  // Booked as an expense so that the holder's balance falls; the reversal flag makes `report` take
  // it off the income instead.
  for (const part of parts)
    bookTransaction(tenant, Expense, part, { categoryName: 'Tahsilat İptali', isReversal: true, ...reason })
}

/** Corrects amount, day and description of a payment that was entered wrongly. */
export function correctPayment(
  tenant: Tenant,
  part: PaymentPart,
  corrected: Pick<Reason, 'description' | 'transactionDate' | 'sourceId'>,
) {
  const { sourceId, ...reason } = corrected
  // Searches only the holder of the given part and takes the first movement with that source. If
  // there is none, nothing changes.
  const booked = movementsOf(tenant, holderOf(part)).find(movement => movement.sourceId === sourceId)
  // The change is positive, so this suits collected income and not an expense. Category and flags
  // in the details stay as they are.
  if (booked) correctMovement(tenant, holderOf(part), booked.id, { change: part.amount, ...reason })
}

/**
 * Staff see only their own transactions. Clients name a member by the id of the staff record or of the user account.
 */
function visibleTransactions({ service, tenant, user, query }: Call) {
  const asked = query.get('staffId')
  // For staff the query's `staffId` is ignored. For others, an id that belongs to a user account
  // with a staff record is turned into that record's id; any other id is used as it stands.
  const staffId = user.role === 'Staff' ? user.staffId : asked && (users(service).find(asked)?.staffId ?? asked)
  // The person is filtered below by the resolved id, so the raw parameter is taken out. This
  // happens on a copy, because the call's own query is still needed for paging.
  const rest = new URLSearchParams(query)
  rest.delete('staffId')
  return selectRows(transactionsOf(tenant), rest, { date: 'transactionDate' }).filter(
    row => !staffId || row.staffId === staffId,
  )
}

/**
 * With 1,000 collected, 200 of it refunded, 300 spent and 50 of that returned, gross income is
 * 1,000, total income 800, total expense 250 and net profit 550.
 */
export function report(rows: Transaction[]) {
  // Relies on amounts without a sign: the type and the reversal flag alone decide whether a row
  // adds or subtracts.
  const total = (counts: (row: Transaction) => boolean) => sumMoney(rows.filter(counts).map(({ amount }) => amount))
  const grossIncome = total(({ type, isReversal }) => type === Income && !isReversal)
  const collectionReversals = total(({ type, isReversal }) => type === Expense && isReversal)
  const totalExpense = sumMoney([
    total(({ type, isReversal }) => type === Expense && !isReversal),
    -total(({ type, isReversal }) => type === Income && isReversal),
  ])
  const totalIncome = sumMoney([grossIncome, -collectionReversals])
  const netProfit = sumMoney([totalIncome, -totalExpense])
  return { totalIncome, totalExpense, netProfit, collectionReversals, grossIncome }
}

/** Income, expenses and refunds from one day to another, both included. */
export const periodReport = (tenant: Tenant, from: string, to = from) =>
  report(
    transactionsOf(tenant).filter(({ transactionDate }) => {
      // The stored moment is turned into a Turkish day first: 22:30 UTC already counts for the
      // next day.
      const day = turkeyDayOf(transactionDate)
      return day >= from && day <= to
    }),
  )

const STAFF_BACKDATE_DAYS = 7

function create({ tenant, user, body }: Call) {
  const type = body.number('type')
  const category = transactionCategories(tenant).get(body.text('categoryId'))
  // The client sends both type and category, so they could disagree; rent, for example, can't be
  // booked as income.
  if (category.type !== type) throw invalid('Kategori işlem türüne uygun değil.')
  // The direction comes from the type, so a negative amount would turn an expense into a gain for
  // the till.
  if (body.number('amount') <= 0) throw invalid("Tutar 0'dan büyük olmalıdır.")
  const transactionDate = body.text('transactionDate')
  const isStaff = user.role === 'Staff'
  // Both ends are allowed: on 10 May staff can enter days from 3 May to 10 May. Other roles have
  // no such limit.
  const earliest = dayIn(-STAFF_BACKDATE_DAYS)
  const day = transactionDate.slice(0, 10)
  if (isStaff && (day < earliest || day > dayIn(0))) throw invalid('Yalnızca son 7 güne işlem girebilirsiniz.')
  // Staff book under their own record whatever the body says; others may name a member or nobody.
  const staffId = isStaff ? user.staffId : body.textOrNull('staffId')
  if (staffId) staff(tenant).get(staffId)
  const description = body.text('description', '')
  const part = readPart(tenant, body, body.number('paymentMethod'))
  bookTransaction(tenant, type, part, { categoryName: category.name, description, transactionDate, staffId })
  // The activity log gets a signed amount, unlike the transaction rows: an expense of 250 is
  // logged as -250.
  const amount = type === Income ? part.amount : -part.amount
  const activity = { description: description || category.name, staffId, amount, at: day }
  logActivity(tenant, { type: ActivityLogType.Transaction, ...activity })
}

feature({
  module: 'transactions',
  routes: [
    get('/transactions', call => pageOf(visibleTransactions(call), call.query)),
    get('/transactions/report', call => report(visibleTransactions(call))),
    get('/transactions/categories', ({ tenant, query }) => selectRows(transactionCategories(tenant).all, query)),
    get('/transactions/:id', (call, id) => {
      // Searching the visible rows gives staff the same answer for a colleague's transaction as
      // for an unknown id.
      const found = visibleTransactions(call).find(row => row.id === id)
      if (!found) throw notFound()
      return found
    }),
    post('/transactions', create),
  ],
  // The category of refunds isn't among these, so it can't be picked in `create`; `payBack` sets
  // its name itself.
  open(tenant) {
    for (const name of ['Hizmet Geliri', 'Ürün Satışı', 'Paket Satışı', 'Diğer Gelir'])
      transactionCategories(tenant).add({ name, type: Income })
    for (const name of ['Kira', 'Malzeme', 'Maaş', 'Fatura', 'Diğer Gider'])
      transactionCategories(tenant).add({ name, type: Expense })
  },
  seed: ({ salon }) => seedTransactions(salon),
})

/** Three months of a salon that is closed on Sundays. */
function seedTransactions(tenant: Tenant) {
  const bankAccountId = bankAccounts(tenant).all[0]?.id
  // Builds the part from fields as a request would, so the sample data goes through the same
  // reading as real input.
  const pay = (method: PaymentMethod, amount: number) => readPart(tenant, new Fields({ amount, bankAccountId }), method)
  const paidServices = SALON_SERVICES.filter(({ price }) => price > 0)
  const members = ['elif', 'burak', 'isil', 'gamze']
  // Runs from the oldest day to yesterday, because transactions keep their order of entry. Today
  // stays empty.
  for (let daysBack = 90; daysBack > 0; daysBack--) {
    const day = addLocalDays(new Date(), -daysBack)
    // The local day is written as midnight UTC, which is 03:00 in Turkey, so it falls on the same
    // day in the reports.
    const transactionDate = `${toLocalIsoDate(day)}T00:00:00.000Z`
    const spend = (categoryName: string, description: string, amount: number, isReversal = false) =>
      bookTransaction(tenant, Expense, pay(PaymentMethod.BankTransfer, amount), {
        categoryName,
        description,
        transactionDate,
        isReversal,
      })
    if (day.getDate() === 1) spend('Kira', 'Salon kirası', 28_000)
    // True when `daysBack` is 86, 72 and so on down to 2; the refund below falls on 61, 31 and 1.
    if (daysBack % 14 === 2) spend('Malzeme', 'Boya ve bakım ürünleri', 3_425.9)
    if (daysBack % 30 === 1) spend('Tahsilat İptali', 'Keratin bakımı iadesi', 950, true)
    // Comes after the spending, so rent, supplies and refunds can fall on a Sunday while services
    // can't.
    if (day.getDay() === 0) continue
    // The offsets spread services, members and payment methods. On day 10 the turns are 10, 15 and
    // 18: the first is paid in cash, the other two, divisible by 3, by card.
    for (const turn of [daysBack, daysBack + 5, daysBack + 8]) {
      const { name = '', price = 0 } = paidServices[turn % paidServices.length] ?? {}
      const staffId = members[turn % members.length] ?? null
      // Not marked as a sale, so the staff report counts these rows as the member's transaction
      // income.
      bookTransaction(tenant, Income, pay(turn % 3 ? PaymentMethod.Cash : PaymentMethod.CreditCard, price), {
        categoryName: 'Hizmet Geliri',
        description: name,
        transactionDate,
        staffId,
      })
    }
  }
}
