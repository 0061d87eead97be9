import { isAxiosError } from 'axios'
import { formatWaitDuration, parseRetryAfterSeconds } from '@/services/http/rateLimit'
import { readApiError } from '@/utils/apiErrors'
import { HEIC_NOT_SUPPORTED_MESSAGE } from './scanFiles'

const CODE_TEXTS: Partial<Record<string, string>> = {
  AI_NOT_CONFIGURED: 'Menü okuma bu sunucuda henüz yapılandırılmamış. Lütfen destek ekibiyle iletişime geçin.',
  MENU_SCAN_IN_PROGRESS: 'Menünüz şu anda zaten okunuyor. Lütfen bitmesini bekleyin.',
  MENU_SCAN_HEIC_UNSUPPORTED: HEIC_NOT_SUPPORTED_MESSAGE,
}

const RETRYABLE_CODES = ['MENU_SCAN_AI_TIMEOUT', 'MENU_SCAN_AI_INVALID_RESPONSE', 'MENU_SCAN_UPLOAD_TIMEOUT']

/** Up to this number of files, the error text doesn't advise sending fewer. */
const FEW_FILES = 2

/** True if this program stopped waiting. The user gets the text for a time-out of the server. */
const hasTimedOut = (error: unknown) =>
  isAxiosError(error) && (error.code === 'ECONNABORTED' || error.code === 'ETIMEDOUT')

/** The error text for a menu that wasn't read, and whether sending the same files again can help. */
export function scanFailure(error: unknown, fileCount: number): { text: string; canRetry: boolean } {
  const { status: answered = 0, code = '', text, body } = readApiError(error)
  const status = hasTimedOut(error) ? 504 : answered
  if (status === 429) {
    const headers = isAxiosError(error) ? error.response?.headers : undefined
    const seconds = parseRetryAfterSeconds(body?.retryAfterSeconds ?? headers?.['retry-after'])
    const wait = seconds ? formatWaitDuration(seconds) : 'bir süre'
    return { text: `Menü okuma hakkınız geçici olarak doldu. Lütfen ${wait} sonra tekrar deneyin.`, canRetry: false }
  }
  const canRetry = status !== 409 && (code ? RETRYABLE_CODES.includes(code) : [0, 408, 504].includes(status))
  return { text: text ?? CODE_TEXTS[code] ?? statusText(status, fileCount), canRetry }
}

function statusText(status: number, fileCount: number) {
  if (status === 504 || status === 0) {
    const advice = fileCount <= FEW_FILES ? 'Lütfen tekrar deneyin.' : 'Daha az dosyayla tekrar deneyin.'
    return `Menü okuma zaman aşımına uğradı ya da bağlantı kesildi. ${advice}`
  }
  if (status === 413) return 'Dosyalar çok büyük. Daha az ya da daha küçük dosya seçin.'
  if (status >= 500) return 'Menü şu anda okunamadı. Lütfen biraz sonra tekrar deneyin.'
  return 'Menü okunamadı. Lütfen tekrar deneyin.'
}
