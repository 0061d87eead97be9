import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { allProductsQuery, type Product } from '@/services/api/products'
import { prependMissingById } from '@/utils/lists'

/** All products to choose from, with those that were entered on the spot. */
export function useProductChoice() {
  const { data: listed = [] } = useQuery(allProductsQuery())
  const [created, setCreated] = useState<Product[]>([])
  const all = prependMissingById(listed, created)
  return {
    all,
    find: (id: string) => all.find(product => product.id === id),
    add: (product: Product) => setCreated([...created, product]),
  }
}

export type ProductChoice = ReturnType<typeof useProductChoice>
