/*
 * Creates or edits a product group, including the printers that its products use. Whether a group
 * was passed in decides the texts, the request and whether the active checkbox appears. On submit
 * the form checks the name and passes its values to the write, whose send function shapes them
 * into the request.
 */
import type { PrinterSetting } from '@/services/api/printers'
import { type ProductGroup, productGroupsApi } from '@/services/api/productGroups'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { MultiSelect } from '@/ui/MultiSelect'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'

interface ProductGroupModalProps {
  /** Undefined for a new record. */
  group?: ProductGroup
  /**
   * Inactive printers are offered too, marked "Pasif". The mark needs isActive to be exactly
   * false, so a printer without that field gets none.
   */
  printers: readonly PrinterSetting[]
  onClose: () => void
}

export function ProductGroupModal({ group, printers, onClose }: ProductGroupModalProps) {
  // A new group starts with order 0, active and without printers. Unlike the zone and table forms,
  // displayOrder is a number here, which is why its input has a change handler of its own.
  const initialValues = {
    name: group?.name ?? '',
    description: group?.description ?? '',
    displayOrder: group?.displayOrder ?? 0,
    isActive: group?.isActive ?? true,
    printerSettingIds: group?.printerSettingIds ?? [],
  }
  const save = useWrite({
    // isActive is taken out of the fields so that it can't slip into a create request through the
    // spread; only the update adds it back.
    send(
      { isActive, description, printerSettingIds, ...fields }: typeof initialValues,
      { idempotencyKey },
    ): Promise<unknown> {
      const data = {
        ...fields,
        description: description || undefined,
        printerSettingIds: printerSettingIds.length > 0 ? printerSettingIds : undefined,
      }
      // An update names its record by id. A create has no id yet, so it carries the idempotency
      // key, which lets a repeated send be recognized instead of adding a second group.
      return group
        ? productGroupsApi.update(group.id, { ...data, isActive })
        : productGroupsApi.create(data, idempotencyKey)
    },
    changes: ['settings'],
    done: group ? 'Ürün grubu başarıyla güncellendi' : 'Ürün grubu başarıyla oluşturuldu',
    failed: group ? 'Ürün grubu güncellenirken hata oluştu' : 'Ürün grubu oluşturulurken hata oluştu',
    onClose,
  })
  // The dialog is set to noValidate, so a missing name is reported by this rule, in its own words
  // below the field, and not by the browser's popup.
  const form = useForm({
    initialValues,
    validationRules: { name: [validators.required('Grup adı zorunludur')] },
    onSubmit: save.run,
  })
  // The active checkbox shows only for an existing group, in line with the create request, which
  // has no isActive.
  return (
    <RecordDialog
      title={group ? 'Ürün Grubunu Düzenle' : 'Yeni Ürün Grubu Ekle'}
      size="lg"
      noValidate
      submitLabel={group ? 'Güncelle' : 'Kaydet'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Grup Adı" required error={form.errors.name}>
          <TextInput placeholder="Örneğin: Sıcak İçecekler" {...form.field('name')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={3} placeholder="Grup hakkında kısa bir açıklama" {...form.field('description')} />
        </FormField>
        <FormField label="Sıralama">
          <TextInput
            type="number"
            min={0}
            placeholder="0"
            {...form.field('displayOrder')}
            onChange={form.handleNumberChange('displayOrder')}
          />
        </FormField>
        <FormField label="Yazıcılar" hint="Bu gruba ait ürünler için kullanılacak yazıcılar (birden fazla seçilebilir)">
          <MultiSelect
            noun="yazıcı"
            options={printers.map(({ id, name, isActive }) => ({
              value: id,
              label: name,
              subLabel: isActive === false ? 'Pasif' : undefined,
            }))}
            values={form.values.printerSettingIds}
            onChange={ids => form.setValue('printerSettingIds', ids)}
          />
        </FormField>
        {group && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
