import type { OnlineOrderRequest, SupplierProduct } from '@/services/api/orders'

export interface BasketLine extends SupplierProduct {
  quantity: number
  unitPrice: number
  discountRate: number
  vatRate: number
}

const STANDARD_VAT = 20

export const addToBasket = (basket: readonly BasketLine[], product: SupplierProduct): readonly BasketLine[] => [
  // A product whose quantity was reduced to 0 starts again with 1.
  ...basket.filter(({ productId }) => productId !== product.productId),
  {
    ...product,
    quantity: 1,
    unitPrice: product.salePrice ?? 0,
    discountRate: 0,
    vatRate: product.vatRate ?? STANDARD_VAT,
  },
]

export const changeBasket = (
  basket: readonly BasketLine[],
  productId: string,
  change: Partial<Pick<BasketLine, 'quantity' | 'unitPrice'>>,
): readonly BasketLine[] => basket.map(line => (line.productId === productId ? { ...line, ...change } : line))

/** Lines whose quantity was reduced to 0 aren't ordered. */
export const orderedLines = (basket: readonly BasketLine[]) => basket.filter(({ quantity }) => quantity > 0)

export const toOrderLines = (basket: readonly BasketLine[]): OnlineOrderRequest['lines'] =>
  orderedLines(basket).map(({ productId, name, sku, quantity, unitPrice, discountRate, vatRate }) => ({
    productId,
    productName: name,
    productSku: sku || undefined,
    quantity,
    unitPrice,
    discountRate,
    vatRate,
  }))
