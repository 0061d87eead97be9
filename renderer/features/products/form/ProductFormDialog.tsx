/*
 * Edits a product or a new one and hands the result to the caller. The form holds the field
 * values, and the name of the chosen category decides whether ingredients are loaded and shown.
 * Ingredients live outside the form, in useIngredientChoice, which remembers what the user started
 * from. On submit the values become a ProductInput, and changed ingredients are first merged with
 * a fresh copy from the server.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { globalCategoriesQuery } from '@/services/api/globalCatalog'
import { type ProductIngredient, productIngredientsQuery } from '@/services/api/ingredients'
import type { Product, ProductInput } from '@/services/api/products'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { PicturesField } from '@/ui/pictures'
import { RecordDialog, type RecordDialogProps } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useChoices } from '@/ui/useChoices'
import { useForm } from '@/ui/useForm'
import { mergeEdits } from '@/utils/mergeEdits'
import { OnlineApprovalPanel } from '../ApprovalWidgets'
import { MarketplacePushButton } from './MarketplacePushButton'
import { PriceAndStock } from './PriceAndStock'
import { ForeignPrices, MarketplaceDetails, Measures } from './ProductDetails'
import { ProductIngredients } from './ProductIngredients'
import { hasGeneratedSku, isFoodCategory, productFormValues, toProductInput } from './productForm'

/**
 * Feeds both the limit and the label of the pictures field, so the two can't disagree.
 */
const MOST_IMAGES = 5

interface ProductFormDialogProps {
  /** As the server has it now. Undefined for a new record. */
  product?: Product
  /** `ingredients` is undefined if the user didn't change them: the stored ones stay. */
  onSave: (input: ProductInput, ingredients?: ProductIngredient[]) => void
  /**
   * The state of the caller's save. The dialog gets it, and a failure in it also sets keepsFiles
   * on the pictures field.
   */
  save: RecordDialogProps['save']
  onClose: () => void
}

/** The only form for products. The caller saves them. */
export function ProductFormDialog({ product, onSave, save, onClose }: ProductFormDialogProps) {
  const form = useForm({
    initialValues: productFormValues(product),
    units: ['unit', 'vatRate', 'currency'],
    // Both isFood and ingredients are declared further down, which works because this runs on
    // submit, after the render has set them. Outside food categories the ingredients are passed as
    // undefined, even if the user had changed some before switching category.
    onSubmit: async values => onSave(toProductInput(values), isFood ? await ingredients.changed() : undefined),
  })
  const { rows: categories, list: categoryList } = useChoices(globalCategoriesQuery(), form.values.categoryId)
  // While the categories aren't loaded or none is chosen, the name is undefined and the answer is
  // false.
  const isFood = isFoodCategory(categories.find(({ id }) => id === form.values.categoryId)?.name)
  // Hooks must run on each render, so this one is called for other categories too; isFood only
  // switches its query off.
  const ingredients = useIngredientChoice(product?.id, isFood)
  // A food product can be submitted only when its ingredients are known. An empty list counts as
  // known, undefined doesn't: saving then could pass off an unloaded list as no ingredients.
  return (
    <RecordDialog
      title={product ? 'Ürün Düzenle' : 'Yeni Ürün'}
      size="4xl"
      showCloseButton={false}
      canSubmit={!isFood || ingredients.chosen !== undefined}
      sideAction={product && <MarketplacePushButton productId={product.id} />}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-5">
        {product && (
          <OnlineApprovalPanel
            status={product.onlineApprovalStatus}
            name={product.name}
            reason={product.onlineApprovalReason}
            itemId={product.id}
          />
        )}
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <FormField label="Ürün Adı" required>
            <TextInput {...form.field('name')} />
          </FormField>
          <FormField label="Kategori" required>
            <SearchableSelect
              required
              {...categoryList}
              options={categories.map(({ id, name }) => ({ value: id, label: name }))}
              onChange={categoryId => form.setValue('categoryId', categoryId)}
              placeholder="Kategori seçiniz"
              emptyMessage="Kategori bulunamadı"
            />
          </FormField>
          <FormField label="Barkod">
            <TextInput
              {...form.field('barcode')}
              // A scanner ends each code with Enter, which would save the product before its prices are typed.
              onKeyDown={event => event.key === 'Enter' && event.preventDefault()}
            />
          </FormField>
          <FormField label="SKU (opsiyonel)">
            <TextInput placeholder="Otomatik oluşturulur" disabled={hasGeneratedSku(product)} {...form.field('sku')} />
          </FormField>
          <FormField label="Açıklama" className="cw-sm:col-span-2">
            <TextArea rows={2} {...form.field('description')} />
          </FormField>
        </div>
        <PriceAndStock form={form} isNew={!product} />
        <PicturesField
          label={`Ürün Görselleri (Max ${MOST_IMAGES})`}
          most={MOST_IMAGES}
          folder="products"
          alt="Ürün görseli"
          images={form.values.images}
          onChange={change => form.changeValue('images', change)}
          storedImages={product?.images ?? []}
          keepsFiles={save?.failure !== undefined}
          done="Görseller yüklendi"
        />
        {isFood && ingredients.hasFailed && (
          <ErrorState variant="inline" message="Ürünün malzemeleri yüklenemedi" onRetry={ingredients.retry} />
        )}
        {isFood && ingredients.chosen && (
          <ProductIngredients chosen={ingredients.chosen} onChange={ingredients.choose} />
        )}
        <ForeignPrices form={form} />
        <Measures form={form} />
        <MarketplaceDetails form={form} />
      </div>
    </RecordDialog>
  )
}

/**
 * Drops whatever else a stored row carries, leaving the two fields that the user can change. Being
 * declared outside the hook, it keeps its identity, so the query needn't run it again for
 * unchanged data.
 */
const toChoice = (ingredients: ProductIngredient[]) =>
  ingredients.map(({ ingredientId, isDefault }) => ({ ingredientId, isDefault }))

/**
 * The ingredients as stored, until the user changes them. Ingredients that aren't loaded must never be saved as none.
 */
function useIngredientChoice(productId: string | undefined, isNeeded: boolean) {
  // Undefined until the first change. Then 'shown' is the list the user started from and 'chosen'
  // is the list as edited.
  const [edited, setEdited] = useState<Record<'shown' | 'chosen', ProductIngredient[]>>()
  // A new product has no id to ask for, so its query stays disabled and the id in its key is only
  // a filler.
  const stored = useQuery({
    ...productIngredientsQuery(productId ?? ''),
    enabled: isNeeded && productId !== undefined,
    select: toChoice,
  })
  // A new product starts with an empty list. For a stored one, cached data from an earlier visit
  // is held back until a fetch since opening has ended, so that edits don't start from an outdated
  // list.
  const shown = productId === undefined ? [] : stored.isFetchedAfterMount ? stored.data : undefined
  return {
    chosen: edited?.chosen ?? shown,
    // The starting list is recorded at the first change only. From [A], choosing [A, B] and then
    // [B] leaves 'shown' at [A], so the merge can see that A was removed and B added.
    choose: (chosen: ProductIngredient[]) => setEdited({ shown: edited?.shown ?? shown ?? [], chosen }),
    /** The ingredients as they are now, with the user's changes. Undefined without changes. */
    async changed() {
      // Covers two cases without a merge: no edits give undefined, and a new product gives the
      // chosen list as it is, since nothing is stored yet.
      if (!edited || productId === undefined) return edited?.chosen
      // Ingredients may have changed on the server while the dialog was open. If the refetch
      // yields no data, the starting list stands in, as if nothing had changed.
      const { data: now = edited.shown } = await stored.refetch()
      return mergeEdits(edited.shown, edited.chosen, now, { ingredients: 'ingredientId' }, 'ingredients')
    },
    hasFailed: stored.isError,
    // Wrapped so that an argument from the caller, such as a click event, isn't taken for refetch
    // options.
    retry: () => stored.refetch(),
  }
}
