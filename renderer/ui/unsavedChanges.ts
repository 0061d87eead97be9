import { createContext, use, useCallback, useEffect, useMemo, useRef, useState } from 'react'
import { takeOwnLoad } from '@/services/pageAddress'
import { isSame } from '@/utils/layOver'
import { createTypedFields, type TypedFields } from './typedFields'

/** Whatever can close with typed work in it: a dialog, a workspace tab, a page, the window. */
export interface ClosingPlace {
  /** Asked when the place is about to close. Answers how to end that. */
  watch: (isUnsaved: () => boolean) => () => void
  hasUnsaved: () => boolean
  /** Answers whether something here was begun since the dialog opened, and how to tell that it closes. */
  openDialog: (fields: TypedFields) => { hasBegun: () => boolean; close: () => void }
  /** What a write that begins here sends: the fields of the dialog on top, if there is one. */
  fieldsOnTop: () => TypedFields | undefined
}

export function createClosingPlace(ownFields?: TypedFields): ClosingPlace {
  /** What is watched, with the number of dialogs that were open when that began. */
  const watched = new Map<() => boolean, number>()
  const dialogs: TypedFields[] = []
  const hasUnsavedFrom = (level: number) => [...watched].some(([isUnsaved, begunAt]) => begunAt >= level && isUnsaved())
  return {
    watch(isUnsaved) {
      watched.set(isUnsaved, dialogs.length)
      return () => watched.delete(isUnsaved)
    },
    hasUnsaved: () => hasUnsavedFrom(0),
    openDialog(fields) {
      const level = dialogs.push(fields)
      return {
        hasBegun: () => hasUnsavedFrom(level),
        close: () => dialogs.splice(dialogs.indexOf(fields), 1),
      }
    },
    fieldsOnTop: () => dialogs.at(-1) ?? ownFields,
  }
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
export const pagePlace = createClosingPlace()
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
  useEffect(() => {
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
  const [place] = useState(() => createClosingPlace(ownFields))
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
  const hasBegun = useRef<() => boolean>(() => false)
  useEffect(() => inside.watch(fields.areChanged), [inside, fields])
  useEffect(() => {
    const dialog = around.openDialog(fields)
    hasBegun.current = dialog.hasBegun
    return dialog.close
  }, [around, fields])
  const place = useMemo(
    (): ClosingPlace => ({ ...inside, hasUnsaved: () => inside.hasUnsaved() || hasBegun.current() }),
    [inside],
  )
  return { place, fields }
}
