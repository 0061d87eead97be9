import type { ExchangeRates } from '@/features/documentParts/documentLines'
import { toDocumentLines } from '@/features/documentParts/documentLines'
import { vatOfProduct } from '@/features/documentParts/entryPrices'
import type { NewOrder } from '@/services/api/orders'
import type { Product } from '@/services/api/products'
import { OrderType } from '@/services/enums/documents'

/** A line of the form. An untouched line isn't sent, and counts for nothing. */
export interface OrderDraftLine {
  key: number
  productId: string
  quantity: number
  unitPrice: number
  discountRate: number
  vatRate: number
}

let lastKey = 0

export const emptyOrderLine = (): OrderDraftLine => ({
  key: ++lastKey,
  productId: '',
  quantity: 1,
  unitPrice: 0,
  discountRate: 0,
  vatRate: 20,
})

/**
 * Brings the product's own price and VAT; quantity and discount stay. So do a price and VAT that were typed while the
 * product was still being searched.
 */
export const withProduct = (line: OrderDraftLine, product: Product, orderType: OrderType): OrderDraftLine => ({
  ...line,
  productId: product.id,
  unitPrice:
    (line.productId === '' && line.unitPrice) ||
    ((orderType === OrderType.Sale ? product.salePrice : product.purchasePrice) ?? 0),
  vatRate: vatOfProduct(line, product.vatRate),
})

export const filledLines = (lines: readonly OrderDraftLine[]) => lines.filter(({ productId }) => productId)

/** Whether a line has a quantity or price but no product: its search is still under way, or found several. */
export const lacksProduct = ({ productId, quantity, unitPrice }: OrderDraftLine) =>
  !productId && (quantity !== 1 || unitPrice > 0)

export const toOrderLines = (lines: readonly OrderDraftLine[], rates: ExchangeRates): NewOrder['lines'] =>
  toDocumentLines(filledLines(lines), rates)
