/*
 * Adds a carrier to the business's list or edits one that is there. The outer component loads the
 * list and looks up the record; the inner one turns that record into form values and, on submit,
 * the values back into a request. The form tells the two modes apart by whether it was given a
 * record.
 */
import { useState } from 'react'
import { type CargoSetting, type CargoSettingInput, cargoApi, cargoSettingsQuery } from '@/services/api/cargo'
import { Checkbox } from '@/ui/Checkbox'
import { EditedRecord, NewFromRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { PhoneInput } from '@/ui/PhoneInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { freeProviders, refuseFirm, toFirmRequest, toFirmValues } from './firmValues'

interface FirmDialogProps {
  /** Undefined for a new record. */
  firmId?: string
  onClose: () => void
}

export function FirmDialog({ firmId, onClose }: FirmDialogProps) {
  const title = firmId ? 'Kargo Firması Düzenle' : 'Kargo Firması Ekle'
  // A new carrier needs the latest list too: carriers that a colleague has added meanwhile must not be offered.
  const Opening = firmId ? EditedRecord : NewFromRecord
  // The whole list is loaded even to edit a single record, because the form also derives from it
  // which carriers are still free. For a new record firmId is undefined and matches no id, so firm
  // stays undefined.
  return (
    <Opening query={cargoSettingsQuery()} title={title} errorText="Kargo firmaları yüklenemedi." onClose={onClose}>
      {list => <FirmForm title={title} firms={list} firm={list.find(({ id }) => id === firmId)} onClose={onClose} />}
    </Opening>
  )
}

interface FirmFormProps {
  title: string
  firms: readonly CargoSetting[]
  /**
   * Undefined for a new record. When present it locks the choice of carrier and changes the
   * success message and the password hint.
   */
  firm: CargoSetting | undefined
  onClose: () => void
}

function FirmForm({ title, firms, firm, onClose }: FirmFormProps) {
  // Fixed: a save whose answer got lost would take the chosen carrier out of the list.
  const [free] = useState(() => freeProviders(firms))
  // Adding and editing go through the same call and differ only in the message. FirmsTab names the
  // same subject, "documents", when it changes the default carrier; the two should stay alike,
  // since both writes alter the same list.
  const save = useWrite({
    send: (data: CargoSettingInput) => cargoApi.saveSettings(data),
    changes: ['documents'],
    done: firm ? 'Kargo firması güncellendi' : 'Kargo firması eklendi',
    failed: 'Hata oluştu',
    onClose,
  })
  // A new record starts with the first free carrier, or with an empty choice if none is left. An
  // existing one keeps its carrier: the select is disabled and offers just that one, built from
  // the record itself, because a carrier in use isn't among the free ones.
  const form = useForm({
    initialValues: toFirmValues(firm, free[0]?.value ?? ''),
    units: ['customerCode', 'senderCity'],
    refuse: refuseFirm,
    // Values are converted only at this point, so the fields can hold what the inputs need while
    // cargoApi gets a CargoSettingInput. The carrier's type, for one, is a string in the select,
    // as its options are made with String().
    onSubmit: values => save.run(toFirmRequest(values)),
  })
  return (
    <RecordDialog title={title} size="2xl" noValidate form={form} save={save} onClose={onClose}>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Kargo Firması" required className="col-span-full">
          <SelectInput
            disabled={firm !== undefined}
            options={firm ? [{ value: String(firm.providerType), label: firm.providerName }] : free}
            {...form.field('providerType')}
          />
        </FormField>
        <h3 className="col-span-full font-semibold">API Bilgileri (Opsiyonel)</h3>
        <FormField label="API URL" className="col-span-full">
          <TextInput placeholder="https://api.kargofirmasi.com" {...form.field('apiUrl')} />
        </FormField>
        <FormField label="Müşteri Kodu">
          <TextInput {...form.field('customerCode')} />
        </FormField>
        <FormField label="Kullanıcı Adı">
          <TextInput autoComplete="off" {...form.field('username')} />
        </FormField>
        <FormField label="Şifre">
          <TextInput
            type="password"
            autoComplete="new-password"
            placeholder={firm && '(değiştirmek için girin)'}
            {...form.field('password')}
          />
        </FormField>
        <h3 className="col-span-full font-semibold">Gönderici Bilgileri</h3>
        <FormField label="Gönderici Adı" required>
          <TextInput data-first-field placeholder="Firma veya kişi adı" {...form.field('senderName')} />
        </FormField>
        <FormField label="Telefon" required>
          <PhoneInput {...form.control('senderPhone')} />
        </FormField>
        <FormField label="Adres" className="col-span-full">
          <TextArea rows={2} placeholder="Gönderici adresi" {...form.field('senderAddress')} />
        </FormField>
        <FormField label="İl" required>
          <TextInput placeholder="İstanbul" {...form.field('senderCity')} />
        </FormField>
        <FormField label="İlçe">
          <TextInput placeholder="Kadıköy" {...form.field('senderDistrict')} />
        </FormField>
        <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
