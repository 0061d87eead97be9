/*
 * Collects the details of a new supplier and sends them to the server. The typed values live in
 * useForm, a submit hands them to the write, and the answer is merged with the sent values into
 * one supplier for whoever opened the form. RecordDialog gets both the form and the write, so one
 * dialog covers input and saving.
 */
import { type NewSupplier, type Supplier, suppliersApi } from '@/services/api/suppliers'
import { selectCreated } from '@/shell/quickCreate'
import { FormField } from '@/ui/FormField'
import { PhoneInput } from '@/ui/PhoneInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { createdSupplier, NEW_SUPPLIER, taxNumberDigits } from './supplierForm'

interface SupplierFormModalProps {
  onClose: () => void
  /** Gets the new supplier, to choose it where the form was opened from. */
  onCreated?: (supplier: Supplier) => void
}

/** "Yeni Tedarikçi", the only form for a new supplier. */
export function SupplierFormModal({ onClose, onCreated }: SupplierFormModalProps) {
  const create = useWrite({
    // The key comes from the write, not from the form, and goes along with the values so that a
    // repeated request can be recognised as the same creation.
    send: (values: NewSupplier, { idempotencyKey }) => suppliersApi.create(values, idempotencyKey),
    changes: ['suppliers'],
    done: 'Tedarikçi başarıyla oluşturuldu',
    failed: 'Tedarikçi oluşturulurken hata oluştu',
    toastsFailure: true,
    // The answer may be partial, so the sent values fill its gaps. Without an id in the answer
    // createdSupplier gives null, and selectCreated receives that null along with a callback that
    // may be undefined.
    onDone(data, values) {
      selectCreated(createdSupplier(data, values), onCreated)
    },
    onClose,
  })
  // The form's values already have the shape of NewSupplier, so run takes them unchanged,
  // including isActive, which has no field here.
  const form = useForm({ initialValues: NEW_SUPPLIER, onSubmit: create.run })
  return (
    <RecordDialog title="Yeni Tedarikçi" size="2xl" showCloseButton={false} form={form} save={create} onClose={onClose}>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Firma Adı" required>
          <TextInput {...form.field('name')} />
        </FormField>
        <FormField label="Yetkili Kişi">
          <TextInput {...form.field('contactPerson')} />
        </FormField>
        <FormField label="Telefon">
          <PhoneInput {...form.control('phone')} />
        </FormField>
        <FormField label="E-posta">
          <TextInput type="email" {...form.field('email')} />
        </FormField>
        <FormField label="Adres" className="cw-sm:col-span-2">
          <TextArea rows={2} {...form.field('address')} />
        </FormField>
        <FormField label="Vergi Numarası">
          <TextInput
            inputMode="numeric"
            value={form.values.taxNumber}
            onChange={event => form.setValue('taxNumber', taxNumberDigits(event.target.value))}
          />
        </FormField>
        <FormField label="Vergi Dairesi">
          <TextInput {...form.field('taxOffice')} />
        </FormField>
        <FormField label="Notlar" className="cw-sm:col-span-2">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
