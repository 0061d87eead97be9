import type { Page } from 'playwright-core'

interface TraceEvent {
  name: string
  pid: number
  tid: number
  args: { name?: string }
  /** Microseconds that the thread itself worked. */
  tdur?: number
}

const threadOf = ({ pid, tid }: TraceEvent) => `${pid} ${tid}`

/**
 * The longest time for which the page can't react while `something` runs, in milliseconds of processor time, which
 * don't grow on a busy machine. `something` must not search a large page by role: the page would do that work too.
 */
export async function longestPause(page: Page, something: () => Promise<unknown>) {
  const browser = page.context().browser()
  await browser?.startTracing(page, { categories: ['toplevel'] })
  await something()
  const { traceEvents }: { traceEvents: TraceEvent[] } = JSON.parse(String(await browser?.stopTracing()))
  const pageThreads = new Set(traceEvents.filter(({ args }) => args.name === 'CrRendererMain').map(threadOf))
  const workTimes = traceEvents.flatMap(event =>
    event.tdur && event.name.endsWith('RunTask') && pageThreads.has(threadOf(event)) ? event.tdur / 1000 : [],
  )
  if (!workTimes.length) throw new Error('The browser has recorded no work of the page')
  return Math.max(...workTimes)
}
