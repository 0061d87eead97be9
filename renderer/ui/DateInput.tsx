import { type ComponentProps, type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react'
import { isHalfTyped } from '@/utils/fieldFaults'
import type { InputLook } from './inputStyle'
import { TextInput } from './TextInput'

/** Screens send a request for every date that is reported, so a date is reported only after a pause in typing. */
const PAUSE_MS = 400

/** Without a `max`, the browser's field accepts years of six digits. */
const LATEST = { date: '9999-12-31', 'datetime-local': '9999-12-31T23:59', month: '9999-12', time: undefined }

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
  const finish = (field: HTMLInputElement) => {
    if (!isHalfTyped(field)) {
      if (field.value !== value) onValueChange(field.value)
    } else if (field.form) return
    else field.value = value
    setTyped(null)
  }
  // Another field may have changed during the pause, so this calls the `onValueChange` of the latest render.
  const finishAfterPause = useEffectEvent(() => {
    if (input.current && !isHalfTyped(input.current)) finish(input.current)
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
      onBlur={event => {
        finish(event.currentTarget)
        onBlur?.(event)
      }}
      onKeyDown={event => {
        // Enter submits the form before the pause is over.
        if (event.key === 'Enter') finish(event.currentTarget)
        onKeyDown?.(event)
      }}
      {...rest}
    />
  )
}
