/*
 * Imports products from an XML feed in steps that a client calls in turn: analyze proposes which
 * element holds which field, start parses the rows into a stored job, and process carries out one
 * chunk of rows at a time. Finalize returns the job's totals, and refuses while rows remain. A
 * chunk matches its rows against the products of the tenant, changes or adds them, and then sets
 * their stocks together.
 */
import { fieldsOf, isRecord } from '@bridge/foreignData'
import { StockDocumentType } from '@/services/enums/stock'
import { groupBy } from '@/utils/lists'
import type { Call } from '../../call'
import { DEMO_FEED_URL, demoFeed, guessRepeatingPath, readFeed } from '../../demo/productFeed'
import { feature, post } from '../../feature'
import type { Fields } from '../../fields'
import { postStockMovement, stockOf } from '../../ledger'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { table } from '../../tables'
import { bookDocument, type LineInput } from '../stock/stockBooking'
import { warehouseFor } from '../stock/warehouses'
import { addProduct, type DemoProduct, products } from './products'

/**
 * Leads from a field to the name of its element, and also holds the path of the repeating block.
 * The values are unknown because start accepts a mapping from the client, so readers convert them
 * with String.
 */
type Mapping = Record<string, unknown>
type FeedProduct = Map<string, string>

/** Which element of a feed holds which field. Found once for each shape of feed, and then used again. */
const mappings = table({ mapping: {} as Mapping })

interface Failure {
  productName: string
  sku: string
  reason: string
}

const jobs = table({
  rows: [] as FeedProduct[],
  mapping: {} as Mapping,
  options: { updateExisting: true, updatePrices: true, updateStock: true, createStockDocuments: true },
  /** Answers by offset. A chunk that is requested again was carried out already, so it gets its first answer. */
  answers: new Map<number, object>(),
  totals: { added: 0, updated: 0, skipped: 0, failed: 0, totalProcessed: 0 },
})

/** The demo fetches nothing: only the address of its own feed works. */
function feedOf(body: Fields): string {
  // Content that is sent along wins over an address, and empty content counts as none.
  const content = body.text('fileContent', '')
  if (content) return content
  if (body.text('feedUrl', '') !== DEMO_FEED_URL) throw invalid('Feed adresine ulaşılamadı.')
  return demoFeed()
}

/**
 * The names are lowercase because the feed's element is lowercased before it is compared, so
 * Barkod matches barkod. Only whole names match. If a row has several of the names, its own first
 * element wins, not the first name in the list.
 */
const ELEMENT_NAMES: Record<string, string[]> = {
  name: ['ad', 'urunadi', 'name', 'title'],
  productCode: ['kod', 'sku', 'code'],
  barcode: ['barkod', 'barcode'],
  salePrice: ['fiyat', 'satisfiyati', 'price'],
  listPrice: ['alis', 'listefiyati'],
  stock: ['stok', 'stock', 'quantity'],
  taxRate: ['kdv', 'vat'],
  currency: ['doviz', 'currency'],
  categoryPath: ['kategori', 'category'],
  brand: ['marka', 'brand'],
  unit: ['birim', 'unit'],
  description: ['aciklama', 'description'],
}

function proposeMapping(xml: string): Mapping {
  const repeatingPath = guessRepeatingPath(xml)
  const [first] = readFeed(xml, repeatingPath)
  if (!first) throw invalid('Feed okunamadı: ürün bloğu bulunamadı.')
  // Only the first product block is looked at. An element that is missing there maps to null, and
  // textOf then reads the field as empty text in all rows.
  const elements = Object.entries(ELEMENT_NAMES).map(([field, names]) => [
    field,
    [...first.keys()].find(element => names.includes(element.toLowerCase())) ?? null,
  ])
  return { repeatingPath, ...Object.fromEntries(elements), images: [], source: 'demo' }
}

/**
 * A field without an element and an element that this row lacks both give empty text, so callers
 * need no check for undefined.
 */
const textOf = (row: FeedProduct, mapping: Mapping, field: string) => row.get(String(mapping[field] ?? '')) ?? ''
/**
 * NaN means that there is no figure, which must stay distinct from 0: Number alone would turn
 * blank text into 0 and so empty a stock. A decimal comma is accepted, so "12,5" gives 12.5.
 */
const numberOf = (text: string) => (text.trim() ? Number(text.replace(',', '.')) : Number.NaN)

function analyze({ tenant, body }: Call) {
  const xml = feedOf(body)
  const shape = guessRepeatingPath(xml)
  const known = mappings(tenant).find(shape)
  // A mapping is proposed only if none is stored for this path. A feed without product blocks is
  // refused inside proposeMapping, before anything is stored.
  const { id, mapping } = known ?? mappings(tenant).add({ id: shape, mapping: proposeMapping(xml) })
  // At most five rows are shown. Of the category path only the last part remains: "Mutfak >
  // Bardak" gives "Bardak".
  const preview = readFeed(xml, String(mapping.repeatingPath)).slice(0, 5)
  return {
    mapping,
    mappingId: id,
    fromCache: known !== undefined,
    preview: preview.map(row => ({
      name: textOf(row, mapping, 'name'),
      barcode: textOf(row, mapping, 'barcode'),
      salePrice: numberOf(textOf(row, mapping, 'salePrice')),
      stock: numberOf(textOf(row, mapping, 'stock')),
      vatRate: numberOf(textOf(row, mapping, 'taxRate')),
      categoryLeaf: textOf(row, mapping, 'categoryPath').split('>').at(-1)?.trim(),
    })),
  }
}

/**
 * The rows are parsed once and kept in the job, so process needs only the job's id and a position.
 * The mapping must come with the request; the one that analyze stored is not looked up here.
 */
function start({ tenant, body }: Call) {
  const { mappingOverride: mapping } = fieldsOf(body.raw)
  if (!isRecord(mapping)) throw invalid('Alan eşleştirmesi eksik.')
  const rows = readFeed(feedOf(body), String(mapping.repeatingPath))
  const job = jobs(tenant).add({
    rows,
    mapping,
    options: {
      updateExisting: body.flag('updateExisting'),
      updatePrices: body.flag('updatePrices'),
      updateStock: body.flag('updateStock'),
      createStockDocuments: body.flag('createStockDocuments'),
    },
    answers: new Map(),
  })
  return { jobId: job.id, total: rows.length }
}

/** Changes the stock to the feed's figures: first products with too much stock, then those with too little. */
function setStocks(tenant: Tenant, wanted: Map<string, number>, withDocuments: boolean) {
  // The feed gives absolute figures but stock changes by movements, so each line holds the
  // difference. With 5 in stock, a wanted 7 gives 2, and a wanted 3 gives -2.
  const lines = [...wanted].map(([productId, stock]) => ({
    productId,
    quantity: stock - stockOf(tenant, productId),
    unitPrice: products(tenant).get(productId).purchasePrice,
  }))
  const book = (documentType: StockDocumentType, booked: LineInput[]) => {
    // A feed that changes no stock in this direction leaves no empty document behind.
    if (booked.length === 0) return
    if (withDocuments) bookDocument(tenant, { documentType, description: 'XML içe aktarma', lines: booked })
    else
      for (const { productId, quantity } of booked)
        postStockMovement(tenant, { productId, quantity, type: documentType, warehouseId: warehouseFor(tenant).id })
  }
  // The document type tells the direction, so the quantity is made positive. A difference of 0 is
  // in neither list and books nothing.
  const surplus = lines.filter(({ quantity }) => quantity < 0).map(line => ({ ...line, quantity: -line.quantity }))
  const missing = lines.filter(({ quantity }) => quantity > 0)
  book(StockDocumentType.AdjustmentOut, surplus)
  book(StockDocumentType.AdjustmentIn, missing)
}

/**
 * Returns the first reason against importing a row, or undefined if there is none. The price must
 * be readable even if the job doesn't update prices; a price of 0 passes.
 */
function faultOf(name: string, sku: string, salePrice: number): string | undefined {
  if (!name) return 'Ürün adı boş'
  if (!sku) return 'Ürün kodu boş'
  if (Number.isNaN(salePrice)) return 'Fiyat okunamadı'
}

interface FeedRow {
  name: string
  sku: string
  barcode: string
}

/**
 * Variants share a code: the barcode tells them apart, else the name. The code alone identifies a product only if no
 * other product has it.
 */
function findKnown(tenant: Tenant, { name, sku, barcode }: FeedRow, hasVariants: boolean) {
  const sameCode = products(tenant).all.filter(product => product.sku === sku)
  // Drops products whose barcode contradicts the row's. A barcode that is missing on either side
  // contradicts nothing, so such a product can still match by name.
  const candidates = sameCode.filter(product => !barcode || !product.barcode || product.barcode === barcode)
  const exact = candidates.find(product => barcode && product.barcode === barcode)
  const sameName = candidates.find(product => product.name === name)
  // If the code is unique in both the feed and the products, it decides even against another
  // barcode and name. A row "K-2 Tepsi 444" then finds the product "K-2 Tabak 333" and changes
  // both values.
  return exact ?? sameName ?? (hasVariants || sameCode.length > 1 ? undefined : sameCode[0])
}

/** The fields that the feed fills in. The product keeps its other values. */
const named = (fields: Partial<DemoProduct>): Partial<DemoProduct> =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== '' && !Number.isNaN(value)))

const OUTCOMES = ['added', 'updated', 'skipped', 'failed'] as const

function processChunk({ tenant, body }: Call) {
  const job = jobs(tenant).get(body.text('jobId'))
  const [offset, limit] = [body.number('offset'), body.number('limit')]
  // The offset alone identifies a chunk: asking again with another limit still returns the first
  // answer.
  const earlier = job.answers.get(offset)
  if (earlier) return earlier
  const { mapping, options, rows, totals } = job
  const counts = { added: 0, updated: 0, skipped: 0, failed: 0 }
  const failedItems: Failure[] = []
  // Collected first and booked after the loop, so a chunk makes at most two stock documents. If
  // two rows lead to the same product, the later figure counts.
  const stocks = new Map<string, number>()
  // Grouped over the whole feed, not just this chunk, because variants of one code can lie in
  // different chunks.
  const rowsOfCode = groupBy(rows, row => textOf(row, mapping, 'productCode'))

  for (const row of rows.slice(offset, offset + limit)) {
    const field = (name: string) => textOf(row, mapping, name)
    const [name, sku, salePrice] = [field('name'), field('productCode'), numberOf(field('salePrice'))]
    const reason = faultOf(name, sku, salePrice)
    if (reason) {
      // A faulty row is reported and passed over; the rest of the chunk goes on.
      counts.failed++
      failedItems.push({ productName: name || '(adsız)', sku, reason })
      continue
    }
    const barcode = field('barcode')
    const existing = findKnown(tenant, { name, sku, barcode }, (rowsOfCode.get(sku)?.length ?? 0) > 1)
    if (existing && !options.updateExisting) {
      counts.skipped++
      continue
    }
    const details = named({ name, barcode, brand: field('brand') })
    const [purchasePrice, vatRate] = [numberOf(field('listPrice')), numberOf(field('taxRate'))]
    // Kept apart from the details so that updatePrices can hold them back for a known product. A
    // new product takes its prices in either case.
    const prices = named({ salePrice, purchasePrice, vatRate })
    const product = existing
      ? products(tenant).change(existing.id, { ...details, ...(options.updatePrices && prices) })
      : addProduct(tenant, { ...details, ...prices, sku, categoryId: 'kitchen' })
    counts[existing ? 'updated' : 'added']++
    const stock = numberOf(field('stock'))
    // A new product gets its stock even if updateStock is off. A stock of 0 is a real figure and
    // is set, while a missing one leaves the stock alone.
    if (!Number.isNaN(stock) && (!existing || options.updateStock)) stocks.set(product.id, stock)
  }
  // Must follow the loop: the products have to exist, and setStocks reads their purchase prices
  // after the feed changed them.
  setStocks(tenant, stocks, options.createStockDocuments)

  for (const outcome of OUTCOMES) totals[outcome] += counts[outcome]
  // This is a position in the feed, not a sum, so it relies on chunks that come in ascending
  // order. With 700 rows, offset 500 and limit 500 it becomes 700, and hasMore turns false.
  totals.totalProcessed = Math.min(offset + limit, rows.length)
  const { totalProcessed } = totals
  const answer = { total: rows.length, totalProcessed, ...counts, failedItems, hasMore: totalProcessed < rows.length }
  // Stored last, so a chunk that throws earlier has no answer yet, and a repeated request works
  // through its rows again.
  job.answers.set(offset, answer)
  return answer
}

feature({
  module: 'products',
  routes: [
    post('/products/xml-import/analyze', analyze),
    post('/products/xml-import/start', start),
    post('/products/xml-import/process', processChunk),
    post('/products/xml-import/finalize', ({ tenant, body }) => {
      const { totals, rows } = jobs(tenant).get(body.text('jobId'))
      if (totals.totalProcessed < rows.length) throw conflict('İçe aktarma bitmedi.')
      return totals
    }),
  ],
})
