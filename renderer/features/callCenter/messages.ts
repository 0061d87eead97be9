/*
 * Turns failed call center requests into Turkish texts and toasts. One table gives each known code
 * its kind, the source of its text and the text itself. `textOf` picks the words, and `show` takes
 * finished words and picks the toast by the kind that `kindOf` finds. `callCenterErrorText` offers
 * both as one object, and `markErrorText` wraps them with another answer for a single code. The
 * remaining tables hold fixed texts for dialing, for calls that bypass the exchange and for
 * synchronization.
 */
import { toast } from 'react-hot-toast'
import { createErrorText, type ErrorText, readApiError, UNREACHABLE_TEXT } from '@/utils/apiErrors'
import { errorSummary } from '@/utils/errorSummary'

/**
 * `program`: a screen has sent a request that it should never send. `session`: the session is over, as the user already
 * knows.
 */
type Kind = 'error' | 'warning' | 'program' | 'session'

/** `server`: the server's own text is shown, if there is one. `ui`: always the text given here. */
type Message = readonly [kind: Kind, source: 'ui' | 'server', text: string]

/**
 * This text and `BUSY` stand in both `ERRORS` and `DIAL_TEXTS`, so the same obstacle reads the
 * same in an error and in the dialing texts.
 */
const NOT_DIALABLE = 'Bu numara çağrı merkezinden aranamaz (yalnızca Türkiye sabit/mobil numaralar).'
const BUSY = 'Bu işletme şu an başka bir temsilci tarafından aranıyor. Yine de ara?'

/**
 * Keyed by error code. `Partial` makes each lookup possibly undefined, so the functions below have
 * to handle codes without an entry.
 */
const ERRORS: Partial<Record<string, Message>> = {
  FORBIDDEN: ['error', 'server', 'Bu işlem için yetkiniz yok.'],
  TENANT_NOT_FOUND: ['error', 'ui', 'İşletme bulunamadı.'],
  CALL_NOT_FOUND: ['error', 'ui', 'Arama kaydı bulunamadı.'],
  NOTE_NOT_FOUND: ['error', 'ui', 'Not bulunamadı.'],
  CALLBACK_NOT_FOUND: ['error', 'ui', 'Tekrar arama talebi bulunamadı.'],
  AGENT_NOT_FOUND: ['error', 'ui', 'Temsilci bulunamadı.'],
  INVALID_PHONE: ['error', 'ui', 'Telefon numarası geçersiz.'],
  PHONE_NOT_ALLOWED: ['program', 'ui', 'Bu numara işletmenin kayıtlı numaraları arasında değil.'],
  NO_PHONE_ON_RECORD: ['error', 'ui', 'İşletmenin kayıtlı bir telefon numarası yok.'],
  DO_NOT_CALL: ['warning', 'ui', 'Bu işletme aranmak istemiyor olarak işaretli.'],
  ACTIVE_CALL_IN_PROGRESS: ['warning', 'ui', 'Devam eden aramanız var. Önce onu tamamlayın.'],
  CALL_RATE_LIMITED: ['warning', 'ui', 'Çok hızlı arama başlatıyorsunuz. Biraz bekleyin.'],
  SYNC_RATE_LIMITED: ['warning', 'ui', 'Çok sık senkronizasyon isteği; biraz bekleyin.'],
  TENANT_CALL_IN_PROGRESS: ['warning', 'ui', BUSY],
  DESTINATION_NOT_ALLOWED: ['warning', 'server', NOT_DIALABLE],
  CALL_NOT_SYNCABLE: ['error', 'ui', 'Bu arama santral kaydıyla senkronize edilemez.'],
  NETSANTRAL_UNAVAILABLE: ['warning', 'server', 'Santrale şu anda ulaşılamıyor. Daha sonra tekrar deneyin.'],
  /** Thrown by `useCallDialer`, not sent by the server. */
  CALLBACK_CLOSED: ['warning', 'ui', 'Bu tekrar arama bu arada kapatıldı.'],
  CALLBACK_NOT_PENDING: ['warning', 'ui', 'Tekrar arama talebi artık beklemede değil.'],
  INVALID_DUE_AT: ['error', 'server', 'Tekrar arama tarihi geçersiz (geçmiş veya 1 yıldan ileri).'],
  INVALID_ASSIGNEE: ['error', 'ui', 'Talep bu kişiye atanamaz.'],
  NOTE_EDIT_WINDOW_EXPIRED: ['warning', 'ui', 'Not düzenleme süresi (60 dakika) doldu.'],
  NOTE_NOT_RESOLVABLE: ['error', 'ui', 'Yalnızca şikayet ve talepler çözüldü olarak işaretlenebilir.'],
  NOTE_TYPE_LOCKED: [
    'warning',
    'server',
    'Şikayet/talep notlarının türü ve çözülmüş notlar temsilci tarafından değiştirilemez.',
  ],
  EMAIL_EXISTS: ['warning', 'server', 'Bu e-posta adresi zaten kullanılıyor (silinmiş bir hesapta da olabilir).'],
  EXTENSION_IN_USE: ['warning', 'ui', 'Bu dahili numara başka bir temsilciye tanımlı.'],
  CONFLICT: ['warning', 'ui', 'Kayıt çakışması oluştu, bilgileri kontrol edip tekrar deneyin.'],
  INVALID_EXTENSION: ['error', 'ui', 'Dahili numara yalnızca 1-10 haneli rakamlardan oluşmalı.'],
  INVALID_RANGE: ['error', 'server', 'Tarih aralığı geçersiz (en fazla 366 gün).'],
  VALIDATION_ERROR: ['error', 'server', 'İşlem sırasında bir hata oluştu.'],
  CALL_CENTER_AGENT_DISABLED: ['session', 'ui', 'Çağrı merkezi hesabınız devre dışı bırakılmış.'],
  CALL_CENTER_FORBIDDEN: ['program', 'ui', 'Bu uca erişim yetkiniz yok.'],
}

/**
 * For a 429 without a code. CALL_RATE_LIMITED and SYNC_RATE_LIMITED have more exact texts in the
 * table.
 */
const RATE_LIMITED = 'Çok fazla istek gönderildi. Biraz bekleyin.'

/** Failures without a known code are errors, except for too many requests. */
function kindOf(error: unknown): Kind {
  // A missing code finds no entry, so the status decides. A known code wins over the status: a 429
  // with the code FORBIDDEN would still be an error.
  const { status, code = '' } = readApiError(error)
  return ERRORS[code]?.[0] ?? (status === 429 ? 'warning' : 'error')
}

/**
 * Splits the table into the two things that `createErrorText` takes: a plain map from code to
 * text, and a function that names the source for a code. FORBIDDEN gives 'server', DO_NOT_CALL
 * gives 'table', and so does a code without an entry.
 */
const textOfCode = createErrorText(
  Object.fromEntries(Object.entries(ERRORS).map(([code, message]) => [code, message?.[2]])),
  code => (ERRORS[code]?.[1] === 'server' ? 'server' : 'table'),
)

/**
 * Without a status there was no answer from the server, so UNREACHABLE_TEXT takes the place of the
 * caller's fallback; the error itself is still handed on, as it may carry a code. A 429 gets the
 * general text only if it has no code, because the table knows better words for some of them.
 */
function textOf(error: unknown, fallback: string) {
  const { status, code } = readApiError(error)
  if (status === undefined) return textOfCode(error, UNREACHABLE_TEXT)
  return status === 429 && !code ? RATE_LIMITED : textOfCode(error, fallback)
}

/** An amber toast: nothing has failed, but the action isn't possible like this. */
const showWarning = (text: string, id?: string) => toast(text, { id, className: 'bg-amber-soft! text-amber-ink!' })

/**
 * Expects `text` to be final, and chooses only color and id. A toast with an id that is already on
 * screen replaces the earlier one, so repeated failures don't pile up.
 */
function show(error: unknown, text: string, usualId: string) {
  const kind = kindOf(error)
  // The HTTP client's own toast for too many requests has this id, and is replaced.
  const id = readApiError(error).status === 429 ? 'rate-limited' : usualId
  if (kind === 'session') return
  // There is no return here: after the log entry, a 'program' error still reaches the red toast
  // below, so the user isn't left without an answer.
  if (kind === 'program')
    console.warn('[CallCenter] Programlama hatası:', readApiError(error).code, errorSummary(error))
  if (kind === 'warning') showWarning(text, id)
  else toast.error(text, { id })
}

/**
 * `Object.assign` adds `show` to `textOf` itself and returns that same function. `markErrorText`
 * therefore starts from a new function; otherwise its `show` would overwrite this one.
 */
export const callCenterErrorText: ErrorText = Object.assign(textOf, { show })

export const ONLY_ADMIN_CLEARS_MARK = 'İşareti yalnız yönetici kaldırabilir.'

const isForbidden = (error: unknown) => readApiError(error).code === 'FORBIDDEN'

/** For a change of the "don't call" mark, which agents may set but not clear. */
export const markErrorText: ErrorText = Object.assign(
  (error: unknown, fallback: string) => (isForbidden(error) ? ONLY_ADMIN_CLEARS_MARK : textOf(error, fallback)),
  {
    // FORBIDDEN is an error in the table, but here it only means that an agent may not clear the
    // mark, so it appears in amber. The other codes keep their usual toast.
    show: (error: unknown, text: string, id: string) =>
      isForbidden(error) ? showWarning(text, id) : show(error, text, id),
  },
)

/**
 * `busy` ends in a question, and `callAnyway` is the answer that goes ahead with the call.
 */
export const DIAL_TEXTS = {
  busyTitle: 'Başka temsilci arıyor',
  busy: BUSY,
  callAnyway: 'Yine de ara',
  notOwner: 'Bu tekrar arama başka bir temsilciye atanmış.',
  marked: 'İşletme aranmak istemiyor olarak işaretli.',
  noPhone: 'Kayıtlı telefon numarası yok.',
  notDialable: NOT_DIALABLE,
}

/**
 * Keyed by the reason that comes with a call, not by an error code, so these texts don't pass
 * through `kindOf`. A reason without an entry is shown in brackets: X gives "Santral kullanılamadı
 * (X).".
 */
const FALLBACK_REASONS: Partial<Record<string, string>> = {
  NETSANTRAL_NOT_CONFIGURED: 'Santral (Netsantral) ayarları yapılmamış; telefonla arama kullanılıyor.',
  NETSANTRAL_DISABLED: 'Santral (Netsantral) kapalı; telefonla arama kullanılıyor.',
  NETSANTRAL_CREDENTIALS_MISSING: 'Santral kimlik bilgileri eksik; telefonla arama kullanılıyor.',
  NETSANTRAL_TRUNK_MISSING: 'Santral numarası (trunk) tanımlı değil; telefonla arama kullanılıyor.',
  NETSANTRAL_INVALID_URL: 'Santral adresi geçersiz; telefonla arama kullanılıyor.',
  NETSANTRAL_CONFIG_LOAD_FAILED: 'Santral ayarları okunamadı; telefonla arama kullanılıyor.',
  AGENT_NO_EXTENSION: 'Dahili numaranız tanımlı değil; telefonla arama kullanılıyor.',
  NOT_AN_AGENT: 'Sistem yöneticisi aramaları telefonla yapılır.',
  FORCED_TEL_LINK: 'Telefonla arama seçildi.',
  NETSANTRAL_ERROR: 'Santral araması başlatılamadı.',
}

/** The reason why a call doesn't go through the exchange. Undefined if it does. */
export const callFallbackReasonText = (code: string | null | undefined) =>
  code ? (FALLBACK_REASONS[code] ?? `Santral kullanılamadı (${code}).`) : undefined

export const SYNC_TEXTS = {
  skipped: 'Kısa süre önce senkronize edildi.',
  pending: 'NetGSM kaydı henüz oluşmadı; birazdan tekrar denenecek.',
  updated: 'Arama kaydı güncellendi.',
  failed: 'Senkronizasyon başarısız.',
}
