/*
 * Turns a failed loyalty request into text for the user: known codes have their own message,
 * others a fallback chosen by status.
 */
import { createErrorText, type ErrorText, readApiError } from '@/utils/apiErrors'

const OWNER_ONLY = 'Bu işlem yalnızca işletme sahibi tarafından yapılabilir.'

const UNREACHABLE = 'Sunucuya ulaşılamadı. Bağlantınızı kontrol edip tekrar deneyin.'

const errorText = createErrorText(
  {
    LOYALTY_REQUIRES_OWNER: OWNER_ONLY,
    LOYALTY_PROGRAM_DISABLED:
      'Müşteri sadakat programı kapalı. Ayarlar → Müşteri Sadakat Programı kartından açabilirsiniz.',
    IDEMPOTENCY_IN_PROGRESS: 'İşlem sürüyor, lütfen tekrar deneyin.',
    BALANCE_LIMIT_EXCEEDED: 'Puan bakiyesi en fazla 100.000.000 olabilir.',
    ONLINE_CHANNEL_REQUIRED: 'Sipariş kanalını seçin.',
  },
  'server',
)

export const loyaltyErrorMessage: ErrorText = (error, fallback) => {
  const { status } = readApiError(error)
  // Without a status no response has come, so the connection is named instead of the caller's
  // fallback.
  if (status === undefined) return errorText(error, UNREACHABLE)
  return errorText(error, status === 403 ? OWNER_ONLY : fallback)
}
