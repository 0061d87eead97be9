/*
 * Takes in expense receipts, lets an owner approve or reject them and books the approved ones. A
 * pending receipt has no effect on the money. Approval posts it either to the account of the
 * employee who paid or as an expense of a register or bank account, and deleting an approved
 * receipt posts the opposite. Owners work with all receipts, other users only with those that they
 * entered, and a receipt can be edited only while it is pending.
 */
import { ActivityLogType, StaffAccountTransactionType, ExpenseReceiptStatus as Status } from '@/services/enums/finance'
import { PaymentMethod } from '@/services/enums/payments'
import { TransactionType } from '@/services/enums/salon'
import { sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import { pageOf, selectRows } from '../../lists'
import { tableFile } from '../../officeFiles'
import { fullName, type Tenant, type User, users } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import { resource } from '../../resources'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { momentOf } from '../customers/customerAccounts'
import { staff, staffFullName } from '../staff/staff'
import { logActivity } from './activityLog'
import { type PaymentPart, readPart } from './moneyHolders'
import { postStaffEntry } from './staffAccounts'
import { bookTransaction } from './transactions'

export const expenseReceipts = table({
  expenseType: '',
  title: '',
  description: '',
  amount: 0,
  expenseDate: '',
  userId: null as string | null,
  documentUrl: null as string | null,
  documentFileName: null as string | null,
  paymentMethod: PaymentMethod.Cash,
  cashRegisterId: null as string | null,
  bankAccountId: null as string | null,
  paidByStaffId: null as string | null,
  status: Status.Pending,
  isPaid: false,
  createdByUserId: '',
  createdAt: '',
  updatedAt: null as string | null,
  rejectionReason: '',
})
type Receipt = RowOf<typeof expenseReceipts>

const OPTIONAL = [
  'description',
  'userId',
  'documentUrl',
  'documentFileName',
  'cashRegisterId',
  'bankAccountId',
  'paidByStaffId',
] as const

/** The employee whose own money paid the expense, or the register or account that paid it. */
function payerOf(tenant: Tenant, receipt: Receipt): { member: string } | { part: PaymentPart } {
  // Wrapping the receipt in `Fields` lets a stored row go through a reader that otherwise takes
  // fields of a request.
  if (receipt.paymentMethod !== PaymentMethod.StaffAccount)
    return { part: readPart(tenant, new Fields(receipt), receipt.paymentMethod) }
  // Required only when the employee's own money was used. With other payment methods the id is
  // optional and is merely passed on to the transaction.
  if (!receipt.paidByStaffId) throw invalid('Personel cari seçimi zorunludur.')
  return { member: staff(tenant).get(receipt.paidByStaffId).id }
}

/** Books an approved receipt. `isReversal` brings the money back when such a receipt is deleted. */
function book(tenant: Tenant, receipt: Receipt, isReversal = false) {
  // The reversal adds an opposite entry and leaves the first one in place, so both remain visible.
  // An expense of 250 paid by an employee is posted as an expense payment of 250, and its deletion
  // as a deduction of 250.
  const { amount, title, expenseType, expenseDate, paidByStaffId } = receipt
  const payer = payerOf(tenant, receipt)
  const description = isReversal ? `${title} (silindi)` : title
  // A reversal doesn't reuse the date of the expense, so it isn't booked back onto that day.
  const date = isReversal ? '' : expenseDate
  if ('member' in payer) {
    const { ExpensePayment, Deduction } = StaffAccountTransactionType
    const type = isReversal ? Deduction : ExpensePayment
    postStaffEntry(tenant, payer.member, { type, amount, date, description })
  } else
    bookTransaction(tenant, isReversal ? TransactionType.Income : TransactionType.Expense, payer.part, {
      categoryName: expenseType,
      description,
      transactionDate: momentOf(date),
      staffId: paidByStaffId,
      isReversal,
    })
}

const isOwner = (user: User) => user.role === 'SalonOwner'
const isOwn = (user: User, { createdByUserId }: Receipt) => createdByUserId === user.id
const forbidden = () => new Refusal(403, 'Bu gider fişi için yetkiniz yok.', 'FORBIDDEN')

/**
 * Works on the stored receipt and changes it in place.
 */
export function approve(tenant: Tenant, receipt: Receipt) {
  // Also prevents a second booking, since an approved receipt is no longer pending.
  if (receipt.status !== Status.Pending) throw conflict('Yalnızca bekleyen fişler onaylanabilir.')
  // Booking comes before the change of status: if it is refused, the receipt stays pending and can
  // be approved later.
  book(tenant, receipt)
  receipt.status = Status.Approved
  // The log entry carries the date of the expense, not the moment of approval, so it appears under
  // the day on which the money was spent.
  const { title: description, amount, expenseDate: at, paidByStaffId: staffId } = receipt
  logActivity(tenant, { type: ActivityLogType.StaffExpense, description, staffId, amount, at })
}

/**
 * Name of the person to whom the expense belongs. The id is that of a user account, or of a staff member without one.
 */
function personName(service: Service, tenant: Tenant, id: string | null) {
  // A user account takes precedence over a staff member. If the id matches neither, the name is
  // null.
  const user = users(service).find(id ?? '')
  const member = staff(tenant).find(id ?? '')
  return user ? fullName(user) : member ? staffFullName(service, member) : null
}

function view(receipt: Receipt, { service, tenant }: Call) {
  // Only the variant with `part` has names for a register or bank account. For a receipt paid by
  // an employee, both are null.
  const payer = payerOf(tenant, receipt)
  return {
    ...receipt,
    userFullName: personName(service, tenant, receipt.userId),
    createdByUserName: personName(service, tenant, receipt.createdByUserId),
    paidByStaffName: personName(service, tenant, receipt.paidByStaffId),
    cashRegisterName: 'part' in payer && receipt.cashRegisterId ? payer.part.cashRegisterName : null,
    bankAccountName: 'part' in payer ? payer.part.bankAccountName : null,
  }
}

/** Employees see only the receipts that they entered. */
function visibleReceipts({ tenant, user, query }: Call) {
  // `filter` returns a new array, so reversing it below doesn't reorder the table.
  const own = expenseReceipts(tenant).all.filter(receipt => isOwner(user) || isOwn(user, receipt))
  // `format` lets each row through. It concerns the export, which shares this query and reads the
  // parameter itself.
  return selectRows(own.reverse(), query, {
    date: 'expenseDate',
    filters: { excludePaid: ({ isPaid }) => !isPaid, format: () => true },
  })
}

function exportReceipts(call: Call) {
  // Uses the same visibility and filters as the list but no paging, so the file holds all matching
  // receipts.
  const rows = visibleReceipts(call).map(receipt => {
    const { expenseDate, expenseType, title, amount, userFullName } = view(receipt, call)
    return [expenseDate, expenseType, title, amount, userFullName ?? '']
  })
  return tableFile('Gider Fişleri', [['Tarih', 'Tür', 'Ad', 'Tutar', 'Personel'], ...rows], call.query.get('format'))
}

/**
 * Runs for creation and for update. On creation the caller has just been set as the creator, so
 * the first check can stop only the change of someone else's receipt.
 */
function checkReceipt(receipt: Receipt, { tenant, user }: Call) {
  if (!isOwner(user) && !isOwn(user, receipt)) throw forbidden()
  if (receipt.status !== Status.Pending) throw conflict('Yalnızca bekleyen fişler değiştirilebilir.')
  if (!receipt.expenseType || !receipt.title || !receipt.expenseDate) throw invalid('Zorunlu alanları doldurun.')
  if (receipt.amount <= 0) throw invalid("Tutar 0'dan büyük olmalıdır.")
  // The result is dropped on purpose: the call is made for its refusals, so that a missing payer
  // shows up on entry and not only on approval.
  payerOf(tenant, receipt)
}

feature({
  module: 'expenses',
  routes: [
    get('/expense-receipts', call => {
      const found = visibleReceipts(call)
      // Paging comes before the view, so names are looked up only for the rows that are sent. The
      // total still covers all receipts found: with 3 found and 2 on a page, it adds up 3 amounts.
      const page = pageOf(found, call.query)
      const items = page.items.map(receipt => view(receipt, call))
      return { value: { ...page, items, totalAmount: sumMoney(found.map(({ amount }) => amount)) } }
    }),
    get('/expense-receipts/export', exportReceipts),
    get('/expense-receipts/:id', (call, id) => {
      const receipt = expenseReceipts(call.tenant).get(id)
      // Repeats the rule of the list, since knowing an id would otherwise be enough to read a
      // colleague's receipt.
      if (!isOwner(call.user) && !isOwn(call.user, receipt)) throw forbidden()
      return { value: view(receipt, call) }
    }),
    post('/expense-receipts', call => {
      const receipt = expenseReceipts(call.tenant).draft(call.body.raw)
      // Spread over the draft, as are the creator and the creation time, so a request can't create
      // a receipt that is already approved, paid or entered by someone else.
      const fresh = { status: Status.Pending, isPaid: false, updatedAt: null }
      const entered = { ...receipt, ...fresh, createdByUserId: call.user.id, createdAt: new Date().toISOString() }
      checkReceipt(entered, call)
      return view(expenseReceipts(call.tenant).add(entered), call)
    }),
    resource('/expense-receipts', expenseReceipts, {
      only: ['update', 'remove'],
      optional: [...OPTIONAL],
      check(receipt, call) {
        checkReceipt(receipt, call)
        // Set only after the checks have passed. Approval compares this stamp to notice that a
        // receipt has changed.
        receipt.updatedAt = new Date().toISOString()
      },
      view,
      beforeRemove(receipt, { tenant, user }) {
        const isApproved = receipt.status === Status.Approved
        // An owner may delete receipts of others and approved ones. Other users may delete only
        // their own, and only while not approved, which includes rejected ones.
        if (!isOwner(user) && (isApproved || !isOwn(user, receipt))) throw forbidden()
        // Has to precede the booking below, or money would be brought back for a receipt that is
        // then kept.
        if (receipt.isPaid) throw conflict('Personele ödenmiş gider fişi silinemez.')
        // Pending and rejected receipts were never booked, so there is nothing to bring back for
        // them.
        if (isApproved) book(tenant, receipt, true)
      },
    }),
  ],
})

feature({
  for: ['SalonOwner'],
  routes: [
    post('/expense-receipts/:id/approve', ({ tenant, body }, id) => {
      const receipt = expenseReceipts(tenant).get(id)
      const { amount, updatedAt, createdAt } = receipt
      // The client repeats what it displayed, so nobody approves a version that they haven't seen.
      // If the owner saw 100 and the employee has since changed it to 150, this is a conflict. A
      // receipt that was never changed has no `updatedAt`, so its creation time is compared.
      if (body.number('expectedAmount') !== amount || body.text('expectedUpdatedAt') !== (updatedAt ?? createdAt))
        throw conflict('Gider fişi siz görüntüledikten sonra değişti. Güncel halini kontrol edin.', 'RECEIPT_CHANGED')
      approve(tenant, receipt)
    }),
    post('/expense-receipts/:id/reject', ({ tenant, body }, id) => {
      const receipt = expenseReceipts(tenant).get(id)
      // A pending receipt hasn't been booked, so rejecting it needs no reversal. An approved one
      // can't be rejected.
      if (receipt.status !== Status.Pending) throw conflict('Yalnızca bekleyen fişler reddedilebilir.')
      Object.assign(receipt, { status: Status.Rejected, rejectionReason: body.text('rejectionReason', '') })
    }),
  ],
})
