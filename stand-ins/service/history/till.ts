/*
 * Plays a business at its till: sells over the counter, takes and changes table orders, and
 * collects payment for them. A table order puts a bill in `shop.bills`; the later steps pick from
 * that list, so `takeOrder` has to come before them. Local bills change only after the service has
 * answered, so a failed request leaves them as they were. The three ways of paying a bill end in
 * `settle`.
 */
import { sumMoney } from '@/utils/money'
import { chooseGoods, close, type Item, moneyOf } from './deals'
import { type Bill, type Notes, type Shop, worthOf } from './shop'

const leftOf = ({ items, paid }: Bill) => sumMoney([worthOf(items), ...paid.map(([, amount]) => -amount)])

/** Notes payments for a bill, in money or on a customer's account. The last one closes the bill. */
function settle(shop: Shop, bill: Bill, payments: Notes) {
  // A zero amount is dropped here, so `payOnAccount` can pass its cash part even when no cash
  // changes hands.
  const paid = payments.filter(([, amount]) => amount > 0)
  shop.note(moneyOf(shop, { isPaid: true, paid }))
  // This must precede `leftOf`, which subtracts what `bill.paid` holds: items worth 250 with 100
  // and 150 paid leave 0, and the bill closes.
  bill.paid.push(...paid)
  if (leftOf(bill) > 0) return
  // Found by identity: `bill` must be the object from `shop.bills`, since for a copy `indexOf`
  // gives -1 and the last bill would go.
  shop.bills.splice(shop.bills.indexOf(bill), 1)
  close(shop, bill.items, { id: bill.id, isPaid: true, paid: bill.paid })
}

const linesOf = async (shop: Shop, bill: Bill): Promise<{ id: string; productId: string; quantity: number }[]> =>
  (await shop.get('/pos/orders?statuses=1')).find(({ id }: Bill) => id === bill.id).lines

async function sellNow(shop: Shop, items: Item[], customerId?: string) {
  const { name, payment } = shop.holder()
  const { stockDocumentId: id } = await shop.post('/pos/complete-sale', { items, customerId, ...payment })
  const deal = { id, isPaid: true, paid: [[name, worthOf(items)]] satisfies Notes }
  shop.note(moneyOf(shop, deal))
  close(shop, items, deal)
}

export const till = {
  sellAtCounter: (shop: Shop) => sellNow(shop, chooseGoods(shop)),

  async sellPackageAtCounter(shop: Shop) {
    const { id: packageId, name, price } = shop.pick(shop.packages.filter(offer => offer.price > 0))
    const item = { packageId, name, quantity: 1 + shop.random(3), unitPrice: shop.money(price) }
    await sellNow(shop, [item], shop.pick(shop.customers).id)
  },

  async takeOrder(shop: Shop) {
    const { id: tableId } = shop.pick(shop.tables)
    const customer = shop.pick([undefined, ...shop.customers])
    const guest = customer && (await shop.post(`/resto-tables/${tableId}/customers`, { customerId: customer.id }))
    const items = Array.from({ length: 1 + shop.random(4) }, () => {
      const { productId, name, price } = shop.pick(shop.dishes)
      const quantity = 1 + shop.random(3)
      return { productId: productId ?? '', name, quantity, unitPrice: price ?? 0, restoTableCustomerId: guest?.id }
    })
    const { stockDocumentId: id } = await shop.post('/pos/send-to-kitchen', { restoTableId: tableId, items })
    // `guest.id` is the id from the table's answer, not the customer's own; `payOnAccount` sends
    // it back as `restoTableCustomerId`.
    shop.bills.push({ id, tableId, guest: customer && { id: guest.id, name: customer.name }, items, paid: [] })
  },

  async changeOrder(shop: Shop) {
    const bill = shop.pick(shop.bills)
    const lines = await linesOf(shop, bill)
    // One index serves both the service's lines and `bill.items`, so the two lists must keep the
    // same order.
    const index = shop.random(lines.length)
    const quantity = 1 + shop.random(4)
    await shop.put(`/pos/orders/${bill.id}/lines/${lines[index]?.id}/quantity`, { quantity })
    bill.items = bill.items.map((item, place) => (place === index ? { ...item, quantity } : item))
  },

  async payBill(shop: Shop) {
    const bill = shop.pick(shop.bills)
    const { name, payment } = shop.holder()
    await shop.post(`/pos/orders/${bill.id}/pay`, payment)
    settle(shop, bill, [[name, leftOf(bill)]])
  },

  async payPart(shop: Shop) {
    const { tableId } = shop.pick(shop.bills)
    const { name, payment } = shop.holder()
    const amount = shop.money(400)
    const request = { splitMode: 'amount', amount, payerName: 'Burcu', ...payment }
    const { docs } = await shop.post(`/pos/tables/${tableId}/split-pay`, request)
    // The service divides the amount among the table's orders, so what each bill receives comes
    // from its answer, not from `amount`.
    for (const { orderId, paidAmount } of docs) {
      const bill = shop.bills.find(({ id }) => id === orderId)
      if (bill) settle(shop, bill, [[name, paidAmount]])
    }
  },

  async payOnAccount(shop: Shop) {
    const bill = shop.pick(shop.bills.filter(({ guest }) => guest))
    const { name, payment } = shop.holder()
    const left = leftOf(bill)
    // With 250 left and 300 drawn, cash is cut to 250 and nothing goes on account. The two parts
    // add up to `left`, so `settle` closes the bill.
    const cashAmount = shop.pick([0, Math.min(left, shop.money(300))])
    const onAccountAmount = sumMoney([left, -cashAmount])
    const lines = (await linesOf(shop, bill)).map(({ id, quantity }) => ({ stockDocumentLineId: id, quantity }))
    const request = { restoTableCustomerId: bill.guest?.id, lines, cashAmount, onAccountAmount, ...payment }
    await shop.post(`/pos/orders/${bill.id}/pay-customer`, request)
    settle(shop, bill, [
      [name, cashAmount],
      [bill.guest?.name ?? '', onAccountAmount],
    ])
  },
}
