/*
 * Edits a supplier that is looked up by its id. The outer component runs the query and its render
 * prop hands the loaded record to the form, so the form can read its starting values straight from
 * it. A submit passes the form's values to a single write, which sends them under that supplier's
 * id; the same write and form objects also drive the dialog around the fields. Province and
 * district are linked: the district options derive from the chosen province.
 */
import { supplierFormValues } from '@/features/supplierChoice/supplierForm'
import { type Supplier, type SupplierInput, supplierQuery, suppliersApi } from '@/services/api/suppliers'
import { Checkbox } from '@/ui/Checkbox'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { withSelectedOption } from '@/utils/lists'
import { getDistrictOptions, PROVINCE_OPTIONS } from '@/utils/provinces'

/**
 * Used by both the loading wrapper and the form's dialog, so the heading stays the same when one
 * replaces the other.
 */
const TITLE = 'Tedarikçi Düzenle'

interface SupplierEditModalProps {
  supplierId: string
  onClose: () => void
}

export function SupplierEditModal({ supplierId, onClose }: SupplierEditModalProps) {
  return (
    <EditedRecord
      query={supplierQuery(supplierId)}
      title={TITLE}
      errorText="Tedarikçi bilgileri yüklenemedi."
      onClose={onClose}
    >
      {supplier => <EditForm supplier={supplier} onClose={onClose} />}
    </EditedRecord>
  )
}

/**
 * Needs a loaded supplier, because the initial values are computed from it during render; nothing
 * here handles a missing record.
 */
function EditForm({ supplier, onClose }: { supplier: Supplier; onClose: () => void }) {
  // The id is taken from the supplier and not from the form, so no field can direct the update to
  // another record. The 'suppliers' tag is one of those the supplier list names under `shows`.
  const update = useWrite({
    send: (values: SupplierInput) => suppliersApi.update(supplier.id, values),
    changes: ['suppliers'],
    done: 'Tedarikçi güncellendi',
    failed: 'Güncelleme sırasında hata oluştu',
    onClose,
  })
  // The values reach `update.run` without any mapping in between, so `supplierFormValues` has to
  // yield the shape that `SupplierInput` asks for.
  const form = useForm({ initialValues: supplierFormValues(supplier), units: ['city'], onSubmit: update.run })
  const { city, district, isActive } = form.values
  return (
    <RecordDialog title={TITLE} size="2xl" form={form} save={update} onClose={onClose}>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Firma Adı" required>
          <TextInput {...form.field('name')} />
        </FormField>
        <FormField label="Yetkili Kişi">
          <TextInput {...form.field('contactPerson')} />
        </FormField>
        <FormField label="Telefon">
          <TextInput {...form.field('phone')} />
        </FormField>
        <FormField label="E-posta">
          <TextInput type="email" {...form.field('email')} />
        </FormField>
        <FormField label="Açık Adres" className="cw-sm:col-span-2">
          <TextArea rows={2} {...form.field('address')} />
        </FormField>
        <FormField label="İl">
          <SearchableSelect
            placeholder="İl seçin..."
            options={withSelectedOption(PROVINCE_OPTIONS, city)}
            value={city}
            onChange={chosen => {
              form.setValue('city', chosen)
              // A district kept from the former province would stay selected and be saved with a
              // province it doesn't belong to.
              form.setValue('district', '')
            }}
          />
        </FormField>
        <FormField label="İlçe">
          <SearchableSelect
            placeholder={city ? 'İlçe seçin...' : 'Önce il seçin'}
            options={withSelectedOption(getDistrictOptions(city), district)}
            value={district}
            onChange={chosen => form.setValue('district', chosen)}
          />
        </FormField>
        <FormField label="Posta Kodu">
          <TextInput placeholder="34000" {...form.field('postalCode')} />
        </FormField>
        <FormField label="Ülke Kodu">
          <TextInput placeholder="TR" {...form.field('countryCode')} />
        </FormField>
        <FormField label="Vergi Numarası">
          <TextInput {...form.field('taxNumber')} />
        </FormField>
        <FormField label="Vergi Dairesi">
          <TextInput {...form.field('taxOffice')} />
        </FormField>
        <FormField label="Notlar" className="cw-sm:col-span-2">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
        <Checkbox checked={isActive} onChange={event => form.setValue('isActive', event.target.checked)}>
          Aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
