import { type FetchQueryOptions, type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import type { Subject } from '@/services/subjects'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import { checkSeen } from './seenFacts'
import { useUnsavedChanges } from './unsavedChanges'
import { useWrite, type WriteOptions } from './useWrite'

/** The values that the user has typed, and the values that were on the screen before. */
export interface Edits<Values> {
  typed: Partial<Values>
  shown: Partial<Values>
  /** The values of the last save. If its answer got lost, they may be stored. */
  tried?: Partial<Values>
}

const NO_EDITS = { typed: {}, shown: {} }

/** Removes the edits that were saved. Edits made during the save stay, even those that put a setting back. */
function withoutSent<Values extends object>(edits: Edits<Values> | null, sent: Edits<Values>) {
  if (!edits) return null
  const typed = { ...edits.typed }
  for (const name in sent.typed) if (typed[name] === sent.typed[name]) delete typed[name]
  return Object.keys(typed).length > 0 ? { typed, shown: { ...edits.shown, ...sent.typed } } : null
}

/** Merges the edits into the values as they are `now`. */
export const applyEdits = <Values extends object>({ typed, shown }: Edits<Values>, now: Values): Values =>
  mergeEdits({ ...now, ...shown }, { ...now, ...typed }, now)

/** Values that the user edits stay as they were typed. All others follow the stored record. */
export function useEdits<Values extends object>(stored: Values) {
  const [edits, setEdits] = useState<Edits<Values> | null>(null)
  const values = applyEdits(edits ?? NO_EDITS, stored)
  const isEdited = !isSame(values, stored)
  useUnsavedChanges(isEdited)
  const isInDoubt = edits?.tried !== undefined && !isSame({ ...stored, ...edits.tried }, stored)
  const latest = useRef(stored)
  useLayoutEffect(() => {
    latest.current = stored
  })
  // Must be a stable function: otherwise a press on one of many switches would render them all.
  const change = useCallback((changes: Partial<Values>) => {
    const stored = latest.current
    setEdits(before => {
      const { typed, tried, ...edits }: Edits<Values> = before ?? NO_EDITS
      const shown = { ...edits.shown }
      for (const name in changes) {
        // A value that is put back after a lost answer is an edit too, although the screen still shows it as stored.
        const putBackFrom = isSame(changes[name], stored[name]) ? tried?.[name] : undefined
        shown[name] = putBackFrom ?? stored[name]
      }
      return { typed: { ...typed, ...changes }, shown, tried }
    })
  }, [])
  return {
    values,
    /** Whether a value differs from the stored one, or may differ because the answer of its save got lost. */
    isEdited: isEdited || isInDoubt,
    isInDoubt,
    /** Whether the user has changed anything, even if all values equal the stored ones again. */
    isTouched: edits !== null,
    change,
    /** Discards all edits. */
    reset: () => setEdits(null),
    edits: edits ?? NO_EDITS,
    /** To be called before the edits are sent. */
    noteTry: ({ typed }: Edits<Values>) => setEdits(before => before && { ...before, tried: typed }),
    /** Removes edits that are stored by now. */
    drop: (sent: Edits<Values>) => setEdits(before => withoutSent(before, sent)),
  }
}

interface WorkingCopyOptions<Stored, Values, Answer, Key extends QueryKey>
  extends Pick<WriteOptions<Values, Answer>, 'failed' | 'errorText' | 'onDone' | 'onClose'> {
  /** The record on the screen. */
  stored: Stored
  /** Fetches the record once more before it is saved. */
  query: FetchQueryOptions<Stored, Error, Stored, Key>
  valuesOf: (stored: Stored) => Values
  /** `values` are the user's edits, merged into the record as it is `now`. */
  send: (values: Values, now: Stored, write: { idempotencyKey: string }) => Promise<Answer>
  changes: readonly Subject[]
  /**
   * True if the values only work together, as those of an account do. They are saved only as the screen shows them: after
   * a colleague's change, it first shows that.
   */
  areOneUnit?: boolean
  done?: string
  /** Returns the record after the save. Needed if the values aren't simply fields of the record. */
  savedAs?: (now: Stored, values: Values, answer: Answer) => Stored
}

/**
 * Settings that are edited and saved in their page. The record is refetched now and then, and once more before it is
 * saved: otherwise the save could undo a colleague's changes.
 */
export function useWorkingCopy<Stored, Values extends object, Answer, Key extends QueryKey>({
  stored,
  query,
  valuesOf,
  areOneUnit = false,
  send,
  savedAs = (now, values) => ({ ...now, ...values }),
  onDone,
  onClose,
  ...write
}: WorkingCopyOptions<Stored, Values, Answer, Key>) {
  const queryClient = useQueryClient()
  const { edits, drop, noteTry, ...copy } = useEdits(valuesOf(stored))
  const save = useWrite({
    ...write,
    async send(sent: Edits<Values>, key) {
      const now = await queryClient.fetchQuery({ ...query, staleTime: 0 })
      if (areOneUnit) checkSeen(valuesOf(stored), valuesOf(now))
      const values = applyEdits(sent, valuesOf(now))
      noteTry(sent)
      const answer = await send(values, now, key)
      return { answer, values, record: savedAs(now, values, answer) }
    },
    onDone({ answer, values, record }, sent) {
      queryClient.setQueryData<Stored>(query.queryKey, record)
      drop(sent)
      onDone?.(answer, values)
    },
    onClose: onClose && (({ answer, values }) => onClose(answer, values)),
  })
  return { ...copy, isSaving: save.isPending, save: () => save.run(edits) }
}
