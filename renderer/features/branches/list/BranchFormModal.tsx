/*
 * Shows the form that creates a branch or edits an existing one; the `branch` prop decides which.
 * A branch becomes plain form values through toValues, and on submit these become the request
 * through toInput. The write then reports success or failure, marks the business data as changed
 * and has the user's branches loaded again.
 */
import { type Branch, branchesApi } from '@/services/api/branches'
import { Checkbox } from '@/ui/Checkbox'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { useFollowBranches } from './useFollowBranches'

/**
 * Shared with the branch list, so that its edit dialog carries the same title as this form.
 */
export const EDIT_BRANCH = 'Şube Düzenle'

/**
 * Text inputs need strings, so a missing or null field becomes ''. An empty object gives the
 * values of a new branch: all texts empty, and active.
 */
const toValues = ({ name = '', code, phone, city, district, address, isActive = true }: Partial<Branch>) => ({
  name,
  code: code ?? '',
  phone: phone ?? '',
  city: city ?? '',
  district: district ?? '',
  address: address ?? '',
  isActive,
})
/**
 * Derived from toValues, so a field added there must also be added to toInput or it won't be sent.
 */
type BranchValues = ReturnType<typeof toValues>

/** Empty fields are left out, not sent empty. */
const toInput = ({ name, code, phone, city, district, address }: BranchValues) => ({
  name,
  code: code || undefined,
  phone: phone || undefined,
  city: city || undefined,
  district: district || undefined,
  address: address || undefined,
})

interface BranchFormModalProps {
  /** Undefined for a new record. */
  branch?: Branch
  onClose: () => void
}

/**
 * Expects the branch to be loaded already, since its values are handed over as the form's initial
 * values.
 */
export function BranchFormModal({ branch, onClose }: BranchFormModalProps) {
  const save = useWrite({
    // Only creating passes the idempotency key, which lets a repeated request be recognised
    // instead of making a second branch. isActive is sent only when editing, just as its checkbox
    // is shown only then. Promise<unknown> covers the differing results of the two calls.
    send: (values: BranchValues, { idempotencyKey }): Promise<unknown> =>
      branch
        ? branchesApi.updateBranch(branch.id, { ...toInput(values), isActive: values.isActive })
        : branchesApi.createBranch(toInput(values), idempotencyKey),
    changes: ['businesses'],
    done: branch ? 'Şube başarıyla güncellendi' : 'Şube başarıyla oluşturuldu',
    failed: branch ? 'Şube güncellenirken bir hata oluştu' : 'Şube oluşturulurken bir hata oluştu',
    onDone: useFollowBranches(),
    onClose,
  })
  // Must come after `save`, whose run function it takes as the submit handler.
  const form = useForm({ initialValues: toValues(branch ?? {}), units: ['city'], onSubmit: save.run })
  return (
    <RecordDialog title={branch ? EDIT_BRANCH : 'Yeni Şube'} size="xl" form={form} save={save} onClose={onClose}>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Şube Adı" required className="cw-sm:col-span-2">
          <TextInput placeholder="Örn: Merkez Şube" {...form.field('name')} />
        </FormField>
        <FormField label="Kod">
          <TextInput maxLength={20} placeholder="Örn: MRK" {...form.field('code')} />
        </FormField>
        <FormField label="Telefon">
          <TextInput type="tel" placeholder="05XX XXX XX XX" {...form.field('phone')} />
        </FormField>
        <FormField label="Şehir">
          <TextInput placeholder="Şehir" {...form.field('city')} />
        </FormField>
        <FormField label="İlçe">
          <TextInput placeholder="İlçe" {...form.field('district')} />
        </FormField>
        <FormField label="Adres" className="cw-sm:col-span-2">
          <TextArea rows={2} placeholder="Şube adresi..." {...form.field('address')} />
        </FormField>
        {branch && (
          <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
            Aktif
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
