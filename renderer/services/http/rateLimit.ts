/**
 * Turns a retry-after value into a Turkish request to wait: parsing yields whole seconds, capped
 * at a day, or null, for which the sentence just says "biraz".
 */
const DAY_SECONDS = 86_400

/** Null for a date, which the header may also hold. */
export function parseRetryAfterSeconds(value: unknown): number | null {
  const seconds = typeof value === 'number' ? Math.floor(value) : Number.parseInt(String(value ?? ''), 10)
  return Number.isFinite(seconds) && seconds > 0 ? Math.min(seconds, DAY_SECONDS) : null
}

export function formatWaitDuration(value: number): string {
  const seconds = Math.min(Math.max(Math.ceil(value), 1), DAY_SECONDS)
  if (seconds < 60) return `${seconds} saniye`
  // Rounded up so as not to name too short a wait: 3541 seconds give 60 minutes, which the last
  // line words as "1 saat".
  const minutes = Math.ceil(seconds / 60)
  if (minutes < 60) return `${minutes} dakika`
  const rest = minutes % 60
  return `${Math.floor(minutes / 60)} saat${rest ? ` ${rest} dakika` : ''}`
}

export function rateLimitMessage(retryAfter: unknown): string {
  const seconds = parseRetryAfterSeconds(retryAfter)
  return `Çok fazla istek gönderdiniz. Lütfen ${seconds ? formatWaitDuration(seconds) : 'biraz'} bekleyin.`
}
