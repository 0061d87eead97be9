import { NearPages, RangePager } from '@/ui/Pagination'

interface TenantPagerProps {
  page: number
  totalPages: number
  totalCount: number
  pageSize: number
  onPageChange: (page: number) => void
}

export const TenantPager = (pager: TenantPagerProps) => (
  <RangePager
    {...pager}
    previousLabel="Onceki"
    text={range => `${pager.totalCount} sonuctan ${range} arasi gösteriliyor`}
  >
    <NearPages {...pager} />
  </RangePager>
)
