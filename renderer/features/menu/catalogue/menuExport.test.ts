import { AxiosError } from 'axios'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { menuExportApi } from '@/services/api/menuExport'
import { apiClient } from '@/services/http/client'
import { exportErrorText, printFallbackNotice } from './exportTexts'

test.each([
  [{ 'X-Menu-Print-Fallback': 'TRUE', 'X-Menu-Print-Theme': 'plain' }, 'sade düzenle (görselsiz)'],
  [{ 'x-menu-print-fallback': 'true', 'x-menu-print-theme': 'classic' }, 'Klasik düzenle'],
])('the headers %o give a notice about another layout', (headers, look) =>
  expect(printFallbackNotice(headers)).toBe(`Seçili şablon bu menü için basılamadı; ${look} oluşturuldu.`),
)
test('there is no notice if the chosen template was printed', () =>
  expect(printFallbackNotice({ 'x-menu-print-fallback': 'false' })).toBeNull())

/** The error that the HTTP client throws for a refused request. */
const refusal = (status: number, data: object = {}, headers = {}) =>
  Object.assign(new AxiosError('Request failed'), { response: { status, data, headers } })

test.each([
  [refusal(429, {}, { 'retry-after': '90' }), 'Çok fazla istek gönderdiniz. Lütfen 2 dakika bekleyin.'],
  [refusal(503, { error: 'busy' }), 'Başka bir dışa aktarma sürüyor, biraz sonra tekrar deneyin'],
  [refusal(400, { error: 'Menünüz boş.' }), 'Menünüz boş.'],
  [new AxiosError('Network Error'), 'PDF oluşturulamadı'],
  [new Error('Baskı görseli işi başlatılamadı'), 'Baskı görseli işi başlatılamadı'],
])('%s is told as "%s"', (error, text) => expect(exportErrorText(error, 'PDF oluşturulamadı')).toBe(text))

const { adapter } = apiClient.defaults
beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  apiClient.defaults.adapter = adapter
})

/** Longer than the program waits for an export. */
const LONGEST_EXPORT_MS = 11 * 60_000

/**
 * Runs an export. `answers` are the server's replies about the job, one after the other: its status, or an error code.
 */
async function exportWith(answers: (string | number)[]) {
  apiClient.defaults.adapter = async config => {
    const answered = (data: object) => ({ data, status: 200, statusText: '', headers: {}, config })
    if (config.method === 'post') return answered({ jobId: '7' })
    if (config.url?.endsWith('/download')) return answered(new Blob(['zip']))
    const answer = answers.shift()
    if (typeof answer === 'number') throw Object.assign(refusal(answer), { config })
    return answered({ status: answer })
  }
  const outcome = menuExportApi.images().then(
    ({ data }) => data.size,
    (error: Error) => error.message,
  )
  // Not all timers: in an outage, the check for the server repeats for ever.
  await vi.advanceTimersByTimeAsync(LONGEST_EXPORT_MS)
  return outcome
}

test.each<[string, (string | number)[], unknown]>([
  ['two failures in a row, twice', [502, 429, 'Running', 502, 0, 'Done'], 3],
  ['three failures in a row', ['Running', 502, 502, 502], expect.stringContaining('Sunucuya ulaşılamıyor')],
  ['a job that is gone', [404], expect.stringContaining('süresi dolmuş')],
  ['a job that failed', ['Queued', 'Failed'], 'Baskı görselleri oluşturulamadı'],
  ['a job that never ends', [], expect.stringContaining('zamanında hazırlanamadı')],
])('an export with %s', async (_, answers, outcome) => expect(await exportWith(answers)).toEqual(outcome))
