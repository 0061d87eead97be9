/*
 * Manages credit cards, what is spent on them and what is paid back. A card's debt isn't stored
 * with the card: it is the balance of the ledger movements under the card's id, so spending posts
 * positive amounts and a payment posts a negative one. A payment also takes the money from the
 * register or bank account that it came from. Merchant and installment details live in a table of
 * their own that reuses the movements' ids, and they are joined again when a card's transactions
 * are listed.
 */
import { BankMovementType, CashMovementType, CreditCardMovementType as Type } from '@/services/enums/finance'
import { splitMoney, sumMoney } from '@/utils/money'
import { feature, get, post } from '../../feature'
import type { Fields } from '../../fields'
import { balanceOf, movementsOf, postAccountMovement } from '../../ledger'
import { pageOf } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import { type RowOf, table } from '../../tables'
import { momentOf } from '../customers/customerAccounts'
import { selectMovements } from './holderRoutes'
import { bankNameOf, holderOf, openWith, readHolder } from './moneyHolders'

export const creditCards = table({
  name: '',
  bankId: null as string | null,
  lastFourDigits: '',
  cardHolder: '',
  creditLimit: 0,
  cutOffDay: 1,
  dueDay: 15,
  isActive: true,
  description: '',
})
type CreditCard = RowOf<typeof creditCards>

/** Details of a card's movement besides money, under the movement's id. */
const purchases = table({
  merchantName: '',
  installmentNo: null as number | null,
  installmentCount: null as number | null,
})

/**
 * The debt is read from the ledger on each call. A limit of 10000 with a debt of 2500 leaves 7500
 * available.
 */
export function viewCard(tenant: Tenant, card: CreditCard) {
  const currentDebt = balanceOf(tenant, card.id)
  return {
    ...card,
    bankName: bankNameOf(tenant, card.bankId),
    currentDebt,
    availableCredit: sumMoney([card.creditLimit, -currentDebt]),
  }
}

interface Expense {
  /**
   * The whole purchase, before it is split into installments.
   */
  amount: number
  transactionDate: string
  description?: string
  merchantName?: string
  installmentCount?: number
}

/** Each installment is a movement, and all of them are owed from the first day on. */
export function spend(tenant: Tenant, id: string, expense: Expense) {
  const { amount, transactionDate, description = '', merchantName = '', installmentCount = 1 } = expense
  const card = creditCards(tenant).get(id)
  if (!card.isActive) throw conflict('Pasif kartla harcama yapılamaz.')
  if (amount <= 0) throw invalid("Tutar 0'dan büyük olmalıdır.")
  // The full amount must fit the limit even when it is paid in installments, because all parts are
  // owed at once.
  if (amount > viewCard(tenant, card).availableCredit) throw conflict('Tutar kullanılabilir limiti aşıyor.')
  // 1200 in 3 installments becomes three movements of 400 on the same date, numbered 1 to 3, and
  // the debt grows by 1200.
  for (const [index, part] of splitMoney(amount, installmentCount).entries()) {
    const { id: movementId } = postAccountMovement(tenant, id, part, {
      type: installmentCount > 1 ? Type.Installment : Type.Expense,
      description,
      transactionDate: momentOf(transactionDate),
    })
    // For a single payment both fields are left out, so they keep the null of the table's
    // defaults.
    const installment = installmentCount > 1 ? { installmentNo: index + 1, installmentCount } : {}
    // Stored under the movement's id, which is how the transactions route finds the details again.
    purchases(tenant).add({ id: movementId, merchantName, ...installment })
  }
}

function payDebt(tenant: Tenant, id: string, body: Fields) {
  const [amount, description] = [body.number('amount'), body.text('description', '')]
  const { name, currentDebt } = viewCard(tenant, creditCards(tenant).get(id))
  if (amount <= 0) throw invalid("Tutar 0'dan büyük olmalıdır.")
  // Keeps a payment from turning the card's debt into a credit.
  if (amount > currentDebt) throw conflict('Tutar borçtan fazla olamaz.')
  const [cashRegisterId, bankAccountId] = [body.textOrNull('cashRegisterId'), body.textOrNull('bankAccountId')]
  // Read before anything is posted, so that a refusal here leaves the card's debt untouched.
  const part = readHolder(tenant, { amount, cashRegisterId, bankAccountId })
  const transactionDate = momentOf(body.text('paymentDate'))
  // The same negative amount is posted twice with different effects: on the card it lowers the
  // debt, and on the register or bank account it takes money out. With a debt of 800 and a payment
  // of 300, the card goes to 500 and the holder loses 300. The second movement refers to this one
  // through `sourceId`.
  const payment = postAccountMovement(tenant, id, -amount, { type: Type.Payment, description, transactionDate })
  postAccountMovement(tenant, holderOf(part), -amount, {
    type: part.bankAccountId ? BankMovementType.CreditCardPayment : CashMovementType.CreditCardPayment,
    description: description || `${name} borç ödemesi`,
    transactionDate,
    sourceId: payment.id,
  })
}

/**
 * Shared by creation and update, so both keep to the same limits.
 */
function checkCard({ name, creditLimit, cutOffDay, dueDay }: CreditCard) {
  // Whole days from 1 to 31 pass, while 0, 32 and 2.5 are refused.
  const isDay = (day: number) => Number.isInteger(day) && day >= 1 && day <= 31
  if (!name.trim()) throw invalid('Kart adı zorunludur.')
  if (creditLimit < 0 || !isDay(cutOffDay) || !isDay(dueDay)) throw invalid('Limit veya gün geçersiz.')
}

feature({
  module: 'credit_cards',
  routes: [
    post('/credit-cards', ({ tenant, body }) => {
      // Checked as a draft, so that an invalid card is never added.
      const card = creditCards(tenant).draft(body.raw)
      checkCard(card)
      creditCards(tenant).add(card)
      // An existing debt is handed to the ledger and not saved as a field. It needs the card's id
      // and must precede the view below, which reads the balance.
      openWith(tenant, card.id, body.number('currentDebt', 0))
      return viewCard(tenant, card)
    }),
    resource('/credit-cards', creditCards, {
      only: ['list', 'read', 'update', 'remove'],
      search: ['name', 'lastFourDigits'],
      optional: ['bankId', 'lastFourDigits', 'cardHolder', 'description'],
      check: checkCard,
      view: (card, { tenant }) => viewCard(tenant, card),
      beforeRemove({ id }, { tenant }) {
        // It is the movements that count, not the balance: a card that is fully paid off can't be
        // removed either.
        if (movementsOf(tenant, id).length > 0) throw conflict('Hareketi olan kart silinemez; pasif yapabilirsiniz.')
      },
    }),
    get('/credit-cards/:id/transactions', (call, id) => {
      const rows = selectMovements(call, creditCards(call.tenant).get(id).id)
      // Movements without purchase details, such as payments, simply gain no extra fields. For a
      // card, the balance after a movement is the debt, hence the additional name `debtAfter`.
      return pageOf(
        rows.map(row => ({ ...row, ...purchases(call.tenant).find(row.id), debtAfter: row.balanceAfter })),
        call.query,
      )
    }),
    post('/credit-cards/:id/expense', ({ tenant, body }, id) =>
      spend(tenant, id, {
        amount: body.number('amount'),
        transactionDate: body.text('transactionDate'),
        description: body.text('description', ''),
        merchantName: body.text('merchantName', ''),
        installmentCount: body.number('installmentCount', 1),
      }),
    ),
    post('/credit-cards/:id/payment', ({ tenant, body }, id) => payDebt(tenant, id, body)),
  ],
})
