import { useQuery } from '@tanstack/react-query'
import { memo, useDeferredValue, useMemo, useState } from 'react'
import type { MenuItem } from '@/services/api/menu'
import { type PosProduct, posProductsQuery } from '@/services/api/posCatalogue'
import { ErrorState } from '@/ui/ErrorState'
import { Spinner } from '@/ui/Spinner'
import { TextInput } from '@/ui/TextInput'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { mergeById } from '@/utils/lists'
import { MenuItemGrid, PickButton } from './cart/MenuItemGrid'
import { buildMenuSearchIndex, filterMenuItems, hasMenuSearchTerm } from './cart/menuSearch'
import { MenuCategoryChips, useCategoriesWait } from './MenuCategoryChips'
import { splitStockCards } from './stockCards'
import type { useRestoMenu } from './useRestoMenu'

const TEXTS = {
  search: 'Ürün ara... (isim, barkod, kod)',
  allCategories: 'Tümü',
  products: 'Ürünler',
  notFound: 'Ürün bulunamadı',
  empty: 'Menü öğesi veya ürün eklemek için arama yapın',
}

interface MenuPickerProps {
  menu: Pick<ReturnType<typeof useRestoMenu>, 'menuItems' | 'dishesOfCards' | 'reloadMenu'>
  /** Must be stable while the menu is unchanged, as must `onPickProduct`: otherwise each tap renders the whole menu. */
  onPickMenuItem: (item: MenuItem) => void
  onPickProduct: (product: PosProduct) => void
  /** Null for all. */
  categoryId: string | null
  onCategoryChange: (categoryId: string | null) => void
  texts?: typeof TEXTS
}

/** The menu by its categories, and a search that finds stock products too. */
export function MenuPicker({
  menu: { menuItems, dishesOfCards, reloadMenu },
  onPickMenuItem,
  onPickProduct,
  categoryId,
  onCategoryChange,
  texts = TEXTS,
}: MenuPickerProps) {
  const [typed, setTyped] = useState('')
  // The field shows each key at once; rendering the dishes may take a moment longer.
  const search = useDeferredValue(typed)
  const index = useMemo(() => buildMenuSearchIndex(menuItems), [menuItems])
  const onMenu = useMemo(() => filterMenuItems(index, { searchTerm: search, categoryId }), [index, search, categoryId])
  const isSearching = hasMenuSearchTerm(search)
  const term = useDebouncedValue(search).trim()
  const { data, isFetching, isError } = useQuery({ ...posProductsQuery(term), enabled: isSearching && term !== '' })
  const inStock = useMemo(
    () => splitStockCards((isSearching && data) || [], dishesOfCards),
    [isSearching, data, dishesOfCards],
  )
  const { products } = inStock
  const found = useMemo(() => mergeById(onMenu, inStock.dishes), [onMenu, inStock])
  const awaitsCategories = useCategoriesWait(menuItems.length > 0, isSearching)
  const isWaiting =
    awaitsCategories || !(dishesOfCards || reloadMenu) || (isSearching && (isFetching || term !== search.trim()))

  return (
    <div className="space-y-3">
      <div className="relative">
        <TextInput
          type="search"
          className="min-h-11"
          aria-label={texts.search}
          placeholder={texts.search}
          value={typed}
          onChange={event => setTyped(event.target.value)}
        />
        {isWaiting && (
          <span className="absolute inset-y-0 right-9 flex items-center">
            <Spinner size="sm" />
          </span>
        )}
      </div>
      {!isSearching && <MenuCategoryChips all={texts.allCategories} value={categoryId} onChange={onCategoryChange} />}
      {reloadMenu && <ErrorState variant="inline" message="Menü alınamadı" onRetry={reloadMenu} />}
      {!awaitsCategories && <MenuItemGrid items={found} showHeading={!isSearching} onSelect={onPickMenuItem} />}
      {isError && isSearching && <p className="text-muted">Ürünler aranamadı: sunucuya ulaşılamıyor.</p>}
      {products.length > 0 && (
        <section aria-label={texts.products}>
          <h3 className="mb-2 font-medium text-muted text-sm">{texts.products}</h3>
          <div className="grid grid-cols-2 gap-2">
            {products.map(product => (
              <FoundProduct key={product.id} product={product} onPick={onPickProduct} />
            ))}
          </div>
        </section>
      )}
      {found.length + products.length === 0 && !isWaiting && !reloadMenu && (
        <p className="py-8 text-center text-muted">{isSearching ? texts.notFound : texts.empty}</p>
      )}
    </div>
  )
}

interface FoundProductProps {
  product: PosProduct
  onPick: MenuPickerProps['onPickProduct']
}

const FoundProduct = memo(function FoundProduct({ product, onPick }: FoundProductProps) {
  const { name, categoryName, unit, salePrice, vatRate } = product
  return (
    <PickButton
      name={name}
      group={categoryName || unit}
      price={salePrice}
      vatRate={vatRate}
      onClick={() => onPick(product)}
    />
  )
})
