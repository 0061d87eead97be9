/*
 * Keeps the running account between the business and its staff members and serves it to salon
 * owners. An entry first changes the member's balance in the ledger. If its type also moves money
 * and a register or bank account is given, the entry is then booked there as a transaction that
 * carries the id of the ledger movement. For a request, the checks come before the first posting
 * and the receipt is marked as paid last.
 */
import {
  ExpenseReceiptStatus,
  STAFF_ACCOUNT_TRANSACTION_TYPE_LABELS,
  StaffAccountTransactionType as Type,
} from '@/services/enums/finance'
import { TransactionType } from '@/services/enums/salon'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { balanceOf, movementsOf, postAccountMovement } from '../../ledger'
import { pageOf } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { momentOf } from '../customers/customerAccounts'
import { staff, staffFullName } from '../staff/staff'
import { expenseReceipts } from './expenseReceipts'
import { type PaymentPart, readPart } from './moneyHolders'
import { bookTransaction } from './transactions'

/** Entries that raise the business's debt to the member; all others lower it. */
const RAISING: Type[] = [Type.ExpensePayment, Type.Repayment, Type.Bonus]

/** Entries that also move money, with the transaction's type and category. */
const MONEY: Partial<Record<Type, [TransactionType, categoryName: string]>> = {
  [Type.Salary]: [TransactionType.Expense, 'Maaş'],
  [Type.Advance]: [TransactionType.Expense, 'Personel Avansı'],
  [Type.ExpenseReceipt]: [TransactionType.Expense, 'Personel Gideri'],
  [Type.Repayment]: [TransactionType.Income, 'Personel Geri Ödemesi'],
}

interface Entry {
  type: Type
  amount: number
  date?: string
  description?: string
  /** The register or account that pays or receives the money. */
  part?: PaymentPart
}

export function postStaffEntry(tenant: Tenant, staffId: string, { type, amount, date, description = '', part }: Entry) {
  const transactionDate = momentOf(date)
  // A positive balance is what the business owes: a bonus of 500 adds 500, a salary of 500 takes
  // 500 off.
  const change = RAISING.includes(type) ? amount : -amount
  const { id: sourceId } = postAccountMovement(tenant, staffId, change, { type, description, transactionDate })
  const money = MONEY[type]
  // A bonus has no row in `MONEY`, so it ends here with the balance changed. The same holds for a
  // caller that passes no `part`.
  if (!money || !part) return
  const [transactionType, categoryName] = money
  const reason = description || STAFF_ACCOUNT_TRANSACTION_TYPE_LABELS[type]
  bookTransaction(tenant, transactionType, part, {
    categoryName,
    description: reason,
    transactionDate,
    staffId,
    sourceId,
  })
}

/** An approved receipt that the member paid and that wasn't paid back yet. Refuses any other. */
function unpaidReceipt(tenant: Tenant, id: string, staffId: string, amount: number) {
  const receipt = expenseReceipts(tenant).get(id)
  if (receipt.status !== ExpenseReceiptStatus.Approved || receipt.paidByStaffId !== staffId)
    throw conflict('Bu gider fişi bu personele ödenemez.')
  if (receipt.isPaid) throw conflict('Bu gider fişi daha önce ödenmiş.')
  // `isPaid` is a single flag, so a receipt is paid in full or not at all: 299 for a receipt of
  // 300 is refused.
  if (receipt.amount !== amount) throw conflict('Tutar gider fişiyle uyuşmuyor.')
  return receipt
}

function create({ tenant, body }: Call) {
  const [type, amount] = [body.number('type') as Type, body.number('amount')]
  const { id: staffId } = staff(tenant).get(body.text('staffId'))
  // The cast above checks nothing at run time. The label lookup refuses numbers outside the enum,
  // and the comparison relies on the enum's numeric order.
  if (!STAFF_ACCOUNT_TRANSACTION_TYPE_LABELS[type] || type < Type.Advance) throw invalid('İşlem türü geçersiz.')
  if (amount <= 0) throw invalid("Tutar 0'dan büyük olmalıdır.")
  const receipt =
    type === Type.ExpenseReceipt ? unpaidReceipt(tenant, body.text('expenseReceiptId'), staffId, amount) : undefined
  // For types without a row in `MONEY` this stays undefined, and the body needs no payment method.
  const part = MONEY[type] && readPart(tenant, body, body.number('paymentMethod'))
  const description = body.text('description', '') || receipt?.title || ''
  postStaffEntry(tenant, staffId, { type, amount, date: body.text('transactionDate', ''), description, part })
  // Set after the posting, so that an entry that fails leaves the receipt open for another try.
  if (receipt) receipt.isPaid = true
}

feature({
  for: ['SalonOwner'],
  routes: [
    get('/staff-current-account/summary', ({ service, tenant }) => ({
      value: staff(tenant)
        .all.map(member => ({
          staffId: member.id,
          fullName: staffFullName(service, member),
          title: member.title,
          balance: balanceOf(tenant, member.id),
          isActive: member.isActive,
        }))
        .filter(({ isActive, balance }) => isActive || balance !== 0),
    })),
    get('/staff-current-account/:staffId', ({ tenant, query }, staffId) => {
      const entries = movementsOf(tenant, staff(tenant).get(staffId).id).reverse()
      const rows = entries.map(entry => ({
        ...entry,
        typeName: STAFF_ACCOUNT_TRANSACTION_TYPE_LABELS[entry.type as Type],
      }))
      // The balance comes from the ledger and not from the rows of the page, so paging doesn't
      // change it.
      return { value: { ...pageOf(rows, query), currentBalance: balanceOf(tenant, staffId) } }
    }),
    post('/staff-current-account', create),
  ],
})
