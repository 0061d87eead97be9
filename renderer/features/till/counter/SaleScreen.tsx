import { useQuery } from '@tanstack/react-query'
import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { createStore } from 'zustand'
import { IngredientChooserModal, type IngredientChooserTexts } from '@/features/restaurant/IngredientChooserModal'
import { useRestoMenu } from '@/features/restaurant/useRestoMenu'
import { moduleSettingsQuery } from '@/services/api/modules'
import { useAuthStore } from '@/services/session'
import { isModuleEnabled } from '@/shell/app/menuVisibility'
import { focusQuietly } from '@/ui/focusQuietly'
import { useIsTabActive } from '@/ui/TabActive'
import { formatMoney } from '@/utils/money'
import type { PosProductEntry } from './cart'
import { SaleCart } from './SaleCart'
import { SaleCatalogue, type SaleSearch } from './SaleCatalogue'
import { SaleTabBar } from './SaleTabBar'
import { saleDesk } from './saleDesk'
import { useSalePreferences } from './salePreferences'
import { menuPrices, needsIngredientChoice } from './saleTiles'

const INGREDIENT_TEXTS: IngredientChooserTexts = {
  title: dish => dish,
  subtitle: 'Malzeme seçimini yapın',
  removable: 'Dahil Malzemeler (çıkarılabilir)',
  extras: 'Ekstra Malzemeler (eklenebilir)',
  price: lira => (lira > 0 ? `+${formatMoney(lira)}` : 'Ücretsiz'),
  state: { included: 'Dahil', removed: 'Çıkarıldı' },
  submit: 'Tamam',
  cancel: 'İptal',
}

/** After a press on a tile, the list stays as it is for this long: each further press there sells one more piece. */
const LIST_RESTS_MS = 2000

/** The counter. A restaurant sells from its menu too, and sends orders to the kitchen. */
export function SaleScreen({ isRestaurant }: { isRestaurant: boolean }) {
  const desk = saleDesk(isRestaurant ? 'restaurant' : 'shop')
  // A store and not React state: a key in the search must not render the cart.
  const [search] = useState(() => createStore<SaleSearch>(() => ({ typed: '', listed: '' })))
  /** The dish whose ingredients are being chosen. */
  const [composed, setComposed] = useState<PosProductEntry>()
  const searchBox = useRef<HTMLInputElement>(null)
  const preferences = useSalePreferences(isRestaurant)
  const modules = useQuery(moduleSettingsQuery())
  const mayEditMenu = useAuthStore(session => session.hasModuleAccess('resto_menu'))
  const menu = useRestoMenu({
    // Also for employees without the right to the menu: a dish has the same price for everyone.
    enabled: isRestaurant || isModuleEnabled(modules.data ?? [], 'resto_menu'),
    isAwaited: modules.isLoading && !isRestaurant,
    isRequired: isRestaurant || mayEditMenu,
    hasIngredients: isRestaurant,
  })
  const { menuItems, allIngredients } = menu
  useEffect(() => desk.followPrices(menuPrices(menuItems)), [desk, menuItems])

  const focusSearch = useCallback(() => focusQuietly(searchBox.current), [])
  useLayoutEffect(focusSearch, [focusSearch])
  const restartSearch = useCallback(() => {
    search.setState({ typed: '', listed: '' })
    focusSearch()
  }, [search, focusSearch])
  const listRest = useRef<ReturnType<typeof setTimeout>>(undefined)
  useSearchKey(focusSearch)

  const pick = useCallback(
    (entry: PosProductEntry) => {
      if (isRestaurant && needsIngredientChoice(entry, allIngredients)) return setComposed(entry)
      desk.add(entry)
      search.setState({ typed: '' })
      focusSearch()
      clearTimeout(listRest.current)
      listRest.current = setTimeout(() => search.setState(({ typed }) => ({ listed: typed })), LIST_RESTS_MS)
    },
    [isRestaurant, allIngredients, desk, search, focusSearch],
  )

  return (
    <div className="grid min-h-full gap-4 cw-xs:h-full cw-xs:grid-cols-[1fr_20rem] cw-sm:grid-cols-[1fr_22rem] cw-lg:grid-cols-[1fr_26rem]">
      <div className="flex min-h-0 min-w-0 flex-col gap-4">
        <SaleTabBar desk={desk} onSwitch={restartSearch} />
        <SaleCatalogue
          isRestaurant={isRestaurant}
          menu={menu}
          search={search}
          searchBox={searchBox}
          sortMode={preferences.sortMode}
          onSort={preferences.setSortMode}
          onPick={pick}
        />
      </div>
      <SaleCart isRestaurant={isRestaurant} desk={desk} preferences={preferences} onSend={focusSearch} />
      {composed && (
        <IngredientChooserModal
          dish={composed}
          allIngredients={allIngredients}
          texts={INGREDIENT_TEXTS}
          onCancel={() => setComposed(undefined)}
          onConfirm={ingredients => {
            desk.addComposed(composed, ingredients)
            // The menu may have changed while the question was open.
            desk.followPrices(menuPrices(menuItems))
            setComposed(undefined)
            restartSearch()
          }}
        />
      )}
    </div>
  )
}

/** F2 leads to the search from anywhere, while the screen is in view. */
function useSearchKey(focusSearch: () => void) {
  const isActive = useIsTabActive()
  const handleKey = useEffectEvent((event: KeyboardEvent) => {
    if (event.key !== 'F2' || !isActive) return
    event.preventDefault()
    focusSearch()
  })
  useEffect(() => {
    const listen = (event: KeyboardEvent) => handleKey(event)
    window.addEventListener('keydown', listen)
    return () => window.removeEventListener('keydown', listen)
  }, [])
}
