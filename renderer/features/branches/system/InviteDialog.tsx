/*
 * Shows the form that asks the server for a new invitation code. The typed values live in a draft
 * store owned by the page, so they outlast this dialog. On submit the form's texts are turned into
 * the request's types and sent, and after a success the sent draft is cleared. The write and the
 * form refer to each other, so their order matters.
 */
import { type InviteCodeRequest, tenantLinksApi } from '@/services/api/tenantLinks'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { type createFormStore, useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

/**
 * The values are typed as the inputs need them, so the number of days is a string. They are both
 * the start of the page's draft and the initial values of the form, which must agree.
 */
export const NEW_INVITATION = {
  isBidirectional: false,
  /** The branch's rights to the data of its head office. */
  childToParentRole: 'ViewOnly',
  expirationDays: '7',
  description: '',
}

const ROLES = [
  { value: 'ViewOnly', label: 'Sadece Görüntüleme' },
  { value: 'FullAccess', label: 'Tam Erişim' },
]
/**
 * The select works with strings: 7 becomes the value '7' with the label "7 Gün". The default in
 * NEW_INVITATION must be one of these.
 */
const PERIODS = [1, 3, 7, 14, 30].map(days => ({ value: String(days), label: `${days} Gün` }))

interface InviteDialogProps {
  /**
   * Created by the page with the same shape as NEW_INVITATION; the dialog only uses it.
   */
  draft: ReturnType<typeof createFormStore<typeof NEW_INVITATION>>
  onClose: () => void
}

/** Makes a code with which another business becomes a branch of this one. */
export function InviteDialog({ draft, onClose }: InviteDialogProps) {
  const invite = useWrite({
    // The key lets a repeated request be recognised, so that a retry needn't produce a second
    // code.
    send: (invitation: InviteCodeRequest, { idempotencyKey }) =>
      tenantLinksApi.generateInviteCode(invitation, idempotencyKey),
    about: draft,
    changes: ['businesses'],
    done: 'Davet kodu oluşturuldu',
    failed: 'Davet kodu oluşturulamadı',
    // An arrow function, because `form` is declared further down. It is read only after a
    // successful write; passing form.clearSent directly would fail on the first render.
    onDone: () => form.clearSent(),
    onClose,
  })
  const form = useForm({
    initialValues: NEW_INVITATION,
    store: draft,
    // Converts the draft for the server: '7' becomes 7, and an empty description is left
    // undefined. The role is sent only for two-way access, though the draft keeps it, so switching
    // the toggle off and on again restores the choice.
    onSubmit: ({ isBidirectional, childToParentRole, expirationDays, description }) =>
      invite.run({
        isBidirectional,
        childToParentRole: isBidirectional ? childToParentRole : undefined,
        expirationDays: Number(expirationDays),
        description: description || undefined,
      }),
  })
  const { isBidirectional } = form.values
  return (
    <RecordDialog
      title="Davet Kodu Oluştur"
      submitLabel="Oluştur"
      savingLabel="Oluşturuluyor..."
      form={form}
      save={invite}
      onClose={onClose}
    >
      <div className="space-y-4">
        <p className="text-muted">Başka bir şubenin şubeniz olarak sisteminize katılması için davet kodu oluşturun.</p>
        <div className="flex items-center gap-4">
          <div className="mr-auto">
            <p className="font-medium">Çift Yönlü Erişim</p>
            <p className="text-muted text-sm">Şube sizin verilerinizi de görebilsin</p>
          </div>
          <ToggleSwitch
            label="Çift Yönlü Erişim"
            value={isBidirectional}
            onToggle={() => form.setValue('isBidirectional', !isBidirectional)}
          />
        </div>
        {isBidirectional && (
          <FormField label="Şubenin Erişim Seviyesi">
            <SelectInput options={ROLES} {...form.field('childToParentRole')} />
          </FormField>
        )}
        <FormField label="Geçerlilik Süresi">
          <SelectInput options={PERIODS} {...form.field('expirationDays')} />
        </FormField>
        <FormField label="Açıklama (Opsiyonel)">
          <TextInput placeholder="Örn: İstanbul şubesi için" {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
