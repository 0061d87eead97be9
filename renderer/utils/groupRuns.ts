import { wait } from './wait'

const TRIES_PER_GROUP = 3
const FIRST_RETRY_WAIT_MS = 1000
const PAUSE_BETWEEN_GROUPS_MS = 300

export interface RetryNotice {
  nextTry: number
  tries: number
}

interface GroupRun<Answer> {
  /** Sends the next group's request. After a failure, it is called again and must send the same group. */
  request: () => Promise<Answer>
  /** Counts a group's answer, moves on to the next group and returns whether there is one. */
  onAnswer: (answer: Answer) => boolean
  /** Null once the group was answered or given up. */
  onRetry?: (notice: RetryNotice | null) => void
  /** Stops the run between requests: one that was sent runs to its end, but its answer no longer counts. */
  signal?: AbortSignal
}

type Outcome<Answer> = { kind: 'answered'; answer: Answer } | { kind: 'failed'; error: unknown }

async function requestGroup<Answer>({ request, onRetry, signal }: GroupRun<Answer>): Promise<Outcome<Answer>> {
  for (let nextTry = 2; ; nextTry++) {
    try {
      return { kind: 'answered', answer: await request() }
    } catch (error) {
      if (nextTry > TRIES_PER_GROUP || signal?.aborted) return { kind: 'failed', error }
      onRetry?.({ nextTry, tries: TRIES_PER_GROUP })
      await wait(FIRST_RETRY_WAIT_MS * 2 ** (nextTry - 2))
      if (signal?.aborted) return { kind: 'failed', error }
    }
  }
}

export type GroupRunOutcome = { kind: 'completed' } | { kind: 'stopped' } | { kind: 'failed'; error: unknown }

/** Works through many records in groups, one request after the other. The server does the work; this only paces it. */
export async function runInGroups<Answer>(run: GroupRun<Answer>): Promise<GroupRunOutcome> {
  while (!run.signal?.aborted) {
    const outcome = await requestGroup(run)
    run.onRetry?.(null)
    if (run.signal?.aborted) break
    if (outcome.kind === 'failed') return outcome
    if (!run.onAnswer(outcome.answer)) return { kind: 'completed' }
    await wait(PAUSE_BETWEEN_GROUPS_MS)
  }
  return { kind: 'stopped' }
}

/** "~2dk 5sn" at the pace so far; empty before the first group and after the last. */
export function remainingTimeText(processed: number, total: number, elapsedMs: number): string {
  if (processed <= 0 || total <= processed) return ''
  const seconds = ((total - processed) * elapsedMs) / processed / 1000
  const minutes = Math.floor(seconds / 60)
  return `~${minutes > 0 ? `${minutes}dk ` : ''}${Math.round(seconds - minutes * 60)}sn`
}
