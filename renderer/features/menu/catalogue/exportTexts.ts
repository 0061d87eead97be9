import { isAxiosError } from 'axios'
import { rateLimitMessage } from '@/services/http/rateLimit'
import { readApiError } from '@/utils/apiErrors'
import { isRecord } from '@/utils/foreignData'

const readHeader = (headers: unknown, name: string): unknown =>
  isRecord(headers) ? Object.entries(headers).find(([key]) => key.toLowerCase() === name)?.[1] : undefined

/** Tells that the server couldn't print the chosen template, and which layout it used instead. Null if it could. */
export function printFallbackNotice(headers: unknown): string | null {
  if (String(readHeader(headers, 'x-menu-print-fallback')).toLowerCase() !== 'true') return null
  const isPlain = readHeader(headers, 'x-menu-print-theme') === 'plain'
  return `Seçili şablon bu menü için basılamadı; ${isPlain ? 'sade düzenle (görselsiz)' : 'Klasik düzenle'} oluşturuldu.`
}

export function exportErrorText(error: unknown, fallback: string): string {
  const { status, text, body } = readApiError(error)
  if (status === 429) {
    const headers = isAxiosError(error) ? error.response?.headers : undefined
    return rateLimitMessage(readHeader(headers, 'retry-after') ?? body?.retryAfterSeconds)
  }
  if (status === 503) return 'Başka bir dışa aktarma sürüyor, biraz sonra tekrar deneyin'
  if (text) return text
  // Messages of the export itself are shown, those of the HTTP client aren't.
  return error instanceof Error && !isAxiosError(error) && error.message ? error.message : fallback
}
