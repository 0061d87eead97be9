import { type NewResellerAdmin, resellersApi } from '@/services/api/resellers'
import { FormField } from '@/ui/FormField'
import { PasswordInput } from '@/ui/PasswordInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { ADMIN_RULES } from '../resellerForm'

const EMPTY = { firstName: '', lastName: '', email: '', password: '', phone: '' }

const adminOf = ({ firstName, lastName, email, password, phone }: typeof EMPTY): NewResellerAdmin => ({
  email: email.trim(),
  password,
  firstName: firstName.trim(),
  lastName: lastName.trim(),
  phone: phone.trim() || undefined,
})

interface CreateResellerAdminDialogProps {
  resellerId: string
  onClose: () => void
}

export function CreateResellerAdminDialog({ resellerId, onClose }: CreateResellerAdminDialogProps) {
  const create = useWrite({
    send: (values: typeof EMPTY, { idempotencyKey }) =>
      resellersApi.createAdmin(resellerId, adminOf(values), idempotencyKey),
    changes: ['businesses'],
    done: 'Bayi admin kullanıcısı oluşturuldu',
    failed: 'Admin oluşturulurken hata oluştu',
    onClose,
  })
  const form = useForm({ initialValues: EMPTY, validationRules: ADMIN_RULES, onSubmit: create.run })
  const field = (name: keyof typeof EMPTY, label: string, placeholder: string, type = 'text') => (
    <FormField label={label} required={name in ADMIN_RULES} error={form.errors[name]}>
      <TextInput type={type} autoComplete="off" placeholder={placeholder} {...form.field(name)} />
    </FormField>
  )
  return (
    <RecordDialog
      title="Yeni Bayi Admin Oluştur"
      form={form}
      save={create}
      noValidate
      submitLabel="Oluştur"
      savingLabel="Oluşturuluyor..."
      onClose={onClose}
    >
      <div className="space-y-4">
        <div className="grid grid-cols-2 items-start gap-4">
          {field('firstName', 'Ad', 'Ad')}
          {field('lastName', 'Soyad', 'Soyad')}
        </div>
        {field('email', 'Email (Giriş)', 'ad@ornekbayi.example', 'email')}
        <FormField label="Şifre" required error={form.errors.password} hint="En az 8 karakter">
          <PasswordInput autoComplete="new-password" {...form.field('password')} />
        </FormField>
        {field('phone', 'Telefon', '05XX XXX XX XX', 'tel')}
      </div>
    </RecordDialog>
  )
}
