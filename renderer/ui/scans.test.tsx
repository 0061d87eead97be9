import { createEvent, fireEvent, render, screen } from '@testing-library/react'
import { expect, onTestFinished, test } from 'vitest'
import { installScanGuard } from './scans'

test.each(['Enter', 'Tab'])('a scanned code presses nothing, even if the scanner ends it with %s twice', end => {
  onTestFinished(installScanGuard())
  render(<button type="button">İadeyi Tamamla</button>)
  const button = screen.getByRole('button')
  const isPressed = (key: string) => fireEvent.keyDown(button, { key })
  for (const digit of '8690000000017') isPressed(digit)
  expect([isPressed(end), isPressed(end)]).toEqual([false, false])
})

test('a second Enter that reaches the next field leaves its content', () => {
  onTestFinished(installScanGuard())
  render([<input key="number" />, <input key="amount" inputMode="decimal" defaultValue="1.250,00" />])
  const [number, amount] = screen.getAllByRole<HTMLInputElement>('textbox') as [HTMLInputElement, HTMLInputElement]
  for (const key of [...'8690000000017', 'Enter']) fireEvent.keyDown(number, { key })
  fireEvent.keyDown(amount, { key: 'Enter' })
  expect(amount.value).toBe('1.250,00')
})

test('two Tabs of a scanned code lead on, and the next one after a pause', () => {
  onTestFinished(installScanGuard())
  render(<input />)
  const field = screen.getByRole('textbox')
  const leadsOn = (at: number) => {
    const press = createEvent.keyDown(field, { key: 'Tab' })
    Object.defineProperty(press, 'timeStamp', { value: at })
    return fireEvent(field, press)
  }
  expect([1000, 1010, 1020, 1030, 1200].map(leadsOn)).toEqual([true, true, false, false, true])
})
