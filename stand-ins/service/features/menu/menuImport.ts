/*
 * Answers uploads of a category sheet, a dish sheet and a scanned menu with fixed rows. Each route
 * first insists on a real file in its form field and then writes its rows into the tenant's menu,
 * so a repeated upload finds the names there and counts them as skipped. The dish sheet and the
 * scan share one routine for adding dishes. Only the scan also makes stock cards and reports the
 * dishes that need a look.
 */
import type { MenuScanResult, MenuScanReviewItem } from '@/services/api/menu'
import type { Call } from '../../call'
import { feature, post } from '../../feature'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { addMenuItem, addStockCard, categoryNamed, dishNamed, menuCategories } from './menu'

/** The demo can't read menu files: every file gives these rows. */
const CATEGORY_ROWS = ['Salatalar', 'Mezeler', 'Çorbalar']

const ITEM_ROWS = [
  { category: 'Salatalar', name: 'Çoban Salata', price: 120 },
  { category: 'Salatalar', name: 'Gavurdağı Salata', price: 165 },
  { category: 'Mezeler', name: 'Haydari', price: 95.5 },
  { category: 'Çorbalar', name: 'Mercimek Çorbası', price: 95 },
]

/**
 * The null price sends one dish to review. It also widens the row type that addRows takes, so the
 * sheet's rows, which all have prices, fit it too.
 */
const SCANNED_ROWS = [
  { category: 'Tatlılar', name: 'Fırın Sütlaç', price: 110 },
  { category: 'Tatlılar', name: 'Künefe', price: 185 },
  { category: 'Tatlılar', name: 'Kabak Tatlısı', price: null },
  { category: 'Çorbalar', name: 'Mercimek Çorbası', price: 90 },
]

/**
 * A text value under the same field name doesn't count as a file; one file among several entries
 * is enough.
 */
async function checkFile(call: Call, field: string) {
  const form = await call.request.formData()
  if (!form.getAll(field).some(entry => typeof entry !== 'string')) throw invalid('Dosya seçilmedi.')
}

/** Adds the dishes that the menu doesn't have yet. Also returns the categories that were created for them. */
function addRows(tenant: Tenant, rows: typeof SCANNED_ROWS) {
  // Must be read before the dishes are added: categoryNamed can create categories, and afterwards
  // none would look new.
  const known = new Set(menuCategories(tenant).all.map(({ name }) => name))
  const missing = rows.filter(({ name }) => !dishNamed(tenant, name))
  // A dish without a price is added as inactive, and scan relies on that flag to find what needs
  // review.
  const added = missing.map(({ category, ...row }) =>
    addMenuItem(tenant, { ...row, categoryId: categoryNamed(tenant, category).id, isActive: row.price !== null }),
  )
  // Several dishes can share a new category: three desserts in a menu without "Tatlılar" give one
  // created category.
  const createdCategories = [...new Set(missing.map(({ category }) => category))].filter(name => !known.has(name))
  return { added, createdCategories, skipped: rows.length - missing.length }
}

async function scan(call: Call): Promise<MenuScanResult> {
  await checkFile(call, 'files')
  const { tenant } = call
  // Collected before addRows runs; after it, the dishes just added would be found here as well.
  const skipped = SCANNED_ROWS.flatMap(({ name, category }) => {
    const existing = dishNamed(tenant, name)
    return existing ? [{ name, existingName: existing.name, existingCategoryName: category }] : []
  })
  const { added, createdCategories } = addRows(tenant, SCANNED_ROWS)
  for (const item of added) addStockCard(tenant, item)
  // Of the scanned rows only "Kabak Tatlısı" can land here, which is why the category and the
  // reason are fixed texts.
  const needsReview = added
    .filter(({ isActive }) => !isActive)
    .map(
      ({ id, name, price }): MenuScanReviewItem => ({
        id,
        name,
        price,
        categoryName: 'Tatlılar',
        note: 'Fiyat fotoğrafın dışında kalmış',
        reason: 'PRICE_MISSING',
        reasonText: 'Fiyat okunamadı',
      }),
    )
  return {
    imported: added.length,
    categoriesCreated: createdCategories.length,
    skippedDuplicates: skipped.length,
    needsReviewCount: needsReview.length,
    createdCategories,
    duplicatesInScan: 0,
    needsReview,
    skipped,
    warnings: [],
  }
}

feature({
  module: 'resto_menu',
  routes: [
    post('/menu-categories/import-excel', async call => {
      await checkFile(call, 'file')
      const before = menuCategories(call.tenant).all.length
      for (const name of CATEGORY_ROWS) categoryNamed(call.tenant, name)
      // Counted by the growth of the table: if only "Mezeler" exists beforehand, 2 are imported
      // and 1 is skipped.
      const imported = menuCategories(call.tenant).all.length - before
      return { imported, skipped: CATEGORY_ROWS.length - imported }
    }),
    post('/menu-items/import-excel', async call => {
      await checkFile(call, 'file')
      const { added, createdCategories, skipped } = addRows(call.tenant, ITEM_ROWS)
      return { imported: added.length, skipped, categoriesCreated: createdCategories.length }
    }),
    post('/menu-items/scan-import', scan),
  ],
})
