import { type ComponentProps, type SyntheticEvent, useLayoutEffect, useRef, useState } from 'react'
import { roundTo } from '@/utils/numbers'
import {
  changeNumberField,
  formatDecimalInput,
  type NumberFieldText,
  type NumberStyle,
  readNumberField,
} from '@/utils/typedAmounts'
import type { InputLook } from './inputStyle'
import { TextInput } from './TextInput'

/** Selects the old number, so that typing replaces it. As `onMouseUp`, it does so at every press. */
export function selectNumber(event: SyntheticEvent<HTMLInputElement>) {
  event.currentTarget.select()
  // Otherwise the browser would place the caret after the press.
  event.preventDefault()
}

interface MoneyInputProps
  extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'type' | 'ref'>,
    InputLook,
    NumberStyle {
  value: number | null | undefined
  /** Gets null for an empty or unreadable text. */
  onValueChange: (value: number | null) => void
  /** For fields in which 0 means "nothing entered yet". */
  emptyWhenZero?: boolean
  /** The value of an emptied field, shown when the user leaves it. With `emptyWhenZero`, a typed 0 counts as empty. */
  whenEmpty?: number
  allowsMinus?: boolean
}

/**
 * A field for amounts and quantities. It groups thousands during typing, and so shows the user at once how it reads
 * "1.500", "1.500,00" and "1,500.00".
 */
export function MoneyInput({
  value,
  onValueChange,
  emptyWhenZero = false,
  whenEmpty,
  decimals = 2,
  grouping = true,
  allowsMinus = false,
  autoComplete = 'off',
  onBlur,
  ...rest
}: MoneyInputProps) {
  const style = { decimals, grouping, allowsMinus }
  const textOf = (amount: typeof value) => (emptyWhenZero && !amount ? '' : formatDecimalInput(amount, style))
  const own: NumberFieldText = { text: textOf(value) }
  const [typed, setTyped] = useState(own)
  const read = ({ text }: NumberFieldText) => {
    const number = readNumberField(text, style)
    const isNothing = number === null || (emptyWhenZero && number === 0)
    return isNothing && whenEmpty !== undefined ? whenEmpty : number
  }
  // The typed text stays as long as it means the same as the value: "12," on the way to "12,5".
  const isCurrent = (read(typed) ?? 0) === roundTo(value ?? 0, decimals)
  const shown = isCurrent ? typed : own
  const isHalfTyped = shown.text !== '' && readNumberField(shown.text, style) === null
  const field = useRef<HTMLInputElement>(null)
  /** Whether the user has typed since the field got the focus. */
  const isTyping = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new text puts the caret behind it
  useLayoutEffect(() => {
    // The first key must also replace a number that an answer has brought since: 100 and "25" would make 10025.
    if (!isTyping.current && document.activeElement === field.current) field.current?.select()
  }, [shown.text])
  useLayoutEffect(() => field.current?.setCustomValidity(isHalfTyped ? 'Geçerli bir sayı girin.' : ''), [isHalfTyped])
  return (
    <TextInput
      ref={field}
      inputMode="decimal"
      autoComplete={autoComplete}
      value={shown.text}
      onChange={({ target, nativeEvent }) => {
        isTyping.current = true
        const { inputType, data } = nativeEvent instanceof InputEvent ? nativeEvent : {}
        const caret = target.selectionEnd ?? target.value.length
        const next = changeNumberField(shown, { value: target.value, caret, inputType, data }, style)
        if (target.value !== next.text) {
          // If the text only changed with the next render, the caret would jump to the end.
          target.value = next.text
          target.setSelectionRange(next.caret, next.caret)
        }
        setTyped(next)
        onValueChange(read(next))
      }}
      onBlur={event => {
        isTyping.current = false
        // A typed 0 stays: a required field that loses it would be refused as missing.
        const text = shown.text ? formatDecimalInput(read(shown), style) : textOf(read(shown))
        if (!isHalfTyped) setTyped({ text })
        onBlur?.(event)
      }}
      {...rest}
    />
  )
}
