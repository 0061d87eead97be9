import { type ComponentProps, useLayoutEffect, useRef } from 'react'
import type { InputLook } from './inputStyle'
import { TextInput } from './TextInput'

const PATTERN = '0___ ___ __ __'
/** For the 444 numbers of companies, which are dialled without an area code. */
const COMPANY_PATTERN = '___ _ ___'

const patternOf = (digits: string) => (digits.startsWith('444') ? COMPANY_PATTERN : PATTERN)

/**
 * Matches Turkey's country code, behind which ten digits follow. While the number is typed, the next digit tells: no area
 * code is 902 to 905 or 908. A 0 of the mask may stand before it.
 */
const COUNTRY_CODE = /^0*90(?=[2-58]|\d{10})/

/** A number as it is stored: a 0 and up to ten digits, or 444 and up to four digits. */
export function nationalPhoneDigits(text: string) {
  const digits = text.replace(/\D/g, '').replace(COUNTRY_CODE, '')
  const national = digits.replace(/^0+/, '')
  if (national.startsWith('444')) return national.slice(0, 7)
  return national && `0${national.slice(0, 10)}`
}

/** Fills the digits into "0___ ___ __ __", or "___ _ ___". */
export function maskPhoneDigits(digits: string) {
  const rest = [...digits]
  return digits && patternOf(digits).replace(/[0_]/g, blank => rest.shift() ?? blank)
}

const countDigits = (text: string) => text.replace(/\D/g, '').length

/** The caret position right after the first `count` digits of the pattern. */
const placeBehind = (count: number, digits: string) => {
  const places = [...patternOf(digits)].flatMap((sign, index) => (sign === ' ' ? [] : [index + 1]))
  return places[count - 1] ?? 0
}

interface PhoneInputProps extends Omit<ComponentProps<'input'>, 'value' | 'onChange' | 'type' | 'ref'>, InputLook {
  /** Digits only. */
  value: string
  onValueChange: (digits: string) => void
}

/** A Turkish phone number, typed into its pattern. */
export function PhoneInput({ value, onValueChange, ...rest }: PhoneInputProps) {
  const input = useRef<HTMLInputElement>(null)
  const caret = useRef<number>(null)
  const kept = nationalPhoneDigits(value)

  // Each key rewrites the whole pattern, which would move the caret to its end.
  useLayoutEffect(() => {
    if (caret.current !== null) input.current?.setSelectionRange(caret.current, caret.current)
    caret.current = null
  })

  return (
    <TextInput
      ref={input}
      type="tel"
      autoComplete="off"
      placeholder={PATTERN}
      value={maskPhoneDigits(kept)}
      onChange={({ target }) => {
        const digits = nationalPhoneDigits(target.value)
        const before = target.value.slice(0, target.selectionStart ?? undefined)
        const added = countDigits(digits) - countDigits(target.value)
        caret.current = placeBehind(Math.max(0, countDigits(before) + added), digits)
        onValueChange(digits)
      }}
      onSelect={({ currentTarget }) => {
        // Moves the caret back to the last digit: after that there is nothing to delete.
        const end = placeBehind(kept.length, kept)
        const { selectionStart, selectionEnd } = currentTarget
        if (selectionStart === selectionEnd && (selectionStart ?? 0) > end) currentTarget.setSelectionRange(end, end)
      }}
      {...rest}
    />
  )
}
