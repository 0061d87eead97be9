/*
 * Shows the floor of the cash desk: the tables by zone, then the checks that belong to no table.
 * Desk data comes in from above, and a pressed tile sends an id back through onOpen, which opens
 * the bill. The zone filter narrows only the table tiles, while the counts in the header and the
 * loose checks stay those of the whole restaurant. Two different notices tell a restaurant without
 * tables from one where nobody owes anything.
 */
import { Armchair, ShoppingBag } from 'lucide-react'
import type { ReactNode } from 'react'
import { CheckStatusBadge, formatQuantity, orderItemCount, packageName } from '@/features/payments/order'
import { waitingNote } from '@/features/payments/waitingBills'
import { FloorSection, ZoneSections } from '@/features/restaurant/FloorSection'
import { StatusCounts, ZoneFilter } from '@/features/restaurant/TableBoard'
import { Tile, WaitingNote } from '@/features/restaurant/Tile'
import type { PosOrder } from '@/services/api/pos'
import { EmptyState } from '@/ui/EmptyState'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { formatLira } from '@/utils/money'
import { CashDeskTile } from './CashDeskTile'
import { summarizeChecks } from './openTables'
import type { CashDesk } from './useCashDesk'

interface TableOverviewProps {
  desk: CashDesk
  /** Empty for the whole floor. */
  zoneId: string
  onZoneChange: (zoneId: string) => void
  /** Gets the id of a table or of a check without one. Must be stable: otherwise each poll renders every table. */
  onOpen: (id: string) => void
  /** At the left of the header. */
  children: ReactNode
}

/** Every table with its open amount, and the checks without a table. */
export function TableOverview({ desk, zoneId, onZoneChange, onOpen, children }: TableOverviewProps) {
  // The checks come already split: ofTable maps a table's id to its checks and has no entry to
  // rely on for a free table, while loose is a plain list.
  const { zones, tables, checks, paidTableIds } = desk
  const shown = zoneId ? tables.filter(table => table.zoneId === zoneId) : tables
  // Counts tables, not checks: a table with 2 checks at the desk adds 1. Loose checks aren't
  // counted, and the chosen zone makes no difference.
  const atCashDesk = [...checks.ofTable.values()].filter(own => summarizeChecks(own).atCashDeskCount > 0)
  return (
    <>
      <header className="mb-4 flex flex-wrap items-center gap-3">
        {children}
        <div className="ml-auto w-48">
          <ZoneFilter label="Tüm Bölümler" zones={zones} value={zoneId} onChange={onZoneChange} />
        </div>
        <ToneBadge tone="purple">{atCashDesk.length} Kasada</ToneBadge>
        <StatusCounts tables={tables} />
      </header>
      {tables.length + checks.loose.length === 0 && (
        <EmptyState
          icon={Armchair}
          title="Henüz masa tanımlanmamış"
          description="Masa yönetimi sayfasından masa ekleyebilirsiniz"
        />
      )}
      {tables.length > 0 && checks.ofTable.size + checks.loose.length === 0 && (
        <p className="mb-4 text-muted">Şu anda açık adisyon yok</p>
      )}
      <ZoneSections tables={shown} zones={zones}>
        {(table, zone) => (
          <CashDeskTile
            key={table.id}
            table={table}
            zoneName={zone?.name}
            checks={checks.ofTable.get(table.id)}
            isPaid={paidTableIds.has(table.id)}
            waitingNote={waitingNote(checks.ofTable.get(table.id), paidTableIds.has(table.id))}
            onOpen={onOpen}
          />
        )}
      </ZoneSections>
      {checks.loose.length > 0 && <LooseChecks checks={checks.loose} onOpen={onOpen} />}
    </>
  )
}

interface LooseChecksProps {
  checks: readonly PosOrder[]
  /**
   * Gets the id of a check here, through the same function that gets table ids from the tiles
   * above. The page tells them apart by looking for a table first.
   */
  onOpen: (id: string) => void
}

/**
 * These tiles aren't memoized, so they may make a new click handler on each render. The note sums
 * up the whole group, while each tile shows the total of its own check. A table number that the
 * check still carries is shown as plain text.
 */
const LooseChecks = ({ checks, onOpen }: LooseChecksProps) => (
  <FloorSection
    icon={ShoppingBag}
    title="Paket / Masasız"
    note={`${checks.length} adisyon · ${formatLira(summarizeChecks(checks).total)}`}
  >
    {checks.map(check => (
      <Tile key={check.id} onClick={() => onOpen(check.id)}>
        <span className="flex w-full items-start justify-between gap-2">
          <span className="min-w-0 font-semibold wrap-anywhere">{check.documentNo || 'N/A'}</span>
          <CheckStatusBadge value={check.orderStatus ?? 0} />
        </span>
        <span className="wrap-anywhere empty:hidden">{packageName(check)}</span>
        <span className="text-muted text-sm">
          {formatTime(check.documentDate, 'HH:mm')} · {formatQuantity(orderItemCount(check))} ürün
          {check.tableNo && ` · ${check.tableNo}`}
        </span>
        <WaitingNote>{waitingNote([check])}</WaitingNote>
        <span className="mt-auto font-semibold text-lg tabular-nums">{formatLira(check.totalAmount)}</span>
      </Tile>
    ))}
  </FloorSection>
)
