import { useState } from 'react'

/**
 * Text that is being typed into the field of a value that can also change from outside. An outside change replaces the
 * text.
 */
export function useTypedValue<Value>(value: Value, isSame: (one: Value, other: Value) => boolean) {
  const [typed, setTyped] = useState<{ text: Value; over: Value }>()
  const isCurrent = typed && (isSame(value, typed.over) || isSame(value, typed.text))
  return [isCurrent ? typed.text : value, (text: Value) => setTyped({ text, over: value })] as const
}
