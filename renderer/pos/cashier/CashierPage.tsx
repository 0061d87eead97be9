import { useCallback, useEffect, useState } from 'react'
import { useSearchParams } from 'react-router'
import { BackToTableOrderLink } from '@/common/restoTables/BackToTableOrderLink'
import { OrderModeSwitch } from '@/common/restoTables/OrderModeSwitch'
import { BACK_TABLE_QUERY_PARAM, decideTableDeepLink, TABLE_QUERY_PARAM } from '@/services/tableLinks'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { TableDetail } from './TableDetail'
import { TableOverview } from './TableOverview'
import { type OpenCashDesk, useCashDesk } from './useCashDesk'
import { useLineEdits } from './useLineEdits'

/** The restaurant's cash desk: every open bill, and one at a time to be corrected and paid. */
export default function CashierPage() {
  const { zones, tables, checks, isFailed, reload } = useCashDesk()
  /** A table, or a check without one. */
  const [openedId, open] = useState<string>()
  const edits = useLineEdits()
  const desk = zones && tables && checks ? { zones, tables, checks } : undefined
  useTableLink(desk, open)
  // A late answer may come when the cashier is at another table already.
  const leave = useCallback((id: string) => open(now => (now === id ? undefined : now)), [])

  const [params] = useSearchParams()
  const tools = (
    <>
      <BackToTableOrderLink tableId={params.get(BACK_TABLE_QUERY_PARAM)?.trim() || undefined} />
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

/** Opens the table that the address names, once, and takes it out of the address. */
function useTableLink(desk: OpenCashDesk | undefined, open: (tableId: string) => void) {
  const [params, setParams] = useSearchParams()
  const requestedTableId = params.get(TABLE_QUERY_PARAM)
  useEffect(() => {
    const { consume, openTable } = decideTableDeepLink({
      requestedTableId,
      alreadyConsumed: false,
      isLoading: desk === undefined,
      tableExists: desk?.tables.some(({ id }) => id === requestedTableId) ?? false,
      hasOpenDocuments: desk?.checks.ofTable.has(requestedTableId ?? '') ?? false,
    })
    if (openTable && requestedTableId) open(requestedTableId)
    if (!consume) return
    setParams(
      rest => {
        rest.delete(TABLE_QUERY_PARAM)
        return rest
      },
      { replace: true },
    )
  }, [requestedTableId, desk, open, setParams])
}
