import { PaymentMethod } from '@/services/enums/payments'
import { TransactionType } from '@/services/enums/salon'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { SALON_SERVICES } from '../../demo/salon'
import { feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import { pageOf, selectRows } from '../../lists'
import { type Tenant, users } from '../../people'
import { invalid, notFound } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { staff } from '../staff/staff'
import { bankAccounts, bookPayment, type PaymentPart, payBack, readPart } from './moneyHolders'

const { Income, Expense } = TransactionType

const transactionCategories = table({ name: '', type: Income })

export const transactions = table({
  transactionDate: '',
  type: Income,
  categoryName: '',
  description: '',
  amount: 0,
  staffId: null as string | null,
  cashRegisterId: null as string | null,
  cashRegisterName: null as string | null,
  bankAccountId: null as string | null,
  bankAccountName: null as string | null,
  /** A collection that was given back: it lowers the income and is no expense. */
  isReversal: false,
})
type Transaction = RowOf<typeof transactions>

type Booking = Pick<Transaction, 'type' | 'categoryName' | 'description' | 'transactionDate'> &
  Partial<Pick<Transaction, 'staffId' | 'isReversal'>>

/** Writes down an income or expense and moves its money. */
export function bookTransaction(tenant: Tenant, details: Booking, part: PaymentPart): Transaction {
  const { cashRegisterId, cashRegisterName, bankAccountId, bankAccountName, amount } = part
  const holder = { cashRegisterId, cashRegisterName, bankAccountId, bankAccountName }
  const booked = transactions(tenant).add({ ...details, ...holder, amount })
  const { description, transactionDate } = details
  const move = details.type === Income ? bookPayment : payBack
  move(tenant, [part], { description, transactionDate, sourceId: booked.id })
  return booked
}

/** Whose transactions a call may see: staff their own. Clients name a member by the record or by the account. */
function visibleTransactions({ service, tenant, user, query }: Call) {
  const asked = query.get('staffId')
  const staffId = user.role === 'Staff' ? user.staffId : asked && (users(service).find(asked)?.staffId ?? asked)
  const rest = new URLSearchParams(query)
  rest.delete('staffId')
  return selectRows(transactions(tenant).all, rest, { date: 'transactionDate' }).filter(
    row => !staffId || row.staffId === staffId,
  )
}

function report(rows: Transaction[]) {
  const total = (counts: (row: Transaction) => boolean) => sumMoney(rows.filter(counts).map(({ amount }) => amount))
  const grossIncome = total(({ type }) => type === Income)
  const collectionReversals = total(({ isReversal }) => isReversal)
  const totalExpense = total(({ type, isReversal }) => type === Expense && !isReversal)
  const totalIncome = sumMoney([grossIncome, -collectionReversals])
  const netProfit = sumMoney([totalIncome, -totalExpense])
  return { totalIncome, totalExpense, netProfit, collectionReversals, grossIncome }
}

const STAFF_BACKDATE_DAYS = 7

function create({ tenant, user, body }: Call) {
  const type = body.number('type')
  const category = transactionCategories(tenant).get(body.text('categoryId'))
  if (category.type !== type) throw invalid('Kategori işlem türüne uygun değil.')
  if (body.number('amount') <= 0) throw invalid("Tutar 0'dan büyük olmalıdır.")
  const transactionDate = body.text('transactionDate')
  const isStaff = user.role === 'Staff'
  const earliest = dayIn(-STAFF_BACKDATE_DAYS)
  const day = transactionDate.slice(0, 10)
  if (isStaff && (day < earliest || day > dayIn(0))) throw invalid('Yalnızca son 7 güne işlem girebilirsiniz.')
  const staffId = isStaff ? user.staffId : body.textOrNull('staffId')
  if (staffId) staff(tenant).get(staffId)
  const description = body.text('description', '')
  return bookTransaction(
    tenant,
    { type, categoryName: category.name, description, transactionDate, staffId },
    readPart(tenant, body, body.number('paymentMethod')),
  )
}

feature({
  module: 'transactions',
  routes: [
    get('/transactions', call => pageOf(visibleTransactions(call), call.query)),
    get('/transactions/report', call => report(visibleTransactions(call))),
    get('/transactions/categories', ({ tenant, query }) => selectRows(transactionCategories(tenant).all, query)),
    get('/transactions/:id', (call, id) => {
      const found = visibleTransactions(call).find(row => row.id === id)
      if (!found) throw notFound()
      return found
    }),
    post('/transactions', create),
  ],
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
  const pay = (method: PaymentMethod, amount: number) => readPart(tenant, new Fields({ amount, bankAccountId }), method)
  const paidServices = SALON_SERVICES.filter(({ price }) => price > 0)
  const members = ['elif', 'burak', 'isil', 'gamze']
  for (let daysBack = 90; daysBack > 0; daysBack--) {
    const day = addLocalDays(new Date(), -daysBack)
    const transactionDate = `${toLocalIsoDate(day)}T00:00:00.000Z`
    const spend = (categoryName: string, description: string, amount: number, isReversal = false) =>
      bookTransaction(
        tenant,
        { type: Expense, categoryName, description, transactionDate, isReversal },
        pay(PaymentMethod.BankTransfer, amount),
      )
    if (day.getDate() === 1) spend('Kira', 'Salon kirası', 28_000)
    if (daysBack % 14 === 2) spend('Malzeme', 'Boya ve bakım ürünleri', 3_425.9)
    if (daysBack % 30 === 1) spend('Tahsilat İptali', 'Keratin bakımı iadesi', 950, true)
    if (day.getDay() === 0) continue
    for (const turn of [daysBack, daysBack + 5, daysBack + 8]) {
      const { name = '', price = 0 } = paidServices[turn % paidServices.length] ?? {}
      const staffId = members[turn % members.length] ?? null
      bookTransaction(
        tenant,
        { type: Income, categoryName: 'Hizmet Geliri', description: name, transactionDate, staffId },
        pay(turn % 3 ? PaymentMethod.Cash : PaymentMethod.CreditCard, price),
      )
    }
  }
}
