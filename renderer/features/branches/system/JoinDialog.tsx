/*
 * Lets this business enter a code and join another as its branch. The code lives in the page's
 * draft store and is normalised while it is typed. Submitting sends it, and a success clears the
 * draft.
 */
import { tenantLinksApi } from '@/services/api/tenantLinks'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { rewriteTyped } from '@/ui/rewriteTyped'
import { TextInput } from '@/ui/TextInput'
import { type createFormStore, useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { canJoinWith, toJoinCode } from './joinCode'

/**
 * Starts the page's draft and the form alike.
 */
export const NO_CODE = { code: '' }

interface JoinDialogProps {
  draft: ReturnType<typeof createFormStore<typeof NO_CODE>>
  onClose: () => void
}

/** Makes this business a branch of the one that gave it a code. */
export function JoinDialog({ draft, onClose }: JoinDialogProps) {
  const join = useWrite({
    send: tenantLinksApi.joinWithCode,
    changes: ['businesses'],
    // The server's own message is preferred; the fixed text replaces a missing or empty one.
    done: ({ message }) => message || 'Başarıyla katıldınız',
    failed: 'Katılım başarısız',
    // Wrapped in a function because `form` doesn't exist yet at this point.
    onDone: () => form.clearSent(),
    onClose,
  })
  // Only the bare code is sent, not the form's object.
  const form = useForm({ initialValues: NO_CODE, store: draft, onSubmit: ({ code }) => join.run(code) })
  const { code } = form.values
  return (
    <RecordDialog
      title="Şube Sistemine Katıl"
      submitLabel="Katıl"
      savingLabel="Katılınıyor..."
      canSubmit={canJoinWith(code)}
      form={form}
      save={join}
      onCancel={() => {
        // Cancelling discards the typed code before closing. Closing in another way goes through
        // onClose alone and keeps the draft for the next opening.
        form.reset()
        onClose()
      }}
      onClose={onClose}
    >
      <p className="mb-4 text-muted">Bir ana merkezin size verdiği davet kodunu girerek şube sistemine katılın.</p>
      <FormField label="Davet Kodu">
        <TextInput
          className="text-center font-mono text-2xl"
          placeholder="XXXXXX"
          autoComplete="off"
          value={code}
          onChange={event => form.setValue('code', rewriteTyped(event.target, toJoinCode))}
        />
      </FormField>
      <Notice tone="blue" className="mt-4">
        <strong>Not:</strong> Şube sistemine katıldığınızda, ana merkez sizin şubenizin verilerine tam erişim
        sağlayacaktır.
      </Notice>
    </RecordDialog>
  )
}
