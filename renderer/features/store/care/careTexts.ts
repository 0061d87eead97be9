/*
 * Supplies the Turkish wording and the length limits for answers to shoppers. createErrorText
 * receives a table from error code to sentence, and two small helpers fill in for a missing
 * customer name or order number. The limits are declared first because the "too long" sentences
 * are built from them when the module loads, so a changed limit also changes the number the user
 * reads.
 */
import { createErrorText } from '@/utils/apiErrors'

/** In characters, without white space at the ends of the text. */
export const CARE_LIMITS = {
  ticketMessage: 2000,
  answer: 2000,
  questionRejectReason: 300,
  reply: 500,
  returnRejectReason: 500,
} as const

/**
 * The subject opens the sentence, so it is passed with a capital letter: tooLong('Yanıt', 500)
 * gives "Yanıt en fazla 500 karakter olabilir."
 */
const tooLong = (subject: string, max: number) => `${subject} en fazla ${max} karakter olabilir.`

/** Error texts for all answers to shoppers. */
export const careErrorText = createErrorText({
  NOT_FOUND: 'Kayıt bulunamadı. Silinmiş ya da başka bir kullanıcı tarafından işlenmiş olabilir.',
  VALIDATION_ERROR: 'Gönderilen bilgiler geçersiz. Alanları kontrol edip tekrar deneyin.',
  TENANT_NOT_FOUND: 'İşletme bağlamı çözülemedi. Çıkış yapıp tekrar giriş yapın.',
  LOOKUP_UNAVAILABLE: 'Sunucuya şu an ulaşılamıyor. Kayıt silinmedi; birkaç saniye sonra tekrar deneyin.',
  STATUS_CONFLICT:
    'Bu talep artık "Beklemede" durumunda değil; başka bir kullanıcı çoktan işlemiş olabilir. Liste yenilendi.',
  INVALID_STATUS_VALUE: 'Geçersiz durum değeri gönderildi. Sayfayı yenileyip tekrar deneyin.',
  REASON_REQUIRED: 'Ret nedeni zorunludur.',
  REASON_TOO_LONG: tooLong('Neden', CARE_LIMITS.returnRejectReason),
  ORDER_STATUS_FAILED: 'Talep onaylandı ancak siparişin durumu güncellenemedi. Siparişi kontrol edin.',
  ORDER_STATE_CHANGED: 'Sipariş başka bir işlemle değişti (ör. müşteri iptal etti) — liste yenilendi.',
  TICKET_CLOSED_CUSTOMER_WRITE: 'Bu talep kapatılmış. Müşteri yeni bir destek talebi oluşturmalıdır.',
  TICKET_CLOSED_TENANT_REPLY:
    'Bu talep kapatıldığı için yanıt yazılamaz. Müşteriye ulaşmak için yeni bir talep gerekir.',
  TICKET_CLOSED_REOPEN: 'Kapatılmış talep yeniden açılamaz. Müşteri yeni bir destek talebi oluşturmalıdır.',
  INVALID_ATTACHMENT_URL: 'Ek dosya adresi kabul edilmedi. Dosyayı uygulama üzerinden yükleyip tekrar deneyin.',
  MESSAGE_REQUIRED: 'Mesaj boş bırakılamaz.',
  MESSAGE_TOO_LONG: tooLong('Mesaj', CARE_LIMITS.ticketMessage),
  ANSWER_REQUIRED: 'Cevap boş bırakılamaz.',
  ANSWER_TOO_LONG: tooLong('Cevap', CARE_LIMITS.answer),
  REPLY_TOO_LONG: tooLong('Yanıt', CARE_LIMITS.reply),
})

/**
 * Uses || and not ??, because a name of nothing but spaces trims to an empty string, which must
 * also give "Müşteri".
 */
export const customerNameOrDefault = (name: string | null | undefined) => name?.trim() || 'Müşteri'

/** "#SP-1042", or the beginning of the order's id if it has no number. */
export const orderReference = (orderNo: string | null | undefined, orderId: string) =>
  `#${orderNo?.trim() || orderId.slice(0, 8)}`
