import { Armchair, MapPin, ShoppingBag } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { CheckStatusBadge, formatLira, formatQuantity, orderItemCount } from '@/common/orders/order'
import { zoneGroups, zoneTitle } from '@/common/restoTables/floor'
import { StatusCounts, ZoneFilter } from '@/common/tableBoard/TableBoard'
import type { PosOrder } from '@/services/api/pos'
import { EmptyState } from '@/ui/EmptyState'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { CashDeskTile, TILE } from './CashDeskTile'
import { summarizeChecks } from './openTables'
import type { OpenCashDesk } from './useCashDesk'

const GRID = 'grid grid-cols-2 gap-3 cw-sm:grid-cols-3 cw-md:grid-cols-4 cw-lg:grid-cols-5 cw-xl:grid-cols-6'
interface TableOverviewProps {
  desk: OpenCashDesk
  /** The same function for the life of the screen, or each poll draws every table anew. */
  onOpen: (id: string) => void
  /** At the left of the header. */
  children: ReactNode
}

/** Every table with what it owes, and the checks of no table. */
export function TableOverview({ desk: { zones, tables, checks }, onOpen, children }: TableOverviewProps) {
  const [zoneId, setZoneId] = useState('')
  const shown = zoneId ? tables.filter(table => table.zoneId === zoneId) : tables
  const waiting = [...checks.ofTable.values()].filter(own => summarizeChecks(own).atCashDeskCount > 0)
  return (
    <>
      <header className="mb-4 flex flex-wrap items-center gap-3">
        {children}
        <div className="ml-auto w-48">
          <ZoneFilter label="Tüm Bölümler" zones={zones} value={zoneId} onChange={setZoneId} />
        </div>
        <ToneBadge tone="purple">{waiting.length} Kasada</ToneBadge>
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
      {zoneGroups(shown, zones).map(({ zoneId, zone, tables }) => (
        <section key={zoneId} className="mb-6">
          <h2 className="mb-2 flex items-center gap-2 font-semibold">
            <MapPin size={16} aria-hidden />
            {zoneTitle(zone)} <span className="font-normal text-muted">({tables.length} masa)</span>
          </h2>
          <div className={GRID}>
            {tables.map(table => (
              <CashDeskTile
                key={table.id}
                table={table}
                zoneName={zone?.name}
                checks={checks.ofTable.get(table.id)}
                onOpen={onOpen}
              />
            ))}
          </div>
        </section>
      ))}
      {checks.loose.length > 0 && <LooseChecks checks={checks.loose} onOpen={onOpen} />}
    </>
  )
}

const LooseChecks = ({ checks, onOpen }: { checks: readonly PosOrder[]; onOpen: (id: string) => void }) => (
  <section className="mb-6">
    <h2 className="mb-2 flex items-center gap-2 font-semibold">
      <ShoppingBag size={16} aria-hidden />
      Paket / Masasız{' '}
      <span className="font-normal text-muted">
        ({checks.length} adisyon · {formatLira(summarizeChecks(checks).total)})
      </span>
    </h2>
    <div className={GRID}>
      {checks.map(check => (
        <button
          key={check.id}
          type="button"
          className={`${TILE} border-line bg-surface`}
          onClick={() => onOpen(check.id)}
        >
          <span className="flex w-full items-start justify-between gap-2">
            <span className="min-w-0 font-semibold wrap-anywhere">{check.documentNo || 'N/A'}</span>
            <CheckStatusBadge value={check.orderStatus ?? 0} />
          </span>
          <span className="text-muted text-sm">
            {formatTime(check.documentDate, 'HH:mm')} · {formatQuantity(orderItemCount(check))} ürün
            {check.tableNo && ` · ${check.tableNo}`}
          </span>
          <span className="mt-auto font-semibold text-lg tabular-nums">{formatLira(check.totalAmount)}</span>
        </button>
      ))}
    </div>
  </section>
)
