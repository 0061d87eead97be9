import { useState } from 'react'
import {
  type ApprovalItem,
  type ApprovalItemType,
  type ApprovalStore,
  productApprovalsAdminApi,
} from '@/services/api/productApprovals'
import { PLATFORM_SEARCH } from '@/services/lists'
import { usePagedList } from '@/ui/usePagedList'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { approvalItemKey, initialApprovalItemType, type StatusFilter, TYPE_TEXTS } from './decisions'
import { type ApprovalItemPage, PAGE_SIZE, parseApprovalItemPage } from './serverLists'

interface Filters {
  type: ApprovalItemType
  status: StatusFilter
}

type Page = ApprovalItemPage & {
  /** Set if the page lists all waiting items of this type: only then `totalCount` is the number of waiting items. */
  countedType?: ApprovalItemType
}

/** The items of one store, the selected ones among them, and the current number of waiting ones. */
export function useStoreItems(store: ApprovalStore) {
  const [selection, setSelection] = useState<readonly string[]>([])
  const [firstType] = useState(() => initialApprovalItemType(store))
  const [counts, setCounts] = useState<Partial<Record<ApprovalItemType, number>>>({})
  const list = usePagedList<ApprovalItem, Filters, Page>({
    queryKey: ['admin-product-approvals', 'items', store.tenantId],
    shows: ['products'],
    load: async ({ pageNumber: page, pageSize, search, type, status }) => {
      const filter = { page, pageSize, type, status, q: search }
      const answer = await productApprovalsAdminApi.listItems(store.tenantId, filter)
      const countedType = status === 'pending' && !search ? type : undefined
      return { ...parseApprovalItemPage(answer), countedType }
    },
    initialFilters: { type: firstType, status: 'pending' },
    initialPageSize: PAGE_SIZE,
    searchDelayMs: PLATFORM_SEARCH.delayMs,
    staleTime: 0,
    retry: retryUnlessRefused,
  })
  const { data, isPlaceholderData } = list.query
  const items = data?.items ?? []

  if (data && !isPlaceholderData) {
    const { countedType, totalCount } = data
    if (countedType && counts[countedType] !== totalCount) setCounts({ ...counts, [countedType]: totalCount })
    // Items that left the page are deselected, so that administrators decide only on items that they see.
    const kept = selection.filter(key => items.some(item => approvalItemKey(item) === key))
    if (kept.length < selection.length) setSelection(kept)
  }

  const pendingOf = (type: ApprovalItemType) => counts[type] ?? store[TYPE_TEXTS[type].count]
  return {
    list,
    items,
    selection,
    setSelection,
    chosenItems: items.filter(item => selection.includes(approvalItemKey(item))),
    /** The counts in the list of stores may be older than the decisions made here. */
    store: { ...store, pendingProductCount: pendingOf('product'), pendingMenuItemCount: pendingOf('menu_item') },
    pendingOf,
    setFilters(change: Partial<Filters>) {
      setSelection([])
      list.setFilters(change)
    },
  }
}
