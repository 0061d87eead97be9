/*
 * Tests two repairs that are installed on the page: one swaps a typed decimal key for the locale's
 * separator in number fields, the other asks the host for the keyboard after native dialogs and
 * presses on fields. The page is driven through real DOM events, while the parts that the browser
 * or the host would answer are mocks. An installer returns its own uninstall function. Tests call
 * it themselves, because the shared clean-up resets mocks, timers and markup but knows nothing of
 * installed repairs.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { installNativeDialogFocusFix } from './nativeDialogs'
import { installNumberInputSeparatorFix, localeDecimalSeparator } from './numberInputSeparator'

/**
 * Replaces the whole body, so a test has one field at a time. Markup without an element throws
 * here instead of failing later in an expectation.
 */
const field = (html: string) => {
  document.body.innerHTML = html
  const element = document.body.firstElementChild
  if (!element) throw new Error('no element')
  return element
}

afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
  vi.useRealTimers()
  document.body.innerHTML = ''
  // `execCommand` is assigned straight to the document below, not spied on, so restoring the mocks
  // would leave it there.
  Reflect.deleteProperty(document, 'execCommand')
})

describe('the decimal key of the keyboard works in number fields', () => {
  const insertText = vi.fn((_command: string, _ui: boolean, _text: string) => true)
  beforeEach(() => {
    insertText.mockClear()
    Object.assign(document, { execCommand: insertText })
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Chrome/156')
  })

  const press = (element: Element, key: string, init: KeyboardEventInit = {}) => {
    // Without `cancelable`, `preventDefault` would have no effect and `defaultPrevented` would
    // stay false. Bubbling lets listeners above the field see the key.
    const event = new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true, ...init })
    element.dispatchEvent(event)
    return { replaced: event.defaultPrevented, inserted: insertText.mock.lastCall?.[2] }
  }

  test.each([
    ['tr-TR', '.', ',', '<input type="number">'],
    ['en-US', ',', '.', '<input type="NUMBER">'],
  ])('in %s %s becomes %s', (locale, key, inserted, html) => {
    const uninstall = installNumberInputSeparatorFix(locale)
    expect(press(field(html), key)).toEqual({ replaced: true, inserted })
    uninstall()
    // Only `replaced` is compared: `inserted` would still hold the text of the press before
    // uninstalling.
    expect(press(field(html), key).replaced).toBe(false)
  })

  test.each([
    ['the right separator', ',', '<input type="number">', {}],
    ['a text field', '.', '<input>', {}],
    ['a locked field', '.', '<input type="number" readonly>', {}],
    ['a shortcut', '.', '<input type="number">', { ctrlKey: true }],
    ['a composed character', '.', '<input type="number">', { keyCode: 229 }],
  ])('%s is left alone', (_, key, html, init) => {
    const uninstall = installNumberInputSeparatorFix('tr-TR')
    expect(press(field(html), key, init)).toEqual({ replaced: false, inserted: undefined })
    uninstall()
  })

  test('installed twice it inserts once', () => {
    installNumberInputSeparatorFix('tr-TR')
    const uninstall = installNumberInputSeparatorFix('tr-TR')
    press(field('<input type="number">'), '.')
    expect(insertText).toHaveBeenCalledTimes(1)
    uninstall()
    // Egyptian Arabic writes decimals with neither a point nor a comma.
    expect(localeDecimalSeparator('ar-EG')).toBeUndefined()
  })
})

describe('the keyboard comes back to the page', () => {
  const refocus = vi.fn(async () => true)
  beforeEach(() => {
    refocus.mockClear()
    vi.spyOn(document, 'hasFocus').mockReturnValue(false)
  })

  test('after each native dialog, whose answer stays', () => {
    const confirm = vi.fn(() => true)
    vi.stubGlobal('confirm', confirm)
    installNativeDialogFocusFix({ refocus })
    const uninstall = installNativeDialogFocusFix({ refocus })
    expect(window.confirm('Silinsin mi?')).toBe(true)
    expect(confirm).toHaveBeenCalledWith('Silinsin mi?')
    expect(refocus.mock.calls).toEqual([[{ reason: 'dialog', pageHasFocus: false }]])
    uninstall()
    // Getting the very same function back shows that the second install didn't wrap the wrapper of
    // the first.
    expect(window.confirm).toBe(confirm)
  })

  test('without the host nothing is touched', () => {
    const { alert } = window
    installNativeDialogFocusFix({})
    expect(window.alert).toBe(alert)
  })

  test('when a press on a field finds it gone, at most once a second', () => {
    vi.useFakeTimers()
    const uninstall = installNativeDialogFocusFix({ refocus })
    // Returns the number of calls so far, not those of this press. Each press also moves the clock
    // by 120 ms, so the second plain input still falls within the second and the count stays 1.
    const press = (html: string) => {
      field(html).dispatchEvent(new Event('pointerdown', { bubbles: true }))
      vi.advanceTimersByTime(120)
      return refocus.mock.calls.length
    }
    expect(press('<button>Kaydet</button>')).toBe(0)
    expect(press('<input type="checkbox">')).toBe(0)
    expect(press('<input>')).toBe(1)
    expect(press('<input>')).toBe(1)
    vi.advanceTimersByTime(1000)
    expect(press('<div contenteditable="true"></div>')).toBe(2)
    vi.advanceTimersByTime(1000)
    expect(press('<select></select>')).toBe(3)
    vi.advanceTimersByTime(1000)
    // The second has passed by now, so only the focus that the page has keeps the count at 3.
    vi.mocked(document.hasFocus).mockReturnValue(true)
    expect(press('<input>')).toBe(3)
    uninstall()
  })
})
