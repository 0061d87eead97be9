/*
 * Checks which texts count as web addresses and what then reaches `window.open`. A stub records
 * the calls, so no browser opens.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { openOutside, openWhatsAppChat, safeHttpUrl } from './webLinks'

// Other files run in the same process.
afterEach(() => void vi.unstubAllGlobals())

test.each([
  ['https://odeme.test/1', 'https://odeme.test/1'],
  [' HTTP://odeme.test ', 'HTTP://odeme.test'],
  ['javascript:alert(1)//https://', undefined],
  ['file:///etc/passwd', undefined],
  ['https://', undefined],
  ['odeme.test', undefined],
  [null, undefined],
])('a safe web address in %s: %s', (address, url) => expect(safeHttpUrl(address)).toBe(url))

test('a chat opens with the international number and the whole text', () => {
  const open = vi.fn()
  vi.stubGlobal('window', { open })
  openWhatsAppChat('0532 123 45 67', 'Merhaba & hoş geldiniz\nhttps://odeme.test/1?a=b')
  // `yok` holds no digits, so the address names no number.
  openWhatsAppChat('yok', 'Merhaba')
  openWhatsAppChat('+49 30 1234567')
  // Adds no call: four attempts leave three addresses.
  openOutside('javascript:alert(1)')
  expect(open.mock.calls.map(([address]) => address)).toEqual([
    'https://wa.me/905321234567?text=Merhaba%20%26%20ho%C5%9F%20geldiniz%0Ahttps%3A%2F%2Fodeme.test%2F1%3Fa%3Db',
    'https://wa.me/?text=Merhaba',
    'https://wa.me/49301234567',
  ])
})
