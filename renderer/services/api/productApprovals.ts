import type { OnlineApprovalStatus } from '../enums/approval'
import { get, once, path, post, quiet } from '../http/calls'

export type ApprovalItemType = 'product' | 'menu_item'

interface StoreFilter {
  page: number
  pageSize: number
  q?: string
}

interface ItemFilter extends StoreFilter {
  type: ApprovalItemType
  status: 'pending' | 'approved' | 'rejected'
}

export interface ApprovalDecision {
  itemType: ApprovalItemType
  itemId: string
  decision: 'approve' | 'reject'
  reason?: string
  /** `submittedAt` of the item that the administrator saw. The server skips the item if it has changed since. */
  expectedSubmittedAt?: string
}

export interface ApprovalStore {
  tenantId: string
  tenantName: string
  slug: string | null
  pendingProductCount: number
  pendingMenuItemCount: number
  /** When the oldest pending item was submitted. */
  oldestSubmittedAt: string | null
  ecommerceOpen: boolean
  menuOrderingOpen: boolean
}

export interface ApprovalItem {
  itemType: ApprovalItemType
  itemId: string
  name: string
  description: string | null
  categoryName: string | null
  brand: string | null
  detailText: string | null
  imageUrls: string[]
  /** In lira. */
  price: number | null
  status: OnlineApprovalStatus | null
  submittedAt: string | null
  reviewedAt: string | null
  reason: string | null
  riskFlags: string[]
  /** True if the item was never approved before. False if it is pending because its content changed. */
  isNew: boolean
}

/** Older servers send these lists in other forms: `serverLists.ts` reads them all. */
export const productApprovalsAdminApi = {
  listStores: (filter: StoreFilter) => get<unknown>('/admin/product-approvals/stores', filter, quiet),
  listItems: (storeId: string, filter: ItemFilter) =>
    get<unknown>(path`/admin/product-approvals/stores/${storeId}/items`, filter, quiet),
  decide: (storeId: string, data: { decisions: ApprovalDecision[] }, idempotencyKey: string) =>
    post<unknown>(path`/admin/product-approvals/stores/${storeId}/decide`, data, once(idempotencyKey)),
  approveAll: (storeId: string, data: { snapshotAt: string; type: ApprovalItemType }, idempotencyKey: string) =>
    post<unknown>(path`/admin/product-approvals/stores/${storeId}/approve-all`, data, once(idempotencyKey)),
  getChecklist: () => get<unknown>('/admin/product-approvals/checklist', undefined, quiet),
}
