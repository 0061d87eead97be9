/*
 * Draws the floor as tiles grouped by zone, under a header with a zone filter and counts by
 * status, and a row of notices. The data and the chosen zone come from the caller, who hears of a
 * new zone or an opened table through the callbacks. The zone narrows the tiles alone; the counts
 * and notices are given the whole floor. For each tile the board looks up checks, calls and QR
 * orders by the table's id and hands the results on as plain values.
 */
import { Armchair, MapPin } from 'lucide-react'
import type { ReactNode } from 'react'
import type { RestoTable, RestoZone } from '@/services/api/restoTables'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'
import { EmptyState } from '@/ui/EmptyState'
import { SelectInput } from '@/ui/SelectInput'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { zoneGroups, zoneTitle } from '../restoTables/floor'
import { KitchenPrintIssues, QrApprovals, WaiterCalls } from './BoardNotices'
import { awaitedOrders } from './board'
import { TableTile } from './TableTile'
import type { useTableBoardData } from './useTableBoardData'

/**
 * The 2rem in compact are the four gaps of 0.5rem between five columns. At a width of 62rem a
 * column takes at least (62 - 2) / 5 = 12rem, so a sixth doesn't fit. At 42rem a fifth would be
 * 8rem, so the minimum of 9rem holds instead and four columns fit.
 */
const GRIDS = {
  page: 'gap-3 grid-cols-2 cw-sm:grid-cols-3 cw-md:grid-cols-4 cw-lg:grid-cols-5 cw-xl:grid-cols-6',
  /** At most five in a row. */
  compact: 'gap-2 grid-cols-[repeat(auto-fill,minmax(max(9rem,calc((100%-2rem)/5)),1fr))]',
}

interface TableBoardProps {
  variant?: keyof typeof GRIDS
  /**
   * Follows the hook's return type, so a field renamed there fails to compile here.
   */
  board: ReturnType<typeof useTableBoardData>
  /** Empty for the whole floor. */
  zoneId: string
  onZoneChange: (zoneId: string) => void
  /** The same function for the life of the screen, or each poll draws every table anew. */
  onOpenTable: (table: RestoTable) => void
  /** At the left of the header. */
  children?: ReactNode
}

/** The restaurant's floor as it is now. */
export function TableBoard({ variant = 'page', board, zoneId, onZoneChange, onOpenTable, children }: TableBoardProps) {
  // Both lists may be undefined; the empty defaults let the code below filter and count without
  // checks.
  const { zones = [], tables = [], checksOfTable, waiterCalls, pendingQrOrders, printIssues } = board
  const shown = zoneId ? tables.filter(table => table.zoneId === zoneId) : tables
  // A set, so a table that called twice counts once and no tile has to walk through the calls.
  const callers = new Set(waiterCalls.map(({ restoTableId }) => restoTableId))
  return (
    <>
      <header className="mb-4 flex flex-wrap items-center gap-3">
        {children}
        <div className="ml-auto w-48">
          <ZoneFilter zones={zones} value={zoneId} onChange={onZoneChange} />
        </div>
        <StatusCounts tables={tables} />
      </header>
      <div className="mb-4 grid items-start gap-3 empty:hidden cw-lg:auto-cols-fr cw-lg:grid-flow-col">
        <WaiterCalls calls={waiterCalls} />
        <QrApprovals tables={tables} rowsOfTable={pendingQrOrders} onOpen={onOpenTable} />
        <KitchenPrintIssues tables={tables} rowsOfTable={printIssues} onOpen={onOpenTable} />
      </div>
      {tables.length === 0 && (
        <EmptyState
          icon={Armchair}
          title="Henuz masa tanimlanmamis"
          description="Masa yonetimi sayfasindan masa ekleyebilirsiniz"
        />
      )}
      {zoneGroups(shown, zones).map(({ zoneId, zone, tables }) => (
        <section key={zoneId} className="mb-6">
          <h2 className="mb-2 flex items-center gap-2 font-semibold">
            <MapPin size={16} aria-hidden />
            {zoneTitle(zone)} <span className="font-normal text-muted">({tables.length} masa)</span>
          </h2>
          <div className={`grid ${GRIDS[variant]}`}>
            {tables.map(table => (
              <TableTile
                key={table.id}
                table={table}
                zoneName={zone?.name}
                {...awaitedOrders(checksOfTable?.get(table.id))}
                hasCall={callers.has(table.id)}
                qrOrderCount={pendingQrOrders.get(table.id)?.length ?? 0}
                onOpen={onOpenTable}
              />
            ))}
          </div>
        </section>
      ))}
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
 * Leaves out a zone only when isActive is exactly false; one without the flag can still be chosen.
 * The caller gets the bare id, not the event.
 */
export const ZoneFilter = ({ label = 'Tum Bolumler', zones, value, onChange }: ZoneFilterProps) => (
  <SelectInput
    aria-label="Bölge filtresi"
    placeholder={label}
    options={zones
      .filter(({ isActive }) => isActive !== false)
      .map(zone => ({ value: zone.id, label: zoneTitle(zone) }))}
    value={value}
    onChange={({ target }) => onChange(target.value)}
  />
)

const { empty, occupied, billRequested, dirty } = RESTO_TABLE_STATUS
/**
 * Their order here is their order on the screen. A table with a status that isn't listed is
 * counted nowhere, so the badges may add up to less than the number of tables.
 */
const COUNTS: readonly { status: number; label: string; tone: BadgeTone }[] = [
  { status: empty, label: 'Bos', tone: 'green' },
  { status: occupied, label: 'Dolu', tone: 'red' },
  { status: billRequested, label: 'Hesap', tone: 'orange' },
  { status: dirty, label: 'Temizlenecek', tone: 'teal' },
]

/** Of the whole floor, whichever zone is shown. */
export const StatusCounts = ({ tables }: { tables: readonly RestoTable[] }) => (
  <ul className="flex flex-wrap gap-2">
    {COUNTS.map(({ status, label, tone }) => {
      // A count of 0 is shown for every status but dirty: a floor of 3 empty tables reads 3, 0 and
      // 0, with no fourth badge.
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
