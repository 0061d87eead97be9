import { jitteredPollIntervalFn, stopPollingOnClientError } from '@/utils/polling'

interface Reading {
  data: unknown
  isError: boolean
}

/** How far the queries behind a tile, a chart or a list have come, as these take it. Old figures stand when a poll fails. */
export const stateOf = (...queries: readonly Reading[]) => ({
  isLoading: queries.some(({ data, isError }) => data === undefined && !isError),
  isError: queries.some(({ data, isError }) => data === undefined && isError),
})

const every = (seconds: number) => ({
  refetchInterval: stopPollingOnClientError(jitteredPollIntervalFn(seconds * 1000)),
})

export const everyMinute = every(60)
export const everyFiveMinutes = every(300)
