/*
 * Draws a titled card whose body shows one of four things: placeholders, an error, a notice that
 * there is nothing, or the rows. The card uses the title and action itself and hands the rest to
 * `RowsOrState`, so its header stays in each state.
 */
import type { ReactNode } from 'react'
import { Skeleton } from './loading'

interface ModeListCardProps {
  title: string
  /** At the right of the title. */
  action?: ReactNode
  isLoading?: boolean
  isError?: boolean
  errorText?: string
  /**
   * Has to come from the caller, since the children aren't counted: without it, a list with no
   * rows shows no notice.
   */
  isEmpty?: boolean
  emptyText?: string
  /** Beyond it the rows scroll. */
  maxHeight?: string
  children: ReactNode
}

/** A short list on a dashboard. */
export const ModeListCard = ({ title, action, ...list }: ModeListCardProps) => (
  <section className="min-w-0 rounded-lg border border-line bg-tile p-4">
    <header className="mb-3 flex items-center justify-between gap-3">
      <h3 className="truncate text-sm font-semibold">{title}</h3>
      {action}
    </header>
    <RowsOrState {...list} />
  </section>
)

function RowsOrState({
  isLoading,
  isError,
  errorText = 'Liste yüklenemedi.',
  isEmpty,
  emptyText = 'Kayıt yok.',
  maxHeight = '22rem',
  children,
}: Omit<ModeListCardProps, 'title' | 'action'>) {
  // The order decides when several flags are set: a list that is loading and still empty shows
  // placeholders and not "Kayıt yok."
  if (isLoading) {
    return (
      <div role="status" aria-label="Liste yükleniyor" className="space-y-2">
        <Skeleton className="h-11" />
        <Skeleton className="h-11" />
        <Skeleton className="h-11" />
      </div>
    )
  }
  if (isError) {
    return (
      <p role="alert" className="rounded-md bg-red-soft p-4 text-red-ink">
        {errorText}
      </p>
    )
  }
  if (isEmpty) {
    return <p className="rounded-md border border-dashed border-line-strong p-4 text-center text-faint">{emptyText}</p>
  }
  return (
    <div className="space-y-2 overflow-y-auto" style={{ maxHeight }}>
      {children}
    </div>
  )
}

const ROW = 'flex min-h-11 w-full items-center gap-3 rounded-md bg-sunken px-3 py-2 text-left'

/**
 * Without `onClick` the row is a plain `div`, so Tab doesn't stop at it.
 */
export const ModeListRow = ({ onClick, children }: { onClick?: () => void; children: ReactNode }) =>
  onClick ? (
    <button type="button" className={`${ROW} transition-colors hover:bg-accent-soft`} onClick={onClick}>
      {children}
    </button>
  ) : (
    <div className={ROW}>{children}</div>
  )
