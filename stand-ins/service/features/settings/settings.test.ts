/*
 * Drives a fresh service through its routes as the restaurant's owner and the salon's owner, and
 * checks effects that cross the borders of features: order settings against stock, a campaign
 * against SMS balance and log, stored POS secrets against answers, sample data against row counts,
 * and branch reports against the books. The tests mostly compare a reading taken before an action
 * with one taken after it, so the order of the calls within a test matters. Where the answers
 * can't tell enough, a test reads a table straight from the service.
 */
import { beforeEach, expect, test } from 'vitest'
import { createService, type Service } from '../../service'
import { clientOf, outcome } from '../../testClient'
import { customers } from '../customers/customers'
import { virtualPosSettings } from '../payments/virtualPos'
import { campaigns } from '../salon/campaigns'

let service: Service
let owner: ReturnType<typeof clientOf>
let salonOwner: ReturnType<typeof clientOf>
// A new service for each test, so that stock, balances and row counts moved by one test don't
// shift the figures that another starts from.
beforeEach(() => {
  service = createService()
  owner = clientOf(service, service.demo.people.owner)
  salonOwner = clientOf(service, service.demo.people.salonOwner)
})

test('a new order goes as far as the business wants, or as its stock lets it', async () => {
  await owner.put('/settings/order-automation', {
    autoApproveOrder: true,
    autoShipOrder: true,
    autoInvoiceOrder: true,
  })
  const customerId = customers(service.demo.restaurant).all[0]?.id
  const stock = async () => (await owner.get('/products/cay')).data.currentStock
  const before = await stock()
  const order = async (quantity: number) => {
    const lines = [{ productId: 'cay', quantity, unitPrice: 100 }]
    const sent = { orderType: 2, orderDate: '2026-12-01', customerId, lines }
    return (await owner.post('/orders', sent)).data.value
  }
  // The stock covers 2 pieces, so all three automations run: the order ends as shipped, carries an
  // invoice and lowers the stock by 2.
  expect(await order(2)).toMatchObject({ statusName: 'Gönderildi', invoiceId: expect.any(String) })
  expect(await stock()).toBe(before - 2)
  // By now before - 2 pieces are left, so this order is 2 short. It is still approved, but it
  // stops there and gets no stock document.
  expect(await order(before)).toMatchObject({ statusName: 'Onaylandı', stockDocumentId: null })
})

test('a campaign reaches only customers who agreed, costs only sent messages, and is logged as a whole', async () => {
  const [campaign] = campaigns(service.demo.salon).all
  const balance = async () => (await salonOwner.get('/notifications/sms/balance')).data.value.balance
  const log = async () => (await salonOwner.get('/notifications/sms/logs')).data.value
  const [paid, logged] = [await balance(), await log()]
  const sent = await salonOwner.post('/notifications/campaign/send', {
    campaignId: campaign?.id,
    customerIds: ['aslihan', 'melike', 'zerrin'],
    channel: 'both',
    message: 'x'.repeat(154),
    emailSubject: 'Kampanya',
    emailBody: 'İndirim',
  })
  // Only Melike has an e-mail address.
  expect(sent.data.value).toEqual({ smsSentCount: 2, smsFailedCount: 1, emailSentCount: 1, emailFailedCount: 2 })
  // Two messages went out at 2 × 0.25 each, so the balance falls by 1. The failed third one isn't
  // charged.
  expect(await balance()).toBe(paid - 2 * 2 * 0.25)
  // Unlike the balance, the log counts the failed message too: the totals grow by 2 sent and 1
  // failed.
  expect(await log()).toMatchObject({ totalSent: logged.totalSent + 2, totalFailed: logged.totalFailed + 1 })
})

test('secrets of a virtual POS never leave the server, and stay when a form sends them empty', async () => {
  const setting = { provider: 1, merchantId: '77', apiKey: 'gizli', posnetId: '9' }
  await owner.post('/virtualpos/settings', setting)
  // The same provider again, so the stored setting is changed: merchantId becomes 78, while the
  // empty apiKey and posnetId leave "gizli" and "9" as they were.
  await owner.post('/virtualpos/settings', { ...setting, merchantId: '78', apiKey: '', posnetId: '' })
  const stored = virtualPosSettings(service.demo.restaurant).getBy({ provider: 1 })
  expect(stored).toMatchObject({ merchantId: '78', apiKey: 'gizli', posnetId: '9' })
  const { data } = await owner.get('/virtualpos/settings')
  const made = await owner.put(`/virtualpos/settings/${stored.id}/set-default`)
  // Searching the answers as text finds the key under whatever field name it might appear, in the
  // list as well as in the answer to set-default.
  expect(JSON.stringify([data, made.data])).not.toContain('gizli')
  // Relies on the demo data holding a disabled setting, which must be refused as the default with
  // 409.
  const disabled = data.find(({ isEnabled }: { isEnabled: boolean }) => !isEnabled)
  expect((await owner.put(`/virtualpos/settings/${disabled.id}/set-default`)).status).toBe(409)
})

test('sample data are removed without a trace; a reset keeps only the settings', async () => {
  const rows = async () => (await owner.get('/settings/demo-data')).data.tableCounts
  const before = await rows()
  const confirmation = { confirmText: 'Ihlamur Lokantası', password: 'demo1234' }
  // The same confirmation succeeds further down, so this refusal is owed to the missing test mode
  // alone and not to a wrong name or password.
  expect(outcome(await owner.post('/settings/demo-data/reset-all', confirmation))).toEqual([
    409,
    'RESET_REQUIRES_TEST_MODE',
  ])
  await owner.post('/settings/demo-data/seed', {})
  // Makes sure that seeding added rows; otherwise the comparison after the purge would prove
  // nothing.
  expect(await rows()).not.toEqual(before)
  await owner.post('/settings/demo-data/purge-test', { confirmText: 'TEST VERILERINI SIL' })
  expect(await rows()).toEqual(before)

  const read = async (path: string) => (await owner.get(path)).data
  const setUp = [await read('/settings/modules'), await read('/branches'), await read('/working-hours')]
  // Seeds again after the purge, so that the reset runs on a business that holds sample data.
  await owner.post('/settings/demo-data/seed', {})
  // The name is right and the password wrong: both are needed, and the 400 comes before anything
  // is reset.
  expect((await owner.post('/settings/demo-data/reset-all', { ...confirmation, password: 'x' })).status).toBe(400)
  await owner.post('/settings/demo-data/reset-all', confirmation)
  expect((await rows()).every(({ totalRows }: { totalRows: number }) => totalRows === 0)).toBe(true)
  expect([await read('/settings/modules'), await read('/branches'), await read('/working-hours')]).toEqual(setUp)
  // The array must match in length too: exactly one cash register is there after the reset, with a
  // balance of 0.
  expect((await read('/cash-registers')).items).toMatchObject([{ name: 'Ana Kasa', balance: 0 }])
})

test('a head office compares its branches by their own books; a branch sees only itself', async () => {
  const period = '?startDate=2026-01-01&endDate=2099-12-31'
  const compare = async (client: typeof owner, type: string) =>
    (await client.get(`/branch-reports/${type}${period}`)).data.branches
  const [, salon] = await compare(owner, 'revenue')
  // The revenue report comes day by day, so its days are added up to compare with the single total
  // of the salon's own report.
  const income = salon.reportData.reduce((sum: number, day: { income: number }) => sum + day.income, 0)
  const own = (await salonOwner.get(`/transactions/report${period}`)).data
  // Both sums are compared in whole hundredths, because floating-point additions can differ in
  // their last digits.
  expect([salon.tenantName, Math.round(income * 100)]).toEqual([
    'Defne Güzellik Salonu',
    Math.round(own.totalIncome * 100),
  ])
  // Without this, two empty reports would agree at 0 and the comparison above would pass.
  expect(own.totalIncome).toBeGreaterThan(0)
  expect(await compare(salonOwner, 'revenue')).toMatchObject([{ isCurrentTenant: true }])

  const [before] = await compare(owner, 'sales')
  const line = { productId: 'cay', quantity: 2, unitPrice: 100, vatRate: 20 }
  const sale = { documentType: 10, documentDate: '2026-12-03', lines: [line] }
  const { id } = (await owner.post('/stock-documents', sale)).data.value
  const [sold] = await compare(owner, 'sales')
  // 2 × 100 is 200, and 20% VAT adds 40: the sales total includes the tax and grows by 240, the
  // VAT total by 40.
  expect(sold.reportData.totalSalesAmount - before.reportData.totalSalesAmount).toBeCloseTo(240)
  expect(sold.reportData.totalVat - before.reportData.totalVat).toBeCloseTo(40)
  await owner.post(`/stock-documents/${id}/cancel`)
  // Cancelling must take the sale out of the report again, so the whole branch entry equals the
  // one read before it.
  expect((await compare(owner, 'sales'))[0]).toEqual(before)
})
