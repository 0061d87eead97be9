import { useState } from 'react'

/**
 * Text that is being typed into the field of a value that can also change from outside. An outside change replaces the
 * text. A change that the field has sent itself arrives late, and leaves what was typed meanwhile.
 */
export function useTypedValue<Value>(
  value: Value,
  isSame: (one: Value, other: Value) => boolean,
  onChange: (value: Value) => void,
) {
  const [{ text, over, sent }, update] = useState({ text: value, over: value, sent: value })
  if (!isSame(value, over)) update({ text: isSame(value, sent) ? text : value, over: value, sent: value })
  return {
    text,
    type: (typed: Value) => update(before => ({ ...before, text: typed })),
    send(typed: Value) {
      update(before => ({ ...before, sent: typed }))
      onChange(typed)
    },
  }
}
