import { type ProductCategory, productCategoriesApi } from '@/services/api/products'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { withSelectedOption } from '@/utils/lists'
import { marketplaceCategoryErrorText, useMarketplaceCategories } from './marketplaceCategories'

/** Chooses the marketplace category in which the products of one of the business's own categories are listed. */
export function MarketplaceCategoryDialog({ category, onClose }: { category: ProductCategory; onClose: () => void }) {
  const categories = useMarketplaceCategories()
  const options = categories.map(category => ({ value: category.key, label: category.name }))
  const save = useWrite({
    send: (marketplaceCategoryKey: string | null) =>
      productCategoriesApi.update(category.id, {
        name: category.name,
        description: category.description ?? undefined,
        displayOrder: category.displayOrder ?? 0,
        isActive: category.isActive,
        marketplaceCategoryKey,
      }),
    changes: ['products'],
    done: 'Tarvesa kategorisi kaydedildi.',
    failed: 'Tarvesa kategorisi kaydedilemedi.',
    errorText: marketplaceCategoryErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: { key: category.marketplaceCategoryKey ?? '' },
    onSubmit: ({ key }) => save.run(key || null),
  })
  return (
    <RecordDialog title="Tarvesa Kategorisi" subtitle={category.name} form={form} save={save} onClose={onClose}>
      <FormField
        label="Tarvesa Pazaryeri Kategorisi"
        hint="Ürünleriniz Tarvesa'da bu ana kategori altında listelenir. Boş bırakılırsa kategori adından otomatik eşlenir."
      >
        <SelectInput
          placeholder="Otomatik (önerilen)"
          options={withSelectedOption(options, form.values.key)}
          {...form.field('key')}
        />
      </FormField>
      <p className="mt-3 text-muted text-sm">Değişiklik Tarvesa'ya yaklaşık 1 dakika içinde yansır.</p>
    </RecordDialog>
  )
}
