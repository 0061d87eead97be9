/*
 * Keeps the running account between a business and each supplier: payments, their reversals and
 * manual adjustments. A payment or reversal is written twice, as a movement on the supplier's
 * account and as a transaction on the register or bank account involved, linked by the movement's
 * id. A small side table under the same id remembers where the money came from and whether the
 * payment was reversed. The list and the export read the same joined entries with the same
 * selection, but only the list is paged.
 */
import { SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS, SupplierAccountEntryType as Type } from '@/services/enums/finance'
import type { PaymentMethod } from '@/services/enums/payments'
import { TransactionType } from '@/services/enums/salon'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { Fields } from '../../fields'
import { balanceOf, movementsOf } from '../../ledger'
import { pageOf } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid, notFound } from '../../refusal'
import { table } from '../../tables'
import { accountStatement, selectEntries } from '../customers/accountStatement'
import { momentOf } from '../customers/customerAccounts'
import { type PaymentPart, readPart } from '../finance/moneyHolders'
import { bookTransaction } from '../finance/transactions'
import { postSupplierEntry, suppliers } from './suppliers'

/** Details of an entry besides the movement of money, under the movement's id. */
const entryDetails = table({
  /** The register or bank account that the payment came from. */
  part: null as PaymentPart | null,
  reversalOfTransactionId: null as string | null,
})

/** The account's entries as the client reads them, the newest first. */
const entriesOf = (tenant: Tenant, supplierId: string) =>
  movementsOf(tenant, suppliers(tenant).get(supplierId).id)
    .map(movement => {
      // Entries without a details row, such as adjustments, get null for the reversal and for the
      // payment fields below.
      const { part, reversalOfTransactionId = null } = entryDetails(tenant).find(movement.id) ?? {}
      return {
        ...movement,
        // An adjustment may go either way, so its sign is kept. The type of all other entries tells their direction.
        amount: movement.type === Type.Adjustment ? movement.change : movement.amount,
        typeName: SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS[movement.type as Type],
        reversalOfTransactionId,
        paymentMethod: part?.method ?? null,
        paymentMethodName: part?.methodName ?? null,
        cashRegisterName: part?.cashRegisterName ?? null,
        bankAccountName: part?.bankAccountName ?? null,
      }
    })
    .reverse()

/**
 * Input of a payment, from the route or from other code that books one.
 */
interface Payment {
  /**
   * Given as a positive number; the sign is turned when the entry is posted.
   */
  amount: number
  paymentMethod: PaymentMethod
  paymentDate?: string
  cashRegisterId?: string | null
  bankAccountId?: string | null
  /**
   * An empty text is replaced by a general description of a supplier payment.
   */
  description?: string
  referenceNo?: string
}

/**
 * Pays a supplier and books the same sum as an expense. Amounts of zero or less are refused before
 * anything is read or written.
 */
export function paySupplier(tenant: Tenant, supplierId: string, payment: Payment) {
  const { amount, paymentMethod, paymentDate, description = '', referenceNo = '' } = payment
  if (amount <= 0) throw invalid('Geçerli bir tutar giriniz.')
  const { name } = suppliers(tenant).get(supplierId)
  // `Fields` wraps the plain object so that `readPart` can read it like a request body. This comes
  // before the first posting, so an error here leaves both books untouched.
  const part = readPart(tenant, new Fields(payment), paymentMethod)
  const details = { description: description || 'Tedarikçi ödemesi', transactionDate: momentOf(paymentDate) }
  // The negative change lowers the debt: paying 250 on a balance of 1000 leaves 750.
  const { id } = postSupplierEntry(tenant, supplierId, Type.Payment, -amount, { ...details, referenceNo })
  // Reuses the movement's id, which is how `entriesOf` and `reversePayment` find these details
  // again.
  entryDetails(tenant).add({ id, part })
  bookTransaction(tenant, TransactionType.Expense, part, {
    ...details,
    description: `${name}: ${details.description}`,
    categoryName: 'Tedarikçi Ödemesi',
    sourceId: id,
  })
}

/**
 * Undoes a payment with a counter-entry; the original stays in the account and is marked as
 * reversed.
 */
function reversePayment({ tenant, body }: Call, supplierId: string, entryId: string) {
  // Searches this supplier's entries only, so the id of an entry on another supplier's account
  // isn't found.
  const payment = entriesOf(tenant, supplierId).find(({ id }) => id === entryId)
  const details = entryDetails(tenant).find(entryId)
  if (!payment) throw notFound('Cari hareket bulunamadı.')
  if (payment.type !== Type.Payment) throw invalid('Yalnızca ödemeler iptal edilebilir.')
  // Without a recorded part there is no register or bank account to return the money to, so such a
  // payment can't be reversed here.
  if (!details?.part) throw invalid('Çek veya senetle yapılan ödeme, çek veya senedin kendisinden geri alınır.')
  // Prevents a second reversal, which would raise the debt and book the income twice.
  if (details.reversalOfTransactionId) throw conflict('Bu ödeme zaten iptal edilmiş.')
  const description = body.text('reason', '') || 'Ödeme İptali'
  // Read once, so that the account entry and the transaction carry the same moment.
  const transactionDate = momentOf()
  // The positive change restores the debt: after a payment of 250 had lowered it to 750, it is
  // 1000 again.
  const reversal = postSupplierEntry(tenant, supplierId, Type.PaymentReversal, payment.amount, {
    description,
    transactionDate,
  })
  // Sets the mark that the check above looks for; clients see it as `reversalOfTransactionId`.
  details.reversalOfTransactionId = reversal.id
  // Returns the money as income to the same register or bank account that paid.
  bookTransaction(tenant, TransactionType.Income, details.part, {
    description,
    transactionDate,
    categoryName: 'Tedarikçi Ödeme İptali',
    isReversal: true,
    sourceId: reversal.id,
  })
}

/**
 * Corrects the balance without moving money, so no transaction is booked. The sign decides the
 * direction: 50 raises the debt to the supplier, -50 lowers it.
 */
export function adjustSupplier(
  tenant: Tenant,
  supplierId: string,
  amount: number,
  { date = '', ...details }: { description: string; referenceNo?: string; date?: string },
) {
  // Only zero is refused, as negative corrections are valid.
  if (amount === 0) throw invalid('Geçerli bir tutar giriniz.')
  const { id } = suppliers(tenant).get(supplierId)
  postSupplierEntry(tenant, id, Type.Adjustment, amount, { ...details, transactionDate: momentOf(date) })
}

feature({
  module: 'suppliers',
  routes: [
    get('/suppliers/with-debt', ({ tenant, query }) => {
      // A balance above zero means that the business owes the supplier. Settled accounts and those
      // in credit are dropped before paging, so the pages hold debtors' accounts only.
      const owed = suppliers(tenant).all.map(supplier => ({ ...supplier, balance: balanceOf(tenant, supplier.id) }))
      return pageOf(
        owed.filter(({ balance }) => balance > 0),
        query,
      )
    }),
    get('/suppliers/:id/account', ({ tenant }, id) => ({ balance: balanceOf(tenant, suppliers(tenant).get(id).id) })),
    get('/suppliers/:id/account/transactions', ({ tenant, query }, id) =>
      pageOf(selectEntries(entriesOf(tenant, id), query), query),
    ),
    get('/suppliers/:id/account/transactions/export', ({ tenant, query }, id) =>
      accountStatement(
        `Tedarikçi Ekstresi: ${suppliers(tenant).get(id).name}`,
        selectEntries(entriesOf(tenant, id), query),
        query.get('format'),
      ),
    ),
    post('/suppliers/:id/account/payment', ({ tenant, body }, id) =>
      paySupplier(tenant, id, {
        amount: body.number('amount'),
        paymentDate: body.text('paymentDate'),
        paymentMethod: body.number('paymentMethod'),
        cashRegisterId: body.textOrNull('cashRegisterId'),
        bankAccountId: body.textOrNull('bankAccountId'),
        description: body.text('description', ''),
        referenceNo: body.text('referenceNo', ''),
      }),
    ),
    post('/suppliers/:id/account/adjustment', ({ tenant, body }, id) =>
      adjustSupplier(tenant, id, body.number('amount'), {
        date: body.text('adjustmentDate'),
        description: body.text('description'),
        referenceNo: body.text('referenceNo', ''),
      }),
    ),
    post('/suppliers/:id/account/transactions/:entryId/reverse', reversePayment),
  ],
})
