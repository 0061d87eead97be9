import { Inbox } from 'lucide-react'
import type { ReactNode } from 'react'
import { isRecord } from '@/utils/foreignData'
import { EmptyState } from './EmptyState'
import { ErrorState } from './ErrorState'
import { ListSkeleton } from './loading'

export interface QueryViewProps<T> {
  /** What `useQuery` answers, or the same made of several. */
  query: { data: T | undefined; isError: boolean; isPlaceholderData?: boolean; refetch: () => unknown }
  /** Instead of an empty list: a text, or what to do first. */
  empty?: ReactNode
  /** In the shape of what comes. */
  loading?: ReactNode
  errorTitle?: string
  errorText?: string
  /** Of the element around the content, where that has to fill its place. */
  className?: string
  children: (data: T) => ReactNode
}

/** A list without rows, or a page of one. */
function isEmpty(data: unknown) {
  const rows = isRecord(data) ? data.items : data
  return Array.isArray(rows) && rows.length === 0
}

/** Failed, loading, empty or there: a screen only says how it looks when it is there. */
export function QueryView<T>(props: QueryViewProps<T>) {
  const { query, empty, loading = <ListSkeleton />, errorTitle, errorText, className = '', children } = props
  const { data } = query
  if (data === undefined) {
    if (!query.isError) return loading
    return <ErrorState title={errorTitle} message={errorText} onRetry={() => query.refetch()} />
  }
  if (empty && isEmpty(data)) {
    // Nothing was found for the question before; this one has no answer yet.
    if (query.isPlaceholderData) return loading
    return typeof empty === 'string' ? <EmptyState icon={Inbox} title={empty} /> : empty
  }
  // The rows of the page before stay, dimmed, until those of the next one come.
  return <div className={`${className} ${query.isPlaceholderData ? 'opacity-60' : ''}`}>{children(data)}</div>
}
