import { type ComponentProps, useEffect, useEffectEvent, useState } from 'react'
import type { InputLook } from './inputStyle'
import { TextInput } from './TextInput'

/** Screens ask the server for every date they get, so they get it when the typing has paused. */
const PAUSE_MS = 400

/** Without an end the field takes years of six digits. */
const LATEST = { date: '9999-12-31', 'datetime-local': '9999-12-31T23:59', month: '9999-12' }

interface DateInputProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange'>, InputLook {
  type?: 'date' | 'datetime-local' | 'month'
  value: string
  onValueChange: (value: string) => void
}

/** On the way to 2026 the field says 0002, 0020 and 0202, and nothing while a part is empty. */
const isFinished = ({ value, validity }: HTMLInputElement) => !validity.badInput && !/^0/.test(value)

/** A date field that reports only whole dates. One that is left half typed goes back to what it was. */
export function DateInput({ type = 'date', value, onValueChange, onBlur, onKeyDown, ...rest }: DateInputProps) {
  const [typed, setTyped] = useState<{ text: string; field: HTMLInputElement } | null>(null)
  const finish = (field: HTMLInputElement) => {
    if (isFinished(field) && field.value !== value) onValueChange(field.value)
    setTyped(null)
  }
  // By then another field may have changed: the date goes to the screen as it is after the pause.
  const finishAfterPause = useEffectEvent(finish)
  useEffect(() => {
    if (!typed || !isFinished(typed.field)) return
    const pause = setTimeout(() => finishAfterPause(typed.field), PAUSE_MS)
    return () => clearTimeout(pause)
  }, [typed])

  return (
    <TextInput
      type={type}
      max={LATEST[type]}
      value={typed?.text ?? value}
      onChange={({ target }) => setTyped({ text: target.value, field: target })}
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
