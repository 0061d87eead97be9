import type { SmsLog } from '@/services/api/notifications'

type Delivery =
  | { state: 'sent' }
  /** Not written yet; or lost, so that nobody will ever know. */
  | { state: 'pending' | 'unknown'; reason: string }
  | { state: 'failed'; reason?: string | null }

/** What became of an SMS. The server counts it as a success until it knows better. */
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
