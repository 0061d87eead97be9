import { useEffect, useEffectEvent } from 'react'
import { useSearchParams } from 'react-router'
import type { RestoTable } from '@/services/api/restoTables'
import { decideTableDeepLink, TABLE_QUERY_PARAM } from '@/utils/tableLinks'

interface TableLink {
  /** Missing while the screen is loading. */
  tables: readonly RestoTable[] | undefined
  /** Where only tables with a bill are opened. */
  hasOpenDocuments?: (tableId: string) => boolean
  open: (table: RestoTable) => void
}

/** Opens the table that the address names, once, and takes it out of the address. */
export function useTableLink({ tables, hasOpenDocuments = () => true, open }: TableLink) {
  const [params, setParams] = useSearchParams()
  const tableId = params.get(TABLE_QUERY_PARAM)
  const answerRequest = useEffectEvent((requestedTableId: string | null, isLoading: boolean) => {
    const table = tables?.find(({ id }) => id === requestedTableId)
    const { consume, openTable } = decideTableDeepLink({
      requestedTableId,
      // A request that was answered is no longer in the address.
      alreadyConsumed: false,
      isLoading,
      tableExists: table !== undefined,
      hasOpenDocuments: table !== undefined && hasOpenDocuments(table.id),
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
  useEffect(() => answerRequest(tableId, tables === undefined), [tableId, tables])
}
