/*
 * Lets the business change its menu: categories, subcategories, dishes, their order and their
 * stock cards. A created or updated dish is first built as a separate object and passed through
 * checkItem, and only then stored, so a refused request changes nothing. New dishes, and those
 * whose name, texts or pictures change, go to review. A dish and its stock card are kept in step
 * here by creating the card with the dish and renaming it along with the dish.
 */
import { MenuStockTrackingMode as Mode } from '@/services/enums/menu'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import type { Tenant } from '../../people'
import { invalid, Refusal } from '../../refusal'
import { resource } from '../../resources'
import { overlay } from '../../tables'
import { approvalSummary, awaitingReview } from '../products/onlineApproval'
import { products } from '../products/products'
import {
  addMenuItem,
  addStockCard,
  type DemoMenuItem,
  inMenuOrder,
  menuCategories,
  menuItems,
  menuSubcategories,
  viewItem,
} from './menu'

const refuse = (errorCode: string, message: string) => new Refusal(400, message, errorCode)

/**
 * Throws at the first rule that the dish breaks and returns nothing. It expects the complete dish,
 * with the stored fields already merged in.
 */
function checkItem({ tenant }: Call, item: DemoMenuItem) {
  const { name, price, categoryId, subCategoryId, isCombo, stockTrackingMode, recipeLines } = item
  if (!name.trim()) throw invalid('Ürün adı zorunludur.')
  // Null means no price and is allowed. Written as a negation, the test refuses NaN along with
  // negative numbers.
  if (price !== null && !(price >= 0)) throw invalid('Fiyat geçersiz.')
  if (!menuCategories(tenant).find(categoryId)) throw refuse('CATEGORY_NOT_FOUND', 'Kategori yok.')
  const subcategory = menuSubcategories(tenant).find(subCategoryId ?? '')
  if (subCategoryId && !subcategory) throw refuse('SUBCATEGORY_NOT_FOUND', 'Alt kategori yok.')
  if (subcategory && subcategory.menuCategoryId !== categoryId)
    throw refuse('SUBCATEGORY_CATEGORY_MISMATCH', 'Alt kategori başka bir kategorinin.')
  // Lines left over on a dish in another mode aren't checked, as neither its cost nor its sale
  // uses them.
  if (stockTrackingMode !== Mode.Recipe) return
  if (isCombo) throw invalid('Menüler reçeteli olamaz.')
  if (recipeLines.length === 0) throw refuse('RECIPE_EMPTY', 'Reçete boş.')
  for (const line of recipeLines) {
    // Otherwise the sale of a dish could take the dish's own card out of the stock as an
    // ingredient.
    if (line.productId && line.productId === item.productId)
      throw refuse('RECIPE_SELF_REFERENCE', 'Ürün kendi reçetesinde.')
    const product = products(tenant).find(line.productId)
    if (!product) throw refuse('RECIPE_INGREDIENT_NOT_FOUND', 'Malzeme yok.')
    if (!line.unit) throw refuse('RECIPE_UNIT_REQUIRED', 'Birim yok.')
    // A sale and the cost multiply the line's quantity without converting units, so grams on a
    // product kept in kilograms would count a thousandfold.
    if (line.unit !== product.unit) throw refuse('RECIPE_UNIT_MISMATCH', 'Birim farklı.')
    if (!(line.quantity > 0)) throw refuse('RECIPE_INVALID_QUANTITY', 'Miktar geçersiz.')
  }
}

function createItem(call: Call) {
  const draft = menuItems(call.tenant).draft(call.body.raw)
  checkItem(call, draft)
  // The row must exist before the stock card, because addStockCard writes the productId to it. The
  // view comes last to include that link.
  const item = addMenuItem(call.tenant, draft)
  addStockCard(call.tenant, item)
  return viewItem(item, call)
}

/** Fields that the form leaves out when they are empty. */
const EMPTIED = { description: '', imageUrl: null, imageUrl2: null, productGroupId: null }
/**
 * A change of price, category or recipe alone needs no new review.
 */
const REVIEWED_FIELDS = ['name', 'description', 'imageUrl', 'imageUrl2'] as const

function updateItem(call: Call, id: string) {
  const table = menuItems(call.tenant)
  const before = table.get(id)
  const { productId } = before
  // Fields missing from the request keep their stored value, except those in EMPTIED, which are
  // cleared. A request with just a price of 50 keeps the name but empties the description, the
  // pictures and the product group. The productId is put back last, so a request can't link the
  // dish to another card.
  const changed = { ...overlay({ ...before, ...EMPTIED }, table.blank, call.body.raw), productId }
  checkItem(call, changed)
  // Compares values, so sending the same name again causes no review, while a description cleared
  // by its absence does.
  if (REVIEWED_FIELDS.some(field => before[field] !== changed[field]))
    Object.assign(changed, awaitingReview(call.tenant))
  if (productId) products(call.tenant).change(productId, { name: changed.name })
  return viewItem(table.change(id, changed), call)
}

const withoutStockCard = (tenant: Tenant) => inMenuOrder(tenant).filter(({ productId }) => !productId)

feature({
  module: 'resto_menu',
  routes: [
    resource('/menu-categories', menuCategories, {
      only: ['create', 'update'],
      optional: ['description', 'imageUrl'],
    }),
    del('/menu-categories/:id', ({ tenant }, id) => {
      menuCategories(tenant).remove(id)
      // The category takes its subcategories and dishes with it. Nothing here removes the stock
      // cards of those dishes.
      for (const part of menuSubcategories(tenant).all)
        if (part.menuCategoryId === id) menuSubcategories(tenant).remove(part.id)
      for (const item of menuItems(tenant).all) if (item.categoryId === id) menuItems(tenant).remove(item.id)
    }),
    resource('/menu-subcategories', menuSubcategories, { only: ['create', 'update'], optional: ['imageUrl'] }),
    del('/menu-subcategories/:id', ({ tenant }, id) => {
      menuSubcategories(tenant).remove(id)
      // The dishes stay in their category. With the old id left on them, checkItem would refuse
      // their next update.
      for (const item of menuItems(tenant).all) if (item.subCategoryId === id) item.subCategoryId = null
    }),
    post('/menu-items', createItem),
    put('/menu-items/:id', updateItem),
    del('/menu-items/:id', ({ tenant }, id) => menuItems(tenant).remove(id)),
    post('/menu-items/reorder', ({ tenant, body }) => {
      // The place in the list becomes the order: the first id gets 0, the second 1. Dishes are
      // compared by it only within a category, so the ids of one category are enough.
      for (const [displayOrder, id] of body.texts('ids').entries()) menuItems(tenant).change(id, { displayOrder })
    }),
    get('/menu-items/without-product', call => ({
      items: withoutStockCard(call.tenant).map(item => viewItem(item, call)),
    })),
    post('/menu-items/sync-stock', ({ tenant, body }) => {
      // Also the fallback when the request names no ids: then each waiting dish gets a card.
      const waiting = withoutStockCard(tenant)
      const wanted = new Set(
        body.texts(
          'ids',
          waiting.map(({ id }) => id),
        ),
      )
      // Picks from the waiting dishes rather than from the ids sent, so an unknown id or a dish
      // that has a card is skipped. Repeating the request makes no second card.
      const synced = waiting.filter(({ id }) => wanted.has(id))
      for (const item of synced) addStockCard(tenant, item)
      return { createdCount: synced.length }
    }),
    post('/menu-items/bulk-product-group', ({ tenant, body }) => {
      const ids = body.texts('menuItemIds')
      // Null takes the dishes out of their group.
      const productGroupId = body.textOrNull('productGroupId')
      for (const id of ids) menuItems(tenant).change(id, { productGroupId })
      return { updatedCount: ids.length }
    }),
    get('/menu-items/online-approval-summary', ({ tenant }) => approvalSummary(tenant, menuItems(tenant).all)),
  ],
})
