/*
 * Lets a tenant order goods from another tenant that supplies it, and records the order in both
 * businesses. The id of a link leads to the seller, and only the customer of that link gets
 * through. orderOnline then places a sale for the seller and a purchase for the buyer, adds the
 * customer, supplier and product records that are missing, and points each order at the other.
 * Product ids in the lines are the seller's until the purchase is built.
 */
import { OrderType } from '@/services/enums/documents'
import { feature, get, post } from '../../feature'
import { selectRows } from '../../lists'
import { fullName, type Tenant, tenants, type User } from '../../people'
import { invalid } from '../../refusal'
import type { Service } from '../../service'
import { customers } from '../customers/customers'
import { globalCategories } from '../products/globalCatalog'
import { addProduct, type DemoProduct, products } from '../products/products'
import type { LineInput } from '../stock/stockBooking'
import { warehouseFor } from '../stock/warehouses'
import { suppliers } from '../suppliers/suppliers'
import { type NewOrder, placeOrder } from '../trade/orders'
import { linkOf } from './supplierLinks'

/** The buyer's supplier record for the seller. It is added if there is none. */
const supplierCard = (buyer: Tenant, seller: Tenant) =>
  suppliers(buyer).all.find(({ linkedTenantId }) => linkedTenantId === seller.id) ??
  suppliers(buyer).add({
    name: seller.name,
    phone: seller.contactPhone,
    email: seller.contactEmail,
    city: seller.city,
    linkedTenantId: seller.id,
    linkedTenantName: seller.name,
  })

/**
 * Matches by company name, because the customer record holds no tenant id, unlike the supplier's.
 * A buyer with a changed name therefore gets a new customer record.
 */
const customerCard = (seller: Tenant, buyer: Tenant) =>
  customers(seller).all.find(({ companyName }) => companyName === buyer.name) ??
  customers(seller).add({
    companyName: buyer.name,
    firstName: buyer.name,
    phone: buyer.contactPhone,
    email: buyer.contactEmail,
    isIndividual: false,
  })

/** The buyer's own product for the seller's goods. It is added if there is none. */
function ownProduct(buyer: Tenant, sold: DemoProduct, purchasePrice: number) {
  // Only these fields pass to the buyer's new product. The price of the order line becomes its
  // purchase price, and the seller's own purchase and sale prices are not copied.
  const { name, barcode, sku, categoryId, vatRate, unit } = sold
  // The barcode is tried before the code. Empty values must match nothing, or goods without a
  // barcode would be taken for the buyer's first product without one.
  const own = products(buyer).all
  return (
    own.find(product => barcode && product.barcode === barcode) ??
    own.find(product => sku && product.sku === sku) ??
    addProduct(buyer, { name, barcode, sku, categoryId, vatRate, unit, purchasePrice })
  )
}

type Details = Pick<NewOrder, 'orderDate' | 'expectedDeliveryDate' | 'description' | 'warehouseId'>

/** Adds an order to both businesses: a sale for the seller, and a purchase for the buyer. */
export function orderOnline(
  { buyer, seller }: { buyer: Tenant; seller: Tenant },
  lines: LineInput[],
  { warehouseId, ...details }: Details = {},
  by?: string,
) {
  // The warehouse is left out because it is the buyer's. It goes into the purchase alone.
  const order = { ...details, isOnlineOrder: true }
  // Comes first, so if the seller's side refuses the order, the buyer gets no purchase either.
  const sale = placeOrder(
    seller,
    { ...order, orderType: OrderType.Sale, customerId: customerCard(seller, buyer).id, lines },
    by,
  )
  const purchase = placeOrder(
    buyer,
    {
      ...order,
      warehouseId,
      orderType: OrderType.Purchase,
      supplierId: supplierCard(buyer, seller).id,
      lines: lines.map(line => ({
        ...line,
        productId: ownProduct(buyer, products(seller).get(line.productId), line.unitPrice).id,
      })),
    },
    by,
  )
  // Set only now, since each order needs the id of the other.
  sale.twin = { tenantId: buyer.id, orderId: purchase.id }
  purchase.twin = { tenantId: seller.id, orderId: sale.id }
  return { sale, purchase }
}

function sellerOf(service: Service, buyer: Tenant, linkId: string) {
  const { supplierId, customerId } = linkOf(service, buyer, linkId)
  if (customerId !== buyer.id) throw invalid('Bu bağlantıda tedarikçi sizsiniz.')
  return tenants(service).get(supplierId)
}

const nameOf = (user: User) => fullName(user)

feature({
  module: 'supplier_customer_system',
  routes: [
    get('/orders/supplier-products/:linkId', ({ service, tenant, query }, linkId) => {
      const offered = products(sellerOf(service, tenant, linkId)).all.filter(
        ({ isActive, salePrice }) => isActive && salePrice > 0,
      )
      // Searches the stored rows, so the category name, which is added afterwards, can't be
      // searched. The seller's stock and purchase price are not among the fields that the buyer
      // receives.
      return selectRows(offered, query, { search: ['name', 'sku', 'barcode'] }).map(
        ({ id: productId, name, sku, barcode, categoryId, salePrice, vatRate }) => ({
          productId,
          name,
          sku,
          barcode,
          salePrice,
          vatRate,
          categoryName: globalCategories(service).find(categoryId)?.name ?? null,
        }),
      )
    }),
    post('/orders/online', ({ service, tenant: buyer, user, body }) => {
      const seller = sellerOf(service, buyer, body.text('supplierLinkId'))
      // The ids are looked up among the seller's products, as the buyer chose from that list. A
      // missing discount or VAT rate counts as 0.
      const lines = body.items('lines').map(line => ({
        productId: products(seller).get(line.text('productId')).id,
        quantity: line.number('quantity'),
        unitPrice: line.number('unitPrice'),
        discountRate: line.number('discountRate', 0),
        vatRate: line.number('vatRate', 0),
      }))
      // Goods may be free, but a quantity must be above 0. All lines are checked before either
      // order is placed.
      if (lines.some(({ quantity, unitPrice }) => quantity <= 0 || unitPrice < 0))
        throw invalid('Miktar ve fiyat geçersiz.')
      const details = {
        expectedDeliveryDate: body.textOrNull('expectedDeliveryDate'),
        description: body.text('description', ''),
        // Checked first: an unknown warehouse must be refused before the seller gets the order.
        warehouseId: warehouseFor(buyer, body.text('warehouseId', '')).id,
      }
      // The caller is the buyer, so the answer names the purchase and not the seller's sale.
      const { purchase } = orderOnline({ buyer, seller }, lines, details, nameOf(user))
      return { value: { id: purchase.id, orderNo: purchase.orderNo } }
    }),
  ],
})
