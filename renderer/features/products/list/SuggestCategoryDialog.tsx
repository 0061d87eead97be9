/*
 * Shows a form for proposing a new category and sends the proposal through `globalCatalogApi`. The
 * values that `useForm` holds go on submit to `suggest.run`, whose `send` passes on the name and
 * the description together with the idempotency key. `RecordDialog` gets both the form and the
 * write, and the write reports its result as a toast in either case.
 */
import { globalCatalogApi } from '@/services/api/globalCatalog'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

/**
 * The order is text like the other fields, because it feeds a text input; even the number input
 * works on a string.
 */
const NEW_CATEGORY = { name: '', description: '', displayOrder: '0' }

/** All businesses share the categories, so a new one needs the platform's consent. */
export function SuggestCategoryDialog({ onClose }: { onClose: () => void }) {
  const suggest = useWrite({
    // `displayOrder` isn't sent, because the platform decides on it.
    send: ({ name, description }: typeof NEW_CATEGORY, { idempotencyKey }) =>
      globalCatalogApi.suggestCategory({ name, description }, idempotencyKey),
    changes: ['products'],
    done: 'Kategori önerisi gönderildi. Admin onayından sonra aktif olacaktır.',
    failed: 'Kategori önerisi gönderilemedi.',
    toastsFailure: true,
    onClose,
  })
  const form = useForm({ initialValues: NEW_CATEGORY, onSubmit: suggest.run })
  return (
    <RecordDialog isFinal title="Yeni Kategori" save={suggest} form={form} onClose={onClose}>
      <div className="space-y-4">
        <FormField label="Kategori Adı" required>
          <TextInput {...form.field('name')} />
        </FormField>
        <FormField label="Açıklama">
          <TextArea rows={2} {...form.field('description')} />
        </FormField>
        <FormField label="Sıralama">
          <TextInput type="number" min="0" {...form.field('displayOrder')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
