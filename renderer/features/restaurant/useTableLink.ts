import { useEffect, useEffectEvent, useState } from 'react'
import { useSearchParams } from 'react-router'
import type { RestoTable } from '@/services/api/restoTables'
import { decideTableDeepLink, TABLE_QUERY_PARAM } from '@/utils/tableLinks'

interface TableLink {
  /** Undefined while the screen is loading. */
  tables: readonly RestoTable[] | undefined
  /** For screens that open only tables with a bill. Reloaded first: the bills may lack a table's first order. */
  bills?: { reload: (tableId: string) => Promise<unknown>; isOpen: (tableId: string) => boolean }
  open: (table: RestoTable) => void
}

/** Opens the table that the address names, once, and takes it out of the address. */
export function useTableLink({ tables, bills, open }: TableLink) {
  const [params, setParams] = useSearchParams()
  const tableId = params.get(TABLE_QUERY_PARAM)
  const [isReloaded, setReloaded] = useState(false)
  const reloadBills = useEffectEvent((requestedTableId: string) => bills?.reload(requestedTableId))
  useEffect(() => {
    if (!tableId) return
    let isCurrent = true
    Promise.resolve(reloadBills(tableId)).finally(() => isCurrent && setReloaded(true))
    return () => {
      isCurrent = false
      setReloaded(false)
    }
  }, [tableId])
  const answerRequest = useEffectEvent((requestedTableId: string | null, isLoading: boolean) => {
    const table = tables?.find(({ id }) => id === requestedTableId)
    const { consume, openTable } = decideTableDeepLink({
      requestedTableId,
      // Always false: a link that was handled is removed from the address.
      alreadyConsumed: false,
      isLoading,
      tableExists: table !== undefined,
      hasOpenDocuments: table !== undefined && (!bills || bills.isOpen(table.id)),
    })
    if (table && openTable) open(table)
    if (!consume) return
    setParams(
      rest => {
        rest.delete(TABLE_QUERY_PARAM)
        return rest
      },
      { replace: true },
    )
  })
  const isLoading = tables === undefined || !isReloaded
  useEffect(() => answerRequest(tableId, isLoading), [tableId, isLoading])
}
