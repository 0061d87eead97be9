/*
 * Asks a yes-or-no question in a `Modal` and leaves the work to the caller: confirming only calls
 * `onConfirm`, and the caller reports progress through `isLoading`, which disables both buttons.
 */
import { Button } from './Button'
import type { ConfirmProps, ConfirmTone } from './ConfirmDialog'
import { DialogActions, Modal } from './Modal'

interface ConfirmModalProps extends ConfirmProps {
  /**
   * Also passed to `Button` as its `look`, so every tone must be a look there too.
   */
  variant?: ConfirmTone
}

/** A question in an ordinary `Modal`. */
export const ConfirmModal = ({
  isOpen,
  onClose,
  onConfirm,
  title,
  message,
  confirmText = 'Onayla',
  cancelText = 'Iptal',
  variant = 'danger',
  isLoading = false,
}: ConfirmModalProps) => (
  <Modal isOpen={isOpen} onClose={onClose} title={title} size="sm">
    <p className="whitespace-pre-line text-muted wrap-anywhere">{message}</p>
    <DialogActions>
      <Button look="secondary" disabled={isLoading} onClick={onClose}>
        {cancelText}
      </Button>
      <Button look={variant} disabled={isLoading} onClick={onConfirm}>
        {isLoading ? 'Isleniyor...' : confirmText}
      </Button>
    </DialogActions>
  </Modal>
)
