import { useQuery } from '@tanstack/react-query'
import { allProductsQuery, type Product } from '@/services/api/products'
import type { SelectOption } from '@/ui/SearchableSelect'

export const productLabel = (name: string, barcode?: string | null) => (barcode ? `${name} (${barcode})` : name)

const toOptions = (products: readonly Product[]): SelectOption[] =>
  products.map(({ id, name, barcode, sku }) => ({
    value: id,
    label: productLabel(name, barcode),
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
