import type { StationPrintOutcome } from '@/services/api/stationPrintJobs'

// A document is tried in one way after another until it is printed. Once it may be on paper, no other way is tried:
// nothing may come out twice.

export type PrintWay =
  /** The print agent in the business's network. */
  | 'agent'
  /** The host, on the printer itself. */
  | 'bridge'
  /** The host, as a page through the operating system and without a dialog. */
  | 'page'
  | 'server'
  /** A window of the program, with the operating system's dialog. */
  | 'window'

export type WayResult =
  | 'ok'
  /** Printed on the computer's default printer in place of the chosen one. */
  | 'elsewhere'
  /** Sent without an answer: it may be on paper. */
  | 'timeout'
  /** The agent reports success in an answer that can't be read: the document may be on paper. */
  | 'unreadable'
  /** The agent requires another token or is busy. */
  | 'refused'
  /** Nothing was sent. */
  | 'unreachable'
  /** The host's policy forbids the printer's address: no other printer may take its place. */
  | 'blocked'
  | 'failed'
  /** Not tried, for the reason in `skip`. */
  | 'skipped'
  /** Not opened: the press that asked for the document is too long ago. */
  | 'late'

export type PrintAttempts = { [Way in PrintWay]?: WayResult }

const mayBePrinted = (results: readonly WayResult[]) => results.includes('timeout') || results.includes('unreadable')

/** `skip`: the reason why a way isn't tried. */
export type NextStep<Outcome> = { way: PrintWay; skip?: string } | { outcome: Outcome }
/**
 * "elsewhere": on the computer's default printer. "window-opened": there the user prints or cancels. "late": it failed,
 * and it was too late to open that window.
 */
export type DispatchOutcome = 'printed' | 'elsewhere' | 'window-opened' | 'timeout' | 'failed' | 'late'

/** For documents of this computer itself. `open` holds the available ways, the best first. */
export function nextPrintStep(
  open: readonly PrintWay[],
  tried: PrintAttempts,
  isSystemPrinter: boolean,
): NextStep<DispatchOutcome> {
  const results = Object.values(tried)
  if (results.includes('ok')) return { outcome: tried.window ? 'window-opened' : 'printed' }
  if (results.includes('elsewhere')) return { outcome: 'elsewhere' }
  if (mayBePrinted(results)) return { outcome: 'timeout' }
  const way = open.find(name => !(name in tried) && !(name === 'server' && tried.bridge === 'blocked'))
  if (!way) return { outcome: tried.window === 'late' ? 'late' : 'failed' }
  return way === 'page' ? { way, skip: whyNoPage(tried, isSystemPrinter) } : { way }
}

function whyNoPage({ bridge }: PrintAttempts, isSystemPrinter: boolean): string | undefined {
  if (bridge === 'blocked') return 'yazici hedefi guvenlik kuralina takildi'
  if (bridge && isSystemPrinter) return 'Adim 2 zaten ayni sistem yazicisini hedefledi'
}

/** For documents that a print station prints for other devices. After a failure, another station may succeed. */
export function nextStationStep(open: readonly PrintWay[], tried: PrintAttempts): NextStep<StationPrintOutcome> {
  const results = Object.values(tried)
  if (results.includes('ok')) return { outcome: 'printed' }
  if (mayBePrinted(results)) return { outcome: 'uncertain' }
  const way = open.find(name => !(name in tried))
  if (way) return { way }
  return { outcome: results.includes('failed') ? 'failed' : 'unreachable' }
}
