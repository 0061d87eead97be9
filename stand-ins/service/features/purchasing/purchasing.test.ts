/*
 * Exercises purchasing from the outside, with client calls made as two demo businesses: `api` buys
 * and `salon` sells. The tests follow a supplier's account through payment and reversal, a price
 * request up to its purchase quotes, and an online order between the two businesses. They share
 * one service instance, so what one test writes is still there for the next. For that reason the
 * amounts are checked on newly created suppliers or against a reading taken beforehand.
 */
import { expect, test } from 'vitest'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'

const service = createService()
const { owner, salonOwner } = service.demo.people
const api = clientOf(service, owner)
const salon = clientOf(service, salonOwner)

const newSupplier = async (name: string) => (await api.post('/suppliers', { name })).data.value.id as string
/**
 * The payments below name no register, so the till check relies on this first active one being the
 * register they are taken from.
 */
const [register] = (await api.get('/cash-registers?isActive=true')).data.items
const tillBalance = async () => (await api.get(`/cash-registers/${register.id}`)).data.balance
/**
 * Returns a function, so that each call reads the balance, the newest entry and the till afresh.
 * The first transaction in the list is taken as the newest.
 */
const accountOf = (id: string) => async () => {
  const { items } = (await api.get(`/suppliers/${id}/account/transactions`)).data
  const { balance } = (await api.get(`/suppliers/${id}`)).data
  return { balance, newest: items[0], till: await tillBalance() }
}

test('balance, newest entry and till agree after a payment, its reversal and an adjustment', async () => {
  const id = await newSupplier('Bolu Yayla')
  const account = accountOf(id)
  // 1 × 1000 plus 20 percent VAT makes the opening debt 1200, the figure that the later balances
  // build on.
  const line = { productId: 'cay', quantity: 1, unitPrice: 1000, vatRate: 20 }
  await api.post('/stock-documents', { documentType: 1, documentDate: '2026-01-05', supplierId: id, lines: [line] })
  const { till } = await account()
  const pay = (amount: number) =>
    api.post(`/suppliers/${id}/account/payment`, { amount, paymentDate: '2026-01-06', paymentMethod: 1 })
  expect((await pay(0)).status).toBe(400)
  await pay(200.1)
  const paid = await account()
  // 1200 − 200.1 = 999.9. The expected till is rounded to whole cents, because the plain
  // subtraction can leave a binary remainder that an exact match would reject.
  expect(paid).toMatchObject({
    balance: 999.9,
    newest: { balanceAfter: 999.9 },
    till: Math.round((till - 200.1) * 100) / 100,
  })
  // `paid` was read before the reversal, so both calls aim at the same payment. The first restores
  // 1200 and the old till, and the second must be refused.
  const reverse = () => api.post(`/suppliers/${id}/account/transactions/${paid.newest.id}/reverse`, {})
  await reverse()
  expect(await account()).toMatchObject({ balance: 1200, newest: { type: 5, balanceAfter: 1200 }, till })
  expect(outcome(await reverse())[0]).toBe(409)
  const adjustment = { amount: -0.5, adjustmentDate: '2026-01-07', description: 'Kuruş farkı' }
  await api.post(`/suppliers/${id}/account/adjustment`, adjustment)
  expect(await account()).toMatchObject({ balance: 1199.5 })
  const day = '2026-01-06'
  // With the same day at both ends, the range still has to include that day. The stock document of
  // the 5th and the adjustment of the 7th fall outside, and the reversal must not appear under the
  // payment's date either.
  const ofThatDay = (await api.get(`/suppliers/${id}/account/transactions?startDate=${day}&endDate=${day}`)).data.items
  expect(ofThatDay.map(({ type }: { type: number }) => type)).toEqual([2])
})

test('a request becomes a quote for each chosen supplier with the saved quantities, once', async () => {
  const sellers = [await newSupplier('Bir'), await newSupplier('İki')]
  // Without these mappings collecting would find no seller for the product and refuse the request.
  for (const supplierId of sellers)
    await api.post('/supplier-quotes/product-mappings', { productId: 'bal', supplierId })
  const lines = [{ productId: 'bal', quantity: 10, unit: 'Adet' }]
  const dates = { requestDate: '2026-12-01', validUntil: '2026-12-15' }
  const { id } = (await api.post('/supplier-quotes/requests', { ...dates, lines })).data.value
  const path = `/supplier-quotes/requests/${id}`
  const status = async () => (await api.get(path)).data.value.status
  await api.post(`${path}/collect-offers`)
  expect(await status()).toBe(1)
  const { supplierQuotes } = (await api.get(`${path}/supplier-quotes`)).data
  // The first offer is priced at 10 and the second at 12. Status 2 is reached only when both are
  // priced.
  for (const [index, offer] of supplierQuotes.entries())
    await api.put(`/supplier-quotes/supplier-quotes/${offer.id}/lines`, {
      lines: [{ lineId: offer.lines[0].id, unitPrice: 10 + index * 2 }],
    })
  expect(await status()).toBe(2)
  // Nothing has been selected yet, so there is nothing to buy.
  expect((await api.post(`${path}/create-purchase-quote`)).status).toBe(400)
  const [four, six] = supplierQuotes.map((offer: { lines: { id: string }[] }) => offer.lines[0]?.id)
  await api.post(`${path}/select-lines`, {
    lines: [
      { lineId: four, quantity: 4 },
      { lineId: six, quantity: 6 },
    ],
  })
  await api.post(`${path}/create-purchase-quote`)
  expect(outcome(await api.post(`${path}/create-purchase-quote`))[0]).toBe(409)
  // The 10 units are split into 4 × 10 = 40 and 6 × 12 = 72. The list is expected to show the
  // later quote first, hence 72 before 40.
  const { quotes } = (await api.get(`/quotes?quoteType=2&quoteRequestId=${id}`)).data.value
  expect(quotes.map(({ subTotal, canConvert }: object & Record<string, unknown>) => [subTotal, canConvert])).toEqual([
    [72, true],
    [40, true],
  ])
  expect(await status()).toBe(3)
})

test('a code links two businesses once, and what one orders there raises its stock and its debt', async () => {
  // Removes a link that the demo data already holds, since joining a supplier twice is a conflict.
  await api.delete(
    `/supplier-customer-links/${(await api.get('/supplier-customer-links')).data.value.asCustomer[0].linkId}`,
  )
  const { code } = (await salon.post('/supplier-customer-links/generate-code', { expirationDays: 7 })).data
  // The salon may not use its own code. The refusal must leave the code unused, because the next
  // call joins with it.
  expect((await salon.post('/supplier-customer-links/join', { code })).status).toBe(409)
  await api.post('/supplier-customer-links/join', { code })
  // A used code is passed over before the check for an existing link, so the answer is 400 and not
  // 409.
  expect((await api.post('/supplier-customer-links/join', { code })).status).toBe(400)
  const [{ linkId }] = (await api.get('/supplier-customer-links')).data.value.asCustomer
  const [soap] = (await api.get(`/orders/supplier-products/${linkId}?searchTerm=sabun`)).data
  // The link works in one direction: the selling side cannot list products through it.
  expect((await salon.get(`/orders/supplier-products/${linkId}`)).status).toBe(400)

  const own = async () => (await api.get('/products?searchTerm=sabun')).data.value.items[0]
  const before = await own()
  const { productId, salePrice, vatRate } = soap
  const order = { supplierLinkId: linkId, lines: [{ productId, quantity: 5, unitPrice: salePrice, vatRate }] }
  const { id } = (await api.post('/orders/online', order)).data.value
  const { supplierId } = (await api.get(`/orders/${id}`)).data.value
  const debt = async () => (await api.get(`/suppliers/${supplierId}`)).data.balance
  const debtBefore = await debt()
  // The seller handles the order under the id from its own list, while the buyer confirms delivery
  // under the id it got when ordering.
  const [sale] = (await salon.get('/orders?orderType=2&status=0')).data.value.items
  await salon.post(`/orders/${sale.id}/approve`)
  await salon.post(`/orders/${sale.id}/ship`)
  await api.post(`/orders/${id}/deliver`)
  expect((await own()).currentStock).toBe(before.currentStock + 5)
  // The factor 1.2 adds 20 percent VAT to the five units. The comparison is approximate because
  // both sides are floating-point results.
  expect((await debt()) - debtBefore).toBeCloseTo(5 * salePrice * 1.2)
})
