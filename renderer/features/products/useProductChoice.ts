import { activeProductSource, type Product } from '@/services/api/products'
import type { SelectOption } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { formatStock } from './stockTexts'

const withStock = ({ id, name, currentStock }: Product) => ({
  value: id,
  label: name,
  subLabel: `Stok: ${formatStock(currentStock)}`,
})

/** Shows the code in place of the stock, to tell products of the same name apart. */
export const withCode = ({ id, name, sku, barcode }: Product) => ({ value: id, label: name, subLabel: sku || barcode })

/** Options for one product field, or for all rows of a form. Only active products are offered. */
export const useProductChoice = (
  chosen: string | readonly string[],
  toOption: (product: Product) => SelectOption = withStock,
) => useRecordSearch(activeProductSource, chosen, toOption)

export type ProductChoice = ReturnType<typeof useProductChoice>

/** Props of a row in a form whose lines name products. */
export interface ProductLineProps<Line> {
  /** From 1. */
  no: number
  line: Line
  options: ProductChoice['options']
  list: ProductChoice['list']
  /** The callbacks must be stable functions: otherwise each typed letter renders every row. */
  onChange: (key: number, change: Partial<Line>) => void
  onChoose: (key: number, productId: string) => void
  onRemove: (key: number) => void
}
