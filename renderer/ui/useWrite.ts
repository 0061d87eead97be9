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
import { showLastingToast } from './lastingToast'
import type { SeenFacts } from './seenFacts'
import { useToldFailures } from './toldFailures'
import type { TryStore } from './tries'
import { UnsavedChanges, useSavedFields } from './unsavedChanges'
import { HeldBack, useCarefulSend } from './useCarefulSend'

export interface WriteOptions<Input, Answer> {
  /** The key goes to the server with writes that must not happen twice, above all with money. */
  send: (input: Input, { idempotencyKey }: { idempotencyKey: string }) => Promise<Answer>
  /**
   * The store of the cart, draft or form that is sent, where it outlives the screen: all writes about it know what was
   * tried before.
   */
  about?: TryStore
  /** Names the write where several are about one store. It is stored with a cart, so it must never change. */
  way?: string
  /** The press counts for these: they are read anew, and if they have changed, nothing is sent. */
  seen?: SeenFacts<Input>
  /** Rather one subject too many: every query that shows one of them is asked again. */
  changes: readonly Subject[] | ((input: Input) => readonly Subject[])
  /** The toast after a success. */
  done?: string | ((answer: Answer, input: Input) => string)
  /** For a failure of which the server says nothing. */
  failed: string
  /** Where the server's codes have texts of their own. */
  errorText?: ErrorText
  /** The caller shows `failure` itself, in place of a toast. In a `RecordDialog` that goes without saying. */
  showsFailure?: boolean
  /** A toast tells the failure although a dialog shows it too. */
  toastsFailure?: boolean
  /** How long the toast of a failure stays, in milliseconds. */
  failureDuration?: (error: unknown) => number | undefined
  /** In place of the usual toast, as long as the caller is on the screen. Answers the id of a toast of its own. */
  tellFailure?: (text: string) => unknown
  /** Happens although the screen was left meanwhile: a ticket is printed, a sold cart emptied. */
  onDone?: (answer: Answer, input: Input) => void
  /** Leaves the dialog that sent it. Should that be gone already, the late answer must not close the next one. */
  onClose?: (answer: Answer, input: Input) => void
  /** Not where nothing was sent because somebody has to look first. */
  onFailed?: (error: unknown, input: Input) => void
}

/** The user was told already that it waits for the network. */
const isQueued = (answer: unknown) => isRecord(answer) && answer.queuedOffline === true

/** By then a deleted record's detail is gone, and nobody asks for it again. */
const REDRAWN_AFTER_MS = 50

const ADVICE = 'Tekrar göndermeden önce kontrol edin.'

/** A whole sentence, which says what to do next. */
const HELD_BACK_MS = 8000

/** Stays when the dialog is gone that told of a lost answer. */
const LOST_ANSWER_TOAST = 'lost-answer'

/**
 * A request that changes something, with all that follows: one at a time, fresh lists after it (after a failure too, a
 * part of it may have happened), and a word to the user. Sent again after a lost answer, it is carried out once.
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
  tellFailure,
  onDone,
  onClose,
  onFailed,
}: WriteOptions<Input, Answer>) {
  const queryClient = useQueryClient()
  const isRunning = useRef(false)
  const isOnScreen = useRef(false)
  const careful = useCarefulSend({ send, about, way, seen, failed })
  /** What nobody has told but the dialog around. */
  const toldInDialog = useRef<string>(undefined)
  const tellOnceMore = useCallback((title?: string) => {
    if (toldInDialog.current) showLastingToast(toldInDialog.current, { title, id: LOST_ANSWER_TOAST })
    toldInDialog.current = undefined
  }, [])
  useEffect(() => {
    isOnScreen.current = true
    return () => {
      isOnScreen.current = false
      tellOnceMore()
    }
  }, [tellOnceMore])
  const dialogs = useRef(0)
  const isBound = () => about !== undefined || isInDialog || dialogs.current > 0
  const isShown = () => isOnScreen.current && (showsFailure || dialogs.current > 0)

  const [failure, setFailure] = useState<string>()
  const told = useToldFailures()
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
      // A failure leaves everything open.
      if (error) refresh()
      else setTimeout(refresh, REDRAWN_AFTER_MS)
    },
    onSuccess: (answer, input) => {
      settleFields()
      toldInDialog.current = undefined
      toast.remove(LOST_ANSWER_TOAST)
      told.takeBack()
      if (done && !isQueued(answer)) toast.success(typeof done === 'string' ? done : done(answer, input))
      onDone?.(answer, input)
      if (isOnScreen.current) onClose?.(answer, input)
    },
    onError: (error, input) => {
      const text = textOf(error, input)
      setFailure(text)
      const tell = isOnScreen.current ? tellFailure : undefined
      told.takeBack()
      told.note(tell?.(text))
      if (error instanceof HeldBack) {
        if (!tell && !isShown()) told.note(toast(text, { id: text, duration: HELD_BACK_MS }))
        return
      }
      toldInDialog.current = isShown() && text.startsWith(OUTCOME_UNKNOWN_TEXT) ? text : undefined
      if (tell || (isShown() && !toastsFailure)) toast.remove(apiErrorToastId(error))
      else {
        const sayIt: ErrorText = Object.assign(() => text, { show: errorText.show })
        told.note(showApiErrorToast(error, failed, { errorText: sayIt, duration: failureDuration?.(error) }))
      }
      onFailed?.(error, input)
    },
  })

  const { beginAnew } = careful
  const showFailure = useCallback(
    (titleOf: () => string) => {
      dialogs.current++
      if (!isRunning.current) {
        beginAnew()
        setFailure(undefined)
      }
      return () => {
        dialogs.current--
        tellOnceMore(titleOf())
      }
    },
    [beginAnew, tellOnceMore],
  )

  const isPending = mutation.isPending || careful.isUnderWay
  const isInDialog = useDialogLock(isPending)
  const settleFields = useSavedFields(mutation.isPending)
  const { noteWrite } = use(UnsavedChanges)
  return {
    isPending,
    /** What the last try failed with, in the user's words. */
    failure,
    /**
     * For a dialog that shows `failure` as long as it is there, and begins without it. Its title goes above the warning
     * that stays after it. Answers how to end that.
     */
    showFailure,
    /**
     * For a question that stands before the write: its figures become those of now, but the first press counts for those
     * that stood there before. Answers how to end that.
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
