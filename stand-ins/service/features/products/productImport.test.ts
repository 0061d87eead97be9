/*
 * Runs two feeds through the import routes as the owner of the demo business and checks the
 * products that result. The helper takes the steps in the order that they need: analyze proposes a
 * mapping, start stores a job with it, process carries out the rows, and a product search reads
 * the outcome. Both imports share one service, so the second feed meets the products that the
 * first one added.
 */
import { expect, test } from 'vitest'
import { createService } from '../../service'
import { clientOf } from '../../testClient'
import type { products } from './products'

const service = createService({ log: () => {} })
const owner = clientOf(service, service.demo.people.owner)

/** Imports a feed with these columns, and returns the imported products. All values are separated by blanks. */
async function importFeed(columns: string, ...rows: string[]) {
  const names = columns.split(' ')
  const element = (row: string) => {
    // Values belong to columns by position, so a value can't contain a blank itself; hence names
    // such as Fincan-Mavi.
    const values = row.split(' ')
    return `<urun>${names.map((name, index) => `<${name}>${values[index]}</${name}>`).join('')}</urun>`
  }
  const fileContent = `<katalog>${rows.map(element).join('')}</katalog>`
  const { mapping } = (await owner.post('/products/xml-import/analyze', { fileContent })).data
  const options = { updateExisting: true, updatePrices: true, updateStock: true, createStockDocuments: true }
  const { data: job } = await owner.post('/products/xml-import/start', {
    ...options,
    fileContent,
    mappingOverride: mapping,
  })
  await owner.post('/products/xml-import/process', { jobId: job.jobId, offset: 0, limit: 500 })
  // The search also covers product codes, so K- finds the imported products and leaves out the
  // seeded ones.
  const { data } = await owner.get('/products?searchTerm=K-')
  return data.value.items.map(({ name, barcode, brand, purchasePrice, salePrice, vatRate, currentStock }: Product) =>
    [name, barcode, brand, purchasePrice, salePrice, vatRate, currentStock].join(' '),
  )
}
type Product = ReturnType<ReturnType<typeof products>['get']> & { currentStock: number }

test('a feed changes what it names, and keeps variants of one code apart', async () => {
  const all = 'kod ad barkod marka alis fiyat kdv stok'
  const cups = ['K-1 Fincan-Mavi 111 Özgür 40 75 0 5', 'K-1 Fincan-Beyaz 222 Özgür 40 80 0 7']
  expect(await importFeed(all, ...cups, 'K-2 Tabak 333 Özgür 20 45 10 3')).toEqual([
    'Fincan-Beyaz 222 Özgür 40 80 0 7',
    'Fincan-Mavi 111 Özgür 40 75 0 5',
    'Tabak 333 Özgür 20 45 10 3',
  ])
  // This feed has no barcodes, so the two K-1 rows are told apart by name. K-2 is unique, so its
  // code alone finds it and Tabak can become Tepsi.
  const renamed = await importFeed(
    'kod ad fiyat stok',
    'K-1 Fincan-Mavi 90 4',
    'K-1 Fincan-Beyaz 95 6',
    'K-2 Tepsi 50 2',
  )
  expect(renamed).toEqual([
    'Fincan-Beyaz 222 Özgür 40 95 0 6',
    'Fincan-Mavi 111 Özgür 40 90 0 4',
    'Tepsi 333 Özgür 20 50 10 2',
  ])
})
