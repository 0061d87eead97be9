import { type MarketplacePaymentRow, marketplaceAdminApi } from '@/services/api/marketplaceAdmin'
import { PLATFORM_SEARCH } from '@/services/lists'
import { usePagedList } from '@/ui/usePagedList'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { PAGE_SIZE } from '../vocabulary'
import { periodMoments } from './period'

const NO_FILTERS = {
  /** Numbers as texts. "" doesn't filter. */
  status: '',
  channel: '',
  tenantId: '',
  tenantName: '',
  /** The period is always valid: `periodFault` has checked it. */
  startDate: '',
  endDate: '',
  isBlocked: false,
}
type Filters = typeof NO_FILTERS
type PaymentPage = Awaited<ReturnType<typeof marketplaceAdminApi.listPayments>>

/** Called by the page, so that the filters stay while another tab is open. */
export const usePaymentsList = (tenant: Pick<Filters, 'tenantId' | 'tenantName'>, enabled: boolean) =>
  usePagedList<MarketplacePaymentRow, Filters, PaymentPage>({
    queryKey: ['admin-marketplace-payments'],
    shows: ['store'],
    load: ({ pageNumber: page, pageSize, search, isBlocked, status, channel, tenantId, ...period }) =>
      marketplaceAdminApi.listPayments({
        page,
        pageSize,
        status: status || undefined,
        channel: channel || undefined,
        tenantId: tenantId || undefined,
        ...periodMoments(period),
        search,
        confirmedAttemptBlocked: isBlocked ? 'true' : undefined,
      }),
    initialFilters: { ...NO_FILTERS, ...tenant },
    initialPageSize: PAGE_SIZE,
    searchDelayMs: PLATFORM_SEARCH.delayMs,
    staleTime: 0,
    retry: retryUnlessRefused,
    enabled,
  })

export type PaymentsList = ReturnType<typeof usePaymentsList>
