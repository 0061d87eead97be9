/**
 * Returns a generator of pseudo-random whole numbers below a limit. The same seed gives the same numbers, so that a
 * failed test can be repeated.
 */
export function createRandom(seed: number) {
  let state = seed
  return (limit: number) => {
    state = (state * 48271) % 2147483647
    return state % limit
  }
}
