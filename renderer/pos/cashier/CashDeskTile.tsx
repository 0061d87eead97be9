import { Users } from 'lucide-react'
import { memo } from 'react'
import { formatLira, formatQuantity } from '@/common/orders/order'
import { tableStatusLabel, tableStatusTone } from '@/common/restoTables/tableStatus'
import { TILE_LOOKS } from '@/common/tableBoard/TableTile'
import type { PosOrder } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { ToneBadge } from '@/ui/ToneBadge'
import { summarizeChecks } from './openTables'

export const TILE =
  'flex min-h-28 flex-col gap-1 rounded-lg border-2 p-3 text-left shadow-card transition-shadow [contain-intrinsic-size:auto_7rem] [content-visibility:auto] hover:shadow-raised'

interface CashDeskTileProps {
  table: RestoTable
  zoneName?: string
  checks?: readonly PosOrder[]
  onOpen: (id: string) => void
}

/** A table with what it owes. Drawn anew only when that changes. */
export const CashDeskTile = memo(function CashDeskTile({ table, zoneName, checks = [], onOpen }: CashDeskTileProps) {
  const { id, name, status, capacity } = table
  const { checkCount, itemCount, total, atCashDeskCount } = summarizeChecks(checks)
  const tone = atCashDeskCount > 0 ? 'purple' : tableStatusTone(status)
  return (
    <button
      type="button"
      className={`${TILE} ${TILE_LOOKS[tone] ?? 'border-line bg-surface'}`}
      onClick={() => onOpen(id)}
    >
      <span className="flex w-full items-start justify-between gap-2">
        <span className="min-w-0 font-semibold text-lg wrap-anywhere">{name}</span>
        <ToneBadge tone={tone}>{atCashDeskCount > 0 ? 'Kasada' : (tableStatusLabel(status) ?? '?')}</ToneBadge>
      </span>
      <span className="flex w-full justify-between gap-2 text-muted text-sm">
        {table.zoneName || zoneName}
        {capacity ? (
          <span className="inline-flex items-center gap-1">
            <Users size={14} aria-label="Kapasite" />
            {capacity}
          </span>
        ) : null}
      </span>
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
    </button>
  )
})
