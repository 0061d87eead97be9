import { queryOptions } from '@tanstack/react-query'
import { alertGateRequestOptions } from './alertQueries'
import { moduleSettingsApi } from './api/modules'
import { normalizeListResponse } from './lists'

export type { ModuleSetting } from './api/modules'

const MODULE_SETTINGS_KEY = ['moduleSettings'] as const
const MODULE_SETTINGS_STALE_MS = 5 * 60_000

/** Which modules the business uses. Readers add only how often they ask. */
export const moduleSettingsQuery = () =>
  queryOptions({
    queryKey: MODULE_SETTINGS_KEY,
    queryFn: async context => {
      const { data } = await moduleSettingsApi.getAll(alertGateRequestOptions(context))
      return normalizeListResponse(data).items
    },
    staleTime: MODULE_SETTINGS_STALE_MS,
  })
