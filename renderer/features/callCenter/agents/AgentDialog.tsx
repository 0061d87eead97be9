/*
 * Creates a new agent or edits an existing one, depending on whether `agent` is given. For an edit
 * the agent is first loaded by ID, and the editor works on that loaded record, not on the one from
 * the list. For a new agent the editor opens at once with the form's defaults. On submit the form
 * is checked by `validateAgentForm` and then handed to the write, which picks the update or the
 * creation by the same test.
 */
import { type CallCenterAgent, callCenterAdminApi, callCenterAgentQuery } from '@/services/api/callCenter'
import { Checkbox } from '@/ui/Checkbox'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useCallCenterWrite } from '../useCallCenterWrite'
import { type AgentForm, agentFormOf, agentPayload, validateAgentForm } from './agentForm'

interface AgentDialogProps {
  /** Undefined for a new record. */
  agent?: CallCenterAgent
  onClose: () => void
}

/**
 * Used both by the frame that loads the record and by the editor, so the title stays the same when
 * the record arrives.
 */
const EDIT_TITLE = 'Temsilciyi Düzenle'

export const AgentDialog = ({ agent, onClose }: AgentDialogProps) =>
  agent ? (
    <EditedRecord
      query={callCenterAgentQuery(agent.userId)}
      title={EDIT_TITLE}
      errorText="Temsilci yüklenemedi."
      onClose={onClose}
    >
      {current => <AgentEditor agent={current} onClose={onClose} />}
    </EditedRecord>
  ) : (
    <AgentEditor onClose={onClose} />
  )

/**
 * Without `agent` the editor shows the password field, demands a value and sends it. With `agent`
 * it does none of these.
 */
function AgentEditor({ agent, onClose }: AgentDialogProps) {
  const save = useCallCenterWrite({
    // An update carries no password, because `agentPayload` leaves it out. A creation adds it just
    // as typed, and also passes an idempotency key, by which a repeated request can be told from a
    // second new agent.
    send: (form: AgentForm, { idempotencyKey }) =>
      agent
        ? callCenterAdminApi.updateAgent(agent.userId, agentPayload(form))
        : callCenterAdminApi.createAgent({ ...agentPayload(form), password: form.password }, idempotencyKey),
    done: agent ? 'Temsilci güncellendi' : 'Temsilci eklendi',
    failed: 'Temsilci kaydedilemedi.',
    onClose,
  })
  // `agentFormOf` accepts undefined as well: a new agent starts with blank fields and with the
  // active box ticked.
  const form = useForm({
    initialValues: agentFormOf(agent),
    // The second argument switches the password check on for a new agent only. While editing, the
    // password stays empty and would otherwise block every save.
    refuse: values => validateAgentForm(values, !agent),
    onSubmit: save.run,
  })
  return (
    <RecordDialog
      title={agent ? EDIT_TITLE : 'Temsilci Ekle'}
      size="lg"
      noValidate
      form={form}
      save={save}
      cancelLabel="Vazgeç"
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Ad" required>
          <TextInput maxLength={100} {...form.field('firstName')} />
        </FormField>
        <FormField label="Soyad" required>
          <TextInput maxLength={100} {...form.field('lastName')} />
        </FormField>
        <FormField label="E-posta" required>
          <TextInput type="email" maxLength={200} autoComplete="off" {...form.field('email')} />
        </FormField>
        <FormField label="Telefon">
          <TextInput {...form.field('phone')} />
        </FormField>
        {!agent && (
          <FormField label="Şifre * (en az 8 karakter)">
            <TextInput type="password" maxLength={100} autoComplete="new-password" {...form.field('password')} />
          </FormField>
        )}
        <FormField label="Dahili numara (Netsantral)" hint="Boş bırakılırsa temsilci telefonla arar.">
          <TextInput
            maxLength={10}
            inputMode="numeric"
            placeholder="Ör. 101"
            className="font-mono"
            {...form.field('extension')}
          />
        </FormField>
        <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
