import type { QueryFunctionContext } from '@tanstack/react-query'
import { inBackground } from './http/calls'

// The alarm polls for a whole shift and mustn't report each failure. The screens that share its queries do report them.

/** Marks a query that decides whether alerts are watched at all: it reports only the first failure. */
export const asAlertGate = <Query extends { meta: object }>(query: Query) => ({
  ...query,
  meta: { ...query.meta, alertGate: true },
})

export function alertGateRequestOptions({ client, queryKey, meta }: QueryFunctionContext) {
  const state = client.getQueryState(queryKey)
  const keepsFailing = state?.data === undefined && (state?.errorUpdateCount ?? 0) > 0
  return meta?.alertGate === true && keepsFailing ? inBackground : undefined
}

/** Marks the alarm's own poll of a list: it never reports a failure, and keeps its pace while the user works. */
export const asAlertFeed = <Query extends { meta: object }>(query: Query) => ({
  ...query,
  meta: { ...query.meta, alertFeed: true },
  refetchOnWindowFocus: false,
})

/** A screen reports failures until its list has loaded once. */
export const alertFeedRequestOptions = ({ client, queryKey, meta }: QueryFunctionContext) =>
  meta?.alertFeed === true || client.getQueryData(queryKey) !== undefined ? inBackground : undefined
