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
  /** 0 while the server doesn't know it. */
  total: number
  /** What the use counts otherwise goes into its tally. */
  succeeded?: number
  failed?: number
}

interface RunState<Tally> extends Required<GroupProgress> {
  isRunning: boolean
  /** Stays in sight after the run. */
  hasRun: boolean
  /** How it ended; null until then. */
  endedAs: GroupRunOutcome['kind'] | null
  /** What the use itself has counted and collected so far. */
  tally: Tally | undefined
  retry: RetryNotice | null
  timeLeft: string
  /** What ended the run before its time. */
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
  /** Opens the run on the server and tells how many records it has. Without any, nothing runs. */
  begin?: () => Promise<number>
  /** Where that is known without asking. */
  total?: number
  /** Sends the next group's request; a failed one is sent again as it was. */
  request: () => Promise<Answer>
  /** Counts an answer, moves on, and tells how far the run is. */
  onAnswer: (answer: Answer) => GroupProgress & { failures?: GroupFailure[]; tally?: Tally; hasMore: boolean }
  /** Closes it after the last group. */
  finish?: () => Promise<void>
  changes: readonly Subject[]
  /** For a failure of which the server says nothing. */
  failed: string
  /** Further failures are only counted. */
  mostFailures?: number
}

/** A long run of the server over many records: one group after the other, with its progress, and a way to stop it. */
export function useGroupRun<Tally extends object = object>() {
  const queryClient = useQueryClient()
  const [state, setState] = useState<RunState<Tally>>(IDLE)
  const change = (changed: Partial<RunState<Tally>>) => setState(before => ({ ...before, ...changed }))
  const stopping = useRef<AbortController>(undefined)
  // Nobody would see how it goes on, and another one could begin.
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
