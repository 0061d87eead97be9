/*
 * Puts the checks of one bill beside their payment. The checks pass through the shared edits
 * first, and the list, the title and the payment panel all work with that result, so that the
 * amount to be paid matches the lines on the screen. The panel also gets the functions that settle
 * pending edits and pay after them. Leaving, emptying the last check and a finished payment all
 * end in the same onLeave.
 */
import { ArrowLeft, Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { packageName } from '@/features/payments/order'
import { PaymentPanel } from '@/features/payments/PaymentPanel'
import { useParticipants } from '@/features/restaurant/orderSettings'
import type { PosOrder } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { Button } from '@/ui/Button'
import { withBrandPrefix } from '@/utils/brands'
import { useMayAddItems } from './AddItemsDialog'
import { OpenChecks } from './OpenChecks'
import { TableActions } from './TableActions'
import type { CashDesk } from './useCashDesk'
import type { useLineEdits } from './useLineEdits'

interface TableDetailProps {
  desk: CashDesk
  edits: ReturnType<typeof useLineEdits>
  /** Undefined for a check without a table. */
  table: RestoTable | undefined
  /**
   * May be empty while the page is open, for example when another till has closed the bill. The
   * payment panel then gives way to a notice.
   */
  checks: readonly PosOrder[]
  onAdd: (table: RestoTable) => void
  onLeave: () => void
  /** At the right of the header. */
  children: ReactNode
}

/** One bill: its checks to be corrected, and the payment beside them. */
export function TableDetail({ desk, edits, table, checks: listed, onAdd, onLeave, children }: TableDetailProps) {
  // Below this line nothing may use the listed checks directly: a quantity just raised from 2 to 5
  // would show in the list, but not in the amount to be paid.
  const checks = edits.show(listed)
  // Called without a table as well, since a hook can't be skipped from one render to the next.
  const participants = useParticipants(table?.id)
  return (
    <>
      <header className="mb-4 flex flex-wrap items-center gap-3">
        <Button look="secondary" icon={ArrowLeft} className="min-h-11" onClick={onLeave}>
          Masalara Dön
        </Button>
        <DetailTitle desk={desk} table={table} check={checks[0]} />
        <div className="ml-auto flex flex-wrap items-center gap-3">
          {table && <TableActions desk={desk} table={table} hasChecks={checks.length > 0} onLeave={onLeave} />}
          {children}
        </div>
      </header>
      <div className="grid items-start gap-4 cw-sm:grid-cols-[1fr_20rem] cw-lg:grid-cols-[1fr_24rem]">
        <OpenChecks checks={checks} edits={edits} onEmptied={onLeave}>
          {table && <AddButton onClick={() => onAdd(table)} />}
        </OpenChecks>
        {checks.length === 0 ? (
          <div className="rounded-lg border border-line bg-surface p-8 text-center">
            <p className="font-semibold">Ödenecek Adisyon Yok</p>
            <p className="mt-1 text-muted">Masalar listesine dönebilirsiniz</p>
          </div>
        ) : (
          <PaymentPanel
            orders={checks}
            tableId={table?.id}
            tableName={table?.name}
            participants={participants}
            settleEdits={edits.settle}
            payAfterEdits={edits.payAfterEdits}
            onPaid={onLeave}
          />
        )}
      </div>
    </>
  )
}

interface DetailTitleProps {
  desk: CashDesk
  table: RestoTable | undefined
  check: PosOrder | undefined
}

function DetailTitle({ desk, table, check }: DetailTitleProps) {
  // The table's own zone and brand names go first; the zone only fills in those that are missing
  // or empty.
  const zone = desk.zones.find(({ id }) => id === table?.zoneId)
  // A table without any such name leaves this empty, and the line below the title is dropped. A
  // check without a table shows its package name or a fixed text instead.
  const place = table
    ? withBrandPrefix(table.zoneName || zone?.name || '', table.brandName || zone?.brandName)
    : (check && packageName(check)) || 'Paket / Masasız'
  return (
    <div className="min-w-0">
      <h1 className="font-semibold text-2xl wrap-anywhere">
        {table?.name ?? (check?.tableNo || check?.documentNo || 'Paket Sipariş')}
      </h1>
      {place && <p className="text-muted">{place}</p>}
    </div>
  )
}

function AddButton({ onClick }: { onClick: () => void }) {
  // Without the right the button stays visible but disabled, and its title says which right is
  // needed.
  const mayAdd = useMayAddItems()
  return (
    <Button
      look="secondary"
      icon={Plus}
      className="min-h-11"
      title={mayAdd ? 'Masaya ürün ekle' : 'Ürün eklemek için Masa Sipariş yetkisi gerekir'}
      disabled={!mayAdd}
      onClick={onClick}
    >
      Ürün Ekle
    </Button>
  )
}
