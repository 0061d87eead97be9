/*
 * Renders the dialog in which a new reseller is entered and created. The form starts from
 * `EMPTY_RESELLER` and hands its values to `create.run` on submit; `toResellerInput` turns them
 * into the request at the last moment. `RecordDialog` gets both the form and the write, so it can
 * tie its buttons to them. The rules in `RESELLER_RULES` also decide which fields are marked as
 * required.
 */
import { resellersApi } from '@/services/api/resellers'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { EMPTY_RESELLER, FLEET_NOTE, RESELLER_RULES, type ResellerForm, toResellerInput } from '../resellerForm'

/**
 * The keys that `field` below may render. `isCourierFleet` is left out because it's a boolean and
 * has a checkbox of its own.
 */
type TextName = Exclude<keyof ResellerForm, 'isCourierFleet'>

/**
 * Keeps no open flag: the parent decides whether the dialog is mounted, and `onClose` goes to both
 * the write and the dialog.
 */
export function CreateResellerDialog({ onClose }: { onClose: () => void }) {
  const create = useWrite({
    // Trimming happens here and not in the form, so the inputs keep what was typed if the write
    // fails. The idempotency key goes along with the request so that a repeated send of the same
    // creation can be recognised as one.
    send: (values: ResellerForm, { idempotencyKey }) => resellersApi.create(toResellerInput(values), idempotencyKey),
    changes: ['businesses'],
    done: 'Bayi başarıyla oluşturuldu',
    failed: 'Bayi oluşturulurken hata oluştu',
    onClose,
  })
  // Has to follow `useWrite`, since it reads `create.run`.
  const form = useForm({ initialValues: EMPTY_RESELLER, validationRules: RESELLER_RULES, onSubmit: create.run })
  // Builds one labelled text input. The required mark follows from the rules: `slug` is a key of
  // `RESELLER_RULES` and gets it, `domain` isn't and doesn't. A mere format rule added for
  // `domain` would therefore mark it as required too.
  const field = (name: TextName, label: string, placeholder: string, { hint = '', type = 'text' } = {}) => (
    <FormField label={label} required={name in RESELLER_RULES} error={form.errors[name]} hint={hint}>
      <TextInput type={type} autoComplete="off" placeholder={placeholder} {...form.field(name)} />
    </FormField>
  )
  return (
    <RecordDialog
      title="Yeni Bayi Oluştur"
      size="lg"
      form={form}
      save={create}
      noValidate
      submitLabel="Oluştur"
      savingLabel="Oluşturuluyor..."
      onClose={onClose}
    >
      <fieldset className="space-y-4">
        <legend className="mb-2 font-semibold">Bayi Bilgileri</legend>
        {field('name', 'Bayi Adı', 'Bayi adı')}
        {field('slug', 'Slug', 'ornek-bayi', { hint: 'URL dostu benzersiz kod (ör: ornek-bayi)' })}
        <div className="grid grid-cols-2 items-start gap-4">
          {field('brandName', 'Marka Adı', 'Görünen marka adı')}
          {field('domain', 'Domain', 'panel.ornekbayi.example')}
          {field('contactEmail', 'Email', 'bilgi@ornekbayi.example', { type: 'email' })}
          {field('contactPhone', 'Telefon', '05XX XXX XX XX', { type: 'tel' })}
        </div>
        {field('address', 'Adres', 'Bayi adresi')}
      </fieldset>
      <fieldset className="mt-6 space-y-4">
        <legend className="mb-2 font-semibold">Marka ve Fatura Bilgileri</legend>
        {field('logoUrl', 'Logo URL', 'https://...')}
        <div className="grid grid-cols-2 items-start gap-4">
          {field('primaryColor', 'Ana Renk', '#1D4ED8', { hint: 'Hex kodu (ör: #1D4ED8)' })}
          {field('taxNumber', 'Vergi Numarası', 'Vergi no')}
          {field('taxOffice', 'Vergi Dairesi', 'Vergi dairesi')}
        </div>
        <Checkbox hint={FLEET_NOTE} checked={form.values.isCourierFleet} onChange={form.handleChange('isCourierFleet')}>
          Kurye Filosu
        </Checkbox>
        {field('defaultSmsHeader', 'Varsayılan SMS Başlığı', 'BAYIADI')}
        <FormField label="Notlar" hint="İç not — bayi görmez">
          <TextArea placeholder="Not" {...form.field('notes')} />
        </FormField>
      </fieldset>
    </RecordDialog>
  )
}
