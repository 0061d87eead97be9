/*
 * Random steps that change customers' accounts, and the tills and bank accounts with them: debts,
 * payments, corrections, packages, installments and expenses. A step picks its subject and amounts
 * from the shop, sends the request, and then notes what the books must show if the server works
 * correctly. The note has to come after the request: a refusal throws, and must leave the noted
 * figures as they were. A positive change on a customer's name means more debt.
 */
import type { CustomerPackage } from '@/services/api/packages'
import { CustomerPackageStatus, InstallmentPlanBasis, InstallmentPlanStatus } from '@/services/enums/customers'
import { TransactionType } from '@/services/enums/salon'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../days'
import { type Notes, type Shop, times } from './shop'

/** An entry of a customer's account. */
interface Entry {
  id: string
  /**
   * Signed, unlike what the correction below divides by: this is what the entry added to the
   * customer's debt.
   */
  change: number
  amount: number
  paymentDetails: { amount: number; cashRegisterName?: string; bankAccountName?: string }[]
  isReversible: boolean
  isCancellable: boolean
  isCorrectable: boolean
}

interface Plan {
  id: string
  status: InstallmentPlanStatus
  items: { id: string; amount: number; paidAmount: number }[]
}

async function chooseCustomer(shop: Shop) {
  // The id is for request paths, while the name is the key of the customer's figure in the books.
  const { id, name } = shop.pick(shop.customers)
  return { id, name, account: `/customers/${id}/account` }
}

/** Changes of the books when a customer pays a debt. */
const paidOff = (shop: Shop, customer: string, holder: string, amount: number): Notes => [
  [customer, -amount],
  ...shop.moneyOn(holder, amount),
]

const entriesOf = async (shop: Shop, account: string): Promise<Entry[]> =>
  (await shop.get(`${account}/transactions`)).items

/** Changes that an entry of the account made to the books. */
const notesOf = (shop: Shop, customer: string, { change, paymentDetails }: Entry): Notes => [
  [customer, change],
  ...paymentDetails.flatMap(({ amount, cashRegisterName, bankAccountName }) =>
    shop.moneyOn(cashRegisterName ?? bankAccountName ?? '', amount),
  ),
]

export const accounts = {
  async lend(shop: Shop) {
    const { name, account } = await chooseCustomer(shop)
    // From 0.01 to 500.00, so never zero.
    const amount = shop.money(500)
    await shop.post(`${account}/charge`, { amount, description: 'Veresiye' })
    shop.note([[name, amount]])
  },

  async collectDebt(shop: Shop) {
    const { name, account } = await chooseCustomer(shop)
    // Both may be the same till or account. Its two notes then simply add up.
    const [first, second] = [shop.holder(), shop.holder()]
    const paymentDetails = [first, second].map(({ payment }) => ({ ...payment, amount: shop.money(300) }))
    await shop.post(`${account}/payment`, { paymentDetails })
    shop.note(paidOff(shop, name, first.name, paymentDetails[0]?.amount ?? 0))
    shop.note(paidOff(shop, name, second.name, paymentDetails[1]?.amount ?? 0))
  },

  async undoEntry(shop: Shop) {
    const { name, account } = await chooseCustomer(shop)
    // If no entry qualifies, `pick` throws a `Refused`, and the step ends without a request.
    const entry = shop.pick((await entriesOf(shop, account)).filter(each => each.isReversible || each.isCancellable))
    await shop.post(`${account}/transactions/${entry.id}/${entry.isReversible ? 'reverse' : 'cancel-charge'}`)
    shop.note(times(-1, notesOf(shop, name, entry)))
  },

  async correctEntry(shop: Shop) {
    const { name, account } = await chooseCustomer(shop)
    const entry = shop.pick((await entriesOf(shop, account)).filter(({ isCorrectable }) => isCorrectable))
    const amount = shop.money(500)
    const correction = { amount, transactionDate: dayIn(-1), description: 'Düzeltildi', reason: 'Yanlış tutar' }
    await shop.put(`${account}/transactions/${entry.id}/correct`, correction)
    // Notes only the difference. For an entry of 200 that becomes 150, the factor is 150 / 200 - 1
    // = -0.25: a debt falls by 50, while a payment gives 50 back to the debt and takes 50 from the
    // till and the income.
    shop.note(times(amount / entry.amount - 1, notesOf(shop, name, entry)))
  },

  async sellPackage(shop: Shop) {
    const customer = await chooseCustomer(shop)
    const { id: packageId, price } = shop.pick(shop.packages)
    const { name, payment } = shop.holder()
    // Nothing, the full price or a part of it, which is capped because a random sum could exceed
    // the price.
    const paidAmount = shop.pick([0, price, Math.min(price, shop.money(3000))])
    const request = { packageId, paidAmount, paymentDetails: [{ ...payment, amount: paidAmount }] }
    await shop.post(`/customers/${customer.id}/packages`, request)
    // With a price of 1000 and 400 paid, the customer owes 600 more, and the till and the income
    // gain 400.
    shop.note([[customer.name, price], ...paidOff(shop, customer.name, name, paidAmount)])
  },

  async cancelPackage(shop: Shop) {
    const { id, name } = await chooseCustomer(shop)
    const sold: CustomerPackage[] = (await shop.get(`/customers/${id}/packages`)).items
    const chosen = shop.pick(sold.filter(({ status }) => status !== CustomerPackageStatus.Cancelled))
    const refundAmount = shop.pick([0, chosen.paidAmount, Math.min(chosen.paidAmount, shop.money(500))])
    await shop.put(`/customer-packages/${chosen.id}/cancel`, { refundAmount })
    // No till is touched, as the refund becomes credit on the account. With a price of 1000, 400
    // paid and a refund of 100, the change is 400 - 1000 - 100 = -700: it clears the open 600 and
    // leaves a credit of 100.
    shop.note([[name, sumMoney([chosen.paidAmount, -chosen.packagePrice, -refundAmount])]])
  },

  async splitDebt(shop: Shop) {
    const { account } = await chooseCustomer(shop)
    // One to five installments, due on a day that many months don't have. Nothing is noted,
    // because splitting a debt must not change a balance.
    const count = { installmentCount: 1 + shop.random(5), startDate: dayIn(30), dayOfMonth: 31 }
    await shop.post(`${account}/installments`, { basis: InstallmentPlanBasis.FullDebt, ...count })
  },

  async payInstallment(shop: Shop) {
    const customer = await chooseCustomer(shop)
    const plans: Plan[] = await shop.get(`${customer.account}/installments`)
    const plan = shop.pick(plans.filter(({ status }) => status === InstallmentPlanStatus.Active))
    const item = shop.pick(plan.items.filter(({ amount, paidAmount }) => paidAmount < amount))
    const { name, payment } = shop.holder()
    // At most what is still open: with 100 paid of 250, no more than 150.
    const amount = Math.min(shop.money(1000), sumMoney([item.amount, -item.paidAmount]))
    const path = `${customer.account}/installments/${plan.id}/items/${item.id}/pay`
    await shop.post(path, { paymentDetails: [{ ...payment, amount }] })
    shop.note(paidOff(shop, customer.name, name, amount))
  },

  async bookExpense(shop: Shop) {
    const { id: categoryId, type } = shop.pick(shop.categories)
    const { name, payment } = shop.holder()
    const amount = shop.money(900)
    await shop.post('/transactions', { type, categoryId, amount, transactionDate: dayIn(0), ...payment })
    // An expense of 80 lowers both the till and the income by 80.
    shop.note(shop.moneyOn(name, type === TransactionType.Income ? amount : -amount))
  },
}
