import { createContext, use, useCallback, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { takeOwnLoad } from '@/services/pageAddress'
import { isSame } from '@/utils/mergeEdits'
import { wait } from '@/utils/wait'
import { createTypedFields, type TypedFields } from './typedFields'

// Unsaved input keeps its dialog, page, tab and window open: Escape is ignored, and leaving is asked about. `useForm` and
// `useWorkingCopy` report their changes, a dialog sees its plain fields by itself, and other forms call
// `useUnsavedChanges`.

/** Tells whether something would be lost if a place closed now. */
export interface UnsavedWork {
  hasUnsaved: () => boolean
  /** Whether a write is under way, even if the screen that began it is closed. */
  isSaving: () => boolean
}

/** A place that can close with unsaved input in it: a dialog, a workspace tab, a page, the window. */
export interface ClosingPlace extends UnsavedWork {
  /** Adds a function that is called when the place is about to close. Returns the function that removes it. */
  watch: (isUnsaved: () => boolean) => () => void
  /** `write` must settle when the write ends. */
  noteWrite: (write: Promise<unknown>) => void
  /** When the last write ended, or 0. */
  savedAt: () => number
  /** Returns the work that was begun here since the dialog opened, and a function to call when the dialog closes. */
  openDialog: (fields: TypedFields) => { begun: UnsavedWork; close: () => void }
  /** The fields that a write from here sends: those of the topmost dialog, or else the place's own. */
  fieldsOnTop: () => TypedFields | undefined
}

/** A write counts as under way until React has rendered its result: before that, its form still looks unsaved. */
const RENDERED_AFTER_MS = 50

export function createClosingPlace(around?: ClosingPlace, ownFields?: TypedFields): ClosingPlace {
  /** The watched functions, each with the number of dialogs that were open when it was added. */
  const watched = new Map<() => boolean, number>()
  const dialogs: TypedFields[] = []
  /** Writes under way, with the number of dialogs that were open when each began. */
  const writes = new Map<Promise<unknown>, number>()
  let savedAt = 0
  const workFrom = (level: number): UnsavedWork => ({
    hasUnsaved: () => [...watched].some(([isUnsaved, begunAt]) => begunAt >= level && isUnsaved()),
    isSaving: () => [...writes.values()].some(begunAt => begunAt >= level),
  })
  return {
    ...workFrom(0),
    watch(isUnsaved) {
      watched.set(isUnsaved, dialogs.length)
      return () => watched.delete(isUnsaved)
    },
    noteWrite(write) {
      around?.noteWrite(write)
      writes.set(write, dialogs.length)
      Promise.allSettled([write])
        .then(() => wait(RENDERED_AFTER_MS))
        .then(() => {
          writes.delete(write)
          savedAt = Date.now()
        })
    },
    savedAt: () => savedAt,
    openDialog(fields) {
      const level = dialogs.push(fields)
      return {
        begun: workFrom(level),
        close: () => dialogs.splice(dialogs.indexOf(fields), 1),
      }
    },
    fieldsOnTop: () => dialogs.at(-1) ?? ownFields,
  }
}

const LONGEST_WAIT_MS = 5000

/** Resolves once no write is under way in the place, or after 5 seconds. */
export async function waitForWrites({ isSaving }: UnsavedWork) {
  const latest = performance.now() + LONGEST_WAIT_MS
  while (isSaving() && performance.now() < latest) await wait(20)
}

/** Everything that would be lost with the page that the window has loaded. */
export const windowPlace = createClosingPlace()

/** If the page objects to closing or reloading, the host asks the user. */
export function askBeforeUnload() {
  window.addEventListener('beforeunload', event => {
    if (!takeOwnLoad() && windowPlace.hasUnsaved()) event.preventDefault()
  })
}

/** The page that the window's own router shows. Workspace tabs and the frame around the page aren't part of it. */
export const pagePlace = createClosingPlace(windowPlace)
windowPlace.watch(pagePlace.hasUnsaved)

/** The nearest place around a form. */
export const UnsavedChanges = createContext(windowPlace)

/**
 * While `changes` is truthy, the place around the caller doesn't close without a question. After a save, pass the saved
 * changes to the returned function: the record with which they are compared is fetched only later.
 */
export function useUnsavedChanges(changes: unknown) {
  const place = use(UnsavedChanges)
  const [saved, setSaved] = useState<{ changes: unknown }>()
  if (!changes && saved) setSaved(undefined)
  const isUnsaved = Boolean(changes) && !(saved && isSame(changes, saved.changes))
  useLayoutEffect(() => {
    if (isUnsaved) return place.watch(() => true)
  }, [place, isUnsaved])
  return useCallback((sent: unknown) => setSaved({ changes: sent }), [])
}

/** For a form's values outside `useForm`. They are unsaved while they differ from those with which the form opened. */
export function useUnsavedSinceOpening(value: unknown) {
  const [first] = useState(value)
  useUnsavedChanges(!isSame(value, first))
}

/** Call the returned function once the write has succeeded: the fields that it sent then no longer count as unsaved. */
export function useSavedFields(isPending: boolean) {
  const place = use(UnsavedChanges)
  const settle = useRef<() => void>(undefined)
  useEffect(() => {
    if (isPending) settle.current = place.fieldsOnTop()?.send()
  }, [place, isPending])
  return () => settle.current?.()
}

/** A place of the caller's own, for `<UnsavedChanges value={place}>`. Unsaved input in it also counts for `around`. */
export function useClosingPlace(around = use(UnsavedChanges), ownFields?: TypedFields) {
  const [place] = useState(() => createClosingPlace(around, ownFields))
  useEffect(() => around.watch(place.hasUnsaved), [around, place])
  return place
}

/**
 * The place inside a dialog, and the fields there. The component that renders the dialog often holds the form too, so
 * the form's changes are reported outside this place. They count all the same: while a dialog is open, the user can
 * only change what belongs to it.
 */
export function useDialogPlace() {
  const around = use(UnsavedChanges)
  const [fields] = useState(createTypedFields)
  const inside = useClosingPlace(around, fields)
  const begun = useRef<UnsavedWork>(undefined)
  useEffect(() => inside.watch(fields.areChanged), [inside, fields])
  // Runs before a form of the component around the dialog reports its changes, so that these count as the dialog's.
  useLayoutEffect(() => {
    const dialog = around.openDialog(fields)
    begun.current = dialog.begun
    return dialog.close
  }, [around, fields])
  const place = useMemo(
    (): ClosingPlace => ({
      ...inside,
      hasUnsaved: () => inside.hasUnsaved() || begun.current?.hasUnsaved() === true,
      isSaving: () => begun.current?.isSaving() === true,
    }),
    [inside],
  )
  return { place, fields }
}
