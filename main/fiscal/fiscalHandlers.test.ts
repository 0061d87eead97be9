import { subscribe, unsubscribe } from 'node:diagnostics_channel'
import { mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test, vi } from 'vitest'
import type { Fault } from '../../stand-ins/fiscal/faults'
import { startSidecar } from '../../stand-ins/fiscal/sidecar'
import { startVirtualRegister } from '../../stand-ins/fiscal/virtualRegister'
import { createSidecarAdapter } from './adapters/sidecarFiscalAdapter'
import { fiscalHandlers } from './fiscalHandlers'

const { fiscalIssueReceipt, fiscalListBrands, fiscalTestConnection } = fiscalHandlers

const INTEGRATED = { brand: 'simulator', connectionType: 0, integrationMode: 1, ipAddress: '127.0.0.1' }
const RECEIPT = { amount: 45.5, items: [{ name: 'Şalgam', unitPrice: 45.5 }] }
/**
 * Part of the advice that belongs to an unknown outcome. Its presence or absence in a message is
 * what the tests below look for.
 */
const CHECK = 'tekrar denemeden önce yazar kasayı kontrol edin'

async function connect() {
  const register = await startVirtualRegister()
  return { register, config: { ...INTEGRATED, port: register.port } }
}

test('the virtual register answers a test and issues a receipt', async () => {
  const { register, config } = await connect()
  expect(await fiscalTestConnection(config)).toMatchObject({ online: true, deviceSerial: 'SIM0000001' })
  expect(await fiscalIssueReceipt(config, RECEIPT)).toMatchObject({ success: true, receiptNumber: '0001' })
  // RECEIPT gives only name and price. The quantity of 1, the VAT rate of 18 and the discount of 0
  // come from readItem, and NAKIT from the simulator adapter.
  expect(register.receipts).toEqual([
    {
      command: 'SALE',
      totalAmount: 45.5,
      paymentMethod: 'NAKIT',
      items: [{ name: 'Şalgam', unitPrice: 45.5, quantity: 1, vatRate: 18, discountAmount: 0 }],
    },
  ])
  await register.switchOff()
  expect(await fiscalTestConnection(config)).toMatchObject({ online: false, adapterStatus: 'IMPLEMENTED' })
  const { success, message } = await fiscalIssueReceipt(config, RECEIPT)
  expect(success).toBe(false)
  // No connection came about, so no receipt can exist and the advice would mislead.
  expect(message).not.toContain(CHECK)
})

// The column issued counts the sales the register recorded. Where it is 1 although the result is a
// failure, the reply was lost after the sale. A count of 2 would mean that the sale was retried.
test.each<[Fault, { issued: number; text: string }]>([
  ['refuses', { issued: 0, text: 'Simülatör fiş işlemini reddetti.' }],
  ['drops', { issued: 1, text: CHECK }],
  ['babbles', { issued: 1, text: CHECK }],
  ['floods', { issued: 1, text: CHECK }],
  ['hangs', { issued: 1, text: CHECK }],
])('a register that %s gets a sale once', async (fault, { issued, text }) => {
  const { register, config } = await connect()
  register.fault = fault
  // Only these two functions are faked, so the wait for a reply can be skipped while the sockets
  // go on in real time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  const answer = fiscalIssueReceipt(config, RECEIPT)
  if (fault === 'hangs') {
    // The sale must have arrived before the clock moves. Otherwise the timeout could strike first
    // and the count of 1 would fail.
    await expect.poll(() => register.receipts).not.toHaveLength(0)
    await vi.advanceTimersByTimeAsync(10_000)
  }
  const { success, message } = await answer
  expect({ success, message }).toEqual({ success: false, message: expect.stringContaining(text) })
  expect(register.receipts).toHaveLength(issued)
  await register.switchOff()
})

test('a register without its maker’s protocol can be reached and issues nothing', async () => {
  const { register, config } = await connect()
  const pax = { ...config, brand: 'PAX' }
  // The capital letters show that the brand is found whatever its case. Being online means here
  // only that the address answered.
  expect(await fiscalTestConnection(pax)).toMatchObject({ online: true, errorMessage: 'PENDING_SDK' })
  expect(await fiscalIssueReceipt(pax, RECEIPT)).toMatchObject({ success: false, errorMessage: 'PENDING_SDK' })
  await register.switchOff()
  expect(await fiscalTestConnection(pax)).toMatchObject({ online: false, errorMessage: 'PENDING_SDK' })
})

// The first row writes an IPv4 address in its IPv6-mapped form, which must be judged like the
// plain one. The unknown brand is quoted with its spaces, just as it was stored.
test.each([
  ['an address in disguise', { ...INTEGRATED, ipAddress: '::ffff:a9fe:a9fe' }, 'İzin verilmeyen IP aralığı'],
  ['a database', { ...INTEGRATED, port: 5432 }, 'İzin verilmeyen port'],
  ['a maker’s register by name', { ...INTEGRATED, brand: 'pax', ipAddress: 'kasa', port: 4000 }, 'hostname'],
  ['a brand without protocol', { ...INTEGRATED, brand: 'Diğer / Listede Yok' }, 'Manuel mod önerilir'],
  ['an unknown brand', { ...INTEGRATED, brand: ' x ' }, 'Bilinmeyen marka: " x "'],
  ['no configuration', null, 'Geçersiz cihaz konfigürasyonu.'],
])('%s is refused before a socket opens', async (_, config, reason) => {
  const opened = vi.fn()
  // Node reports each new TCP client socket on this channel, so the test also notices a connection
  // that is opened and then fails.
  subscribe('net.client.socket', opened)
  onTestFinished(() => void unsubscribe('net.client.socket', opened))
  expect(await fiscalTestConnection(config)).toMatchObject({ online: false, message: expect.stringContaining(reason) })
  expect(opened).not.toHaveBeenCalled()
})

// An empty array must not pass as a record, since it would then read as a sound receipt with
// amount 0 and no items. The text "x" becomes NaN, which readReceipt turns down.
test.each([
  [undefined],
  [[]],
  ['45.5'],
  [{ amount: 'x' }],
  [{ amount: 1, items: [{ unitPrice: 'yok' }] }],
  // Objects that can be converted neither to text nor to a number.
  [{ amount: 1, items: [{ name: { toString: 1 }, quantity: { toString: 1, valueOf: 1 } }] }],
])('%j is no receipt', async receipt => {
  const { register, config } = await connect()
  expect(await fiscalIssueReceipt(config, receipt)).toMatchObject({ success: false })
  expect(register.receipts).toEqual([])
  await register.switchOff()
})

test('in manual mode the cashier works the register, whatever its brand', async () => {
  // Without integrationMode the setting is read as mode 0. That leads to the manual adapter before
  // the brand matters, so even a brand that is in no row works.
  const manual = { brand: 'yok', connectionType: 0 }
  expect(await fiscalTestConnection(manual)).toMatchObject({ online: true, adapterStatus: 'MANUAL_ONLY' })
  expect(await fiscalIssueReceipt(manual, RECEIPT)).toMatchObject({ success: true, adapterStatus: 'MANUAL_ONLY' })
  // The length is the number of rows in FISCAL_BRANDS, so a new row needs a change here.
  expect(await fiscalListBrands()).toMatchObject({ success: true, brands: { length: 20 } })
})

async function connectSidecar() {
  const folder = mkdtempSync(join(tmpdir(), 'sidecar-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const tokenFilePath = join(folder, 'token')
  const sidecar = await startSidecar({ tokenFilePath })
  const options = { port: sidecar.port, tokenFilePath, timeoutMs: 200 }
  return { folder, sidecar, options, adapter: createSidecarAdapter('beko', options) }
}

const BEKO = { ...INTEGRATED, brand: 'Beko (Token)' }
const SALE = { amount: 10, items: [] }

test('the sidecar issues a receipt, and says when its device is simulated', async () => {
  const { folder, sidecar, options, adapter } = await connectSidecar()
  expect(await adapter.testConnection(BEKO)).toMatchObject({
    online: true,
    message: 'Beko (Token): sidecar yanıt verdi (MOCK — gerçek cihaz değil). MOCK hazır',
  })
  expect(await adapter.issueSaleReceipt(BEKO, SALE)).toMatchObject({
    success: true,
    receiptNumber: '0001',
    message: 'Fiş kesildi [MOCK — gerçek cihaz değil]',
  })
  // The sidecar gets the key "beko", although the setting holds the display name.
  expect(sidecar.receipts).toEqual([{ ...SALE, brand: 'beko' }])

  // Another program could have put a link to its own file there.
  const link = join(folder, 'link')
  symlinkSync(options.tokenFilePath, link)
  // The warning is expected here, so it is kept off the console and counted instead.
  const warned = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const linked = createSidecarAdapter('beko', { ...options, tokenFilePath: link })
  expect(await linked.testConnection(BEKO)).toMatchObject({
    online: false,
    errorMessage: expect.stringContaining('token'),
  })
  expect(warned).toHaveBeenCalledOnce()
  warned.mockRestore()

  await sidecar.switchOff()
  // The adapter is the one that worked before, so the failure comes from the sidecar being gone
  // and not from the set-up.
  const { message } = await adapter.issueSaleReceipt(BEKO, SALE)
  expect(message).toContain('sidecar servisi çalışmıyor / kurulu değil.')
})

test.each<[Fault, { issued: number; text: string }]>([
  ['refuses', { issued: 0, text: 'HTTP 500' }],
  ['drops', { issued: 1, text: CHECK }],
  ['babbles', { issued: 1, text: 'Sidecar yanıtı JSON olarak çözümlenemedi.' }],
  ['floods', { issued: 1, text: CHECK }],
  ['hangs', { issued: 1, text: CHECK }],
])('a sidecar that %s gets a sale once', async (fault, { issued, text }) => {
  const { sidecar, adapter } = await connectSidecar()
  sidecar.fault = fault
  const { success, message } = await adapter.issueSaleReceipt(BEKO, SALE)
  expect({ success, message }).toEqual({ success: false, message: expect.stringContaining(text) })
  expect(sidecar.receipts).toHaveLength(issued)
  await sidecar.switchOff()
})

test('a sidecar that turns the request away has issued nothing', async () => {
  const { sidecar, options, adapter } = await connectSidecar()
  // The sidecar is already running, so a new text in the file makes the client present a token
  // that the sidecar doesn't accept.
  writeFileSync(options.tokenFilePath, 'of an earlier run')
  const { success, message } = await adapter.issueSaleReceipt(BEKO, SALE)
  // The pattern is tied to the end of the message. Advice to check the register after "HTTP 401)."
  // would therefore fail the test.
  expect({ success, message }).toEqual({ success: false, message: expect.stringMatching(/HTTP 401\)\.$/) })
  await sidecar.switchOff()
})

test('a token that was written in another encoding is a failed call, not a crash', async () => {
  const { sidecar, options, adapter } = await connectSidecar()
  // In this encoding a zero byte follows each of these letters. Both calls must still resolve to a
  // failed result and not reject.
  writeFileSync(options.tokenFilePath, 'token', 'utf16le')
  expect(await adapter.testConnection(BEKO)).toMatchObject({ online: false })
  expect(await adapter.issueSaleReceipt(BEKO, SALE)).toMatchObject({ success: false })
  expect(sidecar.receipts).toEqual([])
  await sidecar.switchOff()
})
