import type { QueryClient, QueryFunction, QueryKey, SkipToken } from '@tanstack/react-query'

/** What a decision rests on, in a form that can be compared. */
export interface SeenFacts<Input> {
  /** Keeps what the screen shows now, and answers what a press rests on in it. */
  shown: (client: QueryClient) => (input: Input) => string
  /** Has the screen show the record as it is now. */
  readAnew: (client: QueryClient) => Promise<void>
}

/** The query that a screen shows, and what in its answer a decision rests on: amounts, states, who has it. */
export const factsIn = <Answer, Key extends QueryKey, Input = unknown>(
  { queryKey }: { queryKey: Key; queryFn?: QueryFunction<Answer, Key> | SkipToken },
  factsOf: (answer: Answer, input: Input) => unknown,
): SeenFacts<Input> => ({
  shown(client) {
    const answer = client.getQueryData<Answer>(queryKey)
    return input => JSON.stringify(answer === undefined ? null : [factsOf(answer, input)])
  },
  readAnew: client => client.refetchQueries({ queryKey, exact: true }, { throwOnError: true }),
})

/** For a decision that rests on several records. */
export const allFacts = <Input>(...given: (SeenFacts<Input> | undefined)[]): SeenFacts<Input> => {
  const all = given.filter(facts => facts !== undefined)
  return {
    shown(client) {
      const shown = all.map(facts => facts.shown(client))
      return input => JSON.stringify(shown.map(factsOf => factsOf(input)))
    },
    async readAnew(client) {
      await Promise.all(all.map(facts => facts.readAnew(client)))
    },
  }
}
