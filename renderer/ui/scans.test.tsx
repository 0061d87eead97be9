import { createEvent, fireEvent, render, screen } from '@testing-library/react'
import { expect, onTestFinished, test, vi } from 'vitest'
import { DateInput } from './DateInput'
import { installScanGuard } from './scans'

const CODE = [...'8690000000017']

let now = 0

/** Dates an event `ms` after the last one. On a busy machine, the real times are too far apart for a scanner. */
function after<Happening extends Event>(ms: number, event: Happening) {
  now += ms
  return Object.defineProperty(event, 'timeStamp', { value: now })
}

const press = (target: HTMLElement, key: string, pauseMs = 10) =>
  fireEvent(target, after(pauseMs, createEvent.keyDown(target, { key })))

test.each(['Enter', 'Tab'])('a scanned code presses nothing, even if the scanner ends it with %s twice', end => {
  onTestFinished(installScanGuard())
  render(<button type="button">İadeyi Tamamla</button>)
  const button = screen.getByRole('button')
  for (const digit of CODE) press(button, digit)
  expect([press(button, end), press(button, end)]).toEqual([false, false])
})

const alt = { key: 'Alt' }
test.each<[string, KeyboardEventInit[]]>([
  ['with Caps Lock switched off before each character', [{ key: 'CapsLock' }, { key: '8' }]],
  ['as Alt codes', [alt, { key: '5', code: 'Numpad5', altKey: true }, { key: '6', code: 'Numpad6', altKey: true }]],
  ['as Alt codes without Num Lock', [alt, { key: 'ArrowRight', code: 'Numpad6', altKey: true }]],
])('a code typed %s presses nothing', (_, keys) => {
  onTestFinished(installScanGuard())
  render(<button type="button">Öde</button>)
  const button = screen.getByRole('button')
  for (const key of Array(8).fill(keys).flat()) fireEvent(button, after(10, createEvent.keyDown(button, key)))
  expect(press(button, 'Enter')).toBe(false)
})

test('a second Enter that reaches the next field leaves its content', () => {
  onTestFinished(installScanGuard())
  render([<input key="number" />, <input key="amount" inputMode="decimal" defaultValue="1.250,00" />])
  const [number, amount] = screen.getAllByRole<HTMLInputElement>('textbox') as [HTMLInputElement, HTMLInputElement]
  for (const key of [...CODE, 'Enter']) press(number, key)
  press(amount, 'Enter')
  expect(amount.value).toBe('1.250,00')
})

test('two Tabs of a scanned code lead on, and the next one after a pause', () => {
  onTestFinished(installScanGuard())
  render(<input />)
  const field = screen.getByRole('textbox')
  expect([200, 10, 10, 10, 200].map(pauseMs => press(field, 'Tab', pauseMs))).toEqual([true, true, false, false, true])
})

test('a code puts back each number that its keys have changed, wherever they led', () => {
  onTestFinished(installScanGuard())
  render([<input key="price" inputMode="decimal" defaultValue="12,50" />, <button key="next" type="button" />])
  const [price, next] = [screen.getByRole<HTMLInputElement>('textbox'), screen.getByRole('button')]
  press(price, '1', 200)
  price.value = '1'
  for (const key of ['Tab', 'Tab', ...CODE, 'Tab']) press(next, key)
  expect(price.value).toBe('12,50')
})

test.each([
  { arrived: 'three digits', keys: CODE.slice(0, 3), selected: '' },
  { arrived: 'all keys', keys: [...CODE, 'Enter'], selected: CODE.join('') },
])('a late tap that empties the search loses no code of which $arrived came first', ({ keys, selected }) => {
  onTestFinished(installScanGuard())
  render([<input key="search" type="search" />, <button key="tile" type="button" />])
  const [search, tile] = [screen.getByRole<HTMLInputElement>('searchbox'), screen.getByRole('button')]
  const tap = after(200, createEvent.click(tile))
  for (const key of keys) press(search, key)
  search.focus()
  fireEvent(tile, tap)
  const { value, selectionStart, selectionEnd } = search
  expect(value).toBe(keys.filter(key => key !== 'Enter').join(''))
  expect(value.slice(selectionStart ?? 0, selectionEnd ?? 0)).toBe(selected)
})

test.each([
  ['1.12.2026', ['2026-12-01T09:00']],
  ['01122026 1430', ['2026-12-01T14:30']],
  [CODE.join(''), []],
])('"%s" at the pace of a scanner means the dates %j', (keys, dates) => {
  onTestFinished(installScanGuard())
  const report = vi.fn()
  render(<DateInput type="datetime-local" aria-label="Gün" value="2026-12-28T09:00" onValueChange={report} />)
  const field = screen.getByLabelText('Gün')
  for (const key of keys) press(field, key)
  fireEvent.change(field, { target: { value: keys } })
  press(field, 'Enter')
  expect(report.mock.calls.flat()).toEqual(dates)
})
