import { useMutation, useQueryClient } from '@tanstack/react-query'
import { useCallback, useEffect, useRef } from 'react'
import toast from 'react-hot-toast'
import { keptForSession } from '@/services/keptForSession'
import { refreshSubjects, type Subject } from '@/services/subjects'
import {
  type ErrorText,
  readApiError,
  serverErrorText,
  showApiErrorToast,
  withdrawApiErrorToast,
} from '@/utils/apiErrors'
import { isRecord } from '@/utils/foreignData'
import { useDialogLock } from './dialogLock'
import { useSavedFields } from './unsavedChanges'

export interface WriteOptions<Input, Answer> {
  /** The key goes to the server with writes that must not happen twice, above all with money. */
  send: (input: Input, { idempotencyKey }: { idempotencyKey: string }) => Promise<Answer>
  /** Names a write whose contents outlive the screen: sent again by whoever comes back, they still have their key. */
  keptAs?: string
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
  /** In place of the usual toast, as long as the caller is on the screen. */
  tellFailure?: (text: string) => void
  /** Happens although the screen was left meanwhile: a ticket is printed, a sold cart emptied. */
  onDone?: (answer: Answer, input: Input) => void
  /** Leaves the dialog that sent it. Should that be gone already, the late answer must not close the next one. */
  onClose?: (answer: Answer, input: Input) => void
  onFailed?: (error: unknown, input: Input) => void
}

/** Without a network some writes wait in this computer: no success yet, and no failure. */
export const QUEUED_OFFLINE_TEXT = 'Bağlantı yok; işlem kuyruğa alındı.'
const isQueued = (answer: unknown) => isRecord(answer) && answer.queuedOffline === true

/** By then a deleted record's detail is gone, and nobody asks for it again. */
const REDRAWN_AFTER_MS = 50

interface LastTry {
  current: { content: string; idempotencyKey: string } | undefined
}

const keptTry = keptForSession((): LastTry => ({ current: undefined }))

/** It may have been carried out although it failed here, or still be under way. */
export function isOutcomeUnknown(error: unknown) {
  const { status = 500, code } = readApiError(error)
  return status >= 500 || code === 'IDEMPOTENCY_IN_PROGRESS'
}

/**
 * A request that changes something, with all that follows: one at a time, fresh lists after it (after a failure too, a
 * part of it may have happened), and a word to the user. Sent again unchanged after a lost answer, it keeps its key.
 */
export function useWrite<Input, Answer>({
  send,
  keptAs,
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
  useEffect(() => {
    isOnScreen.current = true
    return () => {
      isOnScreen.current = false
    }
  }, [])
  const dialogs = useRef(0)
  const isShown = () => isOnScreen.current && (showsFailure || dialogs.current > 0)
  const showFailure = useCallback(() => {
    dialogs.current++
    return () => {
      dialogs.current--
    }
  }, [])
  const ownTry: LastTry = useRef(undefined)
  const lastTry = keptAs ? keptTry(keptAs) : ownTry
  const mutation = useMutation({
    mutationFn: (input: Input) => {
      const content = JSON.stringify([input])
      if (lastTry.current?.content !== content) lastTry.current = { content, idempotencyKey: crypto.randomUUID() }
      return send(input, lastTry.current)
    },
    onSettled: (_answer, error, input) => {
      isRunning.current = false
      if (!error || !isOutcomeUnknown(error)) lastTry.current = undefined
      const subjects = typeof changes === 'function' ? changes(input) : changes
      const refresh = () => refreshSubjects(queryClient, subjects)
      // A failure leaves everything open.
      if (error) refresh()
      else setTimeout(refresh, REDRAWN_AFTER_MS)
    },
    onSuccess: (answer, input) => {
      if (done && isQueued(answer)) toast(QUEUED_OFFLINE_TEXT)
      else if (done) toast.success(typeof done === 'string' ? done : done(answer, input))
      onDone?.(answer, input)
      if (isOnScreen.current) onClose?.(answer, input)
    },
    onError: (error, input) => {
      const tell = isOnScreen.current ? tellFailure : undefined
      tell?.(errorText(error, failed))
      if (tell || (isShown() && !toastsFailure)) withdrawApiErrorToast(error)
      else showApiErrorToast(error, failed, { errorText, duration: failureDuration?.(error) })
      onFailed?.(error, input)
    },
  })
  useDialogLock(mutation.isPending)
  useSavedFields(mutation)
  return {
    isPending: mutation.isPending,
    /** What the last try failed with, in the user's words. */
    failure: mutation.error ? errorText(mutation.error, failed) : undefined,
    /** For a dialog that shows `failure` as long as it is there. Answers how to end that. */
    showFailure,
    run: (input: Input) => {
      if (isRunning.current) return
      isRunning.current = true
      mutation.mutate(input)
    },
  }
}
