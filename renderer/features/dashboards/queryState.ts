import { jitteredPollIntervalFn, stopPollingOnClientError } from '@/utils/polling'

interface Reading {
  data: unknown
  isError: boolean
}

/**
 * State of the queries behind a tile, a chart or a list. A failed poll is no error while older data is there: the
 * figures stay.
 */
export const stateOf = (...queries: readonly Reading[]) => ({
  isLoading: queries.some(({ data, isError }) => data === undefined && !isError),
  isError: queries.some(({ data, isError }) => data === undefined && isError),
})

const every = (seconds: number) => ({
  refetchInterval: stopPollingOnClientError(jitteredPollIntervalFn(seconds * 1000)),
})

export const everyMinute = every(60)
export const everyFiveMinutes = every(300)
