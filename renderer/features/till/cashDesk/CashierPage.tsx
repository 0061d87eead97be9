import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { BackToTableOrderLink } from '@/features/restaurant/BackToTableOrderLink'
import { OfflineSyncBadge } from '@/features/restaurant/OfflineSyncBadge'
import { OrderModeSwitch } from '@/features/restaurant/OrderModeSwitch'
import { useRestoMenu } from '@/features/restaurant/useRestoMenu'
import { useTableLink } from '@/features/restaurant/useTableLink'
import { activeMenuCategoriesQuery } from '@/services/api/menu'
import { activeBankAccountsQuery, activeCashRegistersQuery } from '@/services/api/moneyHolders'
import type { PosOrder } from '@/services/api/pos'
import type { RestoTable } from '@/services/api/restoTables'
import { realIdOf } from '@/services/offline/idMap'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { AddItemsDialog, useMayAddItems } from './AddItemsDialog'
import { TableDetail } from './TableDetail'
import { TableOverview } from './TableOverview'
import { type CashDesk, useCashDesk } from './useCashDesk'
import { useLineEdits } from './useLineEdits'

/** A waiter may move the guests while the cashier looks for their products. */
const tableOfChecks = ({ tables, checks }: CashDesk, wanted: readonly PosOrder[]) =>
  tables.find(({ id }) => checks.ofTable.get(id)?.some(check => wanted.some(({ id }) => id === check.id)))

/** The restaurant's cash desk: every open bill, and one at a time to be corrected and paid. */
export default function CashierPage() {
  const { desk, isFailed, reload, reloadChecks } = useCashDesk()
  /** Id of a table, or of a check without a table. */
  const [openedId, open] = useState<string>()
  /** The table whose "Ürün Ekle" is open. It stays open when the answer to a payment closes the table. */
  const [adding, add] = useState<{ to: RestoTable; beside: readonly PosOrder[] }>()
  const [zoneId, setZoneId] = useState('')
  const edits = useLineEdits()
  // Loaded ahead: the network may be gone by the time a guest orders or pays at the desk.
  const mayAdd = useMayAddItems()
  useRestoMenu({ enabled: mayAdd })
  useQuery({ ...activeMenuCategoriesQuery(), enabled: mayAdd })
  useQuery(activeCashRegistersQuery())
  useQuery(activeBankAccountsQuery())
  useTableLink({
    tables: desk?.tables,
    bills: {
      reload(tableId) {
        // Otherwise another table's bill could be paid in place of this one, as long as the checks are on their way.
        open(now => (now === tableId ? now : undefined))
        return reloadChecks()
      },
      isOpen: id => desk?.checks.ofTable.has(id) === true,
    },
    // The cashier may have opened another bill since then.
    open: table => open(now => now ?? table.id),
  })
  // A late answer may come when the cashier is at another table already.
  const leave = (id?: string) => open(now => (now === id ? undefined : now))
  const tools = (
    <>
      <OfflineSyncBadge />
      <BackToTableOrderLink />
      <OrderModeSwitch />
    </>
  )
  if (!desk) return isFailed ? <ErrorState message="Masalar alınamadı" onRetry={reload} /> : <PageLoader />
  const table = desk.tables.find(({ id }) => id === openedId)
  // A check that was made without a server gets its real id while it may be open.
  const looseCheck = desk.checks.loose.find(({ id }) => openedId && realIdOf(id) === realIdOf(openedId))
  const place = table ?? looseCheck
  return (
    <>
      {place ? (
        <TableDetail
          key={openedId}
          desk={desk}
          edits={edits}
          table={table}
          checks={looseCheck ? [looseCheck] : (desk.checks.ofTable.get(place.id) ?? [])}
          onAdd={to => add({ to, beside: desk.checks.ofTable.get(to.id) ?? [] })}
          onLeave={() => leave(openedId)}
        >
          {tools}
        </TableDetail>
      ) : (
        <TableOverview desk={desk} zoneId={zoneId} onZoneChange={setZoneId} onOpen={open}>
          <h1 className="font-semibold text-2xl">Kasa</h1>
          {tools}
        </TableOverview>
      )}
      {adding && (
        <AddItemsDialog table={tableOfChecks(desk, adding.beside) ?? adding.to} onClose={() => add(undefined)} />
      )}
    </>
  )
}
