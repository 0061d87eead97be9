/*
 * Checks the reports through the API client of the demo business's owner: returned goods must undo
 * what their sale added, and the branches must add up to the whole. The tests share one service
 * and its records, so they compare figures from before and after a step instead of expecting fixed
 * totals.
 */
import { expect, test } from 'vitest'
import { sumMoney } from '@/utils/money'
import { dayIn } from '../../days'
import { createService } from '../../service'
import { clientOf } from '../../testClient'
import { branches } from '../branches/branches'
import { addProduct } from '../products/products'

const service = createService({ log: () => {} })
const { restaurant, people } = service.demo
const api = clientOf(service, people.owner)
const today = { startDate: dayIn(0), endDate: dayIn(0) }
const read = async (name: string, params: object = today) => (await api.get(`/reports/${name}`, { params })).data

test('goods that come back leave the sales and the pivot of their day, and the income of today', async () => {
  // A new product has no sales yet, so tea starts as undefined. The sales report ranks ten
  // products at most, so the sale below must be large enough to put this one among them.
  const { id: productId } = addProduct(restaurant, { name: 'Deneme Çayı', salePrice: 100, vatRate: 10 })
  const figures = async () => {
    const [{ income }] = await read('revenue')
    const { totalSalesAmount, totalVat, topProducts } = await read('sales')
    const { totalAmount, totalQuantity } = await read('stock-pivot', { ...today, documentType: 10 })
    const tea = topProducts.find((product: { productId: string }) => product.productId === productId)?.quantity
    return { income, totalSalesAmount, totalVat, totalAmount, totalQuantity, tea }
  }
  const before = await figures()
  // Both reports take their documents from tradedDocuments, so their totals agree.
  expect(before.totalAmount).toBe(before.totalSalesAmount)
  // 3 x 1000 is 3000 before VAT, and 10 percent adds 300, which makes 3300. The price of the sale
  // counts here, not the product's salePrice of 100.
  const items = [{ productId, quantity: 3, unitPrice: 1000, vatRate: 10 }]
  const { stockDocumentId } = (await api.post('/pos/complete-sale', { items, paymentMethod: 1 })).data
  const sold = await figures()
  expect(sold).toEqual({
    income: sumMoney([before.income, 3300]),
    totalSalesAmount: sumMoney([before.totalSalesAmount, 3300]),
    totalVat: sumMoney([before.totalVat, 300]),
    totalAmount: sumMoney([before.totalAmount, 3300]),
    totalQuantity: before.totalQuantity + 3,
    tea: 3,
  })
  const path = `/stock-documents/${stockDocumentId}`
  const [{ originalLineId }] = (await api.get(`${path}/returns`)).data.value.returnableLines
  const giveBack = (returnQuantity: number) =>
    api.post(`${path}/create-return`, { returnLines: [{ originalLineId, returnQuantity }], returnDate: dayIn(0) })
  // One of the three pieces takes off 1100 and leaves 2200.
  await giveBack(1)
  expect(await figures()).toMatchObject({ income: sumMoney([before.income, 2200]), tea: 2 })
  // With the rest back, no line of the product is left to rank, so tea is undefined again.
  await giveBack(2)
  expect(await figures()).toEqual(before)
})

test('the VAT of an invoice is owed until its goods come back', async () => {
  const netVat = async () => (await read('invoices')).netVat
  const before = await netVat()
  const { id: productId } = addProduct(restaurant, { name: 'Deneme Balı' })
  const lines = [{ productId, quantity: 2, unitPrice: 100, vatRate: 10 }]
  const { id } = (await api.post('/stock-documents', { documentType: 10, documentDate: dayIn(0), lines })).data.value
  await api.post('/invoices/from-stock-document', { stockDocumentId: id, invoiceDate: dayIn(0) })
  // 2 x 100 at 10 percent VAT.
  expect(await netVat()).toBe(sumMoney([before, 20]))
  const [{ originalLineId }] = (await api.get(`/stock-documents/${id}/returns`)).data.value.returnableLines
  const returnLines = [{ originalLineId, returnQuantity: 1 }]
  // This report reads invoices, not stock documents, so the return lowers the VAT through an
  // invoice of its own: 20 - 10 = 10.
  await api.post(`/stock-documents/${id}/create-return`, { returnLines, returnDate: dayIn(0), createInvoice: true })
  expect(await netVat()).toBe(sumMoney([before, 10]))
})

test('the branches and the records without a branch add up to the whole', async () => {
  const period = { startDate: dayIn(-400), endDate: dayIn(0) }
  // The last part covers records whose branchId is null, which no branch's filter finds.
  const parts = [...branches(restaurant).all.map(({ id }) => ({ branchId: id })), { unassignedOnly: true }]
  const totals = async (filter: object) => {
    const [sales, invoices, days] = await Promise.all(
      ['sales', 'invoices', 'revenue'].map(name => read(name, { ...period, ...filter })),
    )
    return [sales.totalSalesAmount, invoices.totalCount, sumMoney(days.map(({ income }: { income: number }) => income))]
  }
  const each = await Promise.all(parts.map(totals))
  // If one part held all the sales, equal sums would say little about the split.
  expect(each.filter(([amount = 0]) => amount > 0).length).toBeGreaterThan(1)
  // The index follows the order in which totals returns its figures: sales, number of invoices,
  // income.
  expect([0, 1, 2].map(index => sumMoney(each.map(part => part[index])))).toEqual(await totals({}))
})
