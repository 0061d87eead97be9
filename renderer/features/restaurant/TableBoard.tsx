/*
 * Draws the live floor: a header with the zone filter and status counts, notices that need
 * attention, and the tables grouped by zone. Everything comes from the `board` object of the
 * caller, which this component joins per table by id before passing plain values to each
 * `TableTile`. The zone filter narrows only the tiles, while notices and counts cover the whole
 * floor, so a call from a hidden zone isn't missed. Clicking a tile or a table in a notice leads
 * to `onOpenTable`.
 */
import { Armchair } from 'lucide-react'
import type { ReactNode } from 'react'
import { waitingNote } from '@/features/payments/waitingBills'
import type { RestoTable, RestoZone } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { EmptyState } from '@/ui/EmptyState'
import { ErrorState } from '@/ui/ErrorState'
import { SelectInput } from '@/ui/SelectInput'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { KitchenPrintIssues, QrApprovals, WaiterCalls } from './board/BoardNotices'
import { unservedOrders } from './board/board'
import { TableTile } from './board/TableTile'
import type { useTableBoardData } from './board/useTableBoardData'
import { type TableBoardVariant, ZoneSections } from './FloorSection'
import { isInUse, zoneTitle } from './floor'

interface TableBoardProps {
  variant?: TableBoardVariant
  board: ReturnType<typeof useTableBoardData>
  /** Empty for the whole floor. */
  zoneId: string
  /**
   * The choice belongs to the caller. `RestoOrdersPage` keeps it in its own state, so the filter
   * is still set when the waiter comes back from a table.
   */
  onZoneChange: (zoneId: string) => void
  /** Must be a stable function: otherwise each poll renders every table. */
  onOpenTable: (table: RestoTable) => void
  /** At the left of the header. */
  children?: ReactNode
}

/** The restaurant's floor as it is now. */
export function TableBoard({ variant, board, zoneId, onZoneChange, onOpenTable, children }: TableBoardProps) {
  // Zones and tables fall back to empty lists. `checksOfTable` and `paidTableIds` may be absent,
  // hence the optional calls below, and the tiles are drawn without that information.
  const { zones = [], tables = [], checksOfTable, paidTableIds, waiterCalls, pendingQrOrders, printIssues } = board
  const shown = zoneId ? tables.filter(table => table.zoneId === zoneId) : tables
  // A set, so that each tile finds its answer in one lookup and two calls from the same table mark
  // it once.
  const callers = new Set(waiterCalls.map(({ restoTableId }) => restoTableId))
  // The grid of notices disappears through `empty:hidden`, which works only if a notice with
  // nothing to say renders no element at all. The empty state tests `tables`, not `shown`: a zone
  // without tables must not claim that the restaurant has none.
  return (
    <>
      <header className="mb-4 flex flex-wrap items-center gap-3">
        {children}
        <div className="ml-auto w-48">
          <ZoneFilter zones={zones} value={zoneId} onChange={onZoneChange} />
        </div>
        <StatusCounts tables={tables} />
      </header>
      <div className="mb-4 grid items-start gap-3 empty:hidden cw-md:auto-cols-fr cw-md:grid-flow-col">
        <WaiterCalls calls={waiterCalls} />
        <QrApprovals tables={tables} rowsOfTable={pendingQrOrders} onOpen={onOpenTable} />
        <KitchenPrintIssues tables={tables} rowsOfTable={printIssues} onOpen={onOpenTable} />
        {board.isCheckLoadFailed && (
          <ErrorState variant="inline" message="Açık adisyonlar alınamadı" onRetry={board.reload} />
        )}
      </div>
      {tables.length === 0 && (
        <EmptyState
          icon={Armchair}
          title="Henuz masa tanimlanmamis"
          description="Masa yonetimi sayfasindan masa ekleyebilirsiniz"
        />
      )}
      <ZoneSections tables={shown} zones={zones} variant={variant}>
        {(table, zone) => (
          <TableTile
            key={table.id}
            table={table}
            zoneName={zone?.name}
            {...unservedOrders(checksOfTable?.get(table.id))}
            hasCall={callers.has(table.id)}
            qrOrderCount={pendingQrOrders.get(table.id)?.length ?? 0}
            waitingNote={waitingNote(checksOfTable?.get(table.id), paidTableIds?.has(table.id))}
            onOpen={onOpenTable}
          />
        )}
      </ZoneSections>
    </>
  )
}

interface ZoneFilterProps {
  label?: string
  zones: readonly RestoZone[]
  value: string
  onChange: (zoneId: string) => void
}

/**
 * Zones that fail `isInUse` aren't offered as a choice, though their tables still pass the filter
 * in `TableBoard` while no zone is chosen.
 */
export const ZoneFilter = ({ label = 'Tum Bolumler', zones, value, onChange }: ZoneFilterProps) => (
  <SelectInput
    aria-label="Bölge filtresi"
    placeholder={label}
    options={zones.filter(isInUse).map(zone => ({ value: zone.id, label: zoneTitle(zone) }))}
    value={value}
    onChange={({ target }) => onChange(target.value)}
  />
)

const { empty, occupied, billRequested, dirty } = RESTO_TABLE_STATUS
/**
 * The order here is the order of the badges. A table with any other status is counted in none of
 * them, so the badges may add up to less than the number of tables.
 */
const COUNTS: readonly { status: number; label: string; tone: BadgeTone }[] = [
  { status: empty, label: 'Bos', tone: 'green' },
  { status: occupied, label: 'Dolu', tone: 'red' },
  { status: billRequested, label: 'Hesap', tone: 'orange' },
  { status: dirty, label: 'Temizlenecek', tone: 'teal' },
]

/** Counts the tables of the whole floor, even while only one zone is shown. */
export const StatusCounts = ({ tables }: { tables: readonly RestoTable[] }) => (
  <ul className="flex flex-wrap gap-2">
    {COUNTS.map(({ status, label, tone }) => {
      // Only the badge for dirty tables is dropped at zero. With 7 empty and 3 occupied tables the
      // list reads 7, 3 and 0, and the fourth badge is absent.
      const count = tables.filter(table => table.status === status).length
      return (
        (count > 0 || status !== dirty) && (
          <li key={status}>
            <ToneBadge tone={tone}>
              {count} {label}
            </ToneBadge>
          </li>
        )
      )
    })}
  </ul>
)
