import type { UseQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { Link } from '@/ui/Link'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { readApiError } from '@/utils/apiErrors'

interface RecordFrameProps<T> {
  query: UseQueryResult<T>
  /** Shown if the record doesn't exist. */
  missing: string
  errorText: string
  back: { path: string; label: string }
  children: (record: T) => ReactNode
}

/** Page of one record. If the record no longer exists, it links back to the list; other failures can be retried. */
export function RecordFrame<T>({ query, missing, errorText, back, children }: RecordFrameProps<T>) {
  const isGone = query.isError && readApiError(query.error).status === 404
  if (isGone)
    return (
      <div className="py-12 text-center">
        <p className="mb-2 text-muted">{missing}</p>
        <Link to={back.path} className="text-accent-ink hover:underline">
          {back.label}
        </Link>
      </div>
    )
  return (
    <QueryView query={query} loading={<PageLoader />} errorText={errorText}>
      {children}
    </QueryView>
  )
}
