import { useState } from 'react'
import { BackToTableOrderLink } from '@/features/restaurant/BackToTableOrderLink'
import { OrderModeSwitch } from '@/features/restaurant/OrderModeSwitch'
import { useTableLink } from '@/features/restaurant/useTableLink'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { TableDetail } from './TableDetail'
import { TableOverview } from './TableOverview'
import { useCashDesk } from './useCashDesk'
import { useLineEdits } from './useLineEdits'

/** The restaurant's cash desk: every open bill, and one at a time to be corrected and paid. */
export default function CashierPage() {
  const { desk, isFailed, reload } = useCashDesk()
  /** A table, or a check without one. */
  const [openedId, open] = useState<string>()
  const edits = useLineEdits()
  useTableLink({
    tables: desk?.tables,
    hasOpenDocuments: id => desk?.checks.ofTable.has(id) === true,
    open: table => open(table.id),
  })
  // A late answer may come when the cashier is at another table already.
  const leave = (id: string) => open(now => (now === id ? undefined : now))
  const tools = (
    <>
      <BackToTableOrderLink />
      <OrderModeSwitch />
    </>
  )
  if (!desk) return isFailed ? <ErrorState message="Masalar alınamadı" onRetry={reload} /> : <PageLoader />
  const table = desk.tables.find(({ id }) => id === openedId)
  const looseCheck = desk.checks.loose.find(({ id }) => id === openedId)
  const place = table ?? looseCheck
  if (place)
    return (
      <TableDetail
        key={place.id}
        desk={desk}
        edits={edits}
        table={table}
        checks={looseCheck ? [looseCheck] : (desk.checks.ofTable.get(place.id) ?? [])}
        onLeave={() => leave(place.id)}
      >
        {tools}
      </TableDetail>
    )
  return (
    <TableOverview desk={desk} onOpen={open}>
      <h1 className="font-semibold text-2xl">Kasa</h1>
      {tools}
    </TableOverview>
  )
}
