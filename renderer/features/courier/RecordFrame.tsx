import type { UseQueryResult } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { Link } from '@/ui/Link'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { readApiError } from '@/utils/apiErrors'

interface RecordFrameProps<T> {
  query: UseQueryResult<T>
  /** Said of a record that doesn't exist. */
  missing: string
  errorText: string
  back: { path: string; label: string }
  children: (record: T) => ReactNode
}

/** A page about one record. One that is gone leads back to its list; any other failure can be tried again. */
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
