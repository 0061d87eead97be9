/*
 * Creates or edits a bank in one dialog, where the presence of `bank` decides the initial values,
 * the request and the texts. Typed values live in `form`, whose submit hands them to `save.run`;
 * `RecordDialog` gets both objects. `save` must be built first because the form takes its `run`.
 */
import { type Bank, banksApi } from '@/services/api/moneyHolders'
import { Checkbox } from '@/ui/Checkbox'
import { CodeInput } from '@/ui/CodeInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

interface BankFormModalProps {
  /** Undefined for a new record. */
  bank?: Bank
  onClose: () => void
}

export function BankFormModal({ bank, onClose }: BankFormModalProps) {
  // `logoUrl` has no input here, so an edit sends the stored value back unchanged and a new bank
  // sends an empty text. A new bank also goes out as active, since its checkbox is shown for edits
  // alone.
  const initialValues = {
    name: bank?.name ?? '',
    code: bank?.code ?? '',
    logoUrl: bank?.logoUrl ?? '',
    isActive: bank?.isActive ?? true,
  }
  const save = useWrite({
    // An update names its record by id, while a create passes the idempotency key instead.
    send: (values: typeof initialValues, { idempotencyKey }) =>
      bank ? banksApi.update(bank.id, values) : banksApi.create(values, idempotencyKey),
    changes: ['money'],
    done: bank ? 'Banka güncellendi' : 'Banka başarıyla oluşturuldu',
    failed: bank ? 'Banka güncellenirken hata oluştu' : 'Banka oluşturulurken hata oluştu',
    onClose,
  })
  const form = useForm({ initialValues, onSubmit: save.run })
  return (
    <RecordDialog title={bank ? 'Banka Düzenle' : 'Yeni Banka'} save={save} form={form} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Banka Adı" required>
          <TextInput {...form.field('name')} />
        </FormField>
        <FormField label="Banka Kodu" required>
          <CodeInput maxLength={10} {...form.control('code')} />
        </FormField>
        {bank && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
