/*
 * Lists the categories shared by all businesses, with the marketplace category that each is mapped
 * to. The rows come from the global list, while the mapping comes from the business's own
 * categories, joined by id in mappingColumn. The owner's button stores the clicked category in
 * state, which opens the dialog for it. If the own categories fail to load, an inline error
 * appears above the table, which stays readable with an empty mapping column.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type GlobalCategory, globalCategoriesQuery } from '@/services/api/globalCatalog'
import { type ProductCategory, productCategoriesQuery } from '@/services/api/products'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditedRecord } from '@/ui/EditedRecord'
import { ErrorState } from '@/ui/ErrorState'
import { LoadingState } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { MarketplaceCategoryDialog } from './MarketplaceCategoryDialog'
import { type MarketplaceCategory, marketplaceCategoryName, useMarketplaceCategories } from './marketplaceCategories'

export function CategoriesTab() {
  const categories = useQuery(globalCategoriesQuery())
  const ownCategories = useQuery(productCategoriesQuery())
  // Needed only to turn the keys stored in mappings into readable names.
  const marketplaceCategories = useMarketplaceCategories()
  // Decides both whether the hint about mapping is shown and whether the column gets a button.
  const isOwner = useIsOwner()
  // The category whose dialog is open, or null. Only its id is used from here: the dialog gets the
  // record as found in the query, not the copy from the moment of the click.
  const [mapping, setMapping] = useState<ProductCategory | null>(null)
  const close = () => setMapping(null)
  return (
    <>
      <Notice tone="blue" className="mb-4 space-y-1">
        <p>
          📋 Kategoriler tüm işletmeler için ortak olarak yönetilir. Yeni kategori önerebilirsiniz, admin onayından
          sonra aktif olur.
        </p>
        {isOwner && (
          <p>
            🛒 "Tarvesa Kategorisi" sütunundan, ürünlerinizin Tarvesa'da hangi ana kategori altında listeleneceğini
            seçebilirsiniz.
          </p>
        )}
      </Notice>
      {ownCategories.isLoadingError && (
        <ErrorState
          variant="inline"
          message="Tarvesa kategorileri yüklenemedi"
          onRetry={() => ownCategories.refetch()}
        />
      )}
      <QueryView
        query={categories}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Kategoriler yüklenemedi"
        empty="Henüz kategori yok"
      >
        {all => (
          <DataTable
            label="Kategoriler"
            rows={all}
            columns={[...COLUMNS, mappingColumn(ownCategories.data, marketplaceCategories, isOwner && setMapping)]}
          />
        )}
      </QueryView>
      {mapping && (
        <EditedRecord
          query={recordIn(productCategoriesQuery(), mapping.id)}
          title="Tarvesa Kategorisi"
          errorText="Kategori yüklenemedi"
          onClose={close}
        >
          {category => <MarketplaceCategoryDialog category={category} onClose={close} />}
        </EditedRecord>
      )}
    </>
  )
}

/**
 * Declared below the component that uses it, which works because it is read at render, after the
 * whole module has run.
 */
const COLUMNS: Column<GlobalCategory>[] = [
  {
    header: 'Kategori',
    // The badge marks categories that carry the id of a business that suggested them.
    cell: ({ name, suggestedByTenantId }) => (
      <span className="inline-flex flex-wrap items-center gap-2 font-medium">
        {name}
        {suggestedByTenantId && <ToneBadge tone="purple">Önerilen</ToneBadge>}
      </span>
    ),
  },
  { header: 'Açıklama', from: 'lg', cell: ({ description }) => description || '-' },
  { header: 'Sıra', from: 'md', className: 'money', cell: ({ displayOrder }) => displayOrder },
  {
    header: 'Durum',
    from: 'sm',
    // An inactive category is presented as one still waiting for approval.
    cell: ({ isActive }) => (
      <ToneBadge tone={isActive ? 'green' : 'amber'}>{isActive ? 'Aktif' : 'Onay Bekliyor'}</ToneBadge>
    ),
  },
]

/**
 * A function rather than a constant like COLUMNS, because the cells depend on loaded data and on
 * the user's role. The caller's isOwner && setMapping yields either false or the setter, which
 * fits onChange.
 */
const mappingColumn = (
  /** Undefined until they are loaded. */
  ownCategories: readonly ProductCategory[] | undefined,
  marketplaceCategories: readonly MarketplaceCategory[],
  /** False for employees: only the owner may change it. */
  onChange: false | ((category: ProductCategory) => void),
): Column<GlobalCategory> => ({
  header: 'Tarvesa Kategorisi',
  // Tells three states apart: own categories not loaded gives an empty cell, a category the
  // business doesn't have gives a dash with an explanation, and an own category gives its mapping.
  // Without the first check, each row would claim during loading that it has no products.
  cell({ id }) {
    if (!ownCategories) return null
    const own = ownCategories.find(category => category.id === id)
    if (!own) return <span title="Bu kategoride henüz ürününüz yok; ürün ekleyince eşleme yapılabilir.">—</span>
    // Without a key no marketplace category was picked, and the cell reads 'Otomatik'.
    const key = own.marketplaceCategoryKey
    const name = key ? marketplaceCategoryName(key, marketplaceCategories) : 'Otomatik'
    // A long name is cut off to leave room for the button, so the title holds it in full.
    return (
      <span className="flex items-center justify-between gap-3">
        <span title={name} className="truncate">
          {name}
        </span>
        {onChange && (
          <Button look="secondary" size="sm" onClick={() => onChange(own)}>
            Değiştir
          </Button>
        )}
      </span>
    )
  },
})
