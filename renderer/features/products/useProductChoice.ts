import { allProductsQuery, type Product } from '@/services/api/products'
import { useRecordChoice } from '@/ui/RecordChoice'
import { formatStock } from './stockTexts'

const toOption = ({ id, name, currentStock }: Product) => ({
  value: id,
  label: name,
  subLabel: `Stok: ${formatStock(currentStock)}`,
})

export const useProductChoice = (chosenId: string) => useRecordChoice(allProductsQuery(), chosenId, toOption)

export type ProductChoice = ReturnType<typeof useProductChoice>
