/*
 * Checks the way from a failing page to the error card and back, and the texts under which unusual
 * thrown values are logged.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { describeThrownValue, withPageErrorBoundary } from './PageErrorBoundary'

test('a failure replaces the page, is logged with its label, and can be tried again', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  // Lives outside the component, so that the retry can succeed with the same props.
  let isBroken = true
  const Kitchen = withPageErrorBoundary(({ station }: { station: string }) => {
    if (isBroken) throw new Error('no orders')
    return station
  }, 'KitchenPage')
  render(<Kitchen station="Izgara" />)
  expect(screen.getByRole('heading', { name: 'Beklenmeyen bir hata oluştu' })).toBeTruthy()
  expect(screen.queryByText(/no orders/)).toBeNull()
  // React can log the error as well, so one matching call is enough.
  expect(log.mock.calls.some(([line]) => String(line).startsWith('[ErrorBoundary:KitchenPage] Yakalanmamış'))).toBe(
    true,
  )
  isBroken = false
  fireEvent.click(screen.getByText('Yeniden dene'))
  expect(screen.getByText('Izgara')).toBeTruthy()
  log.mockRestore()
})

// An object without a prototype can't be turned into a string: `String` throws, and the fallback
// text is used.
test.each([
  [new TypeError(''), 'TypeError'],
  ['', 'Bilinmeyen hata'],
  [null, 'Bilinmeyen hata (null fırlatıldı)'],
  [404, '404'],
  [Object.create(null), 'Bilinmeyen hata'],
])('%o is logged as %s', (value, text) => {
  expect(describeThrownValue(value)).toBe(text)
})
