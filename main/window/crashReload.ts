const MAX_RELOADS = 3
const PERIOD_MS = 10 * 60_000

/**
 * Whether a crashed page may load again by itself. The limit matters: a page that dies while it prints would print the
 * same document with every reload.
 */
export function mayReloadAgain(earlierReloads: number[], now: number) {
  return earlierReloads.filter(time => now - time < PERIOD_MS).length < MAX_RELOADS
}
