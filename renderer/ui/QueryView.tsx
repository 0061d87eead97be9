import { Inbox } from 'lucide-react'
import type { ReactNode } from 'react'
import { isRecord } from '@/utils/foreignData'
import { EmptyState } from './EmptyState'
import { ErrorState } from './ErrorState'
import { ListSkeleton } from './loading'

export interface QueryViewProps<T> {
  /** The result of `useQuery`, or one that combines several. */
  query: { data: T | undefined; isError: boolean; isPlaceholderData?: boolean; refetch: () => unknown }
  /** Shown instead of an empty list: a text, or an element that offers the first step. */
  empty?: ReactNode
  /** A placeholder in the shape of the content. */
  loading?: ReactNode
  errorTitle?: string
  errorText?: string
  /** For the element around the content, such as a height for content that fills its place. */
  className?: string
  children: (data: T) => ReactNode
}

/** Whether the data are an empty list, or a page of an empty list. */
function isEmpty(data: unknown) {
  const rows = isRecord(data) ? data.items : data
  return Array.isArray(rows) && rows.length === 0
}

/** Renders a query's failed, loading and empty states, so that the screen only has to render the data. */
export function QueryView<T>(props: QueryViewProps<T>) {
  const { query, empty, loading = <ListSkeleton />, errorTitle, errorText, className = '', children } = props
  const { data } = query
  if (data === undefined) {
    if (!query.isError) return loading
    return <ErrorState title={errorTitle} message={errorText} onRetry={() => query.refetch()} />
  }
  if (empty && isEmpty(data)) {
    // The empty list belongs to the previous query. The current one has no answer yet.
    if (query.isPlaceholderData) return loading
    return typeof empty === 'string' ? <EmptyState icon={Inbox} title={empty} /> : empty
  }
  // The rows of the previous page stay, dimmed, until the next page is loaded.
  return <div className={`${className} ${query.isPlaceholderData ? 'opacity-60' : ''}`}>{children(data)}</div>
}
