/*
 * Shows one dialog that creates a warehouse or edits an existing one, depending on whether a
 * record is passed in. The values seed the form, a submit hands them to the write, and the write
 * picks the API call and the message texts from the same test on the record. The two modes share
 * the name, code, address and description fields but differ in one checkbox: active when editing,
 * default when creating.
 */
import { type Warehouse, warehousesApi } from '@/services/api/warehouses'
import { Checkbox } from '@/ui/Checkbox'
import { CodeInput } from '@/ui/CodeInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

interface WarehouseFormModalProps {
  /** Undefined for a new record. */
  warehouse?: Warehouse
  onClose: () => void
}

export function WarehouseFormModal({ warehouse, onClose }: WarehouseFormModalProps) {
  // Both flags live in the values in either mode, though each mode shows and sends just one. A new
  // record starts active and not default. The ?? keeps a stored false for isActive, which || would
  // turn into true.
  const initialValues = {
    name: warehouse?.name ?? '',
    code: warehouse?.code ?? '',
    address: warehouse?.address ?? '',
    description: warehouse?.description ?? '',
    isDefault: false,
    isActive: warehouse?.isActive ?? true,
  }
  const save = useWrite({
    // The flags and optional texts are pulled out so that fields holds just name and code. An
    // address of '' goes out as undefined. An update leaves out isDefault, and a create leaves out
    // isActive but passes the idempotency key.
    send({ isDefault, isActive, address, description, ...fields }: typeof initialValues, { idempotencyKey }) {
      const texts = { ...fields, address: address || undefined, description: description || undefined }
      return warehouse
        ? warehousesApi.update(warehouse.id, { ...texts, isActive })
        : warehousesApi.create({ ...texts, isDefault }, idempotencyKey)
    },
    changes: ['settings', 'stock'],
    done: warehouse ? 'Depo başarıyla güncellendi' : 'Depo başarıyla oluşturuldu',
    failed: warehouse ? 'Depo güncellenirken bir hata oluştu' : 'Depo oluşturulurken bir hata oluştu',
    onClose,
  })
  const form = useForm({ initialValues, onSubmit: save.run })
  return (
    <RecordDialog title={warehouse ? 'Depo Düzenle' : 'Yeni Depo'} save={save} form={form} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Depo Adı" required>
          <TextInput placeholder="Örn: Ana Depo" {...form.field('name')} />
        </FormField>
        <FormField label="Depo Kodu" required>
          <CodeInput placeholder="Örn: D001" maxLength={10} {...form.control('code')} />
        </FormField>
        <FormField label="Adres">
          <TextArea rows={2} placeholder="Depo adresi..." {...form.field('address')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={2} placeholder="Depo açıklaması..." {...form.field('description')} />
        </FormField>
        {warehouse ? (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        ) : (
          <Checkbox checked={form.values.isDefault} onChange={form.handleChange('isDefault')}>
            Varsayılan Depo
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
