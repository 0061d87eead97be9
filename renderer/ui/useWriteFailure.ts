import { useCallback, useEffect, useRef, useState } from 'react'
import toast from 'react-hot-toast'
import {
  apiErrorToastId,
  type ErrorText,
  OUTCOME_UNKNOWN_TEXT,
  serverErrorText,
  showApiErrorToast,
  UNREACHABLE_TEXT,
} from '@/utils/apiErrors'
import { useFailureToasts } from './failureToasts'
import { showLastingToast } from './lastingToast'
import { HeldBack } from './useCarefulSend'

export interface FailureOptions {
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
}

const ADVICE = 'Tekrar göndermeden önce kontrol edin.'

/** Long enough to read a whole sentence, which says what to do next. */
const HELD_BACK_MS = 8000

/** The id of the warning about a lost answer that stays after its dialog has closed. */
const LOST_ANSWER_TOAST = 'lost-answer'

/** Tells the user why a write failed: in the dialog that sent it while that is open, otherwise in a toast. */
export function useWriteFailure({
  failed,
  errorText = serverErrorText,
  showsFailure = false,
  toastsFailure = false,
  failureDuration,
  notifyFailure,
}: FailureOptions) {
  const [failure, setFailure] = useState<string>()
  const toasts = useFailureToasts()
  const isOnScreen = useRef(false)
  const openDialogs = useRef(0)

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

  const textOf = (error: unknown, isInDoubt: boolean) => {
    if (error instanceof HeldBack) return error.message
    const text = errorText(error, failed)
    const isReasonKnown = ![OUTCOME_UNKNOWN_TEXT, UNREACHABLE_TEXT, failed].includes(text)
    return isReasonKnown || !isInDoubt ? text : `${OUTCOME_UNKNOWN_TEXT} ${ADVICE}`
  }

  return {
    failure,
    clear: () => setFailure(undefined),
    isOnScreen,

    /** For a dialog that shows `failure`. Returns the function to call when the dialog closes. */
    openDialog: useCallback(
      (titleOf: () => string) => {
        openDialogs.current++
        setFailure(undefined)
        return () => {
          openDialogs.current--
          showWarningAgain(titleOf())
        }
      },
      [showWarningAgain],
    ),
    isInDialog: () => openDialogs.current > 0,

    /** `isInDoubt` if this request or an earlier one may have been carried out. */
    tell(error: unknown, isInDoubt: boolean) {
      const text = textOf(error, isInDoubt)
      const isShown = isOnScreen.current && (showsFailure || openDialogs.current > 0)
      const notify = isOnScreen.current ? notifyFailure : undefined
      setFailure(text)
      toasts.takeBack()
      toasts.note(notify?.(text))
      if (error instanceof HeldBack) {
        if (!notify && !isShown) toasts.note(toast(text, { id: text, duration: HELD_BACK_MS }))
        return
      }
      const isLost = text.startsWith(OUTCOME_UNKNOWN_TEXT)
      dialogWarning.current = isShown && isLost ? text : undefined
      const isToldHere = notify || (isShown && !toastsFailure)
      // The toast of the HTTP client, which gives no advice.
      if (isToldHere || isLost) toast.remove(apiErrorToastId(error))
      if (isToldHere) return
      const sayIt: ErrorText = Object.assign(() => text, { show: errorText.show })
      // The lists that are refetched now often fail too. Their toast must not replace the warning.
      const id = isLost ? `${LOST_ANSWER_TOAST}-${failed}` : undefined
      toasts.note(showApiErrorToast(error, failed, { errorText: sayIt, duration: failureDuration?.(error), id }))
    },

    /** To be called after a success, which makes the messages about earlier failures untrue. */
    takeBack() {
      dialogWarning.current = undefined
      toast.remove(LOST_ANSWER_TOAST)
      toasts.takeBack()
    },
  }
}
