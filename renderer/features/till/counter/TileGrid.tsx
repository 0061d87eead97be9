/*
 * Draws the tiles as a grid of buttons, in the order in which they come, and hands the entry of a
 * pressed one to onPick. It keeps no state and doesn't sort or filter.
 */
import { memo } from 'react'
import { plusVat } from '@/features/products/plusVat'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatMoney } from '@/utils/money'
import type { PosProductEntry } from './cart'
import type { SaleTile } from './saleTiles'

interface TileGridProps {
  /**
   * No two tiles may have the same cartKey, as it is the React key.
   */
  tiles: readonly SaleTile[]
  /**
   * Should stay the same function between renders, like the array of tiles: otherwise memo can't
   * skip any.
   */
  onPick: (entry: PosProductEntry) => void
}

/** The browser doesn't render tiles out of sight. */
export const TileGrid = memo(function TileGrid({ tiles, onPick }: TileGridProps) {
  // The intrinsic size of 7rem equals min-h-28, so a tile that isn't rendered yet takes about its
  // later height and the scrollbar hardly jumps.
  return (
    <div className="grid grid-cols-2 gap-3 p-0.5 cw-md:grid-cols-3 cw-xl:grid-cols-4 cw-2xl:grid-cols-5">
      {tiles.map(({ entry, detail, description, note }) => (
        <button
          key={entry.cartKey}
          type="button"
          className="flex min-h-28 flex-col gap-0.5 rounded-lg border border-line bg-surface p-3 text-left shadow-card transition-colors [contain-intrinsic-size:auto_7rem] [content-visibility:auto] hover:border-accent hover:bg-accent-soft"
          onClick={() => onPick(entry)}
        >
          <span className="line-clamp-3 font-medium wrap-anywhere">
            {entry.name} {entry.package && <ToneBadge tone="purple">Paket</ToneBadge>}
          </span>
          {detail && <span className="text-faint text-xs">{detail}</span>}
          {description && <span className="line-clamp-2 text-muted text-xs">{description}</span>}
          <span className="mt-auto flex flex-wrap items-baseline justify-between gap-x-2 pt-1">
            <span className="font-semibold text-lg tabular-nums">
              {formatMoney(entry.salePrice, { place: 'before', missing: '-' })}
              {plusVat(entry.salePrice, entry.vatRate)}
            </span>
            {note && <span className="text-muted text-xs">{note}</span>}
          </span>
        </button>
      ))}
    </div>
  )
})
