/** What the server's codes mean to the user, for payment links and WhatsApp. */
export const PAYMENT_LINK_WHATSAPP_ERROR_MESSAGES = {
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

/** The same for support tickets and their attachments. */
export const SUPPORT_TICKET_ERROR_MESSAGES = {
  SUBJECT_REQUIRED: 'Konu başlığı boş bırakılamaz.',
  SUBJECT_TOO_LONG: 'Konu başlığı en fazla 1000 karakter olabilir.',
  BODY_REQUIRED: 'Mesaj içeriği boş bırakılamaz.',
  BODY_TOO_LONG: 'Mesaj içeriği en fazla 10000 karakter olabilir.',
  NOTE_TOO_LONG: 'Durum notu en fazla 1000 karakter olabilir.',
  ATTACHMENT_LIMIT_EXCEEDED: 'Bir talebe en fazla 5 dosya eklenebilir.',
  ORPHAN_ATTACHMENT_LIMIT:
    'Henüz bir talebe bağlanmamış 10 dosyanız var. Açık olan talebinizi veya yanıtınızı gönderin; gönderilmeyen dosyalar 24 saat sonra otomatik olarak temizlenir.',
  SUPPORT_UPLOAD_QUOTA_EXCEEDED:
    'İşletmeniz son 24 saatte destek taleplerine yükleyebileceği dosya sınırına ulaştı (60 dosya / 250 MB). Lütfen daha sonra tekrar deneyin.',
  ATTACHMENT_ALREADY_SENT: 'Bu ek gönderilmiş bir talebe bağlı; artık silinemez.',
  ATTACHMENT_ALREADY_LINKED: 'Bu ek zaten başka bir destek talebine bağlı.',
  ATTACHMENT_NOT_FOUND: 'Dosya eki bulunamadı.',
  ATTACHMENT_FORBIDDEN: 'Bu dosya ekine erişim yetkiniz yok.',
  INVALID_FILE_TYPE: 'Bu dosya türü desteklenmiyor. Görsel, PDF, Word, Excel, metin veya ZIP dosyası yükleyin.',
  FILE_TOO_LARGE: 'Dosya boyutu 20 MB sınırını aşıyor.',
  FILE_NOT_FOUND: 'Dosya sunucuda bulunamadı.',
  NO_FILE: 'Yüklenecek dosya seçilmedi.',
  UPLOAD_FAILED: 'Dosya yüklenemedi. Lütfen tekrar deneyin.',
  INVALID_FOLDER: 'Dosya depolama klasörü sunucuda tanımlı değil. Lütfen destek ekibiyle iletişime geçin.',
  INVALID_STATUS: 'Geçersiz talep durumu.',
  INVALID_STATUS_TRANSITION: 'Bu durum değişikliğine izin verilmiyor. Sayfayı yenileyip tekrar deneyin.',
  INVALID_PRIORITY: 'Geçersiz öncelik değeri.',
  ASSIGNEE_NOT_FOUND: 'Atanmak istenen kullanıcı bulunamadı.',
  TICKET_NOT_FOUND: 'Destek talebi bulunamadı. Silinmiş olabilir.',
  TICKET_CANCELLED: 'İptal edilmiş bir talebe mesaj yazılamaz. Sorun devam ediyorsa yeni bir destek talebi oluşturun.',
  TICKET_NUMBER_CONFLICT: 'Talep numarası üretilemedi. Lütfen tekrar deneyin.',
  TICKET_LIMIT_REACHED:
    'Aynı anda en fazla 20 açık destek talebiniz olabilir. Yeni talep açmadan önce çözülen taleplerinizi kapatın veya mevcut talebinize yazın.',
  RATE_LIMITED:
    'Çok fazla istek gönderdiniz. Lütfen biraz bekleyip tekrar deneyin (saatte en fazla 10 destek talebi açılabilir).',
  INVALID_DATE_RANGE: 'Başlangıç tarihi bitiş tarihinden sonra olamaz.',
  DATE_RANGE_TOO_WIDE: 'Rapor aralığı en fazla 366 gün olabilir. Lütfen daha dar bir tarih aralığı seçin.',
  USER_CONTEXT_REQUIRED: 'Oturum bilginiz çözümlenemedi. Çıkış yapıp tekrar giriş yapın.',
  TENANT_CONTEXT_REQUIRED: 'İşletme bağlamı çözülemedi. Çıkış yapıp tekrar giriş yapın.',
  MODULE_ACCESS_DENIED: 'Destek Talepleri modülüne erişim yetkiniz yok. İşletme yöneticinizden yetki isteyin.',
  FORBIDDEN: 'Bu işlem için yetkiniz yok.',
}
