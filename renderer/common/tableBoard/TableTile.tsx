/*
 * Draws one table as a button that opens it, with its marks, status, name, zone and capacity and,
 * while guests sit there, what is awaited. The component is memoized and its props are compared by
 * identity, so the parent has to pass the same table object and the same onOpen while nothing has
 * changed. The status gives the tone, which colours the badge and, through TILE_LOOKS, the tile.
 */
import { BellRing, QrCode, Users } from 'lucide-react'
import { memo } from 'react'
import type { RestoTable } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { formatTlPrice } from '@/utils/money'
import { tableStatusLabel, tableStatusTone } from '../restoTables/tableStatus'

/**
 * Class names are written out whole because Tailwind finds them by scanning the source and would
 * miss ones joined at run time. A tone without an entry gets the neutral look in the tile.
 */
export const TILE_LOOKS: Partial<Record<BadgeTone, string>> = {
  green: 'border-green/50 bg-green-soft/40',
  red: 'border-red/50 bg-red-soft/40',
  blue: 'border-blue/50 bg-blue-soft/40',
  orange: 'border-orange/50 bg-orange-soft/40',
  teal: 'border-teal/50 bg-teal-soft/40',
  purple: 'border-purple/50 bg-purple-soft/40',
}

interface TableTileProps {
  table: RestoTable
  /**
   * Stands in when the table's own zoneName is missing or empty.
   */
  zoneName?: string
  /** In lira; missing while the table waits for nothing. */
  total?: number
  /**
   * Counts lines, not pieces: a line with a quantity of 3 adds 1.
   */
  lineCount: number
  hasCall: boolean
  qrOrderCount: number
  /**
   * Gets the table as its argument, so one function can serve all tiles.
   */
  onOpen: (table: RestoTable) => void
}

/** Drawn anew only when something about this table changes: a floor may have hundreds. */
export const TableTile = memo(function TableTile({
  table,
  zoneName,
  total,
  lineCount,
  hasCall,
  qrOrderCount,
  onOpen,
}: TableTileProps) {
  const { name, status, capacity } = table
  const tone = tableStatusTone(status)
  // Without guests the total stays hidden even if it is given. With guests a total of 0 is still
  // shown, as only undefined hides it.
  const hasGuests = status === RESTO_TABLE_STATUS.occupied || status === RESTO_TABLE_STATUS.billRequested
  // With content-visibility the browser skips the drawing of tiles off the screen; the 7rem, equal
  // to min-h-28, hold their place so that scrolling doesn't jump.
  return (
    <button
      type="button"
      className={`flex min-h-28 flex-col gap-1 rounded-lg border-2 p-3 text-left shadow-card transition-shadow [contain-intrinsic-size:auto_7rem] [content-visibility:auto] hover:shadow-raised ${TILE_LOOKS[tone] ?? 'border-line bg-surface'}`}
      onClick={() => onOpen(table)}
    >
      <span className="flex w-full items-start gap-1">
        <span className="flex flex-wrap gap-1">
          {hasCall && (
            <ToneBadge tone="amber" title="Garson çağrısı var" className="motion-safe:animate-pulse">
              <BellRing size={14} aria-label="Garson çağrısı var" />
            </ToneBadge>
          )}
          {qrOrderCount > 0 && (
            <ToneBadge tone="purple" title="QR siparişi onay bekliyor" className="motion-safe:animate-pulse">
              <QrCode size={14} aria-label="QR siparişi onay bekliyor" />
              {qrOrderCount}
            </ToneBadge>
          )}
        </span>
        <ToneBadge tone={tone} className="ml-auto">
          {tableStatusLabel(status) ?? '?'}
        </ToneBadge>
      </span>
      <span className="font-semibold text-lg wrap-anywhere">{name}</span>
      <span className="flex w-full justify-between gap-2 text-muted text-sm">
        {table.zoneName || zoneName}
        {capacity ? (
          <span className="inline-flex items-center gap-1">
            <Users size={14} aria-label="Kapasite" />
            {capacity}
          </span>
        ) : null}
      </span>
      {hasGuests && total !== undefined && (
        <span className="mt-auto flex w-full flex-wrap justify-between gap-x-2">
          <span className="font-semibold tabular-nums">{formatTlPrice(total)}</span>
          <span className="text-muted text-sm">{lineCount} kalem</span>
        </span>
      )}
    </button>
  )
})
