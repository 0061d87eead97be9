/*
 * Manages the menu of a restaurant: categories, subcategories and items, with their recipes,
 * combos and stock cards. An item is linked to a product by `productId`, its stock card;
 * `soldGoods` follows that link backwards to find what a sale uses up. Changes by hand pass
 * `checkItem` before anything is stored, and then keep the stock card's name and price in step.
 * Texts and pictures that change go back to the approval for online sales. The seed builds the
 * demo menu without these checks, and so has to bring valid data.
 */
import type { ComboComponent, MenuItemIngredient, RecipeLine } from '@/services/api/menu'
import { OnlineApprovalStatus } from '@/services/enums/approval'
import { MenuStockTrackingMode as Mode } from '@/services/enums/menu'
import { roundMoney, sumMoney } from '@/utils/money'
import type { Call } from '../call'
import { DEMO_MENU, type DemoDish, dishPicture, PASSIVE_SUBCATEGORY } from '../demo/menu'
import { del, feature, get, post, put } from '../feature'
import { findNamed, selectRows } from '../lists'
import type { Tenant } from '../people'
import { invalid, Refusal } from '../refusal'
import { resource } from '../resources'
import type { Service } from '../service'
import { overlay, type RowOf, table } from '../tables'
import { addDrawing } from './files'
import { ingredients } from './ingredients'
import { describeProductGroups, productGroups } from './printers'
import { addProduct, newListingStatus, products } from './products'

export const menuCategories = table({
  name: '',
  description: '',
  imageUrl: null as string | null,
  displayOrder: 0,
  isActive: true,
})

const menuSubcategories = table({
  menuCategoryId: '',
  name: '',
  imageUrl: null as string | null,
  displayOrder: 0,
  isActive: true,
})

/**
 * `productId` is null until the item has a stock card. `cost` counts only outside recipe mode,
 * where it isn't worked out, and `displayOrder` sorts within a category. A null `price` is allowed
 * and means that the item has none.
 */
export const menuItems = table({
  categoryId: '',
  subCategoryId: null as string | null,
  productId: null as string | null,
  productGroupId: null as string | null,
  name: '',
  description: '',
  imageUrl: null as string | null,
  imageUrl2: null as string | null,
  price: null as number | null,
  cost: 0,
  showPrice: true,
  showExtraIngredients: false,
  showRemovableIngredients: true,
  displayOrder: 0,
  isActive: true,
  isCombo: false,
  components: [] as ComboComponent[],
  ingredients: [] as MenuItemIngredient[],
  stockTrackingMode: Mode.Direct,
  recipeLines: [] as RecipeLine[],
  onlineApprovalStatus: OnlineApprovalStatus.Approved,
  onlineApprovalReason: '',
})
export type DemoMenuItem = RowOf<typeof menuItems>

interface Goods {
  productId: string
  quantity: number
}

/** What leaves the shelves when something is sold: a dish is what it is made of, a menu what it is put together from. */
export function soldGoods(tenant: Tenant, { productId, quantity }: Goods): Goods[] {
  // A product that belongs to no menu item finds nothing here and is returned as it is, one piece
  // for each piece sold.
  const item = menuItems(tenant).all.find(dish => dish.productId === productId)
  // Lists the parts of a single piece. A combo is taken apart dish by dish, down to the recipes of
  // its dishes; the ingredients of a recipe are final, even if one of them is a dish as well.
  const parts = item?.isCombo
    ? item.components.flatMap(part => {
        // A part whose dish is gone or has no stock card uses up nothing.
        const dish = menuItems(tenant).find(part.componentMenuItemId ?? '')
        return dish?.productId ? soldGoods(tenant, { productId: dish.productId, quantity: part.quantity }) : []
      })
    : item?.stockTrackingMode === Mode.Recipe
      ? item.recipeLines
      : [{ productId, quantity: 1 }]
  // If a combo holds 2 of a dish with 0.2 kg of rice, the inner call gives 0.2 × 2 = 0.4 kg; for 3
  // combos, this line makes it 1.2 kg.
  return parts.map(part => ({ productId: part.productId, quantity: part.quantity * quantity }))
}

/**
 * A recipe is priced at the present purchase prices, each line rounded before the sum: 0.25 × 80 +
 * 0.1 × 35.50 = 20 + 3.55 = 23.55. An ingredient that no longer exists counts as 0.
 */
const costOf = (tenant: Tenant, { stockTrackingMode, recipeLines, cost }: DemoMenuItem) =>
  stockTrackingMode === Mode.Recipe
    ? sumMoney(
        recipeLines.map(line =>
          roundMoney(line.quantity * (products(tenant).find(line.productId)?.purchasePrice ?? 0)),
        ),
      )
    : cost

/**
 * Adds names for the ids and renames `recipeLines` to `recipe`. `cost` is worked out anew, so it
 * follows the purchase prices even if the item itself hasn't changed.
 */
function viewItem(item: DemoMenuItem, { tenant }: Pick<Call, 'tenant'>) {
  const { recipeLines, ...fields } = item
  return {
    ...fields,
    cost: costOf(tenant, item),
    categoryName: menuCategories(tenant).find(item.categoryId)?.name,
    subCategoryName: menuSubcategories(tenant).find(item.subCategoryId ?? '')?.name,
    productName: products(tenant).find(item.productId ?? '')?.name,
    productGroupName: productGroups(tenant).find(item.productGroupId ?? '')?.name,
    recipe: recipeLines,
    ingredients: item.ingredients.map(part => {
      const { name, defaultPrice, isActive } = ingredients(tenant).get(part.ingredientId)
      return { ...part, ingredientName: name, defaultPrice, isActive }
    }),
  }
}

const byOrder = (a: { displayOrder: number }, b: { displayOrder: number }) => a.displayOrder - b.displayOrder

function inMenuOrder(tenant: Tenant) {
  // Uses the position in the sorted list, not `displayOrder` itself: two categories with the same
  // order still get different places, and their items don't mix.
  const places = new Map(
    menuCategories(tenant)
      .all.toSorted(byOrder)
      .map(({ id }, index) => [id, index]),
  )
  // Items of an unknown category come after all others.
  const placeOf = ({ categoryId }: DemoMenuItem) => places.get(categoryId) ?? places.size
  return menuItems(tenant).all.toSorted((a, b) => placeOf(a) - placeOf(b) || byOrder(a, b))
}

/**
 * A 400 with a code that tells the cases apart, for the refusals that `invalid` gives no code
 * here.
 */
const refuse = (errorCode: string, message: string) => new Refusal(400, message, errorCode)

/**
 * Checks the item as it would be stored, so create and update share the rules. It changes nothing,
 * and the first broken rule ends it.
 */
function checkItem({ tenant }: Call, item: DemoMenuItem) {
  const { name, price, categoryId, subCategoryId, isCombo, stockTrackingMode, recipeLines } = item
  if (!name.trim()) throw invalid('Ürün adı zorunludur.')
  // The negated comparison also catches NaN, which `price < 0` would let through.
  if (price !== null && !(price >= 0)) throw invalid('Fiyat geçersiz.')
  if (!menuCategories(tenant).find(categoryId)) throw refuse('CATEGORY_NOT_FOUND', 'Kategori yok.')
  const subcategory = menuSubcategories(tenant).find(subCategoryId ?? '')
  if (subCategoryId && !subcategory) throw refuse('SUBCATEGORY_NOT_FOUND', 'Alt kategori yok.')
  // Moving an item to another category therefore requires a new subcategory or none.
  if (subcategory && subcategory.menuCategoryId !== categoryId)
    throw refuse('SUBCATEGORY_CATEGORY_MISMATCH', 'Alt kategori başka bir kategorinin.')
  // Recipe lines are looked at only in recipe mode; in other modes they may stay on the item
  // unchecked.
  if (stockTrackingMode !== Mode.Recipe) return
  if (isCombo) throw invalid('Menüler reçeteli olamaz.')
  if (recipeLines.length === 0) throw refuse('RECIPE_EMPTY', 'Reçete boş.')
  for (const line of recipeLines) {
    // A new item has no stock card yet, so this can apply only to an update.
    if (line.productId && line.productId === item.productId)
      throw refuse('RECIPE_SELF_REFERENCE', 'Ürün kendi reçetesinde.')
    const product = products(tenant).find(line.productId)
    if (!product) throw refuse('RECIPE_INGREDIENT_NOT_FOUND', 'Malzeme yok.')
    if (!line.unit) throw refuse('RECIPE_UNIT_REQUIRED', 'Birim yok.')
    // Units must be the same because nothing converts them: `costOf` multiplies the quantity
    // directly by the product's purchase price, and `soldGoods` passes it on as it is.
    if (line.unit !== product.unit) throw refuse('RECIPE_UNIT_MISMATCH', 'Birim farklı.')
    if (!(line.quantity > 0)) throw refuse('RECIPE_INVALID_QUANTITY', 'Miktar geçersiz.')
  }
}

/** Portions are counted only once the business wants it. */
export function addStockCard(tenant: Tenant, item: DemoMenuItem) {
  // The purchase price is that of this moment. `updateItem` later carries over the name and the
  // sale price, but not this one.
  const card = { name: item.name, salePrice: item.price ?? 0, purchasePrice: costOf(tenant, item), vatRate: 10 }
  item.productId = addProduct(tenant, { ...card, categoryId: 'food', trackStock: false }).id
}

/** An item that the platform's staff hasn't seen yet. One that is entered by hand gets a stock card at once. */
export const addMenuItem = (tenant: Tenant, details: Partial<DemoMenuItem>) =>
  menuItems(tenant).add({ ...details, onlineApprovalStatus: newListingStatus(tenant) })

/** The category of that name, made if there is none. */
export function categoryNamed(tenant: Tenant, name: string) {
  // Counted before the new one is added: with three categories there, it gets 3, which follows 0,
  // 1 and 2.
  const { all } = menuCategories(tenant)
  return all.find(category => category.name === name) ?? menuCategories(tenant).add({ name, displayOrder: all.length })
}

export const dishNamed = (tenant: Tenant, name: string) => findNamed(menuItems(tenant).all, name)

function createItem(call: Call) {
  // A draft isn't in the table yet, so a refused item leaves neither a row nor a stock card
  // behind.
  const draft = menuItems(call.tenant).draft(call.body.raw)
  checkItem(call, draft)
  const item = addMenuItem(call.tenant, draft)
  // Writes the new `productId` to the stored item, which is why the item comes first and the view
  // last.
  addStockCard(call.tenant, item)
  return viewItem(item, call)
}

/**
 * An update that leaves these fields out empties them, whereas other missing fields keep their
 * value.
 */
const EMPTIED = { description: '', imageUrl: null, imageUrl2: null, productGroupId: null }
const REVIEWED_FIELDS = ['name', 'description', 'imageUrl', 'imageUrl2'] as const

function updateItem(call: Call, id: string) {
  const table = menuItems(call.tenant)
  const before = table.get(id)
  const { productId } = before
  const changed = overlay({ ...before, ...EMPTIED }, table.blank, call.body.raw)
  // The link to the stock card isn't open to the client: whatever the body says, the old one is
  // put back.
  Object.assign(changed, { productId })
  checkItem(call, changed)
  // Compares with the item before the change. A new price or recipe doesn't need another approval;
  // a new name, text or picture does, and it clears the old reason.
  if (REVIEWED_FIELDS.some(field => before[field] !== changed[field]))
    Object.assign(changed, { onlineApprovalStatus: newListingStatus(call.tenant), onlineApprovalReason: '' })
  // Runs after the check, so a refused update leaves the stock card alone as well. An item without
  // a price costs 0 there.
  if (productId) products(call.tenant).change(productId, { name: changed.name, salePrice: changed.price ?? 0 })
  return viewItem(table.change(id, changed), call)
}

/**
 * Both the list of such items and the creation of their cards use this, so they agree on what is
 * waiting.
 */
const withoutStockCard = (tenant: Tenant) => inMenuOrder(tenant).filter(({ productId }) => !productId)

describeProductGroups((tenant, group) => ({
  menuItemCount: menuItems(tenant).all.filter(({ productGroupId }) => productGroupId === group.id).length,
}))

feature({
  routes: [
    get('/menu-categories', ({ tenant }) => menuCategories(tenant).all.toSorted(byOrder)),
    get('/menu-subcategories', ({ tenant, query }) => {
      // Without this parameter, the subcategories of all categories are listed.
      const categoryId = query.get('categoryId')
      const countOf = (id: string) => menuItems(tenant).all.filter(item => item.subCategoryId === id).length
      return menuSubcategories(tenant)
        .all.filter(({ menuCategoryId }) => !categoryId || menuCategoryId === categoryId)
        .map(subcategory => ({ ...subcategory, itemCount: countOf(subcategory.id) }))
    }),
    get('/menu-items', call => selectRows(inMenuOrder(call.tenant), call.query).map(item => viewItem(item, call))),
  ],
})

feature({
  module: 'resto_menu',
  routes: [
    resource('/menu-categories', menuCategories, {
      only: ['create', 'update'],
      optional: ['description', 'imageUrl'],
    }),
    del('/menu-categories/:id', ({ tenant }, id) => {
      // Takes the subcategories and the items of the category with it. Otherwise they would point
      // to a category that doesn't exist.
      menuCategories(tenant).remove(id)
      for (const part of menuSubcategories(tenant).all)
        if (part.menuCategoryId === id) menuSubcategories(tenant).remove(part.id)
      for (const item of menuItems(tenant).all) if (item.categoryId === id) menuItems(tenant).remove(item.id)
    }),
    resource('/menu-subcategories', menuSubcategories, { only: ['create', 'update'], optional: ['imageUrl'] }),
    del('/menu-subcategories/:id', ({ tenant }, id) => {
      menuSubcategories(tenant).remove(id)
      // Unlike with a category, the items stay and move directly under their category.
      for (const item of menuItems(tenant).all) if (item.subCategoryId === id) item.subCategoryId = null
    }),
    post('/menu-items', createItem),
    put('/menu-items/:id', updateItem),
    del('/menu-items/:id', ({ tenant }, id) => menuItems(tenant).remove(id)),
    post('/menu-items/reorder', ({ tenant, body }) => {
      // The place in the list becomes the order: the first id gets 0, the second 1. Items that
      // aren't named keep their number, so a category should be sent as a whole.
      for (const [displayOrder, id] of body.texts('ids').entries()) menuItems(tenant).change(id, { displayOrder })
    }),
    get('/menu-items/without-product', call => ({
      items: withoutStockCard(call.tenant).map(item => viewItem(item, call)),
    })),
    post('/menu-items/sync-stock', ({ tenant, body }) => {
      const waiting = withoutStockCard(tenant)
      // Without ids, every waiting item is meant.
      const wanted = new Set(
        body.texts(
          'ids',
          waiting.map(({ id }) => id),
        ),
      )
      // Filters the waiting items rather than looking up the ids, so an item that has a card
      // already can't get a second one.
      const synced = waiting.filter(({ id }) => wanted.has(id))
      for (const item of synced) addStockCard(tenant, item)
      return { createdCount: synced.length }
    }),
    post('/menu-items/bulk-product-group', ({ tenant, body }) => {
      const ids = body.texts('menuItemIds')
      const productGroupId = body.textOrNull('productGroupId')
      // Null takes the items out of their group. The count returned below is that of the ids sent.
      for (const id of ids) menuItems(tenant).change(id, { productGroupId })
      return { updatedCount: ids.length }
    }),
    get('/menu-items/online-approval-summary', ({ tenant }) => {
      if (!tenant.isOnlineSalesEnabled) throw new Refusal(404, 'Online satış kapalı.')
      const countOf = (status: OnlineApprovalStatus) =>
        menuItems(tenant).all.filter(item => item.onlineApprovalStatus === status).length
      return { pending: countOf(OnlineApprovalStatus.Pending), rejected: countOf(OnlineApprovalStatus.Rejected) }
    }),
  ],
  seed: ({ service, restaurant }) => seedMenu(service, restaurant),
})

/**
 * Fails on an unknown name, so that a slip in the demo data shows at the start and not as a
 * missing link later.
 */
const idOf = (rows: { id: string; name: string }[], name: string) => {
  const row = rows.find(row => row.name === name)
  if (!row) throw new Error(`The demo has no "${name}"`)
  return row.id
}

/**
 * Needs the product groups, and through `addDish` the products, to be there already, since the
 * demo data refers to both by name.
 */
function seedMenu(service: Service, tenant: Tenant) {
  for (const [displayOrder, { dishes, group, ...category }] of DEMO_MENU.entries()) {
    const { id: categoryId } = menuCategories(tenant).add({ ...category, displayOrder })
    const productGroupId = idOf(productGroups(tenant).all, group)
    for (const [index, [name, items]] of Object.entries(dishes).entries()) {
      const subcategory = {
        menuCategoryId: categoryId,
        name,
        displayOrder: index,
        isActive: name !== PASSIVE_SUBCATEGORY,
      }
      // Dishes listed under an empty name get no subcategory and stand directly in the category.
      const subCategoryId = name ? menuSubcategories(tenant).add(subcategory).id : null
      for (const dish of items) addDish(service, tenant, dish, { categoryId, subCategoryId, productGroupId })
    }
  }
}

function addDish(
  service: Service,
  tenant: Tenant,
  { recipe, ingredients, components = [], refusal, hasPicture, hasNoStockCard, ...dish }: DemoDish,
  place: Pick<DemoMenuItem, 'categoryId' | 'subCategoryId' | 'productGroupId'>,
) {
  // Also the source for the parts of a combo, which are found by name: in the demo data, a dish
  // has to come before the combos that contain it.
  const known = menuItems(tenant).all
  const item = menuItems(tenant).add({
    ...dish,
    ...place,
    displayOrder: known.filter(({ categoryId }) => categoryId === place.categoryId).length,
    isCombo: components.length > 0,
    components: components.map((part, displayOrder) => ({
      ...part,
      componentMenuItemId: known.find(({ name }) => name === part.componentName)?.id,
      extraPrice: 0,
      displayOrder,
    })),
    stockTrackingMode: recipe ? Mode.Recipe : Mode.Direct,
    recipeLines: Object.entries(recipe ?? {}).map(([name, quantity]) => {
      // Recipes name their ingredients; the unit is taken from the product, so it meets the rule
      // in `checkItem`.
      const product = products(tenant).get(idOf(products(tenant).all, name))
      return { productId: product.id, quantity, unit: product.unit }
    }),
    ingredients: Object.entries(ingredients ?? {}).map(([ingredientId, isDefault]) => ({ ingredientId, isDefault })),
    showExtraIngredients: ingredients !== undefined,
  })
  // Undefined leaves the item approved, an empty text makes it pending, and any other text rejects
  // it with that text as the reason.
  if (refusal !== undefined) {
    const { Pending, Rejected } = OnlineApprovalStatus
    Object.assign(item, { onlineApprovalStatus: refusal ? Rejected : Pending, onlineApprovalReason: refusal })
  }
  // The path of the picture contains the item's id, so it can be added only once the item exists.
  if (hasPicture) item.imageUrl = addDrawing(service, tenant, `menu-items/${item.id}`, dishPicture(item.name))
  // Comes last, as the card takes its name, price and recipe cost from the finished item. Dishes
  // left without one appear in the list of items that wait for a card.
  if (!hasNoStockCard) addStockCard(tenant, item)
}
