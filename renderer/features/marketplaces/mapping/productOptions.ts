import { useQuery } from '@tanstack/react-query'
import { allProductsQuery, type Product } from '@/services/api/products'
import type { SelectOption } from '@/ui/SearchableSelect'

const toOptions = (products: readonly Product[]): SelectOption[] =>
  products.map(({ id, name, barcode, sku }) => ({
    value: id,
    label: barcode ? `${name} (${barcode})` : name,
    subLabel: sku,
  }))

const NONE: SelectOption[] = []

/**
 * Our products, as options for the product that one of the marketplace's belongs to. All are fetched, because each row
 * shows the name of its product.
 */
export function useProductOptions() {
  const { data: options = NONE, isLoading } = useQuery({ ...allProductsQuery(), select: toOptions })
  return { options, isLoading }
}

export const NO_PRODUCT = '— Eşleştirilmedi —'
