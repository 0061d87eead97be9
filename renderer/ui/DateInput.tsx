import { type ComponentProps, type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react'
import { isHalfTyped } from '@/utils/fieldFaults'
import type { InputLook } from './inputStyle'
import { TextInput } from './TextInput'

/** Screens ask the server for every date they get, so they get it when the typing has paused. */
const PAUSE_MS = 400

/** Without an end the field takes years of six digits. */
const LATEST = { date: '9999-12-31', 'datetime-local': '9999-12-31T23:59', month: '9999-12', time: undefined }

interface DateInputProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'ref'>, InputLook {
  type?: keyof typeof LATEST
  value: string
  onValueChange: (value: string) => void
  ref?: Ref<HTMLInputElement | null>
}

/**
 * A field for a date or a time that reports only whole ones. What is left half typed stays in a form, which isn't sent
 * with it; elsewhere the field goes back to its value.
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
  // By then another field may have changed: the date goes to the screen as it is after the pause.
  const finishAfterPause = useEffectEvent(() => {
    if (input.current && !isHalfTyped(input.current)) finish(input.current)
  })
  useEffect(() => {
    if (!typed) return
    const pause = setTimeout(() => finishAfterPause(), PAUSE_MS)
    return () => clearTimeout(pause)
  }, [typed])
  // To React half a date is an empty one, which it leaves standing when the screen empties the field.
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
        // The form is sent before the pause is over.
        if (event.key === 'Enter') finish(event.currentTarget)
        onKeyDown?.(event)
      }}
      {...rest}
    />
  )
}
