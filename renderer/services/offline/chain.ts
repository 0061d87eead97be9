/** Runs tasks one after the other, whether the ones before succeed or not. */
export function createChain() {
  let last: Promise<unknown> = Promise.resolve()
  return <R>(task: () => Promise<R>): Promise<R> => {
    const outcome = last.then(task)
    last = outcome.catch(() => {})
    return outcome
  }
}
