import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { ErrorState } from './ErrorState'
import { focusPlace } from './floating'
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
 * Keys that are pressed before the form is rendered get lost. The dialog itself then gets the focus: the form's first
 * field would take only the end of a typed amount.
 */
function useLostKeys(isOpen: boolean) {
  const areLost = useRef(false)
  useLayoutEffect(() => {
    if (isOpen) {
      const dialog = document.activeElement?.closest<HTMLElement>('[role="dialog"]')
      if (areLost.current && dialog) focusPlace(dialog)
      return
    }
    const note = ({ key, target }: KeyboardEvent) => {
      // The user may have gone on to a field of another workspace tab, which must keep the focus.
      const isInField = target instanceof Element && target.matches('input, select, textarea')
      if (key.length === 1) areLost.current = !isInField
    }
    window.addEventListener('keydown', note, true)
    return () => window.removeEventListener('keydown', note, true)
  }, [isOpen])
}

/**
 * Renders a form after its record was fetched. The form sends every field, so with a list row that is minutes old it
 * would undo a colleague's changes.
 */
export function RecordOpening<T>({ query, title, errorText, onClose, children }: RecordOpeningProps<T>) {
  useLostKeys(query.data !== undefined)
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
