import { useState } from 'react'

/** What is being typed over a value that others change too: their change wins. */
export function useTypedOver<Value>(value: Value, isSame: (one: Value, other: Value) => boolean) {
  const [typed, setTyped] = useState<{ text: Value; over: Value }>()
  const isCurrent = typed && (isSame(value, typed.over) || isSame(value, typed.text))
  return [isCurrent ? typed.text : value, (text: Value) => setTyped({ text, over: value })] as const
}
