import type { BrandMapping } from '@/services/api/marketplaceExport'
import type { Product } from '@/services/api/products'
import { compareTurkish } from '@/utils/text'

/** Every brand that a mapping or a product names. Other letters, capitals too, make another brand. */
export function brandNamesOf(
  mappings: readonly Pick<BrandMapping, 'ourBrandName'>[],
  products: readonly Pick<Product, 'brand'>[],
): string[] {
  const names = new Set(mappings.map(({ ourBrandName }) => ourBrandName))
  for (const { brand } of products) names.add(brand?.trim() ?? '')
  names.delete('')
  return [...names].sort(compareTurkish)
}
