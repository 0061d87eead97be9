/*
 * Provides the dialogs for creating and editing a category or a subcategory, both built on one
 * shared form. Each outer component supplies the wording and a `send` function, which picks create
 * or update by whether it was given a record. On submit the form first checks the name, then hands
 * its values to the write, which turns them into a `SectionInput` and passes them to that `send`.
 * Pictures are a list in the form but a single address in the request.
 */
import { type MenuCategory, type MenuSubcategory, menuCategoriesApi, menuSubcategoriesApi } from '@/services/api/menu'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { discardDroppedPictures, PicturesField } from '@/ui/pictures'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { menuErrorText } from './menuErrors'

interface CategoryDialogProps {
  /** Undefined for a new record. */
  category?: MenuCategory
  onClose: () => void
}

/**
 * The form has no field for `isActive`, so an update sends back the value the record came with.
 * Only creating uses the idempotency key; an update is addressed by the record's id.
 */
export const CategoryDialog = ({ category, onClose }: CategoryDialogProps) => (
  <SectionDialog
    title="Kategori"
    noun="Kategori"
    hasDescription
    section={category}
    send={(input, idempotencyKey) =>
      category
        ? menuCategoriesApi.update(category.id, { ...input, isActive: category.isActive })
        : menuCategoriesApi.create(input, idempotencyKey)
    }
    onClose={onClose}
  />
)

interface SubcategoryDialogProps {
  subcategory?: MenuSubcategory
  /**
   * Used only for creating. An update doesn't send it, so editing can't move a subcategory to
   * another category.
   */
  categoryId: string
  onClose: () => void
}

/**
 * `description` is taken out of the input because the shared form has that key for both kinds,
 * even though no field for it is shown here.
 */
export const SubcategoryDialog = ({ subcategory, categoryId, onClose }: SubcategoryDialogProps) => (
  <SectionDialog
    title="Alt Kategori"
    noun="Alt kategori"
    section={subcategory}
    send={({ description: _, ...input }, idempotencyKey) =>
      subcategory
        ? menuSubcategoriesApi.update(subcategory.id, { ...input, isActive: subcategory.isActive })
        : menuSubcategoriesApi.create({ ...input, menuCategoryId: categoryId }, idempotencyKey)
    }
    onClose={onClose}
  />
)

/** An emptied text or picture is left out, which clears it. */
interface SectionInput {
  name: string
  description?: string
  imageUrl?: string
  displayOrder: number
}

interface SectionDialogProps {
  /** Written as in titles: "Alt Kategori". `noun` is the name within a sentence: "Alt kategori". */
  title: string
  noun: string
  hasDescription?: boolean
  section?: MenuCategory | MenuSubcategory
  /**
   * Gets the same input for both kinds of record, and a rejected promise counts as a failed save.
   */
  send: (input: SectionInput, idempotencyKey: string) => Promise<unknown>
  onClose: () => void
}

/** Creates or edits a category or a subcategory. */
function SectionDialog({ title, noun, hasDescription, section, send, onClose }: SectionDialogProps) {
  // During setup replaced pictures aren't discarded after saving, and `PicturesField` is told to
  // keep its files as well.
  const isSetup = useTenantSetupContext() !== null
  // Missing values become what the fields can show: empty text, an empty list, 0. The `in` check
  // is needed because `section` may be a subcategory, whose type needn't have a description.
  const initialValues = {
    name: section?.name ?? '',
    description: (section && 'description' in section && section.description) || '',
    pictures: section?.imageUrl ? [section.imageUrl] : [],
    displayOrder: section?.displayOrder ?? 0,
  }
  const save = useWrite({
    // If a colleague has stored a picture meanwhile, the user's own one is the last.
    send: ({ pictures, description, ...values }: typeof initialValues, { idempotencyKey }) =>
      send({ ...values, description: description || undefined, imageUrl: pictures.at(-1) }, idempotencyKey),
    changes: ['products'],
    done: `${noun} başarıyla ${section ? 'güncellendi' : 'oluşturuldu'}`,
    failed: `${noun} ${section ? 'güncellenirken' : 'oluşturulurken'} hata oluştu`,
    errorText: menuErrorText,
    // Compares the pictures the record had with those just sent, so it belongs after the save:
    // before it, the stored record could still refer to a picture that was dropped.
    onDone(_, sent) {
      if (!isSetup) discardDroppedPictures(initialValues.pictures, sent.pictures)
    },
    onClose,
  })
  const form = useForm({
    initialValues,
    // A name of nothing but spaces counts as empty and gets the message; undefined lets the form
    // go on to `save.run`.
    refuse: ({ name }) => (name.trim() ? undefined : `${noun} adı zorunludur`),
    onSubmit: save.run,
  })
  return (
    <RecordDialog
      title={section ? `${title} Düzenle` : `Yeni ${title}`}
      submitLabel={section ? 'Güncelle' : 'Oluştur'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label={`${title} Adı`} required>
          <TextInput placeholder={`${noun} adı girin`} {...form.field('name')} />
        </FormField>
        {hasDescription && (
          <FormField label="Açıklama">
            <TextArea rows={3} placeholder="Kategori açıklaması (opsiyonel)" {...form.field('description')} />
          </FormField>
        )}
        <PicturesField
          label="Görsel (opsiyonel)"
          most={1}
          folder="menu-categories"
          alt={`${noun} görseli`}
          images={form.values.pictures}
          onChange={change => form.changeValue('pictures', change)}
          storedImages={initialValues.pictures}
          keepsFiles={isSetup || save.failure !== undefined}
          done="Görsel yüklendi"
        />
        <FormField label="Sıralama">
          <MoneyInput
            emptyWhenZero
            placeholder="0"
            decimals={0}
            value={form.values.displayOrder}
            onValueChange={displayOrder => form.setValue('displayOrder', displayOrder ?? 0)}
          />
        </FormField>
      </div>
    </RecordDialog>
  )
}
