import { useQuery } from '@tanstack/react-query'
import { useMemo, useState } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import { allProductsQuery, type Product } from '@/services/api/products'
import { prependMissingById } from '@/utils/lists'

const toOption = ({ id, name, currentStock }: Product) => ({
  value: id,
  label: name,
  subLabel: `Stok: ${formatStock(currentStock)}`,
})

/** All products to choose from, with those that were entered on the spot. */
export function useProductChoice() {
  const { data: listed } = useQuery(allProductsQuery())
  const [created, setCreated] = useState<Product[]>([])
  // Kept between renders: a shop has thousands of products, and the form renders at every key.
  const { all, options } = useMemo(() => {
    const products = prependMissingById(listed ?? [], created)
    return { all: products, options: products.map(toOption) }
  }, [listed, created])
  return {
    all,
    options,
    find: (id: string) => all.find(product => product.id === id),
    add: (product: Product) => setCreated([...created, product]),
  }
}

export type ProductChoice = ReturnType<typeof useProductChoice>
