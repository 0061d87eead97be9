/*
 * Creates or edits a cash register in one dialog, with `register` deciding which. Both cases share
 * one set of form values, but they send different parts of it: the opening balance and the default
 * mark belong to a create, the active state to an update. The inputs shown follow the same split,
 * so a field added for one case has to be handled in both the markup and `send`.
 */
import { type CashRegister, cashRegistersApi } from '@/services/api/moneyHolders'
import { Checkbox } from '@/ui/Checkbox'
import { CodeInput } from '@/ui/CodeInput'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

interface CashRegisterFormModalProps {
  /** Undefined for a new record. */
  register?: CashRegister
  onClose: () => void
}

export function CashRegisterFormModal({ register, onClose }: CashRegisterFormModalProps) {
  // For an edit, `balance` and `isDefault` are mere placeholders that are neither shown nor sent.
  // The cast on `balance` lets the form hold null for an amount that is left empty; without it the
  // type would be inferred as plain `number`.
  const initialValues = {
    name: register?.name ?? '',
    code: register?.code ?? '',
    balance: 0 as number | null,
    description: register?.description ?? '',
    isDefault: false,
    isActive: register?.isActive ?? true,
  }
  const save = useWrite({
    send({ name, code, balance, isDefault, isActive, ...texts }: typeof initialValues, { idempotencyKey }) {
      const description = texts.description || undefined
      // The update leaves out balance and default mark, so saving a renamed register can't
      // overwrite either with the placeholder 0 or false. On a create, an empty amount (null) is
      // sent as 0, while 250 stays 250.
      return register
        ? cashRegistersApi.update(register.id, { name, code, isActive, description })
        : cashRegistersApi.create({ name, code, balance: balance ?? 0, isDefault, description }, idempotencyKey)
    },
    changes: ['money'],
    done: register ? 'Kasa başarıyla güncellendi' : 'Kasa başarıyla oluşturuldu',
    failed: register ? 'Kasa güncellenirken bir hata oluştu' : 'Kasa oluşturulurken bir hata oluştu',
    onClose,
  })
  const form = useForm({ initialValues, onSubmit: save.run })
  return (
    <RecordDialog title={register ? 'Kasa Düzenle' : 'Yeni Kasa'} save={save} form={form} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Kasa Adı" required>
          <TextInput placeholder="Örn: Ana Kasa" {...form.field('name')} />
        </FormField>
        <FormField label="Kasa Kodu" required>
          <CodeInput placeholder="Örn: K001" maxLength={10} {...form.control('code')} />
        </FormField>
        {!register && (
          <FormField label="Açılış Bakiyesi">
            <MoneyInput placeholder="0,00" {...form.control('balance')} />
          </FormField>
        )}
        <FormField label="Açıklama">
          <TextArea rows={2} placeholder="Kasa açıklaması..." {...form.field('description')} />
        </FormField>
        {register ? (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        ) : (
          <Checkbox checked={form.values.isDefault} onChange={form.handleChange('isDefault')}>
            Varsayılan Kasa
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
