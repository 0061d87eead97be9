/*
 * Asks for confirmation before an entry is undone, with an optional reason. undoOf picks the
 * variant for the entry, and that variant supplies the API call, the texts and the error messages,
 * so this component is the same for payments and charges. A failed attempt shows its message under
 * the reason field.
 */
import { useState } from 'react'
import type { CustomerAccountTransaction } from '@/services/api/customerAccounts'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { LengthCounter } from '@/ui/LengthCounter'
import type { SeenFacts } from '@/ui/seenFacts'
import { TextArea } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { REVERSAL_REASON_MAX_LENGTH, undoOf } from './undo'

interface UndoEntryDialogProps {
  customerId: string
  entry: CustomerAccountTransaction
  /** The amount that is taken back. */
  seen: SeenFacts<string>
  onClose: () => void
  /**
   * Runs as the write's onDone; closing the dialog is a separate callback.
   */
  onUndone: () => void
}

/** Takes back a payment, or cancels a charge. */
export function UndoEntryDialog({ customerId, entry, seen, onClose, onUndone }: UndoEntryDialogProps) {
  // Holds everything that differs between the two variants. A new kind of undo needs its own
  // variant there, not a branch in this dialog.
  const kind = undoOf(entry)
  const [reason, setReason] = useState('')
  const undo = useWrite({
    // The reason arrives trimmed from the confirm button, so one made of blanks is empty here and
    // is left out of the request as undefined.
    send: (typed: string, { idempotencyKey }) =>
      kind.send(customerId, entry.id, { reason: typed || undefined }, idempotencyKey),
    seen,
    changes: ['money'],
    done: kind.done,
    failed: kind.failed,
    errorText: kind.errorText,
    showsFailure: true,
    onDone: onUndone,
    onClose,
  })
  return (
    <ConfirmDialog
      title={kind.title}
      message={kind.consequence(entry)}
      confirmText="İptal Et"
      save={undo}
      onConfirm={() => undo.run(reason.trim())}
      onClose={onClose}
    >
      <div className="mt-4 space-y-3 text-left">
        <FormField
          label="İptal nedeni (isteğe bağlı)"
          hint={<LengthCounter length={reason.trim().length} max={REVERSAL_REASON_MAX_LENGTH} />}
        >
          <TextArea
            rows={2}
            maxLength={REVERSAL_REASON_MAX_LENGTH}
            placeholder={kind.reasonPlaceholder}
            disabled={undo.isPending}
            value={reason}
            onChange={event => setReason(event.target.value)}
          />
        </FormField>
        {undo.failure && <ErrorState variant="inline" message={undo.failure} />}
      </div>
    </ConfirmDialog>
  )
}
