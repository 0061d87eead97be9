import { createContext, use, useCallback, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { takeOwnLoad } from '@/services/pageAddress'
import { isSame } from '@/utils/mergeEdits'
import { wait } from '@/utils/wait'
import { createTypedFields, type TypedFields } from './typedFields'

/** What would be lost if something closed now. */
export interface UnsavedWork {
  hasUnsaved: () => boolean
  /** Whether a write is under way, even if the screen that began it is closed. */
  isSaving: () => boolean
}

/** Whatever can close with typed work in it: a dialog, a workspace tab, a page, the window. */
export interface ClosingPlace extends UnsavedWork {
  /** Asked when the place is about to close. Answers how to end that. */
  watch: (isUnsaved: () => boolean) => () => void
  /** The promise settles when the write ends. */
  noteWrite: (write: Promise<unknown>) => void
  /** Answers what was begun here since the dialog opened, and how to tell that it closes. */
  openDialog: (fields: TypedFields) => { begun: UnsavedWork; close: () => void }
  /** What a write that begins here sends: the fields of the dialog on top, if there is one. */
  fieldsOnTop: () => TypedFields | undefined
}

/** A write counts as under way until React has rendered its result: before that, its form still looks unsaved. */
const RENDERED_AFTER_MS = 50

export function createClosingPlace(around?: ClosingPlace, ownFields?: TypedFields): ClosingPlace {
  /** What is watched, with the number of dialogs that were open when that began. */
  const watched = new Map<() => boolean, number>()
  const dialogs: TypedFields[] = []
  /** Writes under way, with the number of dialogs that were open when each began. */
  const writes = new Map<Promise<unknown>, number>()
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
        .then(() => writes.delete(write))
    },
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

/** Closing or reloading the window is asked about by the host, if the page objects. */
export function askBeforeUnload() {
  window.addEventListener('beforeunload', event => {
    if (!takeOwnLoad() && windowPlace.hasUnsaved()) event.preventDefault()
  })
}

/** The page that the window's own router shows. Workspace tabs and what belongs to the frame lie beside it. */
export const pagePlace = createClosingPlace(windowPlace)
windowPlace.watch(pagePlace.hasUnsaved)

/** The nearest place around a form. */
export const UnsavedChanges = createContext(windowPlace)

/**
 * While there are changes, the screen around the caller isn't closed without a question. Answers how to tell that these
 * very changes were saved: the record with which they are compared is read anew only after that.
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

/** For what a form holds besides `useForm`: unsaved is whatever differs from what it opened with. */
export function useUnsavedSinceOpening(value: unknown) {
  const [first] = useState(value)
  useUnsavedChanges(!isSame(value, first))
}

/** What was typed in a dialog counts for nothing once a write has saved it. Answers what to call then. */
export function useSavedFields(isPending: boolean) {
  const place = use(UnsavedChanges)
  const settle = useRef<() => void>(undefined)
  useEffect(() => {
    if (isPending) settle.current = place.fieldsOnTop()?.send()
  }, [place, isPending])
  return () => settle.current?.()
}

/** A place of the caller's own, for `<UnsavedChanges value={place}>`. The one around it hears of everything in it. */
export function useClosingPlace(around = use(UnsavedChanges), ownFields?: TypedFields) {
  const [place] = useState(() => createClosingPlace(around, ownFields))
  useEffect(() => around.watch(place.hasUnsaved), [around, place])
  return place
}

/**
 * The place inside a dialog, and what is typed there. The form is often held by the component that also draws the dialog,
 * and so lies around it. It counts all the same: whoever has a dialog open can change only what belongs to it.
 */
export function useDialogPlace() {
  const around = use(UnsavedChanges)
  const [fields] = useState(createTypedFields)
  const inside = useClosingPlace(around, fields)
  const begun = useRef<UnsavedWork>(undefined)
  useEffect(() => inside.watch(fields.areChanged), [inside, fields])
  // Before a form of the component around it tells of its changes, which are then counted among the dialog's.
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
