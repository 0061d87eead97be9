import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { type MenuItem, type MenuScanResult, menuItemsQuery } from '@/services/api/menu'
import { ItemDialog } from '../catalogue/ItemDialog'
import { MenuScanDialog } from './MenuScanDialog'

interface MenuScanProps {
  hasApprovals: boolean
  onClose: () => void
}

/** The scan, and the items that somebody looks at from its result: after each one the result is back. */
export function MenuScan({ hasApprovals, onClose }: MenuScanProps) {
  const queryClient = useQueryClient()
  const [result, setResult] = useState<MenuScanResult | null>(null)
  const [reviewed, setReviewed] = useState<MenuItem>()

  const review = async (menuItemId: string) => {
    const find = (items: readonly MenuItem[] = []) => items.find(({ id }) => id === menuItemId)
    const { queryKey, ...request } = menuItemsQuery()
    const item =
      find(queryClient.getQueryData(queryKey)) ??
      find(await queryClient.fetchQuery({ queryKey, ...request }).catch(() => undefined))
    if (item) setReviewed(item)
    else toast.error('Ürün bulunamadı. Liste yenilendikten sonra tekrar deneyin.')
  }

  if (reviewed)
    return (
      <ItemDialog
        item={reviewed}
        categoryId={reviewed.categoryId}
        hasApprovals={hasApprovals}
        onClose={() => setReviewed(undefined)}
      />
    )
  return <MenuScanDialog result={result} onResult={setResult} onOpenItem={review} onClose={onClose} />
}
