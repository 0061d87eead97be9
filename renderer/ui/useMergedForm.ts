import { use, useEffectEvent, useLayoutEffect, useRef } from 'react'
import { hasOtherRowUnit, isSame, mergeEdits, type RowNames } from '@/utils/mergeEdits'
import { wait } from '@/utils/wait'
import { useDialogLock } from './dialogLock'
import { RecordReading } from './recordReading'
import { UnsavedChanges } from './unsavedChanges'
import { useSingleFlight } from './useSingleFlight'

interface MergedForm<Values> {
  /** The record's values at the last render. */
  initialValues: Values
  rowNames?: RowNames
  units?: readonly (keyof Values)[]
  states?: readonly (keyof Values)[]
  values: () => Values
  setValues: (values: Values) => void
  isReady: () => boolean
  submit: () => unknown
  onUnread: (error: unknown) => void
  onChanged: () => void
}

/** A form in an `EditedRecord` fetches its record once more when it saves, and merges its edits into it. */
export function useMergedForm<Values extends object>(form: MergedForm<Values>) {
  const { readAgain, decision } = use(RecordReading) ?? {}
  const { noteWrite } = use(UnsavedChanges)
  const reading = useSingleFlight()
  useDialogLock(reading.busy)
  const latest = useRef<MergedForm<Values>>(undefined)
  /** The values that edits are compared with. A field that equals the stored record counts as untouched. */
  const shown = useRef(form.initialValues)
  /** The values of the last try, which may be stored already although the screen doesn't show it yet. */
  const tried = useRef<Values>(undefined)
  useLayoutEffect(() => {
    latest.current = form
    const [typed, stored] = [form.values(), form.initialValues]
    if (readAgain)
      for (const name in stored)
        if (isSame(typed[name], stored[name])) shown.current = { ...shown.current, [name]: stored[name] }
    return () => {
      latest.current = undefined
    }
  })

  /** Fills the fields that the user hasn't touched from the changed record, such as a suggested amount. */
  const followFigures = useEffectEvent(() => {
    form.setValues(mergeEdits(shown.current, form.values(), form.initialValues, form.rowNames))
    shown.current = form.initialValues
  })
  // Runs only when the record changes. After midnight `initialValues` has a new date, with which the retry of a lost
  // payment would be another payment.
  const decidedOn = decision?.record
  useLayoutEffect(() => {
    if (decidedOn !== undefined) followFigures()
  }, [decidedOn])

  const submitMerged = async (read: NonNullable<typeof readAgain>) => {
    const isRead = await read().then(() => true, form.onUnread)
    // Undefined if the form was closed meanwhile. Its input was discarded then.
    const now = latest.current
    if (!isRead || !now) return
    const typed = now.values()
    const before = shown.current
    const isChanged = (name: keyof Values, { [name]: value }: Values) => !isSame(before[name], value)
    const contested = now.states?.filter(name => isChanged(name, typed) && isChanged(name, now.initialValues)) ?? []
    const merged = mergeEdits(before, typed, now.initialValues, now.rowNames)
    for (const name of contested) merged[name] = now.initialValues[name]
    // After a failed try, edits are compared with the tried values: a value that was put back since then equals the
    // shown one, but is an edit all the same.
    now.setValues(tried.current ? mergeEdits(tried.current, typed, merged, now.rowNames) : merged)
    shown.current = now.initialValues
    tried.current = undefined
    // A colleague may have changed the unit and the user the amount, or the other way round.
    const isOther = contested.length > 0 || now.units?.some(name => isChanged(name, now.values()))
    const isReplaced = isOther && !isSame(now.values(), typed)
    if (isReplaced || hasOtherRowUnit(typed, now.values())) now.onChanged()
    // A colleague's changes may have made the merged values invalid.
    else if (now.isReady()) {
      tried.current = now.values()
      await now.submit()
    }
    // The write counts as pending only a moment after it began. The form must stay locked until then.
    await wait(0)
  }
  return {
    isReading: reading.busy,
    submit() {
      if (!readAgain) return form.submit()
      const saving = reading.run(() => submitMerged(readAgain))
      noteWrite(saving)
      return saving
    },
  }
}
