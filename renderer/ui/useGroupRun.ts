import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { refreshSubjects, type Subject } from '@/services/subjects'
import { serverErrorText } from '@/utils/apiErrors'
import { type GroupRunOutcome, type RetryNotice, remainingTimeText, runInGroups } from '@/utils/groupRuns'
import { useUnsavedChanges } from './unsavedChanges'

interface GroupFailure {
  productName: string
  sku?: string | null
  reason: string
}

interface GroupProgress {
  processed: number
  /** Records in the whole run; 0 until the server has counted them. */
  total: number
  /** Any other counts go into `tally`. */
  succeeded?: number
  failed?: number
}

interface RunState<Tally> extends Required<GroupProgress> {
  isRunning: boolean
  /** Stays true after the run, so that its result remains visible. */
  hasRun: boolean
  /** Null until the run has ended. */
  endedAs: GroupRunOutcome['kind'] | null
  /** The screen's own counts and results so far. */
  tally: Tally | undefined
  retry: RetryNotice | null
  timeLeft: string
  /** The reason why the run failed, as a text for the user; otherwise "". */
  error: string
  failures: GroupFailure[]
}

const IDLE: RunState<never> = {
  processed: 0,
  total: 0,
  succeeded: 0,
  failed: 0,
  isRunning: false,
  hasRun: false,
  endedAs: null,
  tally: undefined,
  retry: null,
  timeLeft: '',
  error: '',
  failures: [],
}

interface RunOptions<Answer, Tally> {
  /** Opens the run on the server and returns the number of its records. With 0, the run doesn't start. */
  begin?: () => Promise<number>
  /** The number of records, if it is known before the run. */
  total?: number
  /** Sends the next group's request. After a failure, it is called again and must send the same group. */
  request: () => Promise<Answer>
  /** Counts an answer, moves on to the next group and returns the progress. */
  onAnswer: (answer: Answer) => GroupProgress & { failures?: GroupFailure[]; tally?: Tally; hasMore: boolean }
  /** Closes the run on the server after the last group. */
  finish?: () => Promise<void>
  changes: readonly Subject[]
  /** Shown after a failure for which the server sent no text. */
  failed: string
  /** Further failures are only counted. */
  mostFailures?: number
}

/**
 * A long run of the server over many records: one group after the other, with its progress, and a way to stop it. If the
 * run's dialog may close meanwhile, the caller must be a component that stays, such as a connection's card.
 */
export function useGroupRun<Tally extends object = object>() {
  const queryClient = useQueryClient()
  const [state, setState] = useState<RunState<Tally>>(IDLE)
  const change = (changed: Partial<RunState<Tally>>) => setState(before => ({ ...before, ...changed }))
  const stopping = useRef<AbortController>(undefined)
  // The run stops with its screen: otherwise its progress would be invisible, and the user could start a second one.
  useEffect(() => () => stopping.current?.abort(), [])
  useUnsavedChanges(state.isRunning)

  return {
    ...state,
    stop: () => stopping.current?.abort(),
    reset: () => setState(IDLE),
    async start<Answer>({
      begin,
      total = 0,
      request,
      onAnswer,
      finish,
      changes,
      failed,
      mostFailures,
    }: RunOptions<Answer, Tally>): Promise<GroupRunOutcome | { kind: 'notBegun' }> {
      const stop = new AbortController()
      stopping.current = stop
      setState({ ...IDLE, total, isRunning: true, hasRun: true })
      if (begin) {
        const found = await begin()
        if (found === 0) {
          setState(IDLE)
          return { kind: 'notBegun' }
        }
        change({ total: found })
      }
      const startedAt = Date.now()
      const outcome = await runInGroups({
        signal: stop.signal,
        request,
        onRetry: retry => change({ retry }),
        onAnswer(answer) {
          const { hasMore, failures = [], ...progress } = onAnswer(answer)
          const timeLeft = remainingTimeText(progress.processed, progress.total, Date.now() - startedAt)
          setState(before => ({
            ...before,
            ...progress,
            timeLeft,
            failures: [...before.failures, ...failures].slice(0, mostFailures),
          }))
          return hasMore
        },
      })
      if (outcome.kind === 'completed') await finish?.()
      // After a stop or a failure too: the groups before it were carried out.
      refreshSubjects(queryClient, changes)
      const error = outcome.kind === 'failed' ? serverErrorText(outcome.error, failed) : ''
      const ended = { isRunning: false, endedAs: outcome.kind, timeLeft: '', retry: null, error }
      setState(before => ({
        ...before,
        ...ended,
        processed: (outcome.kind === 'completed' && before.total) || before.processed,
      }))
      return outcome
    },
  }
}

export type GroupRun<Tally extends object = object> = ReturnType<typeof useGroupRun<Tally>>
