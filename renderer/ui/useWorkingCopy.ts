import { type FetchQueryOptions, type QueryKey, useQueryClient } from '@tanstack/react-query'
import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import type { Subject } from '@/services/subjects'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import { useUnsavedChanges } from './unsavedChanges'
import { useWrite, type WriteOptions } from './useWrite'

/** What somebody changed, and from what. */
export interface Edits<Values> {
  typed: Partial<Values>
  shown: Partial<Values>
}

const NO_EDITS = { typed: {}, shown: {} }

/** What was typed during the save stays. */
function withoutSent<Values extends object>(edits: Edits<Values> | null, sent: Edits<Values>) {
  if (!edits) return null
  const typed = { ...edits.typed }
  for (const name in sent.typed) if (typed[name] === sent.typed[name]) delete typed[name]
  return Object.keys(typed).length > 0 ? { ...edits, typed } : null
}

/** What was changed, laid over the values as they are `now`. */
export const applyEdits = <Values extends object>({ typed, shown }: Edits<Values>, now: Values): Values =>
  mergeEdits({ ...now, ...shown }, { ...now, ...typed }, now)

/** Values under change. What somebody edits stays as it was typed; the rest follows the stored record. */
export function useEdits<Values extends object>(stored: Values) {
  const [edits, setEdits] = useState<Edits<Values> | null>(null)
  const values = applyEdits(edits ?? NO_EDITS, stored)
  const isEdited = !isSame(values, stored)
  useUnsavedChanges(isEdited)
  const latest = useRef(stored)
  useLayoutEffect(() => {
    latest.current = stored
  })
  // The same function for good: a list of many switches draws only the one that was pressed.
  const change = useCallback((changes: Partial<Values>) => {
    const shown: Partial<Values> = {}
    for (const name in changes) shown[name] = latest.current[name]
    setEdits(before => ({ typed: { ...before?.typed, ...changes }, shown: { ...before?.shown, ...shown } }))
  }, [])
  return {
    values,
    /** Something differs from what is stored. */
    isEdited,
    /** Somebody pressed or typed something, even if all is as before again. */
    isTouched: edits !== null,
    change,
    /** Back to what is stored. */
    reset: () => setEdits(null),
    edits: edits ?? NO_EDITS,
    /** These are stored by now. */
    drop: (sent: Edits<Values>) => setEdits(before => withoutSent(before, sent)),
  }
}

interface WorkingCopyOptions<Stored, Values, Answer, Key extends QueryKey>
  extends Pick<WriteOptions<Values, Answer>, 'failed' | 'errorText' | 'onDone' | 'onClose'> {
  /** As the screen has it. */
  stored: Stored
  /** Reads it once more before it is saved. */
  query: FetchQueryOptions<Stored, Error, Stored, Key>
  valuesOf: (stored: Stored) => Values
  /** Gets what was changed here, laid over the record as it is `now`. */
  send: (values: Values, now: Stored, write: { idempotencyKey: string }) => Promise<Answer>
  changes: readonly Subject[]
  done?: string
  /** The record after the save, where the values aren't simply fields of it. */
  savedAs?: (now: Stored, values: Values, answer: Answer) => Stored
}

/**
 * Settings that are edited and saved in their page. They are refreshed again and again, and read once more when they are
 * saved: that undoes nothing that a colleague changed meanwhile.
 */
export function useWorkingCopy<Stored, Values extends object, Answer, Key extends QueryKey>({
  stored,
  query,
  valuesOf,
  send,
  savedAs = (now, values) => ({ ...now, ...values }),
  onDone,
  onClose,
  ...write
}: WorkingCopyOptions<Stored, Values, Answer, Key>) {
  const queryClient = useQueryClient()
  const { edits, drop, ...copy } = useEdits(valuesOf(stored))
  const save = useWrite({
    ...write,
    async send(sent: Edits<Values>, key) {
      const now = await queryClient.fetchQuery({ ...query, staleTime: 0 })
      const values = applyEdits(sent, valuesOf(now))
      const answer = await send(values, now, key)
      return { answer, values, record: savedAs(now, values, answer) }
    },
    onDone({ answer, values, record }, sent) {
      queryClient.setQueryData<Stored>(query.queryKey, record)
      drop(sent)
      onDone?.(answer, values)
    },
    onClose: ({ answer, values }) => onClose?.(answer, values),
  })
  return { ...copy, isSaving: save.isPending, save: () => save.run(edits) }
}
