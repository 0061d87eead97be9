/** Whole numbers below a limit. They look random but always come in the same order, so that a failure comes again. */
export function createRandom(seed: number) {
  let state = seed
  return (limit: number) => {
    state = (state * 48271) % 2147483647
    return state % limit
  }
}
