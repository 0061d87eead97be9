/*
 * Drives the form fields as a user would and checks two things side by side: the text that the
 * field shows and the value that it reports. Amounts, quantities and dates run inside a small
 * state holder, so a reported value comes back as the next `value` prop, the round trip in which
 * half-typed text could get lost. The phone number is tested through its two plain functions,
 * without rendering.
 */
import { act, fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ReactNode, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { DateInput } from './DateInput'
import { MoneyInput } from './MoneyInput'
import { numberTextField } from './numberField'
import { maskPhoneDigits, nationalPhoneDigits } from './PhoneInput'
import { QuantityInput } from './QuantityInput'
import { TextInput } from './TextInput'

/**
 * Keeps the value as a form would and hands it to `children` with its setter. A reported value
 * thus returns to the field on the next render.
 */
function Held<T>({ start, children }: { start: T; children: (value: T, change: (value: T) => void) => ReactNode }) {
  const [value, change] = useState(start)
  return children(value, change)
}

/** An amount, and a button that sets another one from outside. */
function renderAmount(start: number, outside: number) {
  render(
    <Held<number | null> start={start}>
      {(value, change) => (
        <>
          <MoneyInput aria-label="Tutar" allowsMinus emptyWhenZero value={value} onValueChange={change} />
          <button type="button" onClick={() => change(outside)}>
            {value}
          </button>
        </>
      )}
    </Held>,
  )
  // The button's text is the held number itself, so finding it by the name "1234.5" also proves
  // what the field has reported.
  return screen.getByRole<HTMLInputElement>('textbox', { name: 'Tutar' })
}

test('an amount typed key by key keeps every digit, and a value from outside replaces it', async () => {
  const amount = renderAmount(0, 99.9)
  expect(amount.value).toBe('')
  // The held number is 12 by now. Writing it back as text would drop the comma that the user is
  // about to type on from.
  await userEvent.type(amount, '12,')
  expect(amount.value).toBe('12,')
  await userEvent.clear(amount)
  await userEvent.type(amount, '1.234,50')
  expect(amount.value).toBe('1.234,50')
  await userEvent.click(screen.getByRole('button', { name: '1234.5' }))
  expect(amount.value).toBe('99,90')
  // Typing goes on at the end of the replaced text: 99,90 loses its 0 and gets a 5.
  await userEvent.type(amount, '{Backspace}5')
  expect(amount.value).toBe('99,95')
})

test('the first key replaces a number that an answer has brought into the focused field', async () => {
  const change = vi.fn()
  const amount = (value: number) => <MoneyInput aria-label="Tutar" value={value} onValueChange={change} />
  const { rerender } = render(amount(0))
  await userEvent.tab()
  // The field has the focus but no key was pressed yet. The 2 must replace the 100, not extend it
  // to 1002 or 2100.
  rerender(amount(100))
  await userEvent.keyboard('2')
  expect(change).toHaveBeenLastCalledWith(2)
})

test('a field that holds no number says so, until one is typed or set', async () => {
  const amount = renderAmount(5, 7)
  await userEvent.clear(amount)
  // An empty field is valid. Only a text such as a lone minus, which is no number yet, sets the
  // custom error.
  expect(amount.validity.customError).toBe(false)
  await userEvent.type(amount, '-')
  expect(amount.validity.customError).toBe(true)
  await userEvent.click(screen.getByRole('button'))
  expect([amount.value, amount.validity.customError]).toEqual(['7', false])
})

// The kept text uses a point for decimals and no thousands separator: "1250.5" shows as 1.250,50,
// and a typed 2.750,25 is reported as "2750.25". Emptying the field reports an empty text.
test('an amount that is kept as a text has no separators of thousands', async () => {
  const change = vi.fn()
  render(
    <Held start="1250.5">
      {(text, hold) => (
        <MoneyInput
          aria-label="Tutar"
          {...numberTextField(text, typed => {
            change(typed)
            hold(typed)
          })}
        />
      )}
    </Held>,
  )
  const amount = screen.getByRole<HTMLInputElement>('textbox', { name: 'Tutar' })
  expect(amount.value).toBe('1.250,50')
  await userEvent.clear(amount)
  expect(change).toHaveBeenLastCalledWith('')
  await userEvent.type(amount, '2.750,25')
  expect(change).toHaveBeenLastCalledWith('2750.25')
})

test('an emptied quantity or a typed 0 becomes 1 when the field is left', async () => {
  render(
    <Held start={1000}>{(value, change) => <QuantityInput label="Adet" value={value} onValueChange={change} />}</Held>,
  )
  const quantity = screen.getByRole<HTMLInputElement>('textbox', { name: 'Adet' })
  expect(quantity.value).toBe('1.000')
  await userEvent.clear(quantity)
  expect(quantity.value).toBe('')
  // The 0 may stand while the field has the focus. Leaving the field is what turns it into 1.
  await userEvent.type(quantity, '0')
  expect(quantity.value).toBe('0')
  await userEvent.tab()
  expect(quantity.value).toBe('1')
})

test('a date is reported once, when it is whole and the typing has paused', () => {
  // Months count from 0, so this is 15 June 2026. With fake timers, the pause after typing passes
  // without waiting.
  vi.useFakeTimers({ now: new Date(2026, 5, 15) })
  const report = vi.fn()
  render(
    <Held start="2026-06-15">
      {(value, hold) => (
        <DateInput
          aria-label="Tarih"
          value={value}
          onValueChange={date => {
            report(date)
            hold(date)
          }}
        />
      )}
    </Held>,
  )
  const date = screen.getByLabelText<HTMLInputElement>('Tarih')
  const type = (text: string) => {
    fireEvent.change(date, { target: { value: text } })
    act(() => vi.runAllTimers())
  }
  // "1.12.20" could be read as a date in 2020, but may also be the start of 2027, so a pause
  // doesn't report it.
  for (const text of ['1', '1.12.20', '1.12.202']) type(text)
  expect(report).not.toHaveBeenCalled()
  type('1.12.2027')
  expect(report).toHaveBeenCalledExactlyOnceWith('2027-12-01')
  // The reported date has come back as the value, yet the text isn't padded to 01.12.2027 after a
  // mere pause.
  expect(date.value).toBe('1.12.2027')

  // No timer runs here: Enter reports at once, takes the two-digit year as 2028 and writes the
  // date out in full.
  fireEvent.change(date, { target: { value: '1.1.28' } })
  fireEvent.keyDown(date, { key: 'Enter' })
  expect(report).toHaveBeenLastCalledWith('2028-01-01')
  expect(date.value).toBe('01.01.2028')
  vi.useRealTimers()
})

// Kept digits start with 0 and end after eleven, so the 89 in the second row is dropped. A +90
// gives way to that 0. Numbers starting with 444 are kept without the 0 and end after seven
// digits. In "0905" the 90 after the mask's 0 counts as the country code, which leaves "05", while
// "09005" stays whole.
test.each([
  ['5', '05', '05__ ___ __ __'],
  ['0532 123-45-67 89', '05321234567', '0532 123 45 67'],
  ['+90 532 123 45 67', '05321234567', '0532 123 45 67'],
  ['0444 _ ___', '444', '444 _ ___'],
  ['0444 0 333 9', '4440333', '444 0 333'],
  ['+90 444 0 333', '4440333', '444 0 333'],
  // Typed key by key, each key after the mask's 0.
  ['0905', '05', '05__ ___ __ __'],
  ['0900 5__ __ __', '09005', '0900 5__ __ __'],
  ['+90 0532 123 45 67', '05321234567', '0532 123 45 67'],
  ['0', '', ''],
])('the phone number %s is kept as "%s" and shown as "%s"', (typed, digits, shown) => {
  expect(nationalPhoneDigits(typed)).toBe(digits)
  expect(maskPhoneDigits(digits)).toBe(shown)
})

test('a press into a used search makes room for the next name, and a further press corrects it', async () => {
  const user = userEvent.setup()
  render(<TextInput type="search" />)
  const search = screen.getByRole('searchbox')
  await user.type(search, 'Karaca')
  await user.tab()
  await user.click(search)
  // `keyboard` types wherever the focus is. `type` would click the field first and so count as a
  // further press.
  await user.keyboard('Barış')
  expect(search).toHaveProperty('value', 'Barış')
  await user.click(search)
  await user.keyboard(' Önal')
  expect(search).toHaveProperty('value', 'Barış Önal')
})
