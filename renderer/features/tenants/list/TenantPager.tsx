import { Button } from '@/ui/Button'
import { PageNumbers } from '@/ui/Pagination'
import { pageNumberItems } from '@/utils/paging'

interface TenantPagerProps {
  page: number
  totalPages: number
  totalCount: number
  pageSize: number
  onPageChange: (page: number) => void
}

export function TenantPager({ page, totalPages, totalCount, pageSize, onPageChange }: TenantPagerProps) {
  if (totalPages <= 1) return null
  const firstRow = (page - 1) * pageSize + 1
  const lastRow = Math.min(page * pageSize, totalCount)
  return (
    <nav aria-label="Sayfalar" className="flex flex-wrap items-center gap-1 py-3 text-muted text-sm">
      <span className="mr-auto tabular-nums">
        {totalCount} sonuctan {firstRow}-{lastRow} arasi gösteriliyor
      </span>
      <Button look="secondary" size="sm" disabled={page <= 1} onClick={() => onPageChange(page - 1)}>
        Onceki
      </Button>
      <PageNumbers
        page={page}
        items={pageNumberItems(page, totalPages, { reach: 2, wholeUpTo: 4 })}
        onPageChange={onPageChange}
      />
      <Button look="secondary" size="sm" disabled={page >= totalPages} onClick={() => onPageChange(page + 1)}>
        Sonraki
      </Button>
    </nav>
  )
}
