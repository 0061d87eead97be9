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

/** The scan and its result. While an item from the result is open, its dialog replaces the result. */
export function MenuScan({ hasApprovals, onClose }: MenuScanProps) {
  const queryClient = useQueryClient()
  const [result, setResult] = useState<MenuScanResult | null>(null)
  const [reviewed, setReviewed] = useState<MenuItem>()

  const review = async (menuItemId: string) => {
    const query = menuItemsQuery()
    const findIn = (items: readonly MenuItem[] = []) => items.find(({ id }) => id === menuItemId)
    // The cached list may be older than the scan. If it lacks the item, the list is fetched.
    const item =
      findIn(queryClient.getQueryData(query.queryKey)) ??
      findIn(await queryClient.fetchQuery(query).catch(() => undefined))
    if (item) setReviewed(open => open ?? item)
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
