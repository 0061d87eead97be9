import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { activeMenuCategoriesQuery } from '@/services/api/menu'
import { productGroupsQuery } from '@/services/api/productGroups'
import type { RestoTable } from '@/services/api/restoTables'
import { ErrorState } from '@/ui/ErrorState'
import { useLeaveGuard } from '@/ui/leaving'
import { PageLoader } from '@/ui/loading'
import { useTableBoardData } from './board/useTableBoardData'
import { OfflineSyncBadge } from './OfflineSyncBadge'
import { TableBoard } from './TableBoard'
import { OrderModeTools } from './table/OrderModeTools'
import { TableView } from './table/TableView'
import { useRestoMenu } from './useRestoMenu'
import { useTableLink } from './useTableLink'

/** The waiter's screen: the floor, and one table at a time. */
export default function RestoOrdersPage() {
  const board = useTableBoardData()
  const [zoneId, setZoneId] = useState('')
  const [categoryId, setCategoryId] = useState<string | null>(null)
  const [opened, open] = useState<RestoTable>()
  // Loaded ahead: the network may be gone by the time the first table is opened.
  useRestoMenu({ isShown: false })
  useQuery(activeMenuCategoriesQuery())
  useQuery(productGroupsQuery())
  // An alert can lead to another table while the waiter splits this one's bill.
  const { leave: askToLeave, question } = useLeaveGuard()
  useTableLink({
    tables: board.tables,
    open: table => (table.id === opened?.id ? undefined : askToLeave(() => open(table))),
  })
  // A late answer may come when the waiter is at another table already.
  const leave = (tableId: string) => open(table => (table?.id === tableId ? undefined : table))

  if (board.isFailed) return <ErrorState message="Masalar alınamadı" onRetry={board.reload} />
  if (!board.zones || !board.tables) return <PageLoader />
  if (opened) {
    const table = board.tables.find(({ id }) => id === opened.id) ?? opened
    return (
      <>
        <TableView
          key={table.id}
          table={table}
          board={board}
          categoryId={categoryId}
          onCategoryChange={setCategoryId}
          onOpenTable={open}
          onLeave={() => leave(table.id)}
        />
        {question}
      </>
    )
  }
  return (
    <TableBoard board={board} zoneId={zoneId} onZoneChange={setZoneId} onOpenTable={open}>
      <h1 className="font-semibold text-2xl">Masa Siparisleri</h1>
      <OfflineSyncBadge />
      <OrderModeTools />
      {question}
    </TableBoard>
  )
}
