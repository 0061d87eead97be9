/*
 * Sets a new password for an agent without asking for the old one. The form has a single field;
 * after the length check its text alone is passed to the write, which adds the agent's ID. The
 * page text tells the administrator that the renewal keys of open sessions are revoked.
 */
import { type CallCenterAgent, callCenterAdminApi } from '@/services/api/callCenter'
import { MIN_PASSWORD_LENGTH } from '@/shell/auth/passwordReset'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useCallCenterWrite } from '../useCallCenterWrite'
import { SHORT_PASSWORD } from './agentForm'

interface AgentPasswordDialogProps {
  agent: CallCenterAgent
  onClose: () => void
}

export function AgentPasswordDialog({ agent, onClose }: AgentPasswordDialogProps) {
  const save = useCallCenterWrite({
    // The input is the bare password, not the form's values, which is why `onSubmit` unpacks it.
    send: (password: string) => callCenterAdminApi.resetAgentPassword(agent.userId, password),
    done: 'Şifre güncellendi',
    failed: 'Şifre sıfırlanamadı.',
    onClose,
  })
  const form = useForm({
    initialValues: { password: '' },
    // The raw length counts, blanks included, as for a new agent. The text comes from the agent
    // form, so both places give the same reason.
    refuse: ({ password }) => (password.length < MIN_PASSWORD_LENGTH ? SHORT_PASSWORD : undefined),
    onSubmit: ({ password }) => save.run(password),
  })
  return (
    <RecordDialog
      title="Şifre Sıfırla"
      noValidate
      form={form}
      save={save}
      submitLabel="Şifreyi güncelle"
      cancelLabel="Vazgeç"
      onClose={onClose}
    >
      <p className="mb-4">
        <strong>{agent.fullName}</strong> için yeni şifre belirleyin. Açık oturumların yenileme anahtarları iptal
        edilir.
      </p>
      <FormField label="Yeni şifre" hidesLabel>
        <TextInput
          type="password"
          maxLength={100}
          autoComplete="new-password"
          placeholder="Yeni şifre (en az 8 karakter)"
          {...form.field('password')}
        />
      </FormField>
    </RecordDialog>
  )
}
