import type { ReactNode, SyntheticEvent } from 'react'
import { Button } from './Button'
import { ErrorState } from './ErrorState'
import { focusFirstField, reasonOf } from './RecordDialog'
import { SentFields } from './SentFields'
import { useShownFailure } from './useShownFailure'
import type { useWrite } from './useWrite'

interface InlineFormProps {
  title: string
  /** The result of `useForm`. */
  form: { handleSubmit: (event: SyntheticEvent) => unknown; refusal?: string; isReading?: boolean }
  save: Pick<ReturnType<typeof useWrite>, 'isPending' | 'failure' | 'showFailure'>
  submitLabel?: string
  savingLabel?: string
  cancelLabel?: string
  /** False while there is nothing to send yet. */
  canSubmit?: boolean
  onCancel: () => void
  children: ReactNode
}

/** When the form closes, the focus returns to where it was. */
function takeFocus(form: HTMLFormElement) {
  const before = document.activeElement
  focusFirstField(form)
  return () => {
    if (before instanceof HTMLElement) before.focus({ preventScroll: true })
  }
}

/** A form inside a record's dialog, for a part of that record. */
export function InlineForm({
  title,
  form,
  save,
  submitLabel = 'Kaydet',
  savingLabel = 'Kaydediliyor...',
  cancelLabel = 'İptal',
  canSubmit = true,
  onCancel,
  children,
}: InlineFormProps) {
  const isSaving = save.isPending || form.isReading === true
  useShownFailure(save, title)
  const error = reasonOf(form.refusal, save.failure)
  return (
    <form
      ref={takeFocus}
      noValidate
      aria-label={title}
      className="space-y-4 rounded-lg border border-line bg-sunken p-4"
      onSubmit={form.handleSubmit}
    >
      <h3 className="font-semibold">{title}</h3>
      <SentFields isSending={isSaving} className="min-w-0 space-y-4">
        {children}
      </SentFields>
      {error && <ErrorState variant="inline" message={error} />}
      <div className="flex justify-end gap-3">
        <Button look="secondary" disabled={isSaving} onClick={onCancel}>
          {cancelLabel}
        </Button>
        <Button type="submit" disabled={!canSubmit} busy={isSaving && savingLabel}>
          {submitLabel}
        </Button>
      </div>
    </form>
  )
}
