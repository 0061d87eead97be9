/*
 * Tests how the Meta SDK is loaded and how its login answer becomes a code, without network access
 * or real waiting. The tests play the part of Meta's script by setting window.FB and calling
 * fbAsyncInit themselves.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { loadMetaSdk, type MetaSdk, signUpAtMeta } from './metaSdk'

const OPTIONS = { appId: '7', version: 'v21.0' }
const sdk = () => ({ init: vi.fn<MetaSdk['init']>(), login: vi.fn<MetaSdk['login']>() })
const scriptOf = () => document.querySelector<HTMLScriptElement>('#facebook-jssdk')

beforeEach(() => {
  vi.useFakeTimers()
  // Nothing may leave this machine.
  vi.spyOn(document.body, 'append').mockImplementation(script => {
    // An inert element takes over the script's id, so lookups by that id succeed though nothing is
    // downloaded.
    if (script instanceof Element) document.head.insertAdjacentHTML('beforeend', `<i id="${script.id}"></i>`)
  })
})
afterEach(() => {
  // The element and both window fields outlive a test, and the next one must start as if nothing
  // had been loaded.
  scriptOf()?.remove()
  window.FB = undefined
  window.fbAsyncInit = undefined
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('the SDK is ready once its script has loaded, and is loaded only once', async () => {
  const loading = loadMetaSdk(OPTIONS)
  expect(scriptOf()).not.toBeNull()
  const loaded = sdk()
  window.FB = loaded
  // The SDK object has to be in place before this call, which signals that the script is ready.
  window.fbAsyncInit?.()
  expect(await loading).toBe(loaded)
  expect(loaded.init).toHaveBeenCalledExactlyOnceWith({ ...OPTIONS, cookie: true, xfbml: false })
  expect(await loadMetaSdk(OPTIONS)).toBe(loaded)
})

test('a script that brings nothing is given up after 15 s', async () => {
  const loading = loadMetaSdk(OPTIONS)
  // Attached before the clock moves, as the rejection would otherwise go unhandled when the 15
  // seconds pass.
  const failure = expect(loading).rejects.toThrow('Meta SDK zaman aşımına uğradı.')
  await vi.advanceTimersByTimeAsync(15_000)
  await failure
})

test.each([
  [{ authResponse: { code: 'bir-kez' } }, 'bir-kez'],
  [{ authResponse: null }, undefined],
  [undefined, undefined],
])('Meta answers %o: code %s', async (answer, code) => {
  const { login, init } = sdk()
  login.mockImplementation(done => done(answer))
  expect(await signUpAtMeta({ login, init }, '')).toBe(code)
  expect(login.mock.calls[0]?.[1]).not.toHaveProperty('config_id')
})
