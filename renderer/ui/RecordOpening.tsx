import type { ReactNode } from 'react'
import { ErrorState } from './ErrorState'
import { LoadingState } from './loading'
import { Modal } from './Modal'

interface RecordOpeningProps<T> {
  /** Must fetch the record each time the dialog opens: see `useFreshRecord`. */
  query: { data: T | undefined; isError: boolean; refetch: () => unknown }
  /** The title of the dialog that follows. */
  title: string
  errorText: string
  onClose: () => void
  children: (record: T) => ReactNode
}

/**
 * Renders a form after its record was fetched. The form sends every field, so with a list row that is minutes old it
 * would undo a colleague's changes.
 */
export function RecordOpening<T>({ query, title, errorText, onClose, children }: RecordOpeningProps<T>) {
  if (query.data !== undefined) return children(query.data)
  return (
    <Modal title={title} onClose={onClose}>
      {query.isError ? (
        <ErrorState message={errorText} onRetry={() => query.refetch()} />
      ) : (
        <LoadingState message="Yükleniyor..." />
      )}
    </Modal>
  )
}
