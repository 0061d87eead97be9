/*
 * Sets or removes the do-not-call mark of a business, with an optional reason. The direction comes
 * from the current mark: texts, button look and the value sent are all its reverse. The form
 * passes the reason to the shared write helper, which sends the request and gets the messages for
 * success and failure.
 */
import { callCenterApi } from '@/services/api/callCenter'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { markErrorText, ONLY_ADMIN_CLEARS_MARK } from '../messages'
import { useCallCenterWrite } from '../useCallCenterWrite'

interface DoNotCallDialogProps {
  tenantId: string
  tenantName: string
  /** The current mark, which the dialog reverses. */
  isMarked: boolean
  /**
   * Matters for removal only: submitting is blocked just when the mark is set and the user is no
   * administrator. Others are told before marking that they can't undo it.
   */
  isSystemAdmin: boolean
  onClose: () => void
}

/** Every agent may mark a business that doesn't want to be called; only an administrator takes the mark back. */
export function DoNotCallDialog({ tenantId, tenantName, isMarked, isSystemAdmin, onClose }: DoNotCallDialogProps) {
  const save = useCallCenterWrite({
    // Sends the wanted state, not a "toggle", so a repeated request ends in the same mark. The
    // idempotency key from the write helper goes along for the same purpose. A reason of only
    // spaces becomes null.
    send: (reason: string, { idempotencyKey }) =>
      callCenterApi.setDoNotCall(tenantId, { doNotCall: !isMarked, reason: reason.trim() || null }, idempotencyKey),
    done: isMarked ? 'Aranmasın işareti kaldırıldı' : 'Aranmasın olarak işaretlendi',
    failed: 'Kaydedilemedi.',
    errorText: markErrorText,
    onClose,
  })
  // Starts empty in both directions; the reason of an existing mark isn't filled in.
  const form = useForm({ initialValues: { reason: '' }, onSubmit: ({ reason }) => save.run(reason) })
  return (
    <RecordDialog
      title={isMarked ? 'Aranmasın İşaretini Kaldır' : 'Aranmasın Olarak İşaretle'}
      size="lg"
      form={form}
      save={save}
      canSubmit={!isMarked || isSystemAdmin}
      submitLabel={isMarked ? 'İşareti kaldır' : 'İşaretle'}
      submitLook={isMarked ? 'primary' : 'danger'}
      cancelLabel="Vazgeç"
      onClose={onClose}
    >
      <div className="space-y-4">
        <p>
          <strong>{tenantName}</strong>{' '}
          {isMarked
            ? 'yeniden aranabilir hâle getirilecek.'
            : 'aranmak istemiyor olarak işaretlenecek. İşaretli işletmeler kuyrukta en sona düşer ve temsilciler tarafından aranamaz.'}
        </p>
        {!isMarked && !isSystemAdmin && <p className="text-amber-ink">{ONLY_ADMIN_CLEARS_MARK}</p>}
        <FormField label="Sebep">
          <TextInput
            maxLength={500}
            placeholder={isMarked ? 'Opsiyonel' : 'Ör. aranmak istemediğini söyledi'}
            {...form.field('reason')}
          />
        </FormField>
      </div>
    </RecordDialog>
  )
}
