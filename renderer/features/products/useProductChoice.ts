import { allProductsQuery, type Product } from '@/services/api/products'
import { useRecordChoice } from '@/ui/RecordChoice'
import { formatStock } from './stockTexts'

const withStock = ({ id, name, currentStock }: Product) => ({
  value: id,
  label: name,
  subLabel: `Stok: ${formatStock(currentStock)}`,
})

/** Tells products of one name apart where the stock doesn't matter. */
export const withCode = ({ id, name, sku, barcode }: Product) => ({ value: id, label: name, subLabel: sku || barcode })

export const useProductChoice = (chosenId: string, toOption: typeof withStock | typeof withCode = withStock) =>
  useRecordChoice(allProductsQuery(), chosenId, toOption)

export type ProductChoice = ReturnType<typeof useProductChoice>
