/*
 * Shows what can be sold, as tiles that report a press through onPick. A restaurant with an empty
 * search gets its menu by category; otherwise packages, dishes and products from the server are
 * merged into one grid. Packages and dishes are matched here on each change of the search text,
 * while products follow after a pause in typing. When there is nothing to list, the hints tell
 * loading, failure and an empty result apart.
 */
import { useQuery } from '@tanstack/react-query'
import { PackageSearch } from 'lucide-react'
import { memo, useMemo, useState } from 'react'
import { MenuCategoryChips, useCategoriesWait } from '@/features/restaurant/MenuCategoryChips'
import { splitStockCards } from '@/features/restaurant/stockCards'
import { PRICES_POLL_MS, type useRestoMenu } from '@/features/restaurant/useRestoMenu'
import { posPackagesQuery, posProductsQuery } from '@/services/api/posCatalogue'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { jitteredPollIntervalFn } from '@/utils/polling'
import { matchesSearch, normalizeSearchText } from '@/utils/text'
import type { PosProductEntry } from './cart'
import { foundDishTile, menuTile, type PosSortMode, packageTile, productTile, sortTiles } from './saleTiles'
import { TileGrid } from './TileGrid'

type Menu = ReturnType<typeof useRestoMenu>

interface SaleListProps {
  isRestaurant: boolean
  menu: Menu
  search: string
  /** A tile was just pressed. The answer to the search must not move it. */
  isResting: boolean
  sortMode: PosSortMode
  onPick: (entry: PosProductEntry) => void
}

const Hint = ({ text }: { text: string }) => (
  <p role="status" className="py-8 text-center text-muted">
    {text}
  </p>
)

/** The menu by its categories, or the goods that match the search. */
export const SaleList = memo(function SaleList(props: SaleListProps) {
  const { isRestaurant, menu, search, isResting, sortMode, onPick } = props
  const text = normalizeSearchText(search)
  // Goes by the normalized text. Browsing also switches the product search off, since the
  // categories take its place.
  const isBrowsing = isRestaurant && text === ''
  const awaitsCategories = useCategoriesWait(menu.menuItems.length > 0, !isBrowsing)
  const [categoryId, selectCategory] = useState<string | null>(null)
  const packages = usePackageTiles(!isRestaurant, text)
  // Stays empty without a text, because the categories show the dishes then. Only the name is
  // compared.
  const dishes = useMemo(() => {
    const found = isRestaurant && text ? menu.menuItems.filter(({ name }) => matchesSearch(text, name)) : []
    return found.map(item => foundDishTile(item, menu.ingredientsOfProduct))
  }, [isRestaurant, text, menu.menuItems, menu.ingredientsOfProduct])
  const products = useProductTiles(search, menu, !isBrowsing, isResting)
  // A dish can be found in the menu and by the server too. The one from the menu stays and the
  // other is dropped by its cartKey, which the grid also needs to be unique. Each group is sorted
  // by itself, so even the cheapest product comes after all packages and dishes.
  const tiles = useMemo(() => {
    const listed = new Set(dishes.map(({ entry }) => entry.cartKey))
    const others = (products.tiles ?? []).filter(({ entry }) => !listed.has(entry.cartKey))
    return [packages, dishes, others].flatMap(group => sortTiles(group, sortMode))
  }, [packages, dishes, products.tiles, sortMode])

  if (awaitsCategories) return <Hint text="Menü yükleniyor..." />
  if (isBrowsing && menu.menuItems.length > 0)
    return (
      <div className="space-y-3">
        <MenuCategoryChips all="Tümü" value={categoryId} onChange={selectCategory} />
        <MenuOfCategory menu={menu} categoryId={categoryId} sortMode={sortMode} onPick={onPick} />
      </div>
    )
  // The presence of reloadMenu is what tells that the menu failed, and it serves as the retry
  // button's action.
  const failure = menu.reloadMenu && <ErrorState variant="inline" message="Menü alınamadı" onRetry={menu.reloadMenu} />
  const searchFailure = products.hasFailed && <Hint text="Arama yapılamadı: sunucuya ulaşılamıyor." />
  if (tiles.length > 0)
    return (
      <>
        <TileGrid tiles={tiles} onPick={onPick} />
        {failure ?? (!products.tiles && (products.isSearching ? <Hint text="Ürünler aranıyor..." /> : searchFailure))}
      </>
    )
  // From here on there are no tiles, and the order of the checks matters: "not found" may be said
  // only when nothing is still loading and nothing has failed.
  if (failure) return failure
  if (isBrowsing && !menu.dishesOfCards) return <Hint text="Menü yükleniyor..." />
  if (products.isSearching) return <Hint text="Aranıyor..." />
  if (searchFailure) return searchFailure
  if (text) return <Hint text="Ürün veya paket bulunamadı" />
  return (
    <EmptyState
      icon={PackageSearch}
      title="Listelenecek ürün veya paket yok"
      description="Arama için yazmaya başlayın · F2: Arama kutusuna odaklan"
    />
  )
})

function usePackageTiles(isOffered: boolean, text: string) {
  const isEnabled = useModuleEnabled('packages') && isOffered
  const { data = [] } = useQuery({ ...posPackagesQuery(), enabled: isEnabled })
  return useMemo(() => {
    // The query takes no search text: the packages are fetched once for all searches and filtered
    // here by name and description.
    const found = isEnabled ? data.filter(({ name, description }) => matchesSearch(text, name, description)) : []
    return found.map(packageTile)
  }, [isEnabled, data, text])
}

/**
 * Products from the server. They are searched for once the user pauses typing. Until the answer arrives, those of the
 * former search that match stay in the list.
 */
function useProductTiles(
  search: string,
  { dishesOfCards, ingredientsOfProduct }: Menu,
  isOffered: boolean,
  isResting: boolean,
) {
  const term = useDebouncedValue(search).trim()
  const { data, isPending, isPlaceholderData, isError } = useQuery({
    ...posProductsQuery(term),
    // With the first key of a search the term is still empty, and everything would be listed.
    enabled: isOffered && (term !== '' || search.trim() === ''),
    refetchInterval: jitteredPollIntervalFn(PRICES_POLL_MS),
  })
  // Covers three gaps: no data yet, data of the former term, and a term that lags behind the
  // typing, as when the box has "çay" and the term is still "ça".
  const isAwaited = isPending || isPlaceholderData || term !== search.trim()
  // Used only while waiting, to narrow the former answer. Once the right answer is there the text
  // is empty, so the server's own matches aren't filtered a second time.
  const awaitedText = isAwaited ? normalizeSearchText(search) : ''
  const tiles = useMemo(() => {
    // Without dishesOfCards it can't be told which stock cards are dishes, so nothing is listed
    // yet.
    if (!isOffered || !data || !dishesOfCards) return
    const matching = data.filter(({ name, sku, barcode }) => matchesSearch(awaitedText, name, sku, barcode))
    const { dishes, products } = splitStockCards(matching, dishesOfCards)
    return [...dishes.map(dish => foundDishTile(dish, ingredientsOfProduct)), ...products.map(productTile)]
  }, [isOffered, data, awaitedText, dishesOfCards, ingredientsOfProduct])
  const [listed, setListed] = useState(tiles)
  // Setting state while rendering makes React render again at once, before the old list is
  // painted. This ends only because useMemo returns the same array until its inputs change. During
  // a rest the former tiles stay, and the first render after it catches up.
  if (!isResting && listed !== tiles) setListed(tiles)
  // A query that is switched off and has no data counts as pending, so isOffered has to be part of
  // the condition.
  const isSearching = isOffered && (isAwaited || !dishesOfCards)
  return { tiles: listed, isSearching, hasFailed: isOffered && isError }
}

interface MenuOfCategoryProps extends Pick<SaleListProps, 'menu' | 'sortMode' | 'onPick'> {
  categoryId: string | null
}

function MenuOfCategory({ menu, categoryId, sortMode, onPick }: MenuOfCategoryProps) {
  const { menuItems, ingredientsOfProduct } = menu
  const tiles = useMemo(() => {
    // Null stands for all categories.
    const chosen = menuItems.filter(item => categoryId === null || item.categoryId === categoryId)
    return sortTiles(
      chosen.map(item => menuTile(item, ingredientsOfProduct)),
      sortMode,
    )
  }, [menuItems, ingredientsOfProduct, categoryId, sortMode])
  return tiles.length > 0 ? <TileGrid tiles={tiles} onPick={onPick} /> : <Hint text="Bu kategoride menü öğesi yok" />
}
