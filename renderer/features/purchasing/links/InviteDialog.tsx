import { type NewInvitation, supplierCustomerLinksApi } from '@/services/api/supplierLinks'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { createFormStore, useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

const PERIODS = [1, 3, 7, 30].map(days => ({ value: String(days), label: `${days} Gün` }))

const FIRST_VALUES = { days: '7', description: '' }
export const newInvitation = () => createFormStore(FIRST_VALUES)

interface InviteDialogProps {
  /** Kept by the page until the code is made. */
  invitation: ReturnType<typeof newInvitation>
  onClose: () => void
}

/** Makes a code with which another business becomes a customer of this one. */
export function InviteDialog({ invitation, onClose }: InviteDialogProps) {
  const invite = useWrite({
    send: (made: NewInvitation, { idempotencyKey }) => supplierCustomerLinksApi.generateCode(made, idempotencyKey),
    about: invitation,
    changes: ['businesses'],
    done: 'Davet kodu oluşturuldu',
    failed: 'Davet kodu oluşturulamadı',
    onDone: () => form.clearSent(),
    onClose,
  })
  const form = useForm({
    initialValues: FIRST_VALUES,
    store: invitation,
    onSubmit: ({ days, description }) =>
      invite.run({ expirationDays: Number(days), description: description || undefined }),
  })
  return (
    <RecordDialog
      title="Tedarikçi Davet Kodu Oluştur"
      submitLabel="Kod Oluştur"
      savingLabel="Oluşturuluyor..."
      form={form}
      save={invite}
      onClose={onClose}
    >
      <div className="space-y-4">
        <p className="text-muted">
          Bu kodu müşterilerinize verin. Müşteri bu kodu girerek size bağlanabilir ve online sipariş verebilir.
        </p>
        <FormField label="Geçerlilik Süresi (Gün)">
          <SelectInput options={PERIODS} {...form.field('days')} />
        </FormField>
        <FormField label="Açıklama (İsteğe bağlı)">
          <TextInput placeholder="Örn: ABC Mağazası için" {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
