/*
 * Lets an owner fill a business with sample records, see how many there are, remove them again or
 * reset the whole business. `load` notes the ids of what it adds in `loaded` and switches test
 * mode on; `status` and `purge` recognise sample records by those ids alone. `purge` and `reset`
 * switch test mode off, which `load` requires before it runs again. `reset` works only in test
 * mode and carries the settings tables over.
 */
import type { Call } from '../../call'
import { feature, features, get, post } from '../../feature'
import { fullName, type Tenant } from '../../people'
import { invalid, Refusal } from '../../refusal'
import { type Table, table, tablesOf } from '../../tables'
import { branches } from '../branches/branches'
import { deliverySettings } from '../courier/deliveryZones'
import { customers } from '../customers/customers'
import { fiscalRegisters } from '../fiscal/fiscalRegisters'
import { programme } from '../loyalty/loyalty'
import { menuOrdering } from '../menu/menuOrdering'
import { menuSite } from '../menu/menuSite'
import { customTemplates } from '../menu/menuTemplate'
import { feeAcceptances } from '../payments/feeDisclosure'
import { virtualPosSettings } from '../payments/virtualPos'
import { printers } from '../printers/printers'
import { products } from '../products/products'
import { restoOrderSettings } from '../restaurant/restoOrderSettings'
import { specialDays, unitTypeSettings, workingHours } from '../salon/calendarSettings'
import { appointments } from '../salon/dayPlan'
import { images, profiles } from '../salon/salonProfile'
import { salonServices } from '../salon/salonServices'
import { businessModes } from '../shell/businessModes'
import { moduleSettings } from '../shell/modules'
import { staff } from '../staff/staff'
import { stockDocuments } from '../stock/stockBooking'
import { suppliers } from '../suppliers/suppliers'
import { eInvoiceSettings } from '../trade/eInvoice'
import { invoices } from '../trade/invoices'
import { orderAutomation } from '../trade/orderAutomation'
import { orders } from '../trade/orders'

/**
 * Asks for just the two members that counting and purging use, so that tables with different rows
 * fit into one record.
 */
type Rows = (tenant: Tenant) => Pick<Table<object>, 'all' | 'remove'>

/** Tables whose records the page counts, under the names that the owner sees. */
const COUNTED: Record<string, Rows> = {
  Müşteriler: customers,
  Ürünler: products,
  Hizmetler: salonServices,
  Randevular: appointments,
  Personel: staff,
  Tedarikçiler: suppliers,
  Siparişler: orders,
  'Stok Fişleri': stockDocuments,
  Faturalar: invoices,
}

/** The business's settings, which are kept even after a reset. */
const SETTINGS = [
  moduleSettings,
  branches,
  businessModes,
  menuSite,
  customTemplates,
  menuOrdering,
  feeAcceptances,
  deliverySettings,
  restoOrderSettings,
  orderAutomation,
  workingHours,
  specialDays,
  unitTypeSettings,
  profiles,
  images,
  programme,
  printers,
  fiscalRegisters,
  eInvoiceSettings,
  virtualPosSettings,
]

/** The sample records that were loaded last: who loaded them, and their ids. */
const loaded = table({ recordIds: [] as string[], seededByName: '', seededAt: '' })

function status({ tenant }: Call) {
  // There is at most one row, as `load` clears the table before adding. Without one, the counts of
  // sample records are 0 and the name and time are undefined.
  const [load] = loaded(tenant).all
  return {
    isTestMode: tenant.isTestMode,
    canResetAll: tenant.isTestMode,
    seededRecordCount: load?.recordIds.length ?? 0,
    seededByName: load?.seededByName,
    seededAt: load?.seededAt,
    tableCounts: Object.entries(COUNTED).map(([displayName, rows]) => {
      const { all } = rows(tenant)
      // With five customers of which three were loaded, totalRows is 5 and testRows is 3.
      const testRows = all.filter(({ id }) => load?.recordIds.includes(id)).length
      return { tableName: displayName, displayName, totalRows: all.length, testRows }
    }),
  }
}

function load({ tenant, user }: Call) {
  // A second load would replace the noted ids, and `purge` could no longer find the records of the
  // first.
  if (tenant.isTestMode) throw invalid('Önce mevcut test verilerini silin.')
  const createdAt = new Date().toISOString()
  // Three customers, two products and two services, so seven ids are noted.
  const added = [
    ...['Deneme Müşterisi', 'Örnek Alıcı', 'Test Ziyaretçi'].map((name, index) => {
      // Needs names of exactly two words; a third word would be dropped.
      const [firstName, lastName] = name.split(' ')
      return customers(tenant).add({ firstName, lastName, phone: `0500 000 00 0${index + 1}`, createdAt })
    }),
    ...['Örnek Kahve', 'Örnek Krem'].map(name => products(tenant).add({ name, sku: `TEST-${name}`, salePrice: 120 })),
    ...['Örnek Bakım', 'Örnek Danışma'].map(name => salonServices(tenant).add({ name, price: 300 })),
  ]
  loaded(tenant).clear()
  loaded(tenant).add({ recordIds: added.map(({ id }) => id), seededByName: fullName(user), seededAt: createdAt })
  return setTestMode(tenant, true)
}

/**
 * Its result is also the answer of the three routes that change the data.
 */
function setTestMode(tenant: Tenant, isTestMode: boolean) {
  tenant.isTestMode = isTestMode
  return { isTestMode }
}

function purge({ tenant, body }: Call) {
  if (body.text('confirmText') !== 'TEST VERILERINI SIL') throw invalid('Onay metni hatalı.')
  const ids = loaded(tenant).all.flatMap(({ recordIds }) => recordIds)
  // Goes through the counted tables only, so a table that `load` fills must be listed in COUNTED
  // or its samples would stay. Ids of samples that were already deleted simply match nothing.
  for (const rows of Object.values(COUNTED))
    for (const { id } of rows(tenant).all) if (ids.includes(id)) rows(tenant).remove(id)
  loaded(tenant).clear()
  return setTestMode(tenant, false)
}

/** Resets the business to the state of a new one, but keeps its settings. */
function reset({ tenant, user, body }: Call) {
  // Test mode, business name and password are all checked before anything is cleared.
  if (!tenant.isTestMode)
    throw new Refusal(409, 'Bu işlem yalnızca test modundayken yapılabilir.', 'RESET_REQUIRES_TEST_MODE')
  if (body.text('confirmText') !== tenant.name) throw invalid('İşletme adı eşleşmiyor.')
  if (body.text('password') !== user.password) throw invalid('Şifre hatalı.')
  // The rows have to be taken before the tables are cleared, and this needs `clear` to leave the
  // arrays from `all` intact.
  const kept = SETTINGS.map((rows: (tenant: Tenant) => Table<object>) => ({
    table: rows(tenant),
    rows: rows(tenant).all,
  }))
  for (const table of tablesOf(tenant)) table.clear()
  // Gives the features that have an `open` step the chance to set up the emptied business.
  for (const { open } of features) open?.(tenant)
  // The settings tables are cleared once more, because `open` may have put starting rows into them
  // that would otherwise stand beside the kept ones.
  for (const { table, rows } of kept) {
    table.clear()
    for (const row of rows) table.add(row)
  }
  return setTestMode(tenant, false)
}

feature({
  for: ['SalonOwner'],
  routes: [
    get('/settings/demo-data', status),
    post('/settings/demo-data/seed', load),
    post('/settings/demo-data/purge-test', purge),
    post('/settings/demo-data/reset-all', reset),
  ],
})
