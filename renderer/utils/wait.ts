export const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms))

const LONGEST_READING_MS = 30_000

/** For a read before a save, which must end. The caller gets an error after 30 seconds, and no later answer. */
export const readInTime = <Answer>(reading: Promise<Answer>): Promise<Answer> =>
  Promise.race([
    reading,
    wait(LONGEST_READING_MS).then(() => {
      throw new Error('The server gave no answer in time')
    }),
  ])
