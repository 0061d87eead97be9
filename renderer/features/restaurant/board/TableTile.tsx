/*
 * Draws one table of the floor as a clickable tile with its status, place, alerts and open amount.
 * `TableBoard` works out the values beforehand, so the tile only decides what to show. The status
 * picks one tone for both frame and badge, and also decides whether the amount appears.
 */
import { BellRing, QrCode } from 'lucide-react'
import { memo } from 'react'
import type { RestoTable } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTlPrice } from '@/utils/money'
import { Tile, TilePlace, WaitingNote } from '../Tile'
import { tableStatusLabel, tableStatusTone } from '../tableStatus'

/**
 * Apart from `table` and `onOpen`, the props are strings, numbers and booleans, which `memo`
 * compares by value. Passing a new object or array here would make the tile render on each poll.
 */
interface TableTileProps {
  table: RestoTable
  zoneName?: string
  /** In lira. Undefined when no order is still to be served. */
  total?: number
  /**
   * Shown only together with `total`.
   */
  lineCount: number
  hasCall: boolean
  qrOrderCount: number
  waitingNote?: string
  onOpen: (table: RestoTable) => void
}

/** Memoized: a poll renders only the tables that have changed. */
export const TableTile = memo(function TableTile({
  table,
  zoneName,
  total,
  lineCount,
  hasCall,
  qrOrderCount,
  waitingNote,
  onOpen,
}: TableTileProps) {
  const { name, status } = table
  const tone = tableStatusTone(status)
  // The amount needs both a status with guests and a defined `total`. A table already marked dirty
  // therefore shows none, even if an order is still unserved, whereas a total of 0 at an occupied
  // table is displayed.
  const hasGuests = status === RESTO_TABLE_STATUS.occupied || status === RESTO_TABLE_STATUS.billRequested
  // A status without a known label shows "?" so that the badge isn't blank.
  return (
    <Tile tone={tone} onClick={() => onOpen(table)}>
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
      <TilePlace table={table} zoneName={zoneName} />
      <WaitingNote>{waitingNote}</WaitingNote>
      {hasGuests && total !== undefined && (
        <span className="mt-auto flex w-full flex-wrap justify-between gap-x-2">
          <span className="font-semibold tabular-nums">{formatTlPrice(total)}</span>
          <span className="text-muted text-sm">{lineCount} kalem</span>
        </span>
      )}
    </Tile>
  )
})
