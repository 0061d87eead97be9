import type { SmsLog } from '@/services/api/notifications'

type Delivery =
  | { state: 'sent' }
  /** `pending`: the server has no result yet. `unknown`: the result got lost and will never be known. */
  | { state: 'pending' | 'unknown'; reason: string }
  | { state: 'failed'; reason?: string | null }

/** `isSuccess` is also true while the result is pending or unknown: only `responseCode` tells these apart. */
export function smsLogDeliveryState({
  isSuccess,
  responseCode,
  errorMessage,
}: Pick<SmsLog, 'isSuccess' | 'responseCode' | 'errorMessage'>): Delivery {
  if (!isSuccess) return { state: 'failed', reason: errorMessage }
  if (responseCode === 'PENDING') return { state: 'pending', reason: 'Gönderim sonucu henüz yazılmadı' }
  if (responseCode === 'SEND_UNKNOWN')
    return { state: 'unknown', reason: errorMessage || 'Mesajın iletilip iletilmediği bilinmiyor' }
  return { state: 'sent' }
}
