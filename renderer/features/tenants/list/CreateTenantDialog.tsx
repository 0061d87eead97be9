import { useState } from 'react'
import { useNavigate } from 'react-router'
import { type NewTenant, tenantsApi } from '@/services/api/tenants'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'

const EMPTY: NewTenant = {
  name: '',
  address: '',
  city: '',
  district: '',
  contactPhone: '',
  contactEmail: '',
  ownerFirstName: '',
  ownerLastName: '',
  ownerPhone: '',
  ownerEmail: '',
  ownerPassword: '',
}

const { required, phone, email, minLength } = validators
const RULES = {
  name: [required('İşletme adi zorunludur')],
  address: [required('Adres zorunludur')],
  city: [required('Sehir zorunludur')],
  district: [required('Ilce zorunludur')],
  contactPhone: [required('Telefon zorunludur'), phone()],
  contactEmail: [required('Email zorunludur'), email()],
  ownerFirstName: [required('Ad zorunludur')],
  ownerLastName: [required('Soyad zorunludur')],
  ownerPhone: [required('Sahip telefonu zorunludur'), phone()],
  ownerEmail: [required('Sahip email adresi zorunludur'), email()],
  ownerPassword: [required('Sifre zorunludur'), minLength(8, 'Sifre en az 8 karakter olmalidir')],
}

/** Opens a business with its owner's login, and offers to set it up. */
export function CreateTenantDialog({ onClose }: { onClose: () => void }) {
  const [opened, setOpened] = useState<{ id: string; name: string } | null>(null)
  if (opened) return <OfferSetup {...opened} onClose={onClose} />
  return <TenantForm onOpened={setOpened} onClose={onClose} />
}

interface TenantFormProps {
  onOpened: (tenant: { id: string; name: string }) => void
  onClose: () => void
}

function TenantForm({ onOpened, onClose }: TenantFormProps) {
  const create = useWrite({
    send: (data: NewTenant, { idempotencyKey }) => tenantsApi.create(data, idempotencyKey),
    changes: ['businesses'],
    done: 'İşletme basariyla olusturuldu',
    failed: 'İşletme olusturulurken hata olustu',
    onClose: (answer, sent) => {
      if (answer?.tenantId) onOpened({ id: answer.tenantId, name: answer.name || sent.name })
      else onClose()
    },
  })
  const form = useForm<NewTenant>({ initialValues: EMPTY, validationRules: RULES, onSubmit: create.run })
  const field = (name: keyof NewTenant, label: string, placeholder: string, type = 'text') => (
    <FormField label={label} required error={form.errors[name]}>
      <TextInput type={type} autoComplete="off" placeholder={placeholder} {...form.field(name)} />
    </FormField>
  )
  return (
    <RecordDialog
      title="Yeni İşletme Olustur"
      size="lg"
      form={form}
      save={create}
      noValidate
      submitLabel="Olustur"
      savingLabel="Olusturuluyor..."
      cancelLabel="Iptal"
      onClose={onClose}
    >
      <fieldset className="space-y-4">
        <legend className="mb-2 font-semibold">İşletme Bilgileri</legend>
        {field('name', 'İşletme Adi', 'İşletme adi')}
        {field('address', 'Adres', 'İşletme adresi')}
        <div className="grid grid-cols-2 items-start gap-4">
          {field('city', 'Sehir', 'Istanbul')}
          {field('district', 'Ilce', 'Kadikoy')}
          {field('contactPhone', 'Telefon', '05XX XXX XX XX', 'tel')}
          {field('contactEmail', 'Email', 'bilgi@isletme.example', 'email')}
        </div>
      </fieldset>
      <fieldset className="mt-6 space-y-4">
        <legend className="mb-2 font-semibold">İşletme Sahibi Bilgileri</legend>
        <div className="grid grid-cols-2 items-start gap-4">
          {field('ownerFirstName', 'Ad', 'Ad')}
          {field('ownerLastName', 'Soyad', 'Soyad')}
          {field('ownerPhone', 'Telefon', '05XX XXX XX XX', 'tel')}
          {field('ownerEmail', 'Email', 'ad@isletme.example', 'email')}
        </div>
        <FormField label="Sifre" required error={form.errors.ownerPassword} hint="En az 8 karakter">
          <TextInput
            type="password"
            autoComplete="new-password"
            placeholder="******"
            {...form.field('ownerPassword')}
          />
        </FormField>
      </fieldset>
    </RecordDialog>
  )
}

function OfferSetup({ id, name, onClose }: { id: string; name: string; onClose: () => void }) {
  const navigate = useNavigate()
  const startSetup = () => {
    onClose()
    navigate(`/tenants/${encodeURIComponent(id)}`, { state: { openSetup: true } })
  }
  return (
    <Modal title="İşletme Oluşturuldu" onClose={onClose}>
      <p className="wrap-anywhere">
        <strong>{name}</strong> oluşturuldu. Şimdi işletmenin menüsünü, masalarını ve QR menü şablonunu kurmak ister
        misiniz?
      </p>
      <DialogActions>
        <CloseButton onClose={onClose} />
        <Button onClick={startSetup}>Kurulumu Başlat</Button>
      </DialogActions>
    </Modal>
  )
}
