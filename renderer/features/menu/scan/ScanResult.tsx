/*
 * Shows what a finished scan did: its figures, the new categories, the notes from `scanNotes`, the
 * items to check, the skipped items and the warnings. All of it comes from one `MenuScanResult`,
 * which isn't changed here; the only state is whether the skipped items are unfolded. A click on
 * an item to check passes its id through `ReviewList` to the caller, which finds the item and
 * opens it.
 */
import { useState } from 'react'
import type { MenuScanResult, MenuScanReviewItem } from '@/services/api/menu'
import { Button } from '@/ui/Button'
import { FigureCard } from '@/ui/FigureCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatMoney } from '@/utils/money'
import { scanNotes } from './scanNotes'
import { Warnings } from './Warnings'

interface ScanResultProps {
  result: MenuScanResult
  /**
   * The id must be that of the menu item itself, since `MenuScan` looks it up in the list of menu
   * items.
   */
  onOpenItem: (menuItemId: string) => void
}

/** The result of a scan, above all the items that the user must check. */
export function ScanResult({ result, onOpenItem }: ScanResultProps) {
  // `needsReviewCount` only feeds its card. Whether the list or the green text appears depends on
  // the length of `needsReview`.
  const { imported, categoriesCreated, skippedDuplicates, needsReviewCount } = result
  return (
    <div className="space-y-4">
      <div className="grid grid-cols-2 gap-3 cw-sm:grid-cols-4">
        <FigureCard tone="green" label="ürün eklendi" value={imported} />
        <FigureCard tone="indigo" label="kategori oluşturuldu" value={categoriesCreated} />
        <FigureCard label="zaten vardı (atlandı)" value={skippedDuplicates} />
        <FigureCard tone="amber" label="kontrol gerekli" value={needsReviewCount} />
      </div>
      {result.createdCategories.length > 0 && <p>Yeni kategoriler: {result.createdCategories.join(', ')}</p>}
      {scanNotes(result).map(note => (
        <p key={note} className="text-muted text-sm">
          {note}
        </p>
      ))}
      {result.needsReview.length > 0 ? (
        <ReviewList items={result.needsReview} onOpenItem={onOpenItem} />
      ) : (
        <p className="text-green-ink">Tüm fiyatlar okundu; kontrol gerektiren ürün yok.</p>
      )}
      <SkippedItems skipped={result.skipped} />
      <Warnings texts={result.warnings} />
    </div>
  )
}

interface ReviewListProps {
  items: MenuScanReviewItem[]
  onOpenItem: (menuItemId: string) => void
}

/**
 * Category and note are joined after the empty ones are dropped, so the dot stands only between
 * two texts: a category without a note appears alone. A missing price shows as a dash, which tells
 * it apart from a price of 0.
 */
const ReviewList = ({ items, onOpenItem }: ReviewListProps) => (
  <section aria-label="Kontrol gerekli" className="rounded-md border border-amber-ink/30 bg-amber-soft p-4">
    <h3 className="font-semibold text-amber-ink">Kontrol gerekli</h3>
    <p className="text-amber-ink text-sm">
      Bu ürünler <strong>pasif</strong> eklendi (QR menüde ve POS'ta görünmez). Ürüne tıklayıp fiyatı düzeltin ve aktif
      yapın.
    </p>
    <ul className="mt-3 space-y-2">
      {items.map(({ id, name, categoryName, note, price, reasonText }) => (
        <li key={id}>
          <button
            type="button"
            className="flex w-full items-center gap-3 rounded-md bg-raised px-3 py-2 text-left hover:shadow-raised"
            onClick={() => onOpenItem(id)}
          >
            <span className="min-w-0 flex-1">
              <span className="block font-medium">{name}</span>
              <span className="block text-muted text-sm">{[categoryName, note].filter(Boolean).join(' · ')}</span>
            </span>
            <span className="tabular-nums">
              {formatMoney(price, { place: 'before', decimals: [0, 2], missing: '—' })}
            </span>
            <ToneBadge tone="amber">{reasonText}</ToneBadge>
          </button>
        </li>
      ))}
    </ul>
  </section>
)

/**
 * Names each skipped dish together with the item on the menu that it matched. The index can serve
 * as the key because the rows hold no state of their own.
 */
function SkippedItems({ skipped }: Pick<MenuScanResult, 'skipped'>) {
  const [isShown, setShown] = useState(false)
  // With nothing skipped, not even the button appears. This check must stay below `useState`,
  // because React needs the same hooks in the same order in each render.
  if (skipped.length === 0) return null
  return (
    <div>
      <Button look="quiet" size="sm" aria-expanded={isShown} onClick={() => setShown(!isShown)}>
        {isShown ? 'Atlanan ürünleri gizle' : `Atlanan ürünleri göster (${skipped.length})`}
      </Button>
      {isShown && (
        <ul className="mt-2 space-y-1 text-sm">
          {skipped.map(({ name, existingName, existingCategoryName }, index) => (
            <li key={index}>
              {name}{' '}
              <span className="text-faint">
                — menüde zaten var: "{existingName}"{existingCategoryName && ` (${existingCategoryName})`}
              </span>
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}
