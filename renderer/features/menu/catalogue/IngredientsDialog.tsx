/*
 * Manages the ingredient definitions in one modal: a table lists them, a form in place above it
 * adds or edits one, and a confirmation precedes a deletion. useFormInPlace holds which form is
 * open, and toDelete holds the row that waits for confirmation. IngredientForm serves both new and
 * stored ingredients and writes through useWrite. Saving and deleting both declare 'products' as
 * what they change.
 */
import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type Ingredient, type IngredientInput, ingredientsApi, ingredientsQuery } from '@/services/api/ingredients'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { FormField } from '@/ui/FormField'
import { Modal } from '@/ui/Modal'
import { MoneyInput } from '@/ui/MoneyInput'
import { QueryView } from '@/ui/QueryView'
import { SentFields } from '@/ui/SentFields'
import { factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useFormInPlace } from '@/ui/useFormInPlace'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'

/**
 * Defined once outside the component, as these cells need nothing but the row. The actions column
 * needs the dialog's handlers, so it's built at render and appended last.
 */
const COLUMNS: Column<Ingredient>[] = [
  { header: 'Malzeme Adı', cell: ({ name }) => name },
  { header: 'Ekstra Fiyatı', className: 'money', cell: ({ defaultPrice }) => formatMoney(defaultPrice) },
  { header: 'Birim', cell: ({ unit }) => unit },
  { header: 'Durum', cell: ({ isActive }) => <ActiveBadge isActive={isActive} /> },
]

export function IngredientsDialog({ onClose }: { onClose: () => void }) {
  // The same query is given to the hook below, so the table and the form in place work from one
  // cache entry.
  const ingredients = useQuery(ingredientsQuery())
  const { create, edit, closeFormOf, openForm } = useFormInPlace({
    query: ingredientsQuery(),
    errorText: 'Malzeme yüklenemedi',
    // This onClose comes from the hook and shadows the dialog's own prop, so saving or cancelling
    // the form doesn't close the whole dialog.
    form: (ingredient, onClose) => <IngredientForm ingredient={ingredient} onClose={onClose} />,
  })
  // Undefined while no confirmation is shown. Setting it only opens ConfirmWrite; the request goes
  // out through send, and onClose resets it.
  const [toDelete, setToDelete] = useState<Ingredient>()
  const actions: Column<Ingredient> = {
    header: 'İşlemler',
    isActions: true,
    cell: ingredient => <EditAndDelete onEdit={() => edit(ingredient)} onDelete={() => setToDelete(ingredient)} />,
  }
  // After a deletion, onDone passes the id to closeFormOf, because the form in place may be
  // editing that very ingredient and would otherwise outlast its record. The confirmation also
  // gets the ingredient as the list now has it, looked up by id rather than taken from the clicked
  // row.
  return (
    <Modal title="Malzemeler" size="3xl" onClose={onClose}>
      <div className="space-y-4">
        <div className="flex items-center gap-4">
          <p className="mr-auto text-muted">
            Menü ürünlerinde kullanılan malzeme tanımları. Sipariş sırasında ekstra/çıkarılabilir seçenekleri buradan
            beslenir.
          </p>
          <Button icon={Plus} onClick={create}>
            Yeni Malzeme
          </Button>
        </div>
        {openForm}
        <QueryView
          query={ingredients}
          errorText="Malzemeler yüklenemedi"
          empty="Henüz malzeme eklenmemiş. Yeni malzeme eklemek için yukarıdaki butonu kullanın."
        >
          {rows => <DataTable label="Malzemeler" rows={rows} columns={[...COLUMNS, actions]} />}
        </QueryView>
      </div>
      {toDelete && (
        <ConfirmWrite
          title="Malzemeyi Sil"
          message={`"${toDelete.name}" malzemesini silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => ingredientsApi.delete(toDelete.id)}
          seen={factsIn(ingredientsQuery(), all => all.find(({ id }) => id === toDelete.id))}
          changes={['products']}
          done="Malzeme başarıyla silindi"
          failed="Malzeme silinirken hata oluştu"
          onDone={() => closeFormOf(toDelete.id)}
          onClose={() => setToDelete(undefined)}
        />
      )}
    </Modal>
  )
}

/**
 * The presence of an ingredient decides the request, the messages and the labels together, so
 * these can't disagree.
 */
function IngredientForm({ ingredient, onClose }: { ingredient?: Ingredient; onClose: () => void }) {
  const save = useWrite({
    // A creation carries the idempotency key, by which a repeated send can be recognised as the
    // same one. An update names its record by id, so it goes without the key.
    send: (input: IngredientInput, { idempotencyKey }) =>
      ingredient ? ingredientsApi.update(ingredient.id, input) : ingredientsApi.create(input, idempotencyKey),
    changes: ['products'],
    done: ingredient ? 'Malzeme başarıyla güncellendi' : 'Malzeme başarıyla oluşturuldu',
    failed: ingredient ? 'Malzeme güncellenirken hata oluştu' : 'Malzeme oluşturulurken hata oluştu',
    onClose,
  })
  // A new ingredient starts with price 0 and the unit 'Adet', while isActive stays undefined. That
  // hides the "Aktif" checkbox, so the state can be set only on a stored ingredient; a stored
  // false is kept by ?. and shows as an unticked box.
  const form = useForm({
    initialValues: {
      name: ingredient?.name ?? '',
      defaultPrice: ingredient?.defaultPrice ?? 0,
      unit: ingredient?.unit ?? 'Adet',
      isActive: ingredient?.isActive,
    },
    units: ['unit'],
    // Trims only for the test: a name of three spaces is refused, but " Kaşar " passes and keeps
    // its spaces here. The text returned appears as the error under the name field.
    refuse: ({ name }) => (name.trim() ? undefined : 'Malzeme adı zorunludur'),
    onSubmit: save.run,
  })
  // Covers the running write and the form's own reading, so the fields and both buttons are locked
  // in either phase and a second submit can't start from them.
  const isSaving = save.isPending || form.isReading
  return (
    <form
      aria-label={ingredient ? 'Malzeme Düzenle' : 'Yeni Malzeme'}
      className="rounded-md border border-line bg-sunken p-4"
      onSubmit={form.handleSubmit}
    >
      <SentFields isSending={isSaving}>
        <div className="grid gap-4 cw-xs:grid-cols-[2fr_1fr_1fr]">
          <FormField label="Malzeme Adı" required error={form.refusal}>
            <TextInput autoFocus placeholder="Örn: Kaşar" {...form.field('name')} />
          </FormField>
          <FormField label="Ekstra Fiyatı (₺)">
            <MoneyInput
              emptyWhenZero
              placeholder="0,00"
              value={form.values.defaultPrice}
              onValueChange={price => form.setValue('defaultPrice', price ?? 0)}
            />
          </FormField>
          <FormField label="Birim">
            <TextInput placeholder="Adet" {...form.field('unit')} />
          </FormField>
        </div>
        <div className="mt-4 flex items-center justify-end gap-3">
          {form.values.isActive !== undefined && (
            <Checkbox className="mr-auto" checked={form.values.isActive} onChange={form.handleChange('isActive')}>
              Aktif
            </Checkbox>
          )}
          <Button look="secondary" disabled={isSaving} onClick={onClose}>
            İptal
          </Button>
          <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
            {ingredient ? 'Güncelle' : 'Ekle'}
          </Button>
        </div>
      </SentFields>
    </form>
  )
}
