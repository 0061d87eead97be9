/*
 * Shows one of our brands with its current mapping and, when opened, a search among the
 * marketplace's brands. The row holds the open state and the search text, and the search component
 * turns the text into a query once typing has paused. A picked brand goes to the caller as a
 * complete mapping and closes the search; nothing is saved here.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { marketplaceApi } from '@/services/api/marketplace'
import type { BrandMapping } from '@/services/api/marketplaceExport'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { Spinner } from '@/ui/Spinner'
import { TextInput } from '@/ui/TextInput'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { MappingState } from './MappingState'

interface BrandMappingRowProps {
  connectionId: string
  /** Name of the brand in our products. */
  name: string
  /**
   * A pick that isn't saved yet. It wins over `saved`, and its presence is what marks the row as
   * edited.
   */
  edit: BrandMapping | undefined
  saved: BrandMapping | undefined
  onPick: (mapping: BrandMapping) => void
}

export function BrandMappingRow({ connectionId, name, edit, saved, onPick }: BrandMappingRowProps) {
  const [isOpen, setOpen] = useState(false)
  // Starts with our own brand name, so opening the row already searches for the likely match. The
  // text is held here and not in `BrandSearch`, which is unmounted on closing; that way it is
  // still there when the user opens the row again.
  const [search, setSearch] = useState(name)
  const current = edit ?? saved
  return (
    <li className="py-3">
      <div className="flex items-center gap-3">
        <span title={name} className="w-48 truncate">
          {name}
        </span>
        <MappingState label={current?.marketplaceBrandName} isEdit={edit !== undefined} />
        <Button
          look="secondary"
          size="sm"
          aria-expanded={isOpen}
          aria-label={`${name}: eşle`}
          onClick={() => setOpen(!isOpen)}
        >
          {current ? 'Değiştir' : 'Eşle'}
        </Button>
      </div>
      {isOpen && (
        <BrandSearch
          connectionId={connectionId}
          search={search}
          onSearch={setSearch}
          onPick={brand => {
            onPick({
              ourBrandName: name,
              marketplaceBrandId: brand.id,
              marketplaceBrandName: brand.name,
              isActive: true,
            })
            setOpen(false)
          }}
        />
      )}
    </li>
  )
}

const SEARCH_PAUSE_MS = 350
/**
 * Limit passed with each search. The list has no way to load more, so a brand that isn't among the
 * results needs a more exact search text.
 */
const MOST_FOUND = 50

interface BrandSearchProps {
  connectionId: string
  search: string
  onSearch: (text: string) => void
  onPick: (brand: { id: number; name: string }) => void
}

/** The query key contains the search text, so a late answer can't appear under another search. */
function BrandSearch({ connectionId, search, onSearch, onPick }: BrandSearchProps) {
  const settled = useDebouncedValue(search, SEARCH_PAUSE_MS)
  const found = useQuery({
    queryKey: ['marketplace', 'brands', connectionId, settled],
    queryFn: () => marketplaceApi.searchTrendyolBrands(connectionId, settled, 0, MOST_FOUND),
    meta: { shows: [] },
  })
  // Also true during the pause, when the query still belongs to the previous text. After 'abc' is
  // changed to 'abcd', `settled` is 'abc' for a moment; without the second condition, "no results"
  // or an error for 'abc' would show beside the new text.
  const isSearching = found.isFetching || settled !== search
  return (
    <div className="mt-3 space-y-2 rounded-md bg-sunken p-3">
      <div className="flex items-center gap-2">
        <TextInput
          aria-label="Trendyol marka ara"
          placeholder="Trendyol marka ara…"
          value={search}
          onChange={event => onSearch(event.target.value)}
        />
        {isSearching && <Spinner size="sm" />}
      </div>
      {found.isError && !isSearching && (
        <ErrorState variant="inline" message="Marka araması başarısız." onRetry={() => found.refetch()} />
      )}
      <div className="flex max-h-40 flex-wrap gap-2 overflow-y-auto">
        {found.data?.map(brand => (
          <Button key={brand.id} look="secondary" size="sm" onClick={() => onPick(brand)}>
            {brand.name}
          </Button>
        ))}
        {found.data?.length === 0 && !isSearching && <p className="text-muted">Sonuç yok.</p>}
      </div>
    </div>
  )
}
