import { type QueryFunctionContext, queryOptions } from '@tanstack/react-query'
import { moduleSettingsApi } from './api/modules'
import { quiet } from './http/calls'
import { normalizeListResponse } from './lists'

export type { ModuleSetting } from './api/modules'

export const MODULE_SETTINGS_KEY = ['moduleSettings'] as const
export const MODULE_SETTINGS_STALE_MS = 5 * 60_000

/** Marks a query that decides whether alerts are watched at all: it reports one failure, then tries on in silence. */
export const ALERT_GATE_META = { alertGate: true }

export function alertGateRequestOptions({ client, queryKey, meta }: QueryFunctionContext) {
  const state = client.getQueryState(queryKey)
  const keepsFailing = state?.data === undefined && (state?.errorUpdateCount ?? 0) > 0
  return meta?.alertGate === true && keepsFailing ? quiet : undefined
}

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
