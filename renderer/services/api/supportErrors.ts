import { createErrorText } from '@/utils/apiErrors'

/** For support tickets and their attachments. */
export const supportErrorText = createErrorText({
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
})
