import { type RefObject, useDeferredValue } from 'react'
import { type StoreApi, useStore } from 'zustand'
import type { useRestoMenu } from '@/features/restaurant/useRestoMenu'
import { TextInput } from '@/ui/TextInput'
import type { PosProductEntry } from './cart'
import { SaleList } from './SaleList'
import type { PosSortMode } from './saleTiles'

export interface SaleSearch {
  /** The content of the search field. */
  typed: string
  /** The text whose goods are listed. */
  listed: string
}

interface SaleCatalogueProps {
  isRestaurant: boolean
  menu: ReturnType<typeof useRestoMenu>
  search: StoreApi<SaleSearch>
  searchBox: RefObject<HTMLInputElement | null>
  sortMode: PosSortMode
  onSort: (mode: PosSortMode) => void
  onPick: (entry: PosProductEntry) => void
}

/** All goods on offer, with a search. Barcode scanners type into the search too, so only a click on a tile sells. */
export function SaleCatalogue(props: SaleCatalogueProps) {
  const { isRestaurant, menu, searchBox, sortMode, onSort, onPick } = props
  const typed = useStore(props.search, search => search.typed)
  // The field shows each key at once; rendering the tiles may take a moment longer.
  const listed = useDeferredValue(useStore(props.search, search => search.listed))
  const isResting = useStore(props.search, search => search.typed !== search.listed)
  return (
    <section aria-label="Satılabilenler" className="flex min-h-0 flex-1 flex-col gap-3">
      <TextInput
        ref={searchBox}
        type="search"
        className="min-h-12 shrink-0 text-lg"
        aria-label="Ürün ara"
        placeholder="Ürün ara (barkod, SKU veya isim)... F2"
        value={typed}
        onChange={({ target: { value } }) => props.search.setState({ typed: value, listed: value })}
      />
      <SortRow value={sortMode} onChange={onSort} />
      <div className="min-h-0 flex-1 overflow-y-auto">
        <SaleList
          isRestaurant={isRestaurant}
          menu={menu}
          search={listed}
          isResting={isResting}
          sortMode={sortMode}
          onPick={onPick}
        />
      </div>
    </section>
  )
}

const SORT_LABELS: readonly { mode: PosSortMode; label: string }[] = [
  { mode: 'alpha', label: 'Alfabetik' },
  { mode: 'price-asc', label: 'Fiyat ↑' },
  { mode: 'price-desc', label: 'Fiyat ↓' },
]

const SortRow = ({ value, onChange }: { value: PosSortMode; onChange: (mode: PosSortMode) => void }) => (
  <div className="flex flex-wrap items-center gap-2 text-sm">
    <span className="hidden text-muted cw-sm:inline">Sırala:</span>
    {SORT_LABELS.map(({ mode, label }) => (
      <button
        key={mode}
        type="button"
        aria-pressed={mode === value}
        className={`min-h-11 rounded-md px-3 ${
          mode === value ? 'bg-accent-soft text-accent-ink' : 'text-muted hover:bg-sunken'
        }`}
        onClick={() => onChange(mode)}
      >
        {label}
      </button>
    ))}
  </div>
)
