/*
 * Runs the order, stock, invoice and e-invoice routes against one service that all the tests here
 * share, through a client for each of two linked businesses. Since stock, balances and counters
 * carry over from test to test, each test that trades creates its own customer, and those that
 * check stock compare it with a reading taken at their start. Some orders are created by request,
 * others put in place with `placeOrder` to skip the approval.
 */
import { expect, test } from 'vitest'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { placeOrder } from './orders'

const service = createService()
const { owner, salonOwner } = service.demo.people
const api = clientOf(service, owner)
const supplier = clientOf(service, salonOwner)

/**
 * Worth 200 without VAT and 240 with it (2 × 100, plus 20%); the balances expected below follow
 * from these figures.
 */
const line = { productId: 'cay', quantity: 2, unitPrice: 100, vatRate: 20 }
const privateCustomer = async (phone: string) =>
  (await api.post('/customers', { firstName: 'Deniz', lastName: 'Arı', phone })).data.value.id as string
const balanceOf = async (customerId: string) => (await api.get(`/customers/${customerId}`)).data.balance
const stock = async () => (await api.get('/products/cay')).data.currentStock

test('stock and account follow an order and its invoice, forwards and back', async () => {
  const customerId = await privateCustomer('0532 000 99 01')
  const before = await stock()
  // Goods that have left the stock count as positive, so [2, 240] means two pieces gone and 240
  // owed by the customer.
  const figures = async () => [before - (await stock()), await balanceOf(customerId)]
  const { id } = (await api.post('/orders', { orderType: 2, orderDate: '2026-12-01', customerId, lines: [line] })).data
    .value
  const order = async () => (await api.get(`/orders/${id}`)).data.value
  // A new order can't be shipped before its approval, and the approval by itself moves neither
  // stock nor account.
  expect(outcome(await api.post(`/orders/${id}/ship`))).toEqual([409, 'ORDER_STATE_CHANGED'])
  await api.post(`/orders/${id}/approve`)
  expect(await figures()).toEqual([0, 0])
  await api.post(`/orders/${id}/ship`)
  expect(await figures()).toEqual([2, 240])

  // Shipping has created the stock document, so its id is read only now. `order()` fetches afresh
  // at each call, because `invoiceId` has to name the invoice of that moment.
  const { stockDocumentId } = await order()
  const invoice = () =>
    api.post('/invoices/from-stock-document', { stockDocumentId, invoiceDate: '2026-12-02', customerId })
  await invoice()
  // The shipment has already charged the 240, so its invoice must not charge them again.
  expect(await figures()).toEqual([2, 240])
  expect(outcome(await api.post(`/orders/${id}/cancel`))).toEqual([409, 'ORDER_HAS_ACTIVE_INVOICE'])
  await api.post(`/invoices/${(await order()).invoiceId}/cancel`)
  // Cancelling the invoice takes back the debt but not the goods, which stay out until the order
  // itself is cancelled.
  expect(await figures()).toEqual([2, 0])
  await invoice()
  expect(await figures()).toEqual([2, 240])
  await api.post(`/invoices/${(await order()).invoiceId}/cancel`)
  await api.post(`/orders/${id}/cancel`)
  expect(await figures()).toEqual([0, 0])
})

test('an order with returned goods can be cancelled only after its return is cancelled', async () => {
  const customerId = await privateCustomer('0532 000 99 04')
  const before = await stock()
  // Status 2 lets the order be shipped without the approve request. The returned object is the
  // service's own row: `stockDocumentId` is read from it after the shipment has filled it in.
  const order = placeOrder(service.demo.restaurant, { orderType: 2, status: 2, customerId, lines: [line] })
  await api.post(`/orders/${order.id}/ship`)
  // A return refers to lines of the stock document, not of the order, so the line's id comes from
  // there.
  const [{ id }] = (await api.get(`/stock-documents/${order.stockDocumentId}`)).data.value.lines
  const returnLines = [{ originalLineId: id, returnQuantity: 1 }]
  await api.post(`/stock-documents/${order.stockDocumentId}/create-return`, { returnLines, returnDate: '2026-12-04' })
  expect(outcome(await api.post(`/orders/${order.id}/cancel`))[0]).toBe(409)
  const [returned] = (await api.get(`/stock-documents?documentType=2&customerId=${customerId}`)).data.value.items
  await api.post(`/stock-documents/${returned.id}/cancel`)
  await api.post(`/orders/${order.id}/cancel`)
  // The answers to the two cancellations aren't checked; these figures prove that both took
  // effect, with all goods back and nothing owed.
  expect([await stock(), await balanceOf(customerId)]).toEqual([before, 0])
})

test('delivery fee and discount code change no VAT; only the discount reduces the refund of returned goods', async () => {
  const customerId = await privateCustomer('0532 000 99 03')
  const extras = { isOnlineOrder: true, shippingAmount: 50, codeDiscount: 20 }
  const order = placeOrder(service.demo.restaurant, { orderType: 2, status: 2, customerId, lines: [line], ...extras })
  await api.post(`/orders/${order.id}/ship`)
  await api.post('/invoices/from-stock-document', { stockDocumentId: order.stockDocumentId, invoiceDate: '2026-12-03' })
  // The subtotal is 200 for goods plus 50 for delivery. VAT stays at 20% of the 200, so the total
  // is 250 − 20 + 40 = 270.
  expect((await api.get(`/invoices/${order.invoiceId}`)).data.value).toMatchObject({
    subTotal: 250,
    discountTotal: 20,
    vatTotal: 40,
    grandTotal: 270,
  })
  const [{ id }] = (await api.get(`/stock-documents/${order.stockDocumentId}`)).data.value.lines
  const returnLines = [{ originalLineId: id, returnQuantity: 1 }]
  await api.post(`/stock-documents/${order.stockDocumentId}/create-return`, { returnLines, returnDate: '2026-12-04' })
  // One of two pieces goes back: 100 + 20 VAT, less half of the discount, is 110, and 270 − 110
  // leaves 160. The delivery fee isn't refunded.
  expect(await balanceOf(customerId)).toBe(160)
})

test('an invoice of two linked businesses is cancelled on both sides, or on none', async () => {
  const waiting = (await supplier.get('/invoices?invoiceType=0')).data.value.items.find(
    ({ isMirrored, status }: Record<string, unknown>) => isMirrored && status === 1,
  )
  expect(outcome(await supplier.post(`/invoices/${waiting.id}/cancel`))).toEqual([
    409,
    'CANCELLATION_APPROVAL_REQUIRED',
  ])
  await supplier.post(`/invoices/${waiting.id}/cancellation-request`, { requestType: 1 })
  const [request] = (await api.get('/invoices/cancellation-requests?direction=incoming&status=0')).data.value.items
  // The business that asked can't approve its own request: to it, the request doesn't exist.
  expect(
    outcome(await supplier.put(`/invoices/cancellation-requests/${request.id}/respond`, { isApproved: true }))[0],
  ).toBe(404)
  await api.put(`/invoices/cancellation-requests/${request.id}/respond`, { isApproved: true })
  expect((await supplier.get(`/invoices/${waiting.id}`)).data.value.status).toBe(2)
  // Each business has its own copy under its own id: `request.invoiceId` is the owner's,
  // `waiting.id` the supplier's.
  expect((await api.get(`/invoices/${request.invoiceId}`)).data.value.status).toBe(2)
})

test('an e-invoice takes the next number of its series; a save leaves the counters alone', async () => {
  const customerId = await privateCustomer('0532 000 99 02')
  const sale = { documentType: 10, documentDate: '2026-12-03', customerId, lines: [line] }
  const stockDocumentId = (await api.post('/stock-documents', sale)).data.value.id
  await api.post('/invoices/from-stock-document', { stockDocumentId, invoiceDate: '2026-12-03' })
  const [{ id }] = (await api.get(`/invoices?customerId=${customerId}`)).data.value.items
  // Sending fails as long as no integrator is saved; the same invoice goes out after the save
  // below.
  expect((await api.post(`/einvoice/send/${id}`)).data.isSuccess).toBe(false)
  const save = () => api.post('/einvoice/settings', { integrator: 3, isEArchiveEnabled: true, lastEArchiveNumber: 500 })
  // The save carries a counter of 500, yet the number that follows ends in 1, so the counter in
  // the request was ignored.
  await save()
  expect((await api.post(`/einvoice/send/${id}`)).data).toMatchObject({
    isEArchive: true,
    eInvoiceNumber: expect.stringMatching(/^EAR\d{4}000000001$/),
  })
  await save()
  // The second save sends 500 again after a number has been used; the counter must still be at 1,
  // or numbers would be skipped.
  expect((await api.get('/einvoice/settings')).data.lastEArchiveNumber).toBe(1)
  expect((await api.post(`/invoices/${id}/cancel`)).data.value.warning).toMatch(/entegratör/i)
})
