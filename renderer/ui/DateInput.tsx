import { type ComponentProps, type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react'
import { isHalfTyped } from '@/utils/fieldFaults'
import type { InputLook } from './inputStyle'
import { TextInput } from './TextInput'
import { readTypedDate } from './typedDate'

/** Screens send a request for every date that is reported, so a date is reported only after a pause in typing. */
const PAUSE_MS = 400

/** Without a `max`, the browser's field accepts years of six digits. */
const LATEST = { date: '9999-12-31', 'datetime-local': '9999-12-31T23:59', month: '9999-12', time: undefined }

/** A browser that shows the month first reads typed dates by itself. */
const IS_DAY_FIRST = new Intl.DateTimeFormat().formatToParts()[0]?.type === 'day'

const NOTHING_TYPED = { keys: '', before: '' }

interface DateInputProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'ref'>, InputLook {
  type?: keyof typeof LATEST
  value: string
  onValueChange: (value: string) => void
  ref?: Ref<HTMLInputElement | null>
}

/**
 * Reports only complete dates and times. In a form, a half-typed date stays and keeps the form from being sent;
 * elsewhere the field returns to its `value`.
 */
export function DateInput({
  type = 'date',
  max = LATEST[type],
  value,
  onValueChange,
  onBlur,
  onKeyDown,
  ref,
  ...rest
}: DateInputProps) {
  const input = useRef<HTMLInputElement>(null)
  useImperativeHandle<HTMLInputElement | null, HTMLInputElement | null>(ref, () => input.current)
  const [typed, setTyped] = useState<{ text: string; over: string } | null>(null)
  /** Digits and separators typed without another key between them, and the field's value before them. */
  const typing = useRef(NOTHING_TYPED)
  /** Replaces the browser's reading of the typed keys. While the user types on, only a whole date counts. */
  const correct = (field: HTMLInputElement, typesOn: boolean) => {
    const { keys, before } = typing.current
    const meant = typesOn ? readTypedDate(type, keys) : readTypedDate(type, keys, before, field.value)
    if (!IS_DAY_FIRST || !meant || meant === field.value) return
    field.value = meant
    setTyped({ text: meant, over: value })
    // Tells the dialog around the field that something is unsaved.
    field.dispatchEvent(new Event('change', { bubbles: true }))
  }
  const endTyping = (field: HTMLInputElement) => {
    correct(field, false)
    typing.current = NOTHING_TYPED
  }
  const finish = (field: HTMLInputElement) => {
    if (!isHalfTyped(field)) {
      if (field.value !== value) onValueChange(field.value)
    } else if (field.form) return
    else field.value = value
    setTyped(null)
  }
  // Another field may have changed during the pause, so this calls the `onValueChange` of the latest render.
  const finishAfterPause = useEffectEvent(() => {
    if (!input.current || isHalfTyped(input.current)) return
    correct(input.current, false)
    if (!isHalfTyped(input.current)) finish(input.current)
  })
  useEffect(() => {
    if (!typed) return
    const pause = setTimeout(() => finishAfterPause(), PAUSE_MS)
    return () => clearTimeout(pause)
  }, [typed])
  // React takes a half-typed date for an empty field, so it wouldn't remove the date when the screen empties the field.
  useEffect(() => {
    if (input.current?.validity.badInput) input.current.value = value
  }, [value])

  return (
    <TextInput
      ref={input}
      type={type}
      max={max}
      value={typed?.over === value ? typed.text : value}
      onChange={({ target }) => setTyped({ text: target.value, over: value })}
      onInput={({ isTrusted }) => {
        // Keys of a barcode scanner were taken back.
        if (!isTrusted) typing.current = NOTHING_TYPED
      }}
      onPointerDown={({ currentTarget }) => endTyping(currentTarget)}
      onKeyUp={({ currentTarget }) => correct(currentTarget, true)}
      onBlur={event => {
        endTyping(event.currentTarget)
        finish(event.currentTarget)
        onBlur?.(event)
      }}
      onKeyDown={event => {
        const { key, shiftKey, currentTarget: field } = event
        const { keys, before } = typing.current
        if (/^[\d.,/:-]$/.test(key)) typing.current = { keys: keys + key, before: keys ? before : field.value || value }
        // Tab leads from the date to the time. In an empty field, the date can't be corrected before the time is typed too.
        else if (key === 'Tab' && !shiftKey && type === 'datetime-local' && keys && !before)
          typing.current = { keys: `${keys}:`, before }
        else if (key !== 'Shift') endTyping(field)
        // Enter submits the form before the pause is over.
        if (key === 'Enter') finish(field)
        onKeyDown?.(event)
      }}
      {...rest}
    />
  )
}
