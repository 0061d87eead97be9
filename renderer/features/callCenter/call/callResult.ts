/*
 * Holds the values behind the result form and turns them into the payload that is sent. The two
 * predicates decide which inputs the form shows, and validateCallResult asks them again on saving,
 * so a value whose input is hidden is neither checked nor sent. The first problem found ends the
 * validation with its text.
 */
import type { CallResultPayload } from '@/services/api/callCenter'
import { CallNoteType, CallOutcome, CallProvider } from '@/services/enums/calls'
import { defaultCallbackDue, validateCallbackDue } from '../callbacks/callbackTime'
import { parseCallDuration } from '../duration'

export interface CallResultValues {
  /**
   * 0 stands for "nothing chosen yet". validateCallResult relies on it being falsy.
   */
  outcome: CallOutcome | 0
  minutes: string
  seconds: string
  note: string
  noteType: CallNoteType
  noteSubject: string
  schedulesCallback: boolean
  /** In Turkish time. */
  callbackDue: string
  callbackReason: string
}

/**
 * The due time is filled in before a callback is planned, so the field has a proposal as soon as
 * it opens: at 14:10 Turkish time it reads 16:30.
 */
export const emptyResult = (now = new Date()): CallResultValues => ({
  outcome: 0,
  minutes: '',
  seconds: '',
  note: '',
  noteType: CallNoteType.Note,
  noteSubject: '',
  schedulesCallback: false,
  callbackDue: defaultCallbackDue(now),
  callbackReason: '',
})

/** The exchange reports the duration of its own calls, so the agent enters only that of others. */
export const hasTypedDuration = (method: CallProvider) => method !== CallProvider.Netsantral

export const needsCallback = ({ outcome }: Pick<CallResultValues, 'outcome'>) =>
  outcome === CallOutcome.CallbackRequested

const MOST_NOTE_CHARACTERS = 4000
const MOST_SUBJECT_CHARACTERS = 200
const MOST_REASON_CHARACTERS = 1000

/** The request that saves a call's result, or the reason why the result can't be saved. */
export function validateCallResult(
  values: CallResultValues,
  method: CallProvider,
  now = new Date(),
): { payload: CallResultPayload } | { error: string } {
  const { outcome } = values
  if (!outcome) return { error: 'Arama sonucunu seçin.' }
  const payload: CallResultPayload = { outcome }

  // Trimmed first, so text of mere spaces counts as empty and outer spaces don't count towards the
  // limits.
  const [note, noteSubject, reason] = [values.note.trim(), values.noteSubject.trim(), values.callbackReason.trim()]
  // Type and subject belong to a note: without one, both are left out and no error is given.
  if (note) {
    if (note.length > MOST_NOTE_CHARACTERS) return { error: 'Not en fazla 4000 karakter olabilir.' }
    if (noteSubject.length > MOST_SUBJECT_CHARACTERS) return { error: 'Konu en fazla 200 karakter olabilir.' }
    Object.assign(payload, { note, noteType: values.noteType }, noteSubject && { noteSubject })
  }

  if (hasTypedDuration(method)) {
    const durationSeconds = parseCallDuration(values.minutes, values.seconds)
    // null means invalid input, undefined that nothing was entered. The strict comparisons matter,
    // since a duration of 0 is valid and must be sent.
    if (durationSeconds === null) return { error: 'Süre geçersiz (dakika:saniye, en fazla 10 saat).' }
    if (durationSeconds !== undefined) payload.durationSeconds = durationSeconds
  }

  // Both conditions are needed, because a required callback leaves `schedulesCallback` as it was.
  if (needsCallback(values) || values.schedulesCallback) {
    const due = validateCallbackDue(values.callbackDue, now)
    if ('error' in due) return due
    if (reason.length > MOST_REASON_CHARACTERS) return { error: 'Tekrar arama sebebi en fazla 1000 karakter olabilir.' }
    Object.assign(payload, { callbackDueAt: due.dueAt }, reason && { callbackReason: reason })
  }
  return { payload }
}
