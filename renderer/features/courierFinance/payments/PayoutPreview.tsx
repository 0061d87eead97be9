/*
 * Draws the state of an earnings preview: an error with a retry, a loading line, a notice that
 * nothing is owed, or a list of figures. The caller owns the query and chooses the rows, so the
 * same frame can serve different dialogs.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import type { CourierPaymentPreview } from '@/services/api/courierPayments'
import { ErrorState } from '@/ui/ErrorState'
import { Notice } from '@/ui/Notice'
import { Spinner } from '@/ui/Spinner'

/**
 * `tone` is a CSS class for the value, such as "text-green-ink".
 */
type Figure = readonly [label: string, value: string | number, tone?: string]

interface PayoutPreviewProps {
  preview: UseQueryResult<CourierPaymentPreview>
  title?: string
  loadingText: string
  /** Shown if there is nothing to pay. */
  emptyText: string
  /** The last figure is the sum. */
  figures: (preview: CourierPaymentPreview) => readonly (Figure | false)[]
  /**
   * Extra content below the figures, called only if there are earnings.
   */
  children?: (preview: CourierPaymentPreview) => ReactNode
}

/** Earnings of a courier in the chosen period. */
export function PayoutPreview({ preview, title, loadingText, emptyText, figures, children }: PayoutPreviewProps) {
  const { data, isError, refetch } = preview
  // An error counts only without data: if a later refetch fails, the figures already loaded stay
  // visible.
  if (!data && isError)
    return (
      <ErrorState
        variant="inline"
        message="Önizleme alınamadı. Kurye ve dönem seçimini kontrol edin."
        onRetry={refetch}
      />
    )
  // Also reached by a query that is disabled and has no data, so callers should render this only
  // once a request can run.
  if (!data)
    return (
      <p role="status" className="flex items-center gap-2 text-muted">
        <Spinner size="sm" /> {loadingText}
      </p>
    )
  // A missing count is treated like 0.
  if (!data.earningsCount) return <Notice tone="amber">{emptyText}</Notice>
  // Labels serve as React keys, so they must differ within one list.
  return (
    <section aria-label={title}>
      <div className="rounded-md bg-green-soft px-4 py-3">
        {title && <h3 className="mb-1 font-semibold text-green-ink">{title}</h3>}
        <dl className="*:last:mt-1 *:last:border-line-strong *:last:border-t *:last:pt-1 *:last:font-bold">
          {figures(data)
            .filter(figure => figure !== false)
            .map(([label, value, tone = '']) => (
              <div key={label} className="flex justify-between gap-4">
                <dt>{label}</dt>
                <dd className={`tabular-nums ${tone}`}>{value}</dd>
              </div>
            ))}
        </dl>
      </div>
      {children?.(data)}
    </section>
  )
}
