/*
 * Turns the server's statuses, channels and error codes for payouts into Turkish labels, badge
 * colours and explanations. The tables hold the wording, and small lookup functions add a
 * fallback, so a value that isn't in a table still gives a displayable result instead of
 * undefined. Account statuses are looked up by a single value, payment statuses by number and then
 * by key. payoutErrorText does the same for failed saves, choosing between the table and the
 * server's own text.
 */
import { FEE_ERRORS } from '@/features/payments/feeDisclosure'
import { OrderChannel, PayoutAccountStatus, PayoutPaymentStatus } from '@/services/enums/store'
import type { BadgeTone } from '@/ui/ToneBadge'
import { createErrorText, type ErrorText, readApiError } from '@/utils/apiErrors'

interface StatusInfo {
  label: string
  tone: BadgeTone
  /**
   * Empty for an unknown status, for which there is nothing to explain.
   */
  description: string
}

export const TEST_MODE_NOTICE_TEXT =
  'Platform test modunda: test ödemeleri gerçek tahsilat değildir ve hesabınıza aktarılmaz.'

/**
 * Partial, so that the type makes a lookup possibly undefined and the fallback below is not
 * forgotten.
 */
const CHANNELS: Partial<Record<string, string>> = {
  [OrderChannel.Shop]: 'E-ticaret (tarvesa)',
  [OrderChannel.Dulmaro]: 'dulmaro',
  [OrderChannel.QrMenu]: 'QR Menü (lorvik)',
}

/**
 * The template string turns any input into a key: null becomes "null", which isn't in the table,
 * and so ends in "Diğer" like an unknown channel.
 */
export const orderChannelLabel = (channel: OrderChannel | null | undefined) => CHANNELS[`${channel}`] ?? 'Diğer'

/**
 * The descriptions tell the business what to do next, which differs by status: a rejected account
 * can be corrected and saved again, while saving doesn't lift a suspension.
 */
const PAYOUT_ACCOUNT: Partial<Record<string, StatusInfo>> = {
  [PayoutAccountStatus.Pending]: {
    label: 'Onay Bekliyor',
    tone: 'amber',
    description:
      'Hesabınız inceleniyor. Onaylanana kadar online ödeme alınmaz ve aktarım yapılmaz; biriken tutarlar bekletilir.',
  },
  [PayoutAccountStatus.Approved]: {
    label: 'Onaylı',
    tone: 'green',
    description: "Hesabınız onaylı. Online ödemeler alınır ve bekleme süresi dolan tutarlar IBAN'ınıza aktarılır.",
  },
  [PayoutAccountStatus.Rejected]: {
    label: 'Reddedildi',
    tone: 'red',
    description:
      'Hesabınız reddedildi. Ret gerekçesine göre bilgileri düzeltip yeniden kaydedin; hesap yeniden incelemeye alınır.',
  },
  [PayoutAccountStatus.Suspended]: {
    label: 'Askıya Alındı',
    tone: 'orange',
    description:
      'Hesabınız askıya alındı; aktarımlar durduruldu ve yeni online ödeme alınmaz. Bilgileri güncellemek askıyı kaldırmaz — destek ile iletişime geçin.',
  },
}

/** Null for a business without an account. */
export function payoutAccountStatusInfo(status: PayoutAccountStatus | null | undefined): StatusInfo {
  // Tested on its own so that a missing account isn't labelled as an unknown status. The loose
  // comparison covers null and undefined but lets a status numbered 0 go on to the table.
  if (status == null) return { label: 'Tanımlı Değil', tone: 'gray', description: 'Henüz ödeme hesabı oluşturulmadı.' }
  // A status that the table doesn't know gets a neutral grey label and no description.
  return PAYOUT_ACCOUNT[status] ?? { label: 'Bilinmeyen Durum', tone: 'gray', description: '' }
}

/**
 * Named once because it is used twice, as a key in the table and in the choice of source after it;
 * the two must stay the same code.
 */
const ATTEMPTS_LOCKED = 'PASSWORD_ATTEMPTS_LOCKED'
const ATTEMPTS_LOCKED_TEXT =
  'Çok fazla hatalı şifre denemesi. Güvenliğiniz için ödeme bilgisi değişikliği geçici olarak kilitlendi; bir süre sonra tekrar deneyin.'
/**
 * For a refusal that carries only the HTTP status 429 and no code, so that the table has nothing
 * to look up.
 */
const RATE_LIMIT_TEXT = 'Çok fazla deneme. Lütfen bir dakika sonra tekrar deneyin.'

/**
 * Matches an error code to its text. FEE_ERRORS is spread in because saving checkout settings can
 * fail over the fees as well; the lock entry comes after it and would win if both held that code.
 * The lock also has a text here although the server's is preferred.
 */
const tableText = createErrorText(
  {
    INVALID_IBAN: 'IBAN geçersiz (TR + 24 hane, kontrol basamağı tutmalı).',
    INVALID_TAX_NUMBER:
      'Vergi / T.C. kimlik numarası geçersiz. Hesap türüyle uyumlu numara girin (Şirket → VKN, Şahıs → TCKN).',
    PASSWORD_REQUIRED: 'IBAN, ünvan, vergi numarası veya hesap türü değişikliği için mevcut şifrenizi girin.',
    INVALID_PASSWORD:
      'Şifre doğrulanamadı. Hesabınıza giriş yaptığınız mevcut şifrenizi girin. Google veya Apple ile giriş yapıyorsanız hesabınızda şifre tanımlı olmayabilir: çıkış yapıp giriş ekranındaki "Şifremi Unuttum" adımıyla e-postanıza gelen kodla bir şifre belirleyin, ardından tekrar deneyin.',
    TERMS_REQUIRED: 'Pazaryeri ödeme hizmeti koşullarının güncel sürümünü onaylamanız gerekiyor.',
    FORBIDDEN: 'Ödeme hesabını yalnız işletme sahibi düzenleyebilir.',
    TENANT_NOT_FOUND: 'İşletme bilgisi bulunamadı. Lütfen yeniden giriş yapın.',
    ...FEE_ERRORS,
    [ATTEMPTS_LOCKED]: ATTEMPTS_LOCKED_TEXT,
  },
  // After too many attempts, only the server's text says how long the user has to wait.
  code => (code === ATTEMPTS_LOCKED ? 'server' : 'table'),
)

/** Why payout account or checkout settings weren't saved. */
export const payoutErrorText: ErrorText = (error, fallback) => {
  // Reads the status and code first, since together they decide whether the table can help at all.
  const { status, code } = readApiError(error)
  // Only a 429 without a code is treated as plain rate limiting. A 429 with a code goes to the
  // table like any other error, so a more specific reason isn't replaced by "try again in a
  // minute".
  return status === 429 && !code ? RATE_LIMIT_TEXT : tableText(error, fallback)
}

/** The states of a card payment on its way to the business. `key` is the server's name for the state. */
export const PAYOUT_PAYMENT_STATUSES: readonly (StatusInfo & { value: PayoutPaymentStatus; key: string })[] = [
  {
    value: PayoutPaymentStatus.AwaitingPayment,
    key: 'awaiting_payment',
    label: 'Ödeme Bekleniyor',
    tone: 'gray',
    description: 'Müşterinin kart ödemesi bekleniyor.',
  },
  {
    value: PayoutPaymentStatus.Held,
    key: 'held',
    label: 'Bekleme Süresinde',
    tone: 'amber',
    description: 'Ödeme alındı. Teslimat ve bekleme süresi dolunca aktarıma hazırlanır.',
  },
  {
    value: PayoutPaymentStatus.ReadyForTransfer,
    key: 'ready_for_transfer',
    label: 'Aktarıma Hazır',
    tone: 'blue',
    description: 'Bekleme süresi doldu; PayTR ücreti netleşince bir sonraki aktarım turunda gönderilir.',
  },
  {
    value: PayoutPaymentStatus.TransferRequested,
    key: 'transfer_requested',
    label: 'Aktarım Talimatı Verildi',
    tone: 'purple',
    description: "PayTR'ye aktarım talimatı verildi; banka işlemi bekleniyor.",
  },
  {
    value: PayoutPaymentStatus.Transferred,
    key: 'transferred',
    label: 'Aktarıldı',
    tone: 'green',
    description: "Tutar IBAN'ınıza aktarıldı.",
  },
  {
    value: PayoutPaymentStatus.TransferUnknown,
    key: 'transfer_unknown',
    label: 'Aktarım Doğrulanıyor',
    tone: 'purple',
    description: "Aktarım sonucu PayTR'den teyit ediliyor. Çift ödeme olmaması için yeniden gönderilmez.",
  },
  {
    value: PayoutPaymentStatus.TransferReturned,
    key: 'transfer_returned',
    label: 'Aktarım Geri Döndü',
    tone: 'red',
    description:
      'Aktarım alıcı banka tarafından iade edildi (IBAN / ünvan uyuşmazlığı). IBAN bilgilerinizi kontrol edin.',
  },
  {
    value: PayoutPaymentStatus.OnHold,
    key: 'on_hold',
    label: 'İncelemede',
    tone: 'orange',
    description: 'Ödeme platform tarafından incelemeye alındı; aktarım geçici olarak bekletiliyor.',
  },
  {
    value: PayoutPaymentStatus.RefundRequired,
    key: 'cancelled_refund_required',
    label: 'İptal — İade Gerekli',
    tone: 'orange',
    description: 'Sipariş iptal edildi; müşteriye iade yapılacak. Bu tutar size aktarılmaz.',
  },
  {
    value: PayoutPaymentStatus.Refunded,
    key: 'refunded',
    label: 'İade Edildi',
    tone: 'gray',
    description: 'Tutar müşteriye iade edildi.',
  },
  {
    value: PayoutPaymentStatus.Failed,
    key: 'failed',
    label: 'Başarısız',
    tone: 'red',
    description: 'Ödeme tamamlanmadı.',
  },
  {
    value: PayoutPaymentStatus.TransferFailed,
    key: 'transfer_failed',
    label: 'Aktarım Başarısız',
    tone: 'red',
    description:
      'PayTR aktarımı reddetti. Aktarım sınırlı sayıda otomatik yeniden denenir, sonrasında platform ekibi inceler.',
  },
]

/**
 * The number is tried first and the key only if no entry has that number. A status of null with
 * the key 'held' therefore still gives "Bekleme Süresinde", and if both miss, the neutral unknown
 * label is returned. The number wins when the two disagree.
 */
export const payoutPaymentStatusInfo = (status: number | null | undefined, key?: string | null): StatusInfo =>
  PAYOUT_PAYMENT_STATUSES.find(({ value }) => value === status) ??
  PAYOUT_PAYMENT_STATUSES.find(known => known.key === key) ?? {
    label: 'Bilinmeyen Durum',
    tone: 'gray',
    description: '',
  }
