/*
 * Serves what a till needs to offer goods: a product search, the packages on sale and the screen's
 * layout settings. Both lists leave out inactive entries.
 */
import type { PosLayoutSettings } from '@/services/api/restoPosSettings'
import { compareTurkish } from '@/utils/text'
import type { Call } from '../../call'
import { feature, get } from '../../feature'
import { searchable } from '../../lists'
import { settings } from '../../resources'
import { table } from '../../tables'
import { packages } from '../packages/packages'
import { products, viewProduct } from '../products/products'

const layout = table<PosLayoutSettings>({
  showCustomer: true,
  showWarehouse: true,
  showTableNo: true,
  showTotal: true,
  showPaymentMethod: true,
  showSendToKitchen: true,
  showSendToCashier: true,
  showQuickSale: true,
  receiptOpenDefault: true,
  productSort: 'alphabetical',
})

/** Number of results that fit on a till's screen. Cashiers find other products by typing more letters. */
const MOST_FOUND = 60

function searchProducts(call: Call) {
  // The term and the product text go through the same folding, so both sides are compared in one
  // form.
  const term = searchable(call.query.get('term') ?? '')
  // Filtering makes a new array, so sorting it leaves the stored products in their order. The cut
  // follows the sort: of 200 matches the till gets the first 60 by name, and only those are turned
  // into views.
  return products(call.tenant)
    .all.filter(
      ({ isActive, name, barcode, sku }) => isActive && searchable(`${name} ${barcode} ${sku}`).includes(term),
    )
    .sort((a, b) => compareTurkish(a.name, b.name))
    .slice(0, MOST_FOUND)
    .map(product => viewProduct(product, call))
}

feature({
  routes: [
    get('/pos/search-products', searchProducts),
    get('/pos/search-packages', ({ tenant }) => packages(tenant).all.filter(({ isActive }) => isActive)),
    settings('/settings/resto-pos', layout),
  ],
})
