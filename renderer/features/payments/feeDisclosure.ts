import type { MarketplaceFeeAck } from '@/services/api/menuOrdering'
import { createErrorText, type ErrorText, readApiError } from '@/utils/apiErrors'
import { formatTime } from '@/utils/dates'

const ACK_REQUIRED = 'MARKETPLACE_FEE_ACK_REQUIRED'
const VERSION_MISMATCH = 'FEE_DISCLOSURE_VERSION_MISMATCH'
export const FEE_ACK_REQUIRED_TEXT =
  'Online kartla ödemeyi açmak ya da açık tutmak için PayTR işlem ücreti bilgilendirmesini okuyup onaylamanız gerekiyor.'
const OWNER_ONLY = 'Bu bilgilendirmeyi yalnız işletme sahibi onaylayabilir.'

/** Error texts for every save that may switch card payments on. */
export const FEE_ERRORS = {
  [ACK_REQUIRED]: FEE_ACK_REQUIRED_TEXT,
  [VERSION_MISMATCH]: 'Bilgilendirme metni güncellendi. Lütfen güncel metni okuyup yeniden onaylayın.',
}

const knownText = createErrorText({ ...FEE_ERRORS, FORBIDDEN: OWNER_ONLY })

export const feeDisclosureErrorText: ErrorText = (error, fallback) => {
  const { status, code } = readApiError(error)
  return status === 403 && !code ? OWNER_ONLY : knownText(error, fallback)
}

export const isFeeAckRequiredError = (error: unknown) => readApiError(error).code === ACK_REQUIRED
export const isFeeVersionError = (error: unknown) => readApiError(error).code === VERSION_MISMATCH

type Ack = MarketplaceFeeAck | null | undefined

const isOutstanding = (ack: Ack) => ack != null && ack.required !== false && ack.accepted !== true

/** Whether the version that was confirmed on the screen, but isn't saved yet, is still the current one. */
export const isAckVersionCurrent = (ack: Ack, confirmed?: string) =>
  Boolean(confirmed) && (!ack?.currentVersion || ack.currentVersion === confirmed)

/** True if card payments are switched on, but the platform takes none because its fees aren't accepted yet. */
export const feeAckPending = (ack: Ack, isOnline: boolean) => isOnline && isOutstanding(ack)

/**
 * Tells whether a save that leaves card payments on must include the accepted version, or needs an acceptance first.
 */
export function feeAckSaveMode(ack: Ack, willBeOnline: boolean, confirmed?: string) {
  if (!willBeOnline || !isOutstanding(ack)) return 'not-required'
  return isAckVersionCurrent(ack, confirmed) ? 'include-version' : 'needs-ack'
}

export function acceptedText(acceptedAt?: string | null) {
  const time = formatTime(acceptedAt, 'dd.MM.yyyy HH:mm', { missing: '' })
  return `PayTR ücret bilgilendirmesi onaylandı${time && `: ${time}`}${time ? '' : '.'}`
}

/** Undefined if the paragraphs contain the rate already. */
export const feeRateNotice = ({ rateText, paragraphs }: { rateText?: string; paragraphs: readonly string[] }) =>
  rateText && !paragraphs.some(text => text.includes(rateText))
    ? `Güncel PayTR işlem ücreti bilgisi: ${rateText} (bilgi amaçlıdır; kesin tutar PayTR işlem dökümünden alınır).`
    : undefined
