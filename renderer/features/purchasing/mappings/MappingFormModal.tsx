import { useSupplierChoice } from '@/features/supplierChoice/SupplierChoice'
import {
  type MappingInput,
  type ProductSupplierMapping,
  productSupplierMappingsApi,
} from '@/services/api/supplierMappings'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

interface MappingFormModalProps {
  productId: string
  /** Undefined for a new record. */
  mapping?: ProductSupplierMapping
  onClose: () => void
}

/** Assigns a supplier to the product. */
export function MappingFormModal({ productId, mapping, onClose }: MappingFormModalProps) {
  const save = useWrite({
    send: (input: MappingInput, { idempotencyKey }) =>
      mapping
        ? productSupplierMappingsApi.update(mapping.id, input)
        : productSupplierMappingsApi.create(input, idempotencyKey),
    changes: ['products'],
    done: mapping ? 'Eşleştirme güncellendi' : 'Eşleştirme oluşturuldu',
    failed: 'İşlem başarısız',
    onClose,
  })
  const form = useForm({
    initialValues: {
      productId,
      supplierId: mapping?.supplierId ?? '',
      supplierProductCode: mapping?.supplierProductCode ?? '',
      supplierProductName: mapping?.supplierProductName ?? '',
      isPreferred: mapping?.isPreferred ?? false,
      notes: mapping?.notes ?? '',
    },
    units: ['supplierId'],
    refuse: ({ supplierId }) => (supplierId ? undefined : 'Tedarikçi seçiniz'),
    onSubmit: save.run,
  })
  const { supplierId, isPreferred } = form.values
  const suppliers = useSupplierChoice(supplierId, { withPassive: true })
  return (
    <RecordDialog
      title={mapping ? 'Eşleştirme Düzenle' : 'Yeni Eşleştirme'}
      submitLabel={mapping ? 'Güncelle' : 'Kaydet'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Tedarikçi" required>
          <SearchableSelect
            required
            {...suppliers.list}
            placeholder="Tedarikçi seçin"
            emptyMessage="Tedarikçi bulunamadı"
            options={suppliers.options}
            onChange={id => form.setValue('supplierId', id)}
          />
        </FormField>
        <FormField label="Tedarikçi Ürün Kodu">
          <TextInput placeholder="Tedarikçideki ürün kodu" {...form.field('supplierProductCode')} />
        </FormField>
        <FormField label="Tedarikçi Ürün Adı">
          <TextInput placeholder="Tedarikçideki ürün adı" {...form.field('supplierProductName')} />
        </FormField>
        <Checkbox checked={isPreferred} onChange={event => form.setValue('isPreferred', event.target.checked)}>
          Tercih edilen tedarikçi
        </Checkbox>
        <FormField label="Notlar">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
