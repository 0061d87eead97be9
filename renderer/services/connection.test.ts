// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest'
import {
  buildPublicFileUrl,
  type ConnectionSettings,
  getApiBaseUrl,
  saveConnectionSettings,
  validateConnectionSettings,
} from './connection'
import { connectionWarnings, probeServerHealth } from './serverCheck'

const local = (host: string, more: Partial<ConnectionSettings> = {}): ConnectionSettings => ({
  mode: 'local',
  scheme: 'http',
  host,
  port: 5000,
  ...more,
})

// Saved settings would otherwise carry over into the next row or test, since all of them share one
// storage.
beforeEach(() => localStorage.clear())

test.each([
  [' 192.168.1.50 ', 'http://192.168.1.50:5000/api'],
  ['kasa-1', 'http://kasa-1:5000/api'],
  ['fe80::1', 'http://[fe80::1]:5000/api'],
  ['', undefined],
  ['http://kasa', undefined],
  ['kasa/api', undefined],
  ['kasa:81', undefined],
  ['user@kasa', undefined],
  ['300.1.1.1', undefined],
])('the server "%s" is reached at %s', (host, address) => {
  const settings = local(host)
  // Compares only whether a reason exists, not its wording.
  expect(validateConnectionSettings(settings) === undefined).toBe(address !== undefined)
  if (!address) return
  saveConnectionSettings(settings)
  expect(getApiBaseUrl()).toBe(address)
})

test('only whole numbers from 1 to 65535 are accepted as ports', () => {
  expect(
    [0, 1, 65_535, 65_536, 1.5].map(port => validateConnectionSettings(local('kasa', { port })) === undefined),
  ).toEqual([false, true, true, false, false])
})

test('damaged settings mean the usual server', () => {
  // The closing brace is missing, so even the readable "local" must not count.
  localStorage.setItem('connectionSettings', '{"mode":"local"')
  // Holds only while `VITE_SERVER_URL` is unset for the test run.
  expect(getApiBaseUrl()).toBe('https://service.korvanta.example/api')
  // A bare "#" would start the URL's fragment and cut off "1.png".
  expect(buildPublicFileUrl('logos/a b#1.png')).toMatch(/\/api\/files\/public\/preview\/logos\/a%20b%231.png$/)
})

// The private 172 range runs from 172.16 to 172.31, so 172.20 belongs to the own network and
// 172.40 doesn't.
test.each([
  ['192.168.1.50', 'http', ['ack']],
  ['172.20.0.4', 'https', []],
  ['172.40.0.4', 'https', ['foreign']],
  ['kasa.local', 'http', ['ack']],
  ['fd12::7', 'https', []],
  ['localhost', 'http', []],
  ['127.0.0.1', 'http', []],
  ['sunucu.example.com', 'http', ['ack', 'foreign']],
  ['8.8.8.8', 'https', ['foreign']],
  [' ', 'http', []],
] as const)('%s over %s warns: %j', (host, scheme, expected) => {
  const warnings = connectionWarnings(local(host, { scheme }))
  expect(warnings.map(({ requiresAck }) => (requiresAck ? 'ack' : 'foreign'))).toEqual(expected)
  expect(connectionWarnings(local(host, { scheme, mode: 'cloud' }))).toEqual([])
})

// Status 200 alone isn't enough: an empty body passes, a page of HTML doesn't.
test.each([
  ['answers', () => new Response(), true, undefined],
  ['is ill', () => new Response('', { status: 503 }), false, 'Sunucu 503 döndü.'],
  ['is hidden by a web page', () => new Response('<html>'), false, 'Sunucuya ulaşılamadı.'],
  ['is gone', () => Promise.reject(new TypeError()), false, 'Sunucuya ulaşılamadı.'],
])('a server that %s', async (_, answer, ok, error) => {
  vi.stubGlobal('fetch', async (url: string) => {
    expect(url).toBe('http://kasa:5000/health')
    return answer()
  })
  const result = await probeServerHealth(local('kasa'))
  expect(result.ok).toBe(ok)
  // For the healthy server this compares two empty strings and so checks nothing more.
  expect('error' in result ? result.error : '').toContain(error ?? '')
})

test('a silent server is given up', async () => {
  // This promise settles only through the abort signal, so without the probe's own timeout the
  // test would hang.
  vi.stubGlobal(
    'fetch',
    (_: string, { signal }: RequestInit) =>
      new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  )
  expect(await probeServerHealth(local('kasa'), 20)).toMatchObject({ error: 'Zaman aşımı (20 ms içinde yanıt yok).' })
})
