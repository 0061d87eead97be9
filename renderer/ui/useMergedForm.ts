import { use, useLayoutEffect, useRef } from 'react'
import { isSame, mergeEdits, type RowNames } from '@/utils/mergeEdits'
import { wait } from '@/utils/wait'
import { useDialogLock } from './dialogLock'
import { RecordReading } from './recordReading'
import { UnsavedChanges } from './unsavedChanges'
import { useSingleFlight } from './useSingleFlight'

interface MergedForm<Values> {
  /** Of the record as it was drawn last. */
  initialValues: Values
  rowNames?: RowNames
  values: () => Values
  setValues: (values: Values) => void
  isReady: () => boolean
  submit: () => unknown
  onUnread: (error: unknown) => void
  onChanged: () => void
}

/** A form in an `EditedRecord` reads its record once more when it saves, and lays what was touched over it. */
export function useMergedForm<Values extends object>(form: MergedForm<Values>) {
  const readAgain = use(RecordReading)
  const { noteWrite } = use(UnsavedChanges)
  const reading = useSingleFlight()
  useDialogLock(reading.busy)
  const drawn = useRef<MergedForm<Values>>(undefined)
  /** What the fields started from. One that stands as it is stored was not touched since. */
  const shown = useRef(form.initialValues)
  useLayoutEffect(() => {
    drawn.current = form
    const [typed, stored] = [form.values(), form.initialValues]
    if (readAgain)
      for (const name in stored)
        if (isSame(typed[name], stored[name])) shown.current = { ...shown.current, [name]: stored[name] }
    return () => {
      drawn.current = undefined
    }
  })

  const submitMerged = async (read: NonNullable<typeof readAgain>) => {
    const outcome = await read().catch(form.onUnread)
    // None by now where the form was left, and what was typed with it.
    const now = drawn.current
    if (!outcome || !now) return
    if (outcome !== 'unchanged') {
      now.setValues(mergeEdits(shown.current, now.values(), now.initialValues, now.rowNames))
      shown.current = now.initialValues
    }
    if (outcome === 'changed') now.onChanged()
    // What a colleague has changed may speak against the whole.
    else if (now.isReady()) await now.submit()
    // A write is seen to be pending a moment after it began: until then the form stays locked.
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
