import type { BrandMapping } from '@/services/api/marketplaceExport'
import type { Product } from '@/services/api/products'
import { compareTurkish } from '@/utils/text'

/**
 * All brands that a mapping or a product names. Names that differ in a single letter, or only in its case, are
 * different brands.
 */
export function brandNamesOf(
  mappings: readonly Pick<BrandMapping, 'ourBrandName'>[],
  products: readonly Pick<Product, 'brand'>[],
): string[] {
  const names = new Set(mappings.map(({ ourBrandName }) => ourBrandName))
  for (const { brand } of products) names.add(brand?.trim() ?? '')
  names.delete('')
  return [...names].sort(compareTurkish)
}
