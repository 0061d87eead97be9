/*
 * Simulates electronic invoicing: it keeps settings for each integrator, numbers and marks
 * approved invoices as sent, and fills an inbox with purchases once. Sending depends on the
 * settings saved last, which state points to. The number counters live in those settings, so
 * saving them again must carry the counters over.
 */
import { randomUUID } from 'node:crypto'
import { EInvoiceStatus, InvoiceStatus } from '@/services/enums/documents'
import { StockDocumentType } from '@/services/enums/stock'
import { turkeyDayOf } from '@/utils/days'
import { feature, get, post } from '../../feature'
import type { Tenant } from '../../people'
import { conflict } from '../../refusal'
import { table } from '../../tables'
import { customers } from '../customers/customers'
import { products } from '../products/products'
import { bookDocument } from '../stock/stockBooking'
import { suppliers } from '../suppliers/suppliers'
import { invoiceDocument, invoices } from './invoices'

/** Fields that the client may not change. */
const COUNTERS = { lastInvoiceNumber: 0, lastEArchiveNumber: 0, lastSuccessfulConnection: null as string | null }

/** One record for each integrator, under its number. */
export const eInvoiceSettings = table({
  integrator: 0,
  isEInvoiceEnabled: false,
  isEArchiveEnabled: false,
  invoiceSeriesPrefix: 'SLN',
  eArchiveSeriesPrefix: 'EAR',
  apiKey: '',
  apiUsername: '',
  ...COUNTERS,
})

/**
 * The integrator whose settings were saved last, and whether invoices were fetched from the tax administration already.
 */
const state = table({ current: null as string | null, hasPulled: false })

/**
 * Undefined until settings are saved for the first time, which callers have to expect.
 */
const currentSettings = (tenant: Tenant) => eInvoiceSettings(tenant).find(state(tenant).single.current ?? '')

function send(tenant: Tenant, invoiceId: string) {
  const invoice = invoices(tenant).get(invoiceId)
  const settings = currentSettings(tenant)
  // Individuals get an e-archive invoice, and so does an invoice without a known customer; other
  // customers get an e-invoice.
  const isEArchive = customers(tenant).find(invoice.customerId ?? '')?.isIndividual ?? true
  const isEnabled = isEArchive ? settings?.isEArchiveEnabled : settings?.isEInvoiceEnabled
  // Returned as a result instead of thrown, so the client receives the message in a normal answer.
  if (!settings || !isEnabled) return { isSuccess: false, errorMessage: 'e-Fatura ayarları kaydedilmemiş veya kapalı.' }
  const mayGo =
    invoice.eInvoiceStatus === EInvoiceStatus.NotSent || invoice.eInvoiceStatus === EInvoiceStatus.SendFailed
  if (invoice.status !== InvoiceStatus.Approved || !mayGo) throw conflict('Bu fatura gönderilemez.')
  // Counted up only after all refusals, so a refused invoice uses no number. Each of the two kinds
  // has its own series.
  const number = isEArchive ? ++settings.lastEArchiveNumber : ++settings.lastInvoiceNumber
  const prefix = isEArchive ? settings.eArchiveSeriesPrefix : settings.invoiceSeriesPrefix
  // Prefix, year in Turkey and nine digits: with "SLN", the first invoice of a series sent in 2027
  // gets SLN2027000000001.
  const eInvoiceNumber = `${prefix}${turkeyDayOf(new Date()).slice(0, 4)}${String(number).padStart(9, '0')}`
  Object.assign(invoice, {
    eInvoiceStatus: EInvoiceStatus.Sent,
    eInvoiceNumber,
    eInvoiceUUID: randomUUID(),
    isEArchive,
  })
  return { isSuccess: true, isEArchive, eInvoiceNumber }
}

/** Adds two purchase invoices of the last days, the first time only. */
function pullInbox(tenant: Tenant) {
  // The old value is copied out before the flag is set; read afterwards, it would be true even on
  // the first call.
  const { hasPulled } = state(tenant).single
  state(tenant).single.hasPulled = true
  const supplier = suppliers(tenant).all.find(({ isActive }) => isActive)
  // Only goods with a purchase price can give the invoice lines a sensible amount.
  const goods = products(tenant).all.filter(({ isActive, purchasePrice }) => isActive && purchasePrice > 0)
  if (hasPulled || !supplier) return 0
  for (const { id: productId, purchasePrice: unitPrice, vatRate } of goods.slice(0, 2)) {
    const lines = [{ productId, quantity: 10, unitPrice, vatRate }]
    // The purchase is booked as a stock document first, and the invoice is then made from that
    // document.
    invoiceDocument(
      tenant,
      bookDocument(tenant, { documentType: StockDocumentType.Purchase, supplierId: supplier.id, lines }),
    )
  }
  // Matches the slice above: one suitable product gives 1, five give 2.
  return Math.min(2, goods.length)
}

feature({
  module: ['einvoice', 'invoices'],
  routes: [
    get('/einvoice/settings', ({ tenant }) => currentSettings(tenant)),
    get('/einvoice/settings/:integrator', ({ tenant }, integrator) => eInvoiceSettings(tenant).find(integrator)),
    post('/einvoice/settings', ({ tenant, body }) => {
      const id = String(body.number('integrator'))
      const known = eInvoiceSettings(tenant).find(id)
      // Takes the counters from the stored record, or their starting values for a new integrator.
      const kept = Object.fromEntries(Object.keys(COUNTERS).map(name => [name, Reflect.get(known ?? COUNTERS, name)]))
      const draft = eInvoiceSettings(tenant).draft(body.raw)
      // The kept counters follow the draft and overwrite whatever the client sent for them.
      // Otherwise a save could restart the numbering and give out numbers twice.
      eInvoiceSettings(tenant).add({ ...draft, ...kept, id })
      // Saving also selects: from now on invoices go out with this integrator's settings.
      state(tenant).single.current = id
    }),
    post('/einvoice/settings/test-connection', ({ tenant }) => {
      const settings = currentSettings(tenant)
      // Either a key or a user name is enough; only when both are missing does the test fail.
      if (!settings || (!settings.apiKey && !settings.apiUsername))
        return { isSuccess: false, errorMessage: 'Erişim bilgileri eksik' }
      settings.lastSuccessfulConnection = new Date().toISOString()
      return { isSuccess: true, serverVersion: '4.2 (demo)' }
    }),
    post('/einvoice/send/:invoiceId', ({ tenant }, invoiceId) => send(tenant, invoiceId)),
    post('/einvoice/inbox/sync', ({ tenant }) => ({ isSuccess: true, totalCount: pullInbox(tenant) })),
  ],
})
