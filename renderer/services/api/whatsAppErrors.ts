/*
 * Turns errors of payment links and WhatsApp requests into Turkish sentences for the user. A table
 * pairs error codes with sentences, and `createErrorText` builds the general lookup from it once,
 * when the module loads. The exported function runs that lookup first and then checks the
 * resulting text for one code that can be buried in a longer message. Callers pass the error
 * together with a fallback text.
 */
import { createErrorText, type ErrorText } from '@/utils/apiErrors'

/**
 * The keys are the codes themselves, so renaming one cuts its sentence off from the error. Some
 * sentences quote the interface, such as the page "WhatsApp > Bağlantı" or the button "Aboneliği
 * Tekrar Dene", and must follow when those labels change. Limits such as 24 hours or 16 MB are
 * only told here, not enforced. `WA_WEBHOOK_SUBSCRIBE_FAILED` differs from its neighbours: its
 * sentence says that the account was saved although the request reported an error.
 */
const ERRORS = {
  PAYMENT_LINK_NOT_FOUND: 'Ödeme linki bulunamadı.',
  PAYMENT_LINK_NOT_PENDING: 'Yalnızca "Bekliyor" durumundaki linkler gönderilebilir.',
  PAYMENT_LINK_EXPIRED: 'Ödeme linkinin süresi dolmuş.',
  PAYMENT_LINK_ALREADY_PAID: 'Bu ödeme daha önce tamamlanmış; işlem yapılamaz.',
  PAYMENT_LINK_CANCELLED: 'Ödeme linki iptal edilmiş.',
  PAYMENT_LINK_NOT_PAYABLE: 'Ödeme linki şu anda ödenebilir durumda değil.',
  PAYMENT_LINK_UNDER_REVIEW:
    'Bu ödeme linkinde eksik tahsilat tespit edildi ve link incelemeye alındı. Yeniden ödeme yapılamaz; linki iptal edip yeni bir ödeme linki oluşturun.',
  RECIPIENT_REQUIRED: 'Alıcı bilgisi zorunlu — telefon veya e-posta girin.',
  RECIPIENT_NOT_ALLOWED:
    'Bu alıcıya gönderim yapılamaz. Yalnızca linkte veya müşteri kaydında yer alan telefon/e-posta adreslerine gönderebilirsiniz.',
  PAYMENT_LINK_SEND_FAILED: 'Gönderim başarısız oldu. Alıcı bilgisini kontrol edip tekrar deneyin.',
  CUSTOMER_NOT_FOUND: 'Seçilen müşteri bulunamadı.',
  VIRTUAL_POS_NOT_CONFIGURED:
    'Sanal POS (PayTR) ayarlarınız tanımlı değil. Ödeme alınabilmesi için Sanal POS ayarlarını tamamlayın.',
  PAYMENT_INIT_FAILED: 'Ödeme başlatılamadı. Sanal POS ayarlarınızı kontrol edin.',
  PAYMENT_LINK_INDEX_MISSING: 'Bu ödeme linki şu anda kullanılamıyor. Lütfen işletme ile iletişime geçin.',
  RELATED_RECORD_NOT_FOUND:
    'Bağlanmak istenen kayıt bulunamadı veya bu şubeye ait değil. Kaydı kontrol edip tekrar deneyin.',
  PAYMENT_LINK_INDEX_FAILED: 'Ödeme linki oluşturulamadı (kayıt dizini yazılamadı). Lütfen tekrar deneyin.',
  INVALID_EXPIRY: 'Geçerlilik süresi hatalı. Süreyi kontrol edip tekrar deneyin.',
  WINDOW_CLOSED:
    'Müşteriyle 24 saatlik WhatsApp yanıt penceresi kapalı. Serbest mesaj gönderilemez; onaylı bir şablon kullanın.',
  NOT_CONNECTED: 'WhatsApp Business hesabı bağlı değil. WhatsApp > Bağlantı sayfasından hesabınızı bağlayın.',
  META_ERROR: 'Meta (WhatsApp) tarafında bir hata oluştu. Bilgileri kontrol edip tekrar deneyin.',
  SEND_FAILED: 'Mesaj gönderilemedi. Lütfen tekrar deneyin.',
  INVALID_PHONE: 'Telefon numarası geçersiz.',
  CONVERSATION_NOT_FOUND: 'Sohbet bulunamadı.',
  MESSAGE_NOT_FOUND: 'Mesaj bulunamadı.',
  MEDIA_NOT_FOUND: 'Medya dosyası bulunamadı (Meta üzerinde süresi dolmuş olabilir).',
  NO_MEDIA: 'Bu mesajda görüntülenecek bir medya yok.',
  MEDIA_TOO_LARGE: 'Medya dosyası çok büyük (en fazla 16 MB), görüntülenemiyor.',
  TEMPLATE_NOT_APPROVED: 'Şablon Meta tarafından onaylanmamış; yalnızca onaylı şablon gönderilebilir.',
  TEMPLATE_ALREADY_EXISTS: 'Bu ad ve dilde bir şablon zaten var.',
  TENANT_NOT_RESOLVED: 'İşletme bağlamı çözülemedi. Çıkış yapıp tekrar giriş yapmayı deneyin.',
  WA_TOKEN_EXCHANGE_FAILED: 'Meta yetkilendirme kodu doğrulanamadı. Bağlantı akışını tekrar başlatın.',
  WA_WABA_RESOLVE_FAILED: 'WhatsApp Business hesabı bilgisi alınamadı.',
  WA_WABA_NOT_FOUND: 'Meta hesabınızda bir WhatsApp Business hesabı bulunamadı.',
  WA_PHONE_LIST_FAILED: 'Hesabınıza bağlı telefon numaraları listelenemedi.',
  WA_NO_PHONE_NUMBER: 'WhatsApp Business hesabınızda kayıtlı telefon numarası yok.',
  WA_PHONE_NOT_FOUND: 'Seçilen telefon numarası hesapta bulunamadı.',
  WA_PHONE_ALREADY_LINKED:
    'Bu telefon numarası başka bir işletmeye bağlı. Bir numara aynı anda yalnızca tek işletmede kullanılabilir.',
  WA_WEBHOOK_SUBSCRIBE_FAILED:
    'Hesap kaydedildi ancak Meta bildirim aboneliği kurulamadı. "Aboneliği Tekrar Dene" ile yeniden kurabilirsiniz.',
  WA_VERIFY_FAILED: 'Girilen bilgiler Meta tarafından doğrulanamadı. PhoneNumberId ve token kontrol edin.',
}

const textOfCode = createErrorText(ERRORS)

/** For payment links and WhatsApp, which sends them. */
export const whatsAppErrorText: ErrorText = (error, fallback) => {
  // This may be a sentence from the table, the fallback or another text that the lookup found. A
  // text like "Error: WINDOW_CLOSED (42)" is replaced as a whole by the sentence about the closed
  // window. No sentence in the table contains that code, so those pass unchanged. The comparison
  // is case-sensitive.
  const text = textOfCode(error, fallback)
  // Errors from WhatsApp itself contain the code inside their text.
  return text.includes('WINDOW_CLOSED') ? ERRORS.WINDOW_CLOSED : text
}
