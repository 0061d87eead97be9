/*
 * Pins which text a user gets for a failed request, and how toasts and downloaded error bodies are
 * handled. The errors are built by hand with only the fields that the code reads: `response` for
 * the server's answer and `config` for the request.
 */
import { toast } from 'react-hot-toast'
import { afterEach, expect, test, vi } from 'vitest'
import {
  createErrorText,
  OUTCOME_UNKNOWN_TEXT,
  parseBlobErrorBody,
  readApiError,
  serverErrorText,
  showApiErrorToast,
  UNREACHABLE_TEXT,
} from './apiErrors'

afterEach(() => vi.restoreAllMocks())

const failure = (status: number, data?: unknown) =>
  Object.assign(new Error('request failed'), { response: { status, data } })

/**
 * Adds the request's method to the error itself, not to a copy. Without a method, a failure isn't
 * taken for a write and gets the fallback.
 */
const sent = (error: Error, method: string, config = {}) => Object.assign(error, { config: { method, ...config } })

// The code 'constructor' must not find the property that every object inherits, and a blank server
// text counts as none, so that row ends at the fallback.
test.each([
  [failure(500, { error: 'Sunucu hatası' }), 'Sunucu hatası'],
  [failure(500, { errorCode: 'constructor', error: ' ' }), 'Olmadı'],
  [new Error('Network Error'), 'Olmadı'],
  [undefined, 'Olmadı'],
  // Without an answer from the server itself, a write may have been carried out.
  [sent(failure(502), 'post'), OUTCOME_UNKNOWN_TEXT],
  [sent(failure(502, { error: 'Banka yanıt vermedi' }), 'post'), 'Banka yanıt vermedi'],
  [sent(failure(409), 'post'), 'Olmadı'],
  [sent(new Error('Network Error'), 'delete'), OUTCOME_UNKNOWN_TEXT],
  [sent(new Error('Network Error'), 'delete', { sentWhileAway: true }), UNREACHABLE_TEXT],
  [sent(new Error('Network Error'), 'get'), 'Olmadı'],
])('%o', (error, text) => expect(serverErrorText(error, 'Olmadı')).toBe(text))

test('a feature decides whether its own text or the server’s wins', () => {
  const table = { LOCKED: 'Kilitli', GONE: 'Silinmiş' }
  const error = (errorCode: string) => failure(409, { errorCode, error: 'Sunucudan' })
  expect(createErrorText(table)(error('GONE'), '')).toBe('Silinmiş')
  expect(createErrorText(table, 'server')(error('GONE'), '')).toBe('Sunucudan')
  // The order is chosen per code: LOCKED takes the table's text, while GONE takes the server's
  // although the table knows it too.
  const mixed = createErrorText(table, code => (code === 'LOCKED' ? 'table' : 'server'))
  expect([mixed(error('LOCKED'), ''), mixed(error('GONE'), '')]).toEqual(['Kilitli', 'Sunucudan'])
})

test('equal failures share one toast', () => {
  const show = vi.spyOn(toast, 'error').mockReturnValue('')
  showApiErrorToast(failure(409, { errorCode: 'LOCKED' }), 'Kaydedilemedi')
  showApiErrorToast(new Error('Network Error'), 'Kaydedilemedi', {
    errorText: (_, text) => `${text}!`,
    duration: 20_000,
  })
  // The first call also passes `duration: undefined`, which `toEqual` ignores. Without an answer
  // there is neither status nor code, hence 'network' and the trailing dash.
  expect(show.mock.calls).toEqual([
    ['Kaydedilemedi', { id: 'api-error-409-LOCKED' }],
    ['Kaydedilemedi!', { id: 'api-error-network-', duration: 20_000 }],
  ])
})

test('the error of a failed download is read from its file', async () => {
  const parsed = await parseBlobErrorBody(failure(404, new Blob(['{"errorCode":"FILE_NOT_FOUND"}'])))
  expect(readApiError(parsed)).toMatchObject({ status: 404, code: 'FILE_NOT_FOUND' })
  expect(parsed).toHaveProperty('message', 'request failed')
  // A body that isn't JSON makes parsing throw, and the caller then gets back the very same error
  // object, not a copy.
  const unreadable = failure(404, new Blob(['<html>']))
  expect(await parseBlobErrorBody(unreadable)).toBe(unreadable)
})
