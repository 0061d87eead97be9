import { useQueryClient } from '@tanstack/react-query'
import {
  type RestoOrderSettings,
  restoOrderSettingsApi,
  restoOrderSettingsQuery,
} from '@/services/api/restoOrderSettings'
import { useWrite, type WriteOptions } from '@/ui/useWrite'

/** Saves some of the restaurant's settings and keeps the others. The alarm and the next receipt use them at once. */
export function useRestoSettingsWrite(
  texts: Pick<WriteOptions<RestoOrderSettings, RestoOrderSettings>, 'done' | 'failed'>,
) {
  const client = useQueryClient()
  return useWrite({
    ...texts,
    send: restoOrderSettingsApi.update,
    changes: ['settings'],
    onDone: answer => client.setQueryData(restoOrderSettingsQuery().queryKey, before => ({ ...before, ...answer })),
  })
}
