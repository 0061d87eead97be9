/*
 * Shows one dialog for adding a brand and for renaming one; whether a brand was passed in decides
 * the request, the texts and the starting name. A submit goes through the name check in the form,
 * then the trimmed name goes to the write, which the dialog also receives to show alongside the
 * form.
 */
import { useState } from 'react'
import { restoBrandsApi } from '@/services/api/restoBrands'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { BRAND_NAME_MAX_LENGTH, type RestoBrand, validateBrandName } from '@/utils/brands'

interface BrandFormModalProps {
  /** Undefined for a new record. */
  brand?: RestoBrand
  /**
   * Read only on the first render and used only when a brand is created; later values are ignored
   * while the dialog is mounted.
   */
  nextDisplayOrder: number
  onClose: () => void
}

export function BrandFormModal({ brand, nextDisplayOrder, onClose }: BrandFormModalProps) {
  // Kept as the dialog opened: after a lost answer, the new brand is in the list, and the retry must send the same place.
  const [displayOrder] = useState(nextDisplayOrder)
  const save = useWrite({
    // A rename sends the name alone, so the brand's place and active state aren't part of the
    // request. Only a create passes the idempotency key.
    send: (name: string, { idempotencyKey }) =>
      brand ? restoBrandsApi.update(brand.id, { name }) : restoBrandsApi.create({ name, displayOrder }, idempotencyKey),
    changes: ['settings', 'floor'],
    done: brand ? 'Marka güncellendi' : 'Marka eklendi',
    failed: brand ? 'Marka güncellenirken hata oluştu' : 'Marka eklenirken hata oluştu',
    onClose,
  })
  const form = useForm({
    initialValues: { name: brand?.name ?? '' },
    refuse: ({ name }) => validateBrandName(name) ?? undefined,
    onSubmit: ({ name }) => save.run(name.trim()),
  })
  return (
    <RecordDialog
      title={brand ? 'Markayı Düzenle' : 'Marka Ekle'}
      submitLabel={brand ? 'Güncelle' : 'Ekle'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <FormField label="Marka Adı" required hint="QR menüde işletme adı yerine bu ad görünür. Menü ve mutfak ortaktır.">
        <TextInput maxLength={BRAND_NAME_MAX_LENGTH} placeholder="örn: Burger Co" {...form.field('name')} />
      </FormField>
    </RecordDialog>
  )
}
