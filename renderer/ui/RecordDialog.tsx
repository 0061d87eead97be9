import type { ReactNode, SyntheticEvent } from 'react'
import { Button } from './Button'
import { DialogActions, Modal, type ModalProps } from './Modal'

interface RecordDialogProps extends ModalProps {
  /** The dialog stays open with all it holds until the caller closes it: a failed save loses nothing. */
  onSubmit: (event: SyntheticEvent) => unknown
  isSaving: boolean
  submitLabel?: string
  savingLabel?: string
  cancelLabel?: string
  /** Leaves the checking to `useForm`. */
  noValidate?: boolean
  children: ReactNode
}

/** A dialog in which one record is entered or changed. */
export const RecordDialog = ({
  onSubmit,
  isSaving,
  submitLabel = 'Kaydet',
  savingLabel = 'Kaydediliyor...',
  cancelLabel = 'İptal',
  noValidate,
  children,
  ...dialog
}: RecordDialogProps) => (
  <Modal {...dialog}>
    <form
      noValidate={noValidate}
      onSubmit={event => {
        event.preventDefault()
        onSubmit(event)
      }}
    >
      {children}
      <DialogActions>
        <Button look="secondary" onClick={dialog.onClose}>
          {cancelLabel}
        </Button>
        <Button type="submit" busy={isSaving && savingLabel}>
          {submitLabel}
        </Button>
      </DialogActions>
    </form>
  </Modal>
)
