import type { KeyboardEvent, ReactNode, SyntheticEvent } from 'react'
import { OUTCOME_UNKNOWN_TEXT } from '@/utils/apiErrors'
import { joined } from '@/utils/text'
import { Button, type ButtonLook } from './Button'
import { ConfirmDialog, type ConfirmProps } from './ConfirmDialog'
import { useLock } from './dialogLock'
import { enterMovesOn } from './enterMovesOn'
import { DialogActions, Modal, type ModalProps } from './Modal'
import { SentFields } from './SentFields'
import { useShownFailure } from './useShownFailure'
import { SubmitLock } from './useUpload'
import type { useWrite } from './useWrite'

type Save = Pick<ReturnType<typeof useWrite>, 'isPending' | 'failure' | 'showFailure'>

export interface RecordDialogProps extends Omit<ModalProps, 'isOpen' | 'isLocked' | 'closesAtOnce'> {
  /** The result of `useForm`. */
  form?: {
    handleSubmit: (event: SyntheticEvent) => unknown
    refusal?: string
    question?: ConfirmProps
    isReading?: boolean
  }
  /** Replaces `form`. */
  onSubmit?: (event: SyntheticEvent) => unknown
  /**
   * The result of `useWrite`. While it sends, the dialog can't be closed. After a failure, the reason stands beside the
   * buttons. The dialog stays open until the caller closes it, so that a failed save loses no input.
   */
  save?: Save
  /** Replaces `save`, together with `error`, for a dialog with several writes or none. */
  isSaving?: boolean
  error?: string
  /** False while there is nothing to send yet. */
  canSubmit?: boolean
  /**
   * False while the form equals the record on the screen. After a failed save, it can be sent all the same: if the answer
   * got lost, other values may be stored.
   */
  hasChanges?: boolean
  /** Stays in sight above the buttons, such as a total or the field for it. */
  summary?: ReactNode
  /** A button apart from those that end the dialog. It can't be pressed while the record is read for the save. */
  sideAction?: ReactNode
  submitLabel?: string
  submitLook?: ButtonLook['look']
  savingLabel?: string
  cancelLabel?: string
  /** For a cancel button that doesn't close the dialog. */
  onCancel?: () => void
  /** For a record that can't be corrected afterwards: Enter goes to the next field instead of sending the form. */
  isFinal?: boolean
  /** Leaves the validation to `useForm`. */
  noValidate?: boolean
  children: ReactNode
}

/** Focuses the form's first field, or the one that is marked with `data-first-field`. */
export function focusFirstField(form: HTMLFormElement | null) {
  const marked = form?.querySelector<HTMLElement>('[data-first-field]')
  const first = marked ?? form?.querySelector<HTMLElement>('input:not(:disabled), select, textarea, [aria-haspopup]')
  first?.focus()
}

/** Enter in a search field must not send the form: the user is still looking for an entry to choose. */
function ignoreEnterInSearch(event: KeyboardEvent<HTMLFormElement>) {
  if (event.key === 'Enter' && event.target instanceof HTMLInputElement && event.target.type === 'search')
    event.preventDefault()
}

/** A new refusal must not hide the message that an earlier try may have been carried out. */
export const reasonOf = (refusal?: string, failure?: string) =>
  failure?.startsWith(OUTCOME_UNKNOWN_TEXT) ? joined('\n', refusal, failure) : (refusal ?? failure)

/** A dialog in which one record is entered or changed. */
export function RecordDialog({
  form,
  onSubmit = form?.handleSubmit,
  save,
  isSaving: isSending = save?.isPending,
  error = reasonOf(form?.refusal, save?.failure),
  canSubmit = true,
  hasChanges = true,
  summary,
  sideAction,
  submitLabel = 'Kaydet',
  submitLook,
  savingLabel = 'Kaydediliyor...',
  cancelLabel = 'İptal',
  onCancel,
  isFinal = false,
  noValidate,
  children,
  ...dialog
}: RecordDialogProps) {
  const isSaving = isSending || form?.isReading
  const uploads = useLock()
  useShownFailure(save, joined(' · ', dialog.title, dialog.subtitle))
  return (
    <Modal {...dialog} closesAtOnce isLocked={isSaving}>
      <form
        ref={focusFirstField}
        noValidate={noValidate}
        onKeyDown={isFinal ? enterMovesOn : ignoreEnterInSearch}
        onSubmit={event => {
          event.preventDefault()
          // The dialog may have been opened from within another form, which must not be sent with it.
          event.stopPropagation()
          onSubmit?.(event)
        }}
      >
        <SentFields isSending={isSaving === true}>
          <SubmitLock value={uploads.lock}>{children}</SubmitLock>
        </SentFields>
        <DialogActions>
          {summary && (
            <SentFields isSending={isSaving === true} className="w-full min-w-0">
              {summary}
            </SentFields>
          )}
          {error && (
            <p role="alert" className="w-full whitespace-pre-line rounded-md bg-red-soft px-4 py-2 text-red-ink">
              {error}
            </p>
          )}
          {sideAction && (
            <div inert={form?.isReading} className="mr-auto">
              {sideAction}
            </div>
          )}
          <Button look="secondary" disabled={isSaving} onClick={onCancel ?? dialog.onClose}>
            {cancelLabel}
          </Button>
          <Button
            type="submit"
            look={submitLook}
            disabled={uploads.isLocked || !canSubmit || !(hasChanges || save?.failure)}
            busy={isSaving && savingLabel}
          >
            {submitLabel}
          </Button>
        </DialogActions>
      </form>
      {form?.question && <ConfirmDialog type="warning" {...form.question} />}
    </Modal>
  )
}
