import { activeProductSource, type Product } from '@/services/api/products'
import type { SelectOption } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { formatStock } from './stockTexts'

const withStock = ({ id, name, currentStock }: Product) => ({
  value: id,
  label: name,
  subLabel: `Stok: ${formatStock(currentStock)}`,
})

/** Tells products of one name apart where the stock doesn't matter. */
export const withCode = ({ id, name, sku, barcode }: Product) => ({ value: id, label: name, subLabel: sku || barcode })

/** One of the products that are sold, or those in the rows of a form. */
export const useProductChoice = (
  chosen: string | readonly string[],
  toOption: (product: Product) => SelectOption = withStock,
) => useRecordSearch(activeProductSource, chosen, toOption)

export type ProductChoice = ReturnType<typeof useProductChoice>
