import { PUBLIC_SITE } from '@/utils/build'

// The final text of an SMS has an opt-out line at its end. Its length and its characters decide how many SMS are sent.

/** The page on which recipients unsubscribe. */
const OPT_OUT_ADDRESS = `${new URL(PUBLIC_SITE).host}/sms-ret`
export const SMS_OPT_OUT_LINE = `SMS almamak için: ${OPT_OUT_ADDRESS}`
export const SMS_OPT_OUT_SUFFIX = `\n${SMS_OPT_OUT_LINE}`
/** In UTF-16 units, as text fields count. */
const SMS_MESSAGE_MAX_LENGTH = 2000

export const SMS_OPT_OUT_INFO_TEXT = `Her SMS'in sonuna otomatik eklenir: '${SMS_OPT_OUT_LINE}'. Bağlantıya giren alıcı numarasını SMS koduyla doğrulayarak listeden çıkar.`
export const EMAIL_OPT_OUT_INFO_TEXT =
  "Her e-postaya alıcıya özel 'abonelikten çık' bağlantısı ve e-posta istemcilerinin tanıdığı çıkış başlığı otomatik eklenir."

/** The alphabet of 3GPP TS 23.038: a character of its basic table takes one place, the others two. */
const BASIC = new Set(
  '@£$¥èéùìòÇ\nØø\rÅåΔ_ΦΓΛΩΠΨΣΘΞÆæßÉ !"#¤%&\'()*+,-./0123456789:;<=>?¡ABCDEFGHIJKLMNOPQRSTUVWXYZÄÖÑÜ§¿abcdefghijklmnopqrstuvwxyzäöñüà',
)
const EXTENSION = new Set('\f^{}\\[~]|€')
const TURKISH = new Set('çğışĞİŞ')

/** Length of a single SMS, and of each part of a longer text, in places of its alphabet. `ucs2` counts UTF-16 units. */
const SMS_SEGMENT_LIMITS = {
  gsm7: { single: 160, part: 153 },
  'gsm7-tr': { single: 155, part: 149 },
  ucs2: { single: 70, part: 67 },
}
type SmsEncoding = keyof typeof SMS_SEGMENT_LIMITS

const UNSUPPORTED_MAX = 5
const PLACEHOLDERS = ['{Ad}', '{IsletmeAdi}', '{isim}', '{ad}']

const trimMessageEnd = (text: string) => text.replace(/\p{White_Space}+$/u, '')

export interface SmsSegmentCount {
  encoding: SmsEncoding
  /** Length of the whole text, in the units of its encoding. */
  units: number
  /** How many SMS a recipient gets. */
  parts: number
  /** The first of the characters that the alphabet lacks. */
  unsupportedChars: string[]
}

export function countSmsSegments(text: string): SmsSegmentCount {
  const signs = [...text]
  const isSupported = (sign: string) => BASIC.has(sign) || EXTENSION.has(sign) || TURKISH.has(sign)
  const unsupported = new Set(signs.filter(sign => !isSupported(sign)))
  const encoding = unsupported.size > 0 ? 'ucs2' : signs.some(sign => TURKISH.has(sign)) ? 'gsm7-tr' : 'gsm7'
  const costOf = (sign: string) => (encoding === 'ucs2' ? sign.length : BASIC.has(sign) ? 1 : 2)
  const { single, part } = SMS_SEGMENT_LIMITS[encoding]
  const units = signs.reduce((sum, sign) => sum + costOf(sign), 0)
  let parts = text === '' ? 0 : 1
  if (units > single) {
    let filled = 0
    for (const sign of signs) {
      // A character of two places is never split: it opens the next part.
      if (filled + costOf(sign) > part) {
        parts++
        filled = 0
      }
      filled += costOf(sign)
    }
  }
  return { encoding, units, parts, unsupportedChars: [...unsupported].slice(0, UNSUPPORTED_MAX) }
}

const currently = (length: number) => ` Şu an: ${length} karakter.`

function lengthError(typed: string, finalText: string): string | undefined {
  if (typed.length > SMS_MESSAGE_MAX_LENGTH)
    return `SMS mesajı en fazla ${SMS_MESSAGE_MAX_LENGTH} karakter olabilir.${currently(typed.length)}`
  if (typed && finalText.length > SMS_MESSAGE_MAX_LENGTH)
    return `SMS mesajı, otomatik eklenen çıkış satırıyla birlikte en fazla ${SMS_MESSAGE_MAX_LENGTH} karakter olabilir.${currently(finalText.length)}`
}

/** The facts that the composer shows about a text while it is typed. */
export function analyzeSmsMessage(typed: string) {
  const message = trimMessageEnd(typed)
  const blank = message === ''
  const footerAlreadyPresent = message.endsWith(SMS_OPT_OUT_LINE)
  const previewBody = footerAlreadyPresent ? message.slice(0, -SMS_OPT_OUT_LINE.length) : message
  const previewFooter = blank || footerAlreadyPresent ? SMS_OPT_OUT_LINE : SMS_OPT_OUT_SUFFIX
  const finalText = previewBody + previewFooter
  const error = lengthError(typed, finalText)
  return {
    ...countSmsSegments(blank ? '' : finalText),
    /** The text that recipients get, but with its placeholders not filled in yet. */
    finalText,
    previewBody,
    previewFooter,
    messageLength: message.length,
    footerAlreadyPresent,
    blank,
    lengthError: error,
    hasPlaceholder: PLACEHOLDERS.some(placeholder => typed.includes(placeholder)),
    canSend: !blank && !error,
  }
}
export type SmsMessageAnalysis = ReturnType<typeof analyzeSmsMessage>

export function smsCounterText(analysis: SmsMessageAnalysis): string {
  const { blank, messageLength, footerAlreadyPresent, parts, hasPlaceholder } = analysis
  if (blank) return `0 karakter · gönderimde ${SMS_OPT_OUT_SUFFIX.length} karakterlik çıkış satırı eklenir`
  const length = footerAlreadyPresent
    ? `${messageLength} karakter (çıkış satırı mesajda var, tekrar eklenmez)`
    : `${messageLength} karakter + ${SMS_OPT_OUT_SUFFIX.length} karakter çıkış satırı`
  const remark = hasPlaceholder ? ' (yer tutucu alıcı adıyla değişir; uzun adlarda artabilir)' : ''
  return `${length} · ${parts} SMS olarak gönderilecek${remark}`
}

function unsupportedCharName(sign: string): string {
  if (sign === '\t') return 'sekme'
  if (/[\p{Cc}\u200B-\u200F\u2028-\u202E\u2060-\u2064\uFEFF]/u.test(sign)) return 'görünmez karakter'
  return /\p{White_Space}/u.test(sign) ? 'özel boşluk' : sign
}

export function unsupportedCharsWarning({ encoding, unsupportedChars }: SmsMessageAnalysis): string | undefined {
  if (encoding !== 'ucs2') return
  const names = [...new Set(unsupportedChars.map(unsupportedCharName))].join(', ')
  return `Standart SMS alfabesi dışında karakter var (${names}). Parça hesabı en kötü duruma göre (SMS başına ${SMS_SEGMENT_LIMITS.ucs2.single} karakter) yapıldı; mümkünse bu karakterleri kaldırın.`
}
