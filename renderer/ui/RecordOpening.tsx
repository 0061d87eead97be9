import type { ReactNode } from 'react'
import { ErrorState } from './ErrorState'
import { LoadingState } from './loading'
import { Modal } from './Modal'

interface RecordOpeningProps<T> {
  /** Asks for the record anew each time the dialog opens: see `useFreshRecord`. */
  query: { data: T | undefined; isError: boolean; refetch: () => unknown }
  /** Of the dialog that comes. */
  title: string
  errorText: string
  onClose: () => void
  children: (record: T) => ReactNode
}

/**
 * A form that sends every field starts from the record as it is now, or not at all: a row of the list may be minutes old,
 * and would undo what a colleague has changed since.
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
