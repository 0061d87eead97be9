import type { QueryClient, QueryFunction, QueryKey, RefetchOptions, SkipToken } from '@tanstack/react-query'
import type { ListPage } from '@/services/lists'
import { isOnline } from '@/services/offline/status'
import { isSame } from '@/utils/mergeEdits'
import { wait } from '@/utils/wait'
import { CHANGED_TEXT } from './useCarefulSend'

/** Returns the data of a query: as the screen shows it, or as it was when a dialog opened. */
export type ReadData = <Data>(queryKey: QueryKey) => Data | undefined

/** The facts on which a decision is based. */
export interface SeenFacts<Input> {
  /** The queries whose data `pick` reads. */
  queryKeys: readonly QueryKey[]
  /** Returns the facts that matter for the sent input, as plain data that can be compared. */
  pick: (read: ReadData, input: Input) => unknown
  /** Fetches the record, so that the screen shows its current state. */
  refetch: (client: QueryClient, options?: RefetchOptions) => Promise<void>
}

/** Takes the screen's query, and picks from its data the facts for a decision: amounts, states, who is responsible. */
export const factsIn = <Answer, Key extends QueryKey, Input = unknown>(
  { queryKey }: { queryKey: Key; queryFn?: QueryFunction<Answer, Key> | SkipToken },
  factsOf: (answer: Answer, input: Input) => unknown,
): SeenFacts<Input> => ({
  queryKeys: [queryKey],
  pick(read, input) {
    const answer = read<Answer>(queryKey)
    // In brackets: a fact that is null must differ from missing data.
    return answer === undefined ? null : [factsOf(answer, input)]
  },
  refetch: (client, options) => client.refetchQueries({ queryKey, exact: true }, { throwOnError: true, ...options }),
})

/** The longest time for which fetching its facts may delay a step that guests wait for. */
export const LONGEST_READING_MS = 5000

/** For a step that also works without a server: it is sent even if its facts can't be fetched, or not in time. */
export const ifKnown = <Input>(facts: SeenFacts<Input>): SeenFacts<Input> => ({
  ...facts,
  async refetch(client) {
    if (isOnline()) await Promise.race([facts.refetch(client).catch(() => {}), wait(LONGEST_READING_MS)])
  },
})

/** A line that stays silent for this long holds up no further decision. */
const LONGEST_SHARED_MS = 10_000

/**
 * For quick decisions about the rows of one list, but not about money: they share one fetch. If each of them began a new
 * one, it would delay all those before it.
 */
export function withSharedFetch<Input>(facts: SeenFacts<Input>): SeenFacts<Input> {
  let begunAt = 0
  return {
    ...facts,
    async refetch(client) {
      const cancelRefetch = Date.now() - begunAt > LONGEST_SHARED_MS
      if (cancelRefetch) begunAt = Date.now()
      await facts.refetch(client, { cancelRefetch })
      begunAt = 0
    },
  }
}

/** The row as the list has it now. Undefined if the list no longer has it, for example after newer rows. */
export const rowIn = <Row extends { id: string }>(list: Row[] | ListPage<Row> | undefined, { id }: { id: string }) =>
  (Array.isArray(list) ? list : list?.items)?.find(row => row.id === id)

/** For a decision about one row of the list that was fetched under `queryKey`. */
export const rowFacts = <Row extends { id: string }>(queryKey: QueryKey, row: Row, factsOf: (now: Row) => unknown) =>
  factsIn({ queryKey }, (list: Row[] | ListPage<Row>) => {
    const now = rowIn(list, row)
    // In brackets: a fact that is null must differ from a missing row.
    return now && [factsOf(now)]
  })

/**
 * For a step from a list whose record has to be fetched by itself: throws if the facts have changed since the list was
 * read. The question before the step must close then, because it shows the old ones.
 */
export function checkSeen(seen: unknown, now: unknown) {
  if (!isSame(seen, now))
    throw Object.assign(new Error('The record has changed'), { status: 409, serverMessage: CHANGED_TEXT })
}

/** For a decision that is based on several records. */
export const allFacts = <Input>(...given: (SeenFacts<Input> | undefined)[]): SeenFacts<Input> => {
  const all = given.filter(facts => facts !== undefined)
  return {
    queryKeys: all.flatMap(({ queryKeys }) => queryKeys),
    pick: (read, input) => all.map(facts => facts.pick(read, input)),
    async refetch(client, options) {
      await Promise.all(all.map(facts => facts.refetch(client, options)))
    },
  }
}
