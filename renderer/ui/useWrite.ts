import { useMutation, useQueryClient } from '@tanstack/react-query'
import { use, useCallback, useEffect, useRef, useState } from 'react'
import toast from 'react-hot-toast'
import { refreshSubjects, type Subject } from '@/services/subjects'
import {
  apiErrorToastId,
  type ErrorText,
  OUTCOME_UNKNOWN_TEXT,
  serverErrorText,
  showApiErrorToast,
  UNREACHABLE_TEXT,
} from '@/utils/apiErrors'
import { isRecord } from '@/utils/foreignData'
import { useDialogLock } from './dialogLock'
import { useFailureToasts } from './failureToasts'
import { showLastingToast } from './lastingToast'
import { RecordReading } from './recordReading'
import { useClosingForm } from './SentFields'
import type { SeenFacts } from './seenFacts'
import type { TryStore } from './tries'
import { UnsavedChanges, useSavedFields } from './unsavedChanges'
import { HeldBack, useCarefulSend } from './useCarefulSend'

export interface WriteOptions<Input, Answer> {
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
  /** Shown after a failure for which the server sent no text. */
  failed: string
  /** Given if the server's error codes have texts of their own. */
  errorText?: ErrorText
  /** The caller shows `failure` itself instead of a toast. A `RecordDialog` always does, and doesn't need this. */
  showsFailure?: boolean
  /** Shows the failure in a toast even if a dialog shows it too. */
  toastsFailure?: boolean
  /** How long the toast of a failure stays, in milliseconds. */
  failureDuration?: (error: unknown) => number | undefined
  /** Replaces the usual toast while the caller is mounted. Returns the id of its own toast, if it shows one. */
  notifyFailure?: (text: string) => unknown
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

/** Whether the request waits for the network. The user has already been told. */
const isQueued = (answer: unknown) => isRecord(answer) && answer.queuedOffline === true

/** Delays the refetch until React has closed a deleted record's details, which would fetch the record again. */
const REFETCH_DELAY_MS = 50

const ADVICE = 'Tekrar göndermeden önce kontrol edin.'

/** Long enough to read a whole sentence, which says what to do next. */
const HELD_BACK_MS = 8000

/** The id of the warning about a lost answer that stays after its dialog has closed. */
const LOST_ANSWER_TOAST = 'lost-answer'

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
  failed,
  errorText = serverErrorText,
  showsFailure = false,
  toastsFailure = false,
  failureDuration,
  notifyFailure,
  onDone,
  onClose,
  onFailed,
}: WriteOptions<Input, Answer>) {
  const queryClient = useQueryClient()
  const isRunning = useRef(false)
  const isOnScreen = useRef(false)
  const careful = useCarefulSend({ send, about, way, seen: seen ?? use(RecordReading)?.decision })
  /** The warning about a lost answer, while only the dialog around the caller has shown it. */
  const dialogWarning = useRef<string>(undefined)
  const showWarningAgain = useCallback((title?: string) => {
    if (dialogWarning.current) showLastingToast(dialogWarning.current, { title, id: LOST_ANSWER_TOAST })
    dialogWarning.current = undefined
  }, [])
  useEffect(() => {
    isOnScreen.current = true
    return () => {
      isOnScreen.current = false
      showWarningAgain()
    }
  }, [showWarningAgain])
  const dialogs = useRef(0)
  const isBound = () => about !== undefined || isInDialog || dialogs.current > 0
  const isShown = () => isOnScreen.current && (showsFailure || dialogs.current > 0)

  const [failure, setFailure] = useState<string>()
  const failureToasts = useFailureToasts()
  const textOf = (error: unknown, input: Input) => {
    if (error instanceof HeldBack) return error.message
    const text = errorText(error, failed)
    const isReasonKnown = ![OUTCOME_UNKNOWN_TEXT, UNREACHABLE_TEXT, failed].includes(text)
    return isReasonKnown || !careful.isInDoubt(input, isBound()) ? text : `${OUTCOME_UNKNOWN_TEXT} ${ADVICE}`
  }
  const mutation = useMutation({
    mutationFn: (input: Input) => careful.send(input, isBound()),
    onSettled: (_answer, error, input) => {
      isRunning.current = false
      const subjects = typeof changes === 'function' ? changes(input) : changes
      const refresh = () => refreshSubjects(queryClient, subjects)
      // After a failure nothing closes, so the refetch needn't wait.
      if (error) refresh()
      else setTimeout(refresh, REFETCH_DELAY_MS)
    },
    onSuccess: (answer, input) => {
      settleFields()
      dialogWarning.current = undefined
      toast.remove(LOST_ANSWER_TOAST)
      failureToasts.takeBack()
      if (done && !isQueued(answer)) toast.success(typeof done === 'string' ? done : done(answer, input))
      onDone?.(answer, input)
      if (isOnScreen.current) onClose?.(answer, input)
    },
    onError: (error, input) => {
      const text = textOf(error, input)
      setFailure(text)
      const notify = isOnScreen.current ? notifyFailure : undefined
      failureToasts.takeBack()
      failureToasts.note(notify?.(text))
      if (error instanceof HeldBack) {
        if (!notify && !isShown()) failureToasts.note(toast(text, { id: text, duration: HELD_BACK_MS }))
        return
      }
      dialogWarning.current = isShown() && text.startsWith(OUTCOME_UNKNOWN_TEXT) ? text : undefined
      const isToldHere = notify || (isShown() && !toastsFailure)
      // The lists that are refetched now often fail too. Their toast must not replace the warning.
      const id = text.startsWith(OUTCOME_UNKNOWN_TEXT) ? `${LOST_ANSWER_TOAST}-${failed}` : undefined
      if (isToldHere || id) toast.remove(apiErrorToastId(error))
      if (!isToldHere) {
        const sayIt: ErrorText = Object.assign(() => text, { show: errorText.show })
        const duration = failureDuration?.(error)
        failureToasts.note(showApiErrorToast(error, failed, { errorText: sayIt, duration, id }))
      }
      onFailed?.(error, input)
    },
  })

  useClosingForm(mutation.isPending && onClose !== undefined)
  const { forgetTries, openDialog } = careful
  const showFailure = useCallback(
    (titleOf: () => string) => {
      dialogs.current++
      const close = openDialog()
      if (!isRunning.current) {
        forgetTries()
        setFailure(undefined)
      }
      return () => {
        dialogs.current--
        close()
        showWarningAgain(titleOf())
      }
    },
    [forgetTries, openDialog, showWarningAgain],
  )

  const isPending = mutation.isPending || careful.isUnderWay
  const isInDialog = useDialogLock(isPending)
  const settleFields = useSavedFields(mutation.isPending)
  const { noteWrite } = use(UnsavedChanges)
  return {
    isPending,
    /** The reason why the last try failed, as a text for the user. */
    failure,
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
      if (isRunning.current || !careful.mayPress(input)) return
      isRunning.current = true
      setFailure(undefined)
      noteWrite(mutation.mutateAsync(input))
    },
  }
}
