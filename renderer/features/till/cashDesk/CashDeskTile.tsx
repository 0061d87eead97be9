/*
 * Draws one table of the cash desk as a button with its name, place and open amount. The checks
 * are summarized first, and the result picks one tone that the tile and its upper badge share. A
 * press hands the table's id to onOpen, so the parent can give the same function to every tile and
 * the memo keeps working.
 */
import { memo } from 'react'
import { formatQuantity } from '@/features/payments/order'
import { Tile, TilePlace, WaitingNote } from '@/features/restaurant/Tile'
import { tableStatusLabel, tableStatusTone } from '@/features/restaurant/tableStatus'
import type { PosOrder } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatLira } from '@/utils/money'
import { summarizeChecks } from './openTables'

interface CashDeskTileProps {
  table: RestoTable
  zoneName?: string
  /**
   * Left out for a table without open checks; the sums are then zero, and the amount isn't shown.
   */
  checks?: readonly PosOrder[]
  /** Whether the bill was paid on this computer, although the server doesn't know it yet. */
  isPaid: boolean
  waitingNote?: string
  onOpen: (id: string) => void
}

/** A table with its open amount. Memoized: a poll renders only the tables that have changed. */
export const CashDeskTile = memo(function CashDeskTile({
  table,
  zoneName,
  checks = [],
  isPaid,
  waitingNote,
  onOpen,
}: CashDeskTileProps) {
  const { id, name, status } = table
  const { checkCount, itemCount, total, atCashDeskCount } = summarizeChecks(checks)
  // The payment on this computer wins over what the server still says: a paid table with 2 checks
  // at the desk turns gray, while the badge at the bottom goes on counting 2.
  const tone = isPaid ? 'gray' : atCashDeskCount > 0 ? 'purple' : tableStatusTone(status)
  return (
    <Tile tone={tone} onClick={() => onOpen(id)}>
      <span className="flex w-full flex-wrap items-start justify-between gap-x-2">
        <span className="min-w-0 font-semibold text-lg wrap-anywhere">{name}</span>
        <ToneBadge tone={tone}>
          {isPaid ? 'Ödendi' : atCashDeskCount > 0 ? 'Kasada' : (tableStatusLabel(status) ?? '?')}
        </ToneBadge>
      </span>
      <TilePlace table={table} zoneName={zoneName} />
      <WaitingNote>{waitingNote}</WaitingNote>
      {checkCount > 0 && (
        <>
          <span className="mt-auto font-semibold text-lg tabular-nums">{formatLira(total)}</span>
          <span className="text-muted text-sm">
            {checkCount} adisyon · {formatQuantity(itemCount)} ürün
          </span>
        </>
      )}
      {atCashDeskCount > 0 && (
        <ToneBadge tone="purple" className="self-start">
          {atCashDeskCount} adisyon kasada
        </ToneBadge>
      )}
    </Tile>
  )
})
