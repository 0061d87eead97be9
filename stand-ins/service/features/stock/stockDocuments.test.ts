import { expect, test } from 'vitest'
import { StockDocumentType as Type } from '@/services/enums/stock'
import { createService } from '../../service'
import { clientOf, outcome } from '../../testClient'

const service = createService({ log: () => {} })
const { owner } = service.demo.people
const api = clientOf(service, owner)

const value = async (path: string) => {
  const { data } = await api.get(path)
  return data.value ?? data
}
const stock = async () => (await value('/products/cay')).currentStock
const owed = async () => (await value('/suppliers/koy-urunleri')).balance

const line = (quantity: number) => ({ productId: 'cay', quantity, unitPrice: 100, vatRate: 20 })
const book = (documentType: number, quantity: number | number[], party: object = {}) => {
  const lines = [quantity].flat().map(line)
  return api.post('/stock-documents', { documentType, documentDate: '2026-03-05', lines, ...party })
}

test('goods, accounts and documents agree through purchase, sale, return and cancellation', async () => {
  const [stockBefore, owedBefore] = [await stock(), await owed()]
  const purchase = (await book(Type.Purchase, 10, { supplierId: 'koy-urunleri' })).data.value
  expect(purchase).toMatchObject({ statusName: 'Onaylı', totalAmount: 1200, lineCount: 1 })
  expect(purchase.lines[0]).toMatchObject({ stockBefore, stockAfter: stockBefore + 10, lineTotal: 1200 })
  expect([await stock(), await owed()]).toEqual([stockBefore + 10, owedBefore + 1200])

  const give = (returnQuantity: number) =>
    api.post(`/stock-documents/${purchase.id}/create-purchase-return`, {
      returnLines: [{ originalLineId: purchase.lines[0].id, returnQuantity }],
      returnDate: '2026-03-06',
      createInvoice: true,
    })
  await give(4)
  expect((await give(7)).status).toBe(409)
  const history = await value(`/stock-documents/${purchase.id}/purchase-returns`)
  expect(history.returnableLines[0]).toMatchObject({ returnedQuantity: 4, availableForReturn: 6 })
  expect(await value(`/stock-documents/${purchase.id}`)).toMatchObject({ statusName: 'Kısmi İade' })
  expect([await stock(), await owed()]).toEqual([stockBefore + 6, owedBefore + 720])

  const [returned] = (await value(`/stock-documents?searchTerm=${history.returns[0].returnDocumentNo}`)).items
  await api.post(`/stock-documents/${returned.id}/cancel`, {})
  await api.post(`/stock-documents/${purchase.id}/cancel`, {})
  expect([await stock(), await owed()]).toEqual([stockBefore, owedBefore])
})

test('a sale can use up the recorded stock but no more; a product without recorded stock can still be sold', async () => {
  const available = await stock()
  expect((await book(Type.Sale, available + 1)).status).toBe(409)
  await book(Type.Sale, available - 0.3)
  expect((await book(Type.Sale, [0.1, 0.2])).status).toBe(200)
  expect((await book(Type.Sale, 2)).status).toBe(200)
  expect(await stock()).toBe(-2)
})

test('a cancelled sale takes its invoice with it, unless the buyer is a company', async () => {
  const sell = async (customerId?: string) => {
    const { id } = (await book(Type.Sale, 1, { customerId })).data.value
    const invoice = await api.post('/invoices/from-stock-document', {
      stockDocumentId: id,
      invoiceDate: '2026-03-05',
      customerId,
    })
    const cancelled = await api.post(`/stock-documents/${id}/cancel`, {})
    return { invoiceNo: invoice.data.value.invoiceNo, cancelled }
  }
  const { invoiceNo, cancelled } = await sell('nermin-ozturk')
  expect(cancelled.data.value).toEqual({ invoiceCancelled: true, cancelledInvoiceNo: invoiceNo })
  expect(outcome((await sell('yilmaz-insaat')).cancelled)).toEqual([409, 'CORPORATE_CUSTOMER_INVOICE_REQUIRED'])
})

test('the demo has a document for every case of its screen', async () => {
  const { items } = await value('/stock-documents?pageSize=500')
  const values = (field: string) => new Set(items.map((item: Record<string, unknown>) => item[field]))
  expect(values('documentType').size).toBe(9)
  expect(values('status').size).toBe(5)
  expect(values('counterpartyReturnStatus')).toEqual(new Set([null, 0, 1, 2]))
})
