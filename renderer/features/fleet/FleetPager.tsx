/*
 * Shows the total count and the current page, with buttons that ask the parent for the previous or
 * the next page.
 */
import { Button } from '@/ui/Button'

interface FleetPagerProps {
  page: number
  totalPages: number
  totalCount: number
  /** Name of the counted records. */
  unit: string
  onPageChange: (page: number) => void
}

/**
 * Pages count from 1: on page 1 of 3 the back button is disabled, on page 3 the forward one. A
 * total of 0 renders nothing.
 */
export const FleetPager = ({ page, totalPages, totalCount, unit, onPageChange }: FleetPagerProps) =>
  totalCount > 0 && (
    <nav aria-label="Sayfalar" className="flex items-center gap-2 py-3 text-muted text-sm">
      <span className="mr-auto tabular-nums">
        Toplam {totalCount} {unit} — Sayfa {page} / {totalPages}
      </span>
      <Button look="secondary" size="sm" disabled={page <= 1} onClick={() => onPageChange(page - 1)}>
        Önceki
      </Button>
      <Button look="secondary" size="sm" disabled={page >= totalPages} onClick={() => onPageChange(page + 1)}>
        Sonraki
      </Button>
    </nav>
  )
