import { useMutation, useQueryClient } from '@tanstack/react-query'
import { use, useCallback, useRef } from 'react'
import toast from 'react-hot-toast'
import { refreshSubjects, type Subject } from '@/services/subjects'
import { errorSummary } from '@/utils/errorSummary'
import { useDialogLock } from './dialogLock'
import { RecordReading } from './recordReading'
import { useClosingForm } from './SentFields'
import type { SeenFacts } from './seenFacts'
import type { TryStore } from './tries'
import { UnsavedChanges, useSavedFields } from './unsavedChanges'
import { explainWait, HeldBack, isQueued, useCarefulSend } from './useCarefulSend'
import { type FailureOptions, useWriteFailure } from './useWriteFailure'

export interface WriteOptions<Input, Answer> extends FailureOptions {
  /**
   * The key goes to the server with writes that must not happen twice, above all with money. After a lost answer, an equal
   * input keeps its key: everything that is sent must therefore belong to the input.
   */
  send: (input: Input, { idempotencyKey }: { idempotencyKey: string }) => Promise<Answer>
  /** The store of the sent cart, draft or form, if it outlives the screen. Its writes know each other's tries. */
  about?: TryStore
  /** Names the write if several are about one store. The name must never change, because it is stored with the cart. */
  way?: string
  /**
   * The facts on which the user's decision is based. They are fetched first. If they have changed, nothing is sent.
   * Unless given, `seen` of the `EditedRecord` around the caller.
   */
  seen?: SeenFacts<Input>
  /** Every query that shows one of these subjects is refetched. If in doubt, name one too many. */
  changes: readonly Subject[] | ((input: Input) => readonly Subject[])
  /** The toast after a success. */
  done?: string | ((answer: Answer, input: Input) => string)
  /**
   * Called even if the screen was closed meanwhile, to print a ticket or to empty a sold cart. The form stays open while
   * it sends: only what was sent may be emptied.
   */
  onDone?: (answer: Answer, input: Input) => void
  /**
   * Closes the form that sent the request, which is locked until then. Not called if the form is gone: a late answer must
   * not close the next one.
   */
  onClose?: (answer: Answer, input: Input) => void
  /** Not called if the request was held back because the user has to check something first. */
  onFailed?: (error: unknown, input: Input) => void
}

/** Delays the refetch until React has closed a deleted record's details, which would fetch the record again. */
const REFETCH_DELAY_MS = 50

/** Logs an error in a step after the request: told as a failure, it would make the user send again what is booked. */
function followUp(step: () => void) {
  try {
    step()
  } catch (error) {
    console.error('[useWrite]', errorSummary(error))
  }
}

/**
 * Sends a request that changes something, one at a time. Afterwards it refetches the lists (after a failure too,
 * because a part of the request may have been carried out) and tells the user the outcome. A request that is sent again
 * after a lost answer is carried out once.
 */
export function useWrite<Input, Answer>({
  send,
  about,
  way,
  seen,
  changes,
  done,
  onDone,
  onClose,
  onFailed,
  ...failureOptions
}: WriteOptions<Input, Answer>) {
  const queryClient = useQueryClient()
  const running = useRef<{ input: Input; since: number }>(undefined)
  const careful = useCarefulSend({ send, about, way, seen: seen ?? use(RecordReading)?.decision })
  const failures = useWriteFailure(failureOptions)
  const isBound = () => about !== undefined || isInDialog || failures.isInDialog()

  const mutation = useMutation({
    mutationFn: (input: Input) => careful.send(input, isBound()),
    onSettled: (_answer, error, input) => {
      running.current = undefined
      const subjects = typeof changes === 'function' ? changes(input) : changes
      const refresh = () => refreshSubjects(queryClient, subjects)
      // After a failure nothing closes, so the refetch needn't wait.
      if (error) refresh()
      else setTimeout(refresh, REFETCH_DELAY_MS)
    },
    onSuccess: (answer, input) => {
      settleFields()
      failures.takeBack()
      followUp(() => {
        if (done && !isQueued(answer)) toast.success(typeof done === 'string' ? done : done(answer, input))
      })
      followUp(() => onDone?.(answer, input))
      followUp(() => {
        if (failures.isOnScreen.current) onClose?.(answer, input)
      })
    },
    onError: (error, input) => {
      failures.tell(error, careful.isInDoubt(input, isBound()))
      if (!(error instanceof HeldBack)) onFailed?.(error, input)
    },
  })

  useClosingForm(mutation.isPending && onClose !== undefined)
  const isPending = mutation.isPending || careful.isUnderWay
  const isInDialog = useDialogLock(isPending)
  const settleFields = useSavedFields(mutation.isPending)
  const { noteWrite } = use(UnsavedChanges)

  const { forgetTries, openDialog } = careful
  const { openDialog: openFailureDialog } = failures
  const showFailure = useCallback(
    (titleOf: () => string) => {
      if (!running.current) forgetTries()
      const endDecision = openDialog()
      const endFailure = openFailureDialog(titleOf)
      return () => {
        endDecision()
        endFailure()
      }
    },
    [forgetTries, openDialog, openFailureDialog],
  )

  return {
    isPending,
    /** The last input, once it was carried out. Its row shows the former state until the list is fetched again. */
    carriedOut: mutation.isSuccess ? mutation.variables : undefined,
    /** The reason why the last try failed, as a text for the user. */
    failure: failures.failure,
    /**
     * For a dialog that shows `failure` while it is open. Clears the failure of an earlier dialog. The first press only
     * counts for the figures that were on the screen when the dialog opened. `titleOf` gives the title for a warning
     * that stays after the dialog. Returns the function to call when the dialog closes.
     */
    showFailure,
    /**
     * For `useOpenQuestion`. Refetches the figures behind a question or form, but its first press only counts for those
     * that were on the screen when it opened. Returns the function to call when it closes.
     */
    openQuestion: careful.openQuestion,
    run: (input: Input) => {
      if (running.current) return explainWait(running.current, input)
      if (!careful.mayPress()) return
      running.current = { input, since: Date.now() }
      failures.clear()
      noteWrite(mutation.mutateAsync(input))
    },
  }
}
