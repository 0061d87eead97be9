import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createWindowRefocuser, isRefocusHandled } from './windowRefocus'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function fakeWindow(state = {}) {
  const window = { visible: true, minimized: false, focused: true, pageFocused: true, onTop: false, ...state }
  const page = {
    isDestroyed: () => false,
    isFocused: () => window.pageFocused,
    focus: vi.fn(),
  }
  return Object.assign(window, {
    webContents: page,
    isDestroyed: () => false,
    isVisible: () => window.visible,
    isMinimized: () => window.minimized,
    isFocused: () => window.focused,
    blur: vi.fn(() => {
      window.focused = false
    }),
    focus: vi.fn(() => {
      window.focused = true
    }),
    setAlwaysOnTop: vi.fn((on: boolean) => {
      window.onTop = on
    }),
  })
}

const pointer = { reason: 'pointer', pageHasFocus: false }

test.each([
  ['hidden', { visible: false }],
  ['minimised', { minimized: true }],
  ['inactive', { focused: false }],
])('a %s window takes no focus', (_, state) => {
  const { refocus } = createWindowRefocuser('win32')
  const window = fakeWindow(state)
  for (const request of [undefined, pointer]) expect(isRefocusHandled(refocus(window, request))).toBe(false)
  expect(window.focus).not.toHaveBeenCalled()
  expect(window.webContents.focus).not.toHaveBeenCalled()
})

test('outside Windows only the page is focused', () => {
  const window = fakeWindow()
  expect(createWindowRefocuser('linux').refocus(window)).toBe('page-only')
  expect(window.webContents.focus).toHaveBeenCalledTimes(1)
  expect(window.blur).not.toHaveBeenCalled()
})

test('dialogs that close one after another get one more repair at the end of the gap', () => {
  const { refocus } = createWindowRefocuser('win32')
  const window = fakeWindow()
  expect(refocus(window, { reason: 'unknown' })).toBe('repaired')
  vi.advanceTimersByTime(100)
  expect(refocus(window)).toBe('deferred')
  vi.advanceTimersByTime(100)
  expect(refocus(window)).toBe('deferred')
  expect(window.blur).toHaveBeenCalledTimes(1)
  vi.advanceTimersByTime(50)
  expect(window.blur).toHaveBeenCalledTimes(2)
  vi.runAllTimers()
  expect(window.blur).toHaveBeenCalledTimes(2)
})

test('a deferred repair leaves a window alone that the user has left meanwhile', () => {
  const { refocus } = createWindowRefocuser('win32')
  const window = fakeWindow()
  refocus(window)
  refocus(window)
  window.focused = false
  vi.runAllTimers()
  expect(window.blur).toHaveBeenCalledTimes(1)
})

test('presses on a field repair at most once a second', () => {
  const { refocus } = createWindowRefocuser('win32')
  const window = fakeWindow()
  const outcomes = Array.from({ length: 6 }, () => {
    const outcome = refocus(window, pointer)
    vi.advanceTimersByTime(200)
    return outcome
  })
  expect(outcomes).toEqual(['repaired', 'throttled', 'throttled', 'throttled', 'throttled', 'repaired'])
})

test('a press is let be only when window and page both say that the page has the focus', () => {
  const { refocus } = createWindowRefocuser('win32')
  expect(refocus(fakeWindow(), { reason: 'pointer', pageHasFocus: true })).toBe('healthy')
  expect(refocus(fakeWindow(), { reason: 'pointer', pageHasFocus: 'true' })).toBe('repaired')
})

test.each([
  [1500, 'repaired'],
  [1501, undefined],
])('a user who comes back after %i ms: %s', (ms, outcome) => {
  const { refocus, onWindowFocus } = createWindowRefocuser('win32')
  const window = fakeWindow({ focused: false })
  expect(refocus(window)).toBe('pending')
  vi.advanceTimersByTime(ms)
  window.focused = true
  expect(onWindowFocus(window)).toBe(outcome)
  expect(onWindowFocus(window)).toBeUndefined()
})

test("the repair's own focus event starts no second one", () => {
  const { refocus, onWindowFocus } = createWindowRefocuser('win32')
  const window = fakeWindow()
  window.focus.mockImplementation(() => {
    window.focused = true
    expect(refocus(window)).toBe('reentrant')
    expect(onWindowFocus(window)).toBeUndefined()
  })
  expect(refocus(window)).toBe('repaired')
})

test('a window that stays inactive is raised, and never stays on top', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const { refocus } = createWindowRefocuser('win32')
  const window = fakeWindow()
  window.focus.mockImplementationOnce(() => {})
  window.focus.mockImplementationOnce(() => {
    expect(window.onTop).toBe(true)
    throw new Error('refused')
  })
  expect(refocus(window)).toBe('error')
  expect(window.onTop).toBe(false)
  window.focused = true
  vi.advanceTimersByTime(1000)
  expect(refocus(window)).toBe('repaired')
  log.mockRestore()
})
