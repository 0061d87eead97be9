/*
 * Shows one marketplace product with its match confidence, a tick and the chosen product of ours.
 * The row keeps no state: each change goes to the parent as a complete pick, and the new pick
 * comes back as a prop.
 */
import { memo } from 'react'
import type { MarketplaceImportItem } from '@/services/api/marketplace'
import { SearchableSelect, type SelectOption } from '@/ui/SearchableSelect'
import { statusPill } from '@/ui/ToneBadge'
import { NO_PRODUCT } from './productOptions'
import type { RowPick } from './rowPicks'

/**
 * A confidence other than these three gets the same label as no match.
 */
const MatchConfidenceBadge = statusPill(
  { 'exact-barcode': ['green', 'Barkod eşleşti'], 'sku-match': ['amber', 'SKU tahmini'], none: ['red', 'Eşleşme yok'] },
  { unknownLabel: () => 'Eşleşme yok' },
)

interface ImportRowProps {
  item: MarketplaceImportItem
  pick: RowPick
  /**
   * Shared by all rows. A new array on each render would defeat the memoisation.
   */
  options: readonly SelectOption[]
  isLoading: boolean
  /**
   * Replaces the row's whole pick, so both the tick and the product must be passed.
   */
  onChange: (marketplaceProductId: string, pick: RowPick) => void
}

/** Memoised: a page has a hundred rows, and only the one whose choice changes must render. */
export const ImportRow = memo(function ImportRow({ item, pick, options, isLoading, onChange }: ImportRowProps) {
  const { marketplaceProductId: id, marketplaceTitle, marketplaceBarcode, marketplaceStock, matchConfidence } = item
  // Tick and product are linked in one direction. Choosing a product ticks the row and clearing it
  // unticks the row, since an empty id leaves nothing to save. Changing the tick alone leaves the
  // product as it is.
  return (
    <tr className="border-line border-t">
      <td className="px-3 py-2">
        <input
          type="checkbox"
          aria-label={`Seç: ${marketplaceTitle}`}
          className="size-4 accent-accent"
          checked={pick.isSelected}
          onChange={event => onChange(id, { ...pick, isSelected: event.target.checked })}
        />
      </td>
      <td className="px-3 py-2 wrap-anywhere">
        {marketplaceTitle}
        <span className="block text-faint text-xs">{marketplaceBarcode || '—'}</span>
        <span className="block text-faint text-xs">
          Stok: {marketplaceStock ?? '—'} · ID: {id}
        </span>
      </td>
      <td className="px-3 py-2">
        <MatchConfidenceBadge value={matchConfidence} />
      </td>
      <td className="w-2/5 px-3 py-2">
        <SearchableSelect
          aria-label={`Eşleşen ürünümüz, ${marketplaceTitle}`}
          options={options}
          isLoading={isLoading}
          placeholder={NO_PRODUCT}
          value={pick.productId}
          onChange={productId => onChange(id, { isSelected: productId !== '', productId })}
        />
      </td>
    </tr>
  )
})
