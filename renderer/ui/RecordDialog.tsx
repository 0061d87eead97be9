import type { ReactNode, SyntheticEvent } from 'react'
import { Button, type ButtonLook } from './Button'
import { DialogActions, Modal, type ModalProps } from './Modal'

interface RecordDialogProps extends ModalProps {
  /** The dialog stays open with all it holds until the caller closes it: a failed save loses nothing. */
  onSubmit: (event: SyntheticEvent) => unknown
  isSaving: boolean
  /** False while there is nothing to send yet. */
  canSubmit?: boolean
  /** Stays in sight above the buttons, such as a total. */
  summary?: ReactNode
  /** A button of its own, apart from those that end the dialog. */
  sideAction?: ReactNode
  /** Why nothing was saved. */
  error?: string
  submitLabel?: string
  submitLook?: ButtonLook['look']
  savingLabel?: string
  cancelLabel?: string
  /** Where the button beside the submission doesn't close the dialog. */
  onCancel?: () => void
  /** Leaves the checking to `useForm`. */
  noValidate?: boolean
  children: ReactNode
}

/**
 * Typing can begin at once, and goes on where it was when the dialog closes. A dialog in which another field than the
 * first is filled first marks it with `data-first-field`.
 */
function takeFocus(form: HTMLFormElement) {
  const before = document.activeElement
  const marked = form.querySelector<HTMLElement>('[data-first-field]')
  const first = marked ?? form.querySelector<HTMLElement>('input:not(:disabled), select, textarea, [aria-haspopup]')
  first?.focus()
  return () => {
    if (before instanceof HTMLElement) before.focus({ preventScroll: true })
  }
}

/** A dialog in which one record is entered or changed. */
export const RecordDialog = ({
  onSubmit,
  isSaving,
  canSubmit = true,
  summary,
  sideAction,
  error,
  submitLabel = 'Kaydet',
  submitLook,
  savingLabel = 'Kaydediliyor...',
  cancelLabel = 'İptal',
  onCancel,
  noValidate,
  children,
  ...dialog
}: RecordDialogProps) => (
  <Modal {...dialog}>
    <form
      ref={takeFocus}
      noValidate={noValidate}
      onSubmit={event => {
        event.preventDefault()
        // The dialog may have been opened from within another form, which must not be sent with it.
        event.stopPropagation()
        onSubmit(event)
      }}
    >
      {children}
      <DialogActions>
        {summary && <div className="w-full">{summary}</div>}
        {error && (
          <p role="alert" className="w-full rounded-md bg-red-soft px-4 py-2 text-red-ink">
            {error}
          </p>
        )}
        {sideAction && <div className="mr-auto">{sideAction}</div>}
        <Button look="secondary" onClick={onCancel ?? dialog.onClose}>
          {cancelLabel}
        </Button>
        <Button type="submit" look={submitLook} disabled={!canSubmit} busy={isSaving && savingLabel}>
          {submitLabel}
        </Button>
      </DialogActions>
    </form>
  </Modal>
)
