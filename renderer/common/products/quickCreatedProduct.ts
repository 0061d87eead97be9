/*
 * Merges the answer to a create request with the input that was sent: a field comes from the
 * unwrapped answer where it can be read there, and otherwise from the input or a fixed default.
 */
import type { Product, ProductInput } from '@/services/api/products'
import { unwrapValue } from '@/services/lists'
import { isRecord } from '@/utils/foreignData'
import { readNumber } from '@/utils/numbers'

/**
 * An empty text counts as missing, so that ?? moves on to the next source: a name of '' in the
 * answer gives the name that was sent.
 */
const textOf = (value: unknown) => (typeof value === 'string' && value ? value : undefined)

/** A product created a moment ago, enough to choose it before the list is read anew; none without an id. */
export function createdProduct(answer: unknown, sent: ProductInput): Product | null {
  const created = unwrapValue<unknown>(answer)
  if (!isRecord(created) || !created.id) return null
  const currentStock = readNumber(created.currentStock) ?? 0
  return {
    id: String(created.id),
    name: textOf(created.name) ?? sent.name,
    sku: textOf(created.sku) ?? textOf(created.SKU) ?? sent.sku,
    barcode: textOf(created.barcode) ?? sent.barcode,
    categoryId: textOf(created.categoryId) ?? sent.categoryId,
    categoryName: textOf(created.categoryName) ?? '',
    purchasePrice: readNumber(created.purchasePrice) ?? sent.purchasePrice,
    salePrice: readNumber(created.salePrice) ?? sent.salePrice,
    vatRate: readNumber(created.vatRate) ?? sent.vatRate,
    minStockLevel: readNumber(created.minStockLevel) ?? sent.minStockLevel,
    unit: textOf(created.unit) ?? sent.unit,
    currentStock,
    availableStock: currentStock,
    trackStock: true,
    isActive: true,
    isLowStock: false,
  }
}
