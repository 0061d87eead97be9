import { useQueryClient } from '@tanstack/react-query'
import { orderTablesQuery, type RestoTable, restoTablesApi } from '@/services/api/restoTables'
import { useWrite, type WriteOptions } from '@/ui/useWrite'
import { createErrorText } from '@/utils/apiErrors'
import { VERSION_CONFLICT_TEXT } from '../tableStatus'

const errorText = createErrorText({ VERSION_CONFLICT: VERSION_CONFLICT_TEXT })

interface StatusChange extends Pick<WriteOptions<RestoTable, unknown>, 'seen' | 'done' | 'onFailed'> {
  to: number
  failed?: string
  onDone?: (table: RestoTable) => void
}

/** Changes the status of the table on the screen. The server refuses if a colleague has changed the table since. */
export function useTableStatusWrite({ to, failed = 'Masa durumu guncellenemedi', onDone, ...write }: StatusChange) {
  const queryClient = useQueryClient()
  return useWrite({
    ...write,
    send: (table: RestoTable) => restoTablesApi.updateStatus(table.id, to, table.version),
    changes: ['guests', 'floor'],
    failed,
    errorText,
    onDone(data, table) {
      // The next tap must send the new version, and may come before the refreshed list.
      const changed = { ...table, status: data.status ?? to, version: data.version ?? table.version }
      queryClient.setQueryData(orderTablesQuery().queryKey, tables =>
        tables?.map(other => (other.id === table.id ? changed : other)),
      )
      onDone?.(table)
    },
  })
}
