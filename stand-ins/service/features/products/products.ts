/*
 * Keeps the products of each tenant and serves the routes that list, view, add, change and delete
 * them. A stored row holds the product's own fields; viewProduct adds what is derived, such as the
 * stock from the ledger, the category's name and the figures that other features register through
 * describeProducts. The routes that add or change one product check it first and deal with its
 * review. Code that calls addProduct directly, such as the seed, passes by that check.
 */
import { OnlineApprovalStatus } from '@/services/enums/approval'
import type { Call } from '../../call'
import { DEMO_PRODUCT_IDS, packagePicture, SHELF_PRODUCTS } from '../../demo/products'
import { del, feature, get, post, put } from '../../feature'
import { stockOf } from '../../ledger'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { invalid, Refusal } from '../../refusal'
import { overlay, type RowOf, table } from '../../tables'
import { addDrawing } from '../shell/files'
import { globalCategories } from './globalCatalog'
import { approvalSummary, awaitingReview, LISTING, reviewed } from './onlineApproval'

/**
 * The current stock is no field here. It is read from the ledger by product id, so changing a
 * product never changes its stock.
 */
export const products = table({
  name: '',
  barcode: '',
  sku: '',
  description: '',
  categoryId: '',
  purchasePrice: 0,
  salePrice: 0,
  vatRate: 20,
  unit: 'Adet',
  trackStock: true,
  minStockLevel: 0,
  isActive: true,
  images: [] as string[],
  desi: null as number | null,
  eurPurchasePrice: null as number | null,
  usdSalePrice: null as number | null,
  brand: null as string | null,
  detailHtml: null as string | null,
  /** Reserved for orders, but still in stock. */
  reserved: 0,
  ...LISTING,
})
export type DemoProduct = RowOf<typeof products>

/**
 * A stock that equals the minimum is already low: 10 in stock with a minimum of 10 counts. With a
 * minimum of 0, a tracked product is low once nothing is left.
 */
const isLow = (tenant: Tenant, { id, trackStock, minStockLevel }: DemoProduct) =>
  trackStock && stockOf(tenant, id) <= minStockLevel

interface ProductFigures {
  /**
   * A sale price or VAT rate that is given here replaces the product's own in the view, because
   * these figures are spread after the stored fields.
   */
  salePrice?: number | null
  vatRate?: number
  /** The group of dishes that are made in the same place. */
  productGroupId?: string | null
  /** Number of suppliers that sell the product. */
  supplierCount?: number
}

interface ProductPart {
  /** Figures that another feature computes for a product; undefined when it has none. */
  figures: (tenant: Tenant, product: DemoProduct) => ProductFigures | undefined
  /** Called after a user changed the product in its form. */
  whenChanged?: (tenant: Tenant, product: DemoProduct) => void
}
/**
 * One list for all tenants, which is why each part is handed the tenant with the product.
 */
const parts: ProductPart[] = []
/** Each feature that builds on the products adds its own figures here, so that the products import no other feature. */
export const describeProducts = (part: ProductPart) => void parts.push(part)

export const viewProduct = (product: DemoProduct, { service, tenant }: Pick<Call, 'service' | 'tenant'>) => {
  const { reserved, ...fields } = product
  // If two parts give the same figure, the one that was registered later wins. A part that returns
  // undefined adds nothing.
  const known: ProductFigures = Object.assign({}, ...parts.map(({ figures }) => figures(tenant, product)))
  // The reserved quantity itself stays out of the view and shows only as a difference: 10 in stock
  // with 3 reserved leaves 7 available.
  const currentStock = stockOf(tenant, product.id)
  return {
    ...fields,
    ...known,
    categoryName: globalCategories(service).find(product.categoryId)?.name ?? '',
    currentStock,
    availableStock: currentStock - reserved,
    isLowStock: isLow(tenant, product),
  }
}

/** A new product gets a code of the service's own unless it has one. */
export function addProduct(tenant: Tenant, details: Partial<DemoProduct>) {
  // An empty code counts as none. The number follows from how many products there are: the
  // thirteenth gets SKU-000013.
  const sku = details.sku || `SKU-${String(products(tenant).all.length + 1).padStart(6, '0')}`
  return products(tenant).add({ ...details, sku })
}

/** Stores the decision of the platform's staff about a product that waits for review. */
export const decideListing = (tenant: Tenant, productId: string, status: OnlineApprovalStatus, reason = '') =>
  products(tenant).change(productId, reviewed(status, reason))

/**
 * A change to one of these, or to the pictures, calls for a new review; a new price or minimum
 * stock does not. Empty text and null count as equal, so a form that sends "" for a missing brand
 * changes nothing.
 */
const REVIEWED_FIELDS = ['name', 'description', 'detailHtml', 'brand', 'categoryId'] as const

/** Whether a change needs no new review. The order of the pictures doesn't matter. */
function looksTheSame(before: DemoProduct, after: DemoProduct) {
  // Sorts a copy, so the product keeps the order of its pictures.
  const pictures = ({ images }: DemoProduct) => images.toSorted().join()
  return (
    pictures(before) === pictures(after) &&
    REVIEWED_FIELDS.every(field => (before[field] || null) === (after[field] || null))
  )
}

/**
 * Sort names of the client that differ from the fields of a viewed product. Other names are used
 * as they come.
 */
const SORT_FIELDS: Partial<Record<string, string>> = {
  category: 'categoryName',
  stock: 'currentStock',
  status: 'isActive',
}

function listProducts(call: Call) {
  const query = new URLSearchParams(call.query)
  const sortBy = query.get('sortBy') ?? 'name'
  query.set('sortBy', SORT_FIELDS[sortBy] ?? sortBy)
  // The products are viewed before they are sorted, since categoryName and currentStock exist only
  // in the view.
  const rows = products(call.tenant).all.map(product => viewProduct(product, call))
  return { value: pageOf(selectRows(rows, query, { search: ['name', 'barcode', 'sku'] }), query) }
}

function checkProduct({ tenant }: Call, { id, name, barcode, categoryId }: DemoProduct) {
  if (!name.trim()) throw invalid('Ürün adı zorunludur.')
  if (!categoryId) throw invalid('Kategori seçimi zorunludur.')
  // The product itself is left out by its id, or saving it again would clash with its own barcode.
  // Products without a barcode don't clash with each other.
  if (barcode && products(tenant).all.some(other => other.barcode === barcode && other.id !== id))
    throw invalid('Bu barkod başka bir üründe kullanılıyor.')
}

feature({
  module: 'products',
  routes: [
    get('/products', listProducts),
    get('/products/low-stock', ({ service, tenant }) => ({
      value: products(tenant)
        .all.filter(product => product.isActive && isLow(tenant, product))
        .map(product => {
          const { id, name, barcode, categoryName, currentStock, minStockLevel, unit } = viewProduct(product, {
            service,
            tenant,
          })
          // It is 0 for a stock exactly at the minimum, and a negative stock raises it: a minimum
          // of 10 with -4 in stock gives 14.
          const shortage = minStockLevel - currentStock
          return { id, name, barcode, categoryName, currentStock, minStockLevel, unit, shortage }
        }),
    })),
    get('/products/online-approval-summary', ({ tenant }) =>
      approvalSummary(
        tenant,
        products(tenant).all.filter(({ isActive }) => isActive),
      ),
    ),
    get('/products/barcode/:barcode', (call, barcode) => {
      // Deactivated products are not found, although checkProduct still counts their barcodes as
      // taken.
      const product = products(call.tenant).all.find(other => other.barcode === barcode && other.isActive)
      if (!product) throw new Refusal(404, 'Bu barkodla kayıtlı ürün yok.')
      return viewProduct(product, call)
    }),
    get('/products/:id', (call, id) => viewProduct(products(call.tenant).get(id), call)),
    post('/products', call => {
      // The draft is checked before it is added. The review fields are spread over it last, so
      // they win over values of the same name in the request.
      const draft = products(call.tenant).draft(call.body.raw)
      checkProduct(call, draft)
      return {
        value: viewProduct(
          addProduct(call.tenant, { ...draft, ...awaitingReview(call.tenant, { isNew: true }) }),
          call,
        ),
      }
    }),
    put('/products/:id', (call, id) => {
      const table = products(call.tenant)
      const before = table.get(id)
      // Works on a copy, so that before keeps the old values that looksTheSame compares with.
      const changed = overlay({ ...before }, table.blank, call.body.raw)
      checkProduct(call, changed)
      table.change(id, looksTheSame(before, changed) ? changed : { ...changed, ...awaitingReview(call.tenant) })
      // This is the only place that tells the parts about a change. The feed import and the
      // deletion of all products don't call them.
      for (const { whenChanged } of parts) whenChanged?.(call.tenant, changed)
    }),
    post('/products/delete-all', ({ tenant }) => {
      const active = products(tenant).all.filter(({ isActive }) => isActive)
      // Only deactivates: the rows stay in the table and can still be fetched by id.
      for (const product of active) product.isActive = false
      return { deleted: active.length }
    }),
    del('/products/:id', ({ tenant }, id) => products(tenant).remove(id)),
  ],
  usage: { products: tenant => products(tenant).all.length },
  seed({ service, restaurant }) {
    seedProducts(restaurant)
    // Needs the products of seedProducts, whose names and ids go into the pictures.
    for (const [index, product] of products(restaurant).all.entries()) {
      // Some products have no picture, as in any shop.
      if (index % 4 === 3) continue
      const picture = packagePicture(product.name, index)
      product.images = [addDrawing(service, restaurant, `products/${product.id}`, picture)]
    }
  },
})

function seedProducts(tenant: Tenant) {
  const { tea, honey, oversold, refused } = DEMO_PRODUCT_IDS
  const { Pending, Rejected } = OnlineApprovalStatus
  addProduct(tenant, {
    id: tea,
    name: 'Rize Çayı 1 kg',
    barcode: '8690000000017',
    sku: 'CAY-1000',
    description: 'Mayıs hasadı, dökme',
    categoryId: 'drinks',
    purchasePrice: 100,
    salePrice: 149.9,
    vatRate: 1,
    minStockLevel: 10,
    reserved: 3,
    desi: 2,
    eurPurchasePrice: 2.5,
    brand: 'Yamaç',
  })
  addProduct(tenant, {
    id: honey,
    name: 'Süzme Çiçek Balı 850 g',
    barcode: '8690000000024',
    categoryId: 'food',
    purchasePrice: 260,
    salePrice: 389.9,
    vatRate: 1,
    desi: 1,
    onlineApprovalStatus: Rejected,
    onlineApprovalReason: 'Ürün görselinde etiket okunmuyor. Etiketi gösteren bir fotoğraf ekleyin.',
  })
  addProduct(tenant, {
    id: oversold,
    name: 'Kuru Soğan',
    categoryId: 'food',
    unit: 'Kg',
    purchasePrice: 11,
    salePrice: 18.5,
    vatRate: 1,
    minStockLevel: 10,
  })
  addProduct(tenant, {
    id: refused,
    name: 'Çizgili Defter A5',
    categoryId: 'stationery',
    purchasePrice: 24,
    salePrice: 44.9,
    vatRate: 8,
    usdSalePrice: 1.1,
    onlineApprovalStatus: Pending,
  })
  // The opening stock is split off because a product has no such field; no stock is booked here.
  for (const [index, { openingStock, ...product }] of SHELF_PRODUCTS.entries()) {
    // Indexes 4, 9, 14 and so on get no barcode. The others lie 7 apart and so differ: index 0
    // gives 8690000001000, index 1 gives 8690000001007.
    const barcode = index % 5 === 4 ? '' : `869000000${String(1000 + index * 7)}`
    // Indexes 5, 18, 31 and so on wait for review. For the others false is spread, which adds no
    // field.
    addProduct(tenant, { ...product, barcode, ...(index % 13 === 5 && { onlineApprovalStatus: Pending }) })
  }
  const passive = { categoryId: 'kitchen', isActive: false }
  addProduct(tenant, { ...passive, name: 'Termos 1 lt (eski model)', purchasePrice: 190, salePrice: 299.9 })
  addProduct(tenant, { ...passive, name: 'Porselen Kahve Fincanı', purchasePrice: 75, salePrice: 129.9 })
}
