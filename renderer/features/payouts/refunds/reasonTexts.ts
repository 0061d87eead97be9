/**
 * Holds the Turkish texts that explain why an automatic refund stopped and what a retry would
 * risk, both keyed by the same reason codes. REFUND_REASONS gives each code a title and advice;
 * RETRY_WARNINGS covers just the codes whose retry needs a caution of its own. Sentences needed by
 * several codes are constants that the template texts join in. Those texts are built when the
 * module loads, so each constant must be declared above its first use. The action names quoted
 * here repeat the labels in reasons.ts, which imports this module, so a renamed label has to be
 * changed in both places.
 */
const BY_HAND =
  'İade gerçekten gerekiyorsa ödeme detayında "PayTR iadesi yap" ile elle iade edip bu talebi "İade gerekmiyor (kapat)" ile kapatın; gerekmiyorsa gerekçesiyle kapatın.'
/**
 * Says that a retry doesn't skip the check in question. It ends without punctuation because the
 * texts continue it differently: ORDER_REOPENED adds a semicolon and a further clause, while
 * ORDER_MISSING and CASHIER_SETTLEMENT_CHANGED close it with a full stop.
 */
const COMES_BACK = '"Şimdi yeniden dene" bu denetimi atlamaz'

/** The reasons why an automatic refund stops, with advice for the administrator. */
export const REFUND_REASONS = {
  PRE_ACTIVATION: {
    title: 'Otomasyon öncesi kayıt',
    guidance:
      'Sipariş otomatik iadeler açılmadan önce kapandı; iade daha önce elle (PayTR paneli ya da işletme) yapılmış olabileceği için otomatik yapılmadı. Paneli kontrol edin: iade yapılmadıysa "Şimdi yeniden dene" bilinçli onayınızdır, yapıldıysa gerekçesiyle kapatın. Bu onay satıcı bakiyesi denetimini atlamaz: aktarılmış ödemede bakiye yetmiyorsa talep "Satıcı bakiyesi yetersiz" ile yeniden durur ve platformun önden ödemesi ayrı, ikinci bir onay ister.',
  },
  SELLER_BALANCE_INSUFFICIENT: {
    title: 'Satıcı bakiyesi yetersiz',
    guidance:
      'Tutar satıcıya aktarılmıştı ve satıcının aktarılmamış net bakiyesi (açık borcu düşülünce) iadeyi karşılamıyor. Platform kendiliğinden önden ödeme yapmaz. "Şimdi yeniden dene" bilinçli onayınızdır: iade platform bakiyesinden ödenir, satıcıya borç yazılır ve sonraki aktarımlarından mahsup edilir.',
  },
  ORDER_REOPENED: {
    title: 'Sipariş yeniden açıldı',
    guidance: `İptalden sonra işletme siparişi yeniden işleme aldı (kabul, hazırlık, teslim); müşteri ürünü almış olabilir, iade yapılmadı. İşletme ve müşteriyle görüşün. ${BY_HAND} ${COMES_BACK}; sipariş açık kaldıkça talep geri gelir.`,
  },
  REJECTED_MAX_RETRIES: {
    title: 'PayTR otomatik denemelerde reddetti',
    guidance:
      'PayTR her otomatik denemede iadeyi reddetti (para hareket etmedi). PayTR panelinde nedenini bulup giderin, sonra "Şimdi yeniden dene" deyin.',
  },
  WAITING_TIMEOUT: {
    title: 'Aktarım sonucu 72 saattir bekleniyor',
    guidance:
      'Ödeme 72 saattir aktarım sürecinde. Önce ödeme detayında aktarımın durumunu çözün, sonra "Şimdi yeniden dene" deyin.',
  },
  PAYMENT_ALERT_OPEN: {
    title: 'Ödemede açık mutabakat alarmı',
    guidance:
      'Alarm açıkken otomatik iade yapılmaz. Ödeme detayında PayTR paneli ve satıcı hesabıyla mutabakat yapıp alarmı kapatın, sonra "Şimdi yeniden dene" deyin.',
  },
  REFUND_RESOLVE_REQUIRED: {
    title: 'Önce iade sonucu çözülmeli',
    guidance:
      'Ödemede sonucu hâlâ açık bir iade var (iade işareti açık), iş bu talebi denemez. Paneli kontrol edip ödeme detayında "İade sonucunu çöz" ile sonucu işleyin; hâlâ iade gerekiyorsa sonra "Şimdi yeniden dene" deyin.',
  },
  PAYMENT_NOT_FOUND: {
    title: 'Ödeme kaydı bulunamadı',
    guidance: 'Talebin pazaryeri ödemesi bulunamadı. Kayıtları kontrol edin; iade gerekmiyorsa gerekçesiyle kapatın.',
  },
  PAYMENT_NOT_REFUNDABLE: {
    title: 'Ödeme iade edilebilir durumda değil',
    guidance:
      'Ödemenin durumu otomatik iadeye uygun değil (zaten iade edilmiş ya da aktarım durumu belirsiz). Detayı inceleyin; iade gerekmiyorsa gerekçesiyle kapatın, gerekiyorsa durumu çözüp "Şimdi yeniden dene" deyin.',
  },
  PARTIAL_EXCEEDS_REMAINING: {
    title: 'Kısmi tutar kalan bakiyeyi aşıyor',
    guidance:
      'Kısmi tutar ödemenin iade edilebilir kalanından büyük (bu sırada başka bir iade yapılmış olabilir). Kalanı detayda kontrol edin, gerekiyorsa "PayTR iadesi yap" ile elle iade edin ve talebi gerekçesiyle kapatın.',
  },
  TEST_VOID_FAILED: {
    title: 'Test ödemesi kapatılamadı',
    guidance:
      'PayTR test ödemesi (gerçek tahsilat yok) otomatik kapatılamadı. Ödeme detayında "Test ödemesini kapat" ile kapatın, sonra bu talebi gerekçesiyle kapatın.',
  },
  REFUND_START_FAILED: {
    title: 'İade başlatılamadı',
    guidance:
      'İade PayTR\'ye ulaşmadan durdu (para hareket etmedi). Açıklamadaki nedeni giderin, sonra "Şimdi yeniden dene" deyin.',
  },
  INTERRUPTED_UNRESOLVED: {
    title: 'İade yarıda kesildi — sonuç bilinmiyor',
    guidance:
      'İş, iade sırasında kesildi ve kayıtlar sonucu göstermiyor. Paneli iade referansıyla kontrol edin: iade yapıldıysa "İade sonucunu çöz" ile işleyin ya da gerekçesiyle kapatın; yapılmadıysa "Şimdi yeniden dene" deyin. Kontrol etmeden ASLA yeniden denemeyin.',
  },
  STATUS_QUERY_MISMATCH: {
    title: 'PayTR durum sorgusu uyuşmadı',
    guidance:
      'PayTR durum sorgusu bu referansla bir iade gösteriyor, ancak tutar ya da kalemler farklı. Panelle elle mutabakat yapın; KÖRLEMESİNE yeniden denemeyin.',
  },
  ORDER_MISSING: {
    title: 'Sipariş kaydı bulunamadı',
    guidance: `Sipariş kaydı bulunamadığı için kapandığı doğrulanamadı ve iade yapılmadı. İşletmeyle görüşün. ${BY_HAND} ${COMES_BACK}.`,
  },
  ORDER_STATE_UNREADABLE: {
    title: 'Sipariş durumu okunamıyor',
    guidance:
      'Sunucu siparişin durumunu tekrar tekrar okuyamadı (veritabanı ya da şema sorunu), iade yapılmadı. Teknik ekibe düzelttirin, sonra "Şimdi yeniden dene" deyin (iş siparişi yeniden okur). Sipariş kapalıysa ve iade bekleyemezse elle iade edip talebi kapatın.',
  },
  CASHIER_SETTLEMENT_CHANGED: {
    title: 'Kasada tahsil kararı değişti',
    guidance: `Sipariş kasada ödendiği için mükerrer sayılan online ödemenin iadesi çıkmadan önce yeniden incelendi: siparişin kasa (mutfak) belgesi artık "ödendi" değil ya da sipariş artık online ödenmiş görünüyor; iade yapılmadı. İşletmeyle görüşün. ${BY_HAND} ${COMES_BACK}.`,
  },
}

/**
 * Read from the keys of REFUND_REASONS, so a new entry there extends the type by itself. The
 * object therefore has no wider annotation such as Record<string, ...>, which would turn this type
 * into plain string and let a misspelt key into RETRY_WARNINGS. A code that is to be recognised at
 * the start of lastError must also fit the pattern in parseRefundReason: 3 to 64 characters, a
 * capital letter first, then capitals, digits or underscores.
 */
export type RefundReason = keyof typeof REFUND_REASONS

/**
 * The way out for a refund that is really due although a retry would stop at the same check again:
 * refund by hand, then close the request. It is a complete sentence with its own full stop, so it
 * can only stand last or before another sentence.
 */
const NOT_SKIPPED =
  'Gerçekten gereken iade ödeme detayında "PayTR iadesi yap" ile elle yapılır ve talep "İade gerekmiyor (kapat)" ile kapatılır.'
/**
 * Shared by the two codes where money may already have moved, INTERRUPTED_UNRESOLVED and
 * STATUS_QUERY_MISMATCH. The administrator has to confirm in the PayTR panel that no refund was
 * made, since a retry after a completed one would pay the customer twice. The tests expect the
 * text to begin with "DİKKAT".
 */
const IN_DOUBT =
  'DİKKAT: bu iadenin sonucu belirsiz — PayTR panelinden (iade referansıyla) iadenin YAPILMADIĞINI teyit etmeden yeniden denemeyin; yapıldıysa müşteriye İKİNCİ KEZ iade edilir.'
/**
 * Shared by ORDER_REOPENED and ORDER_MISSING, so it names both conditions, an order that is still
 * open and a record that is still missing. It says the opposite of the texts for
 * SELLER_BALANCE_INSUFFICIENT and PRE_ACTIVATION, where the retry is itself the approval that
 * skips the check. A text for a new code has to state which of the two applies, because the
 * administrator decides by it.
 */
const ORDER_CHECKED = `DİKKAT: yeniden deneme sipariş denetimini ATLAMAZ — sipariş hâlâ açıksa ya da kaydı hâlâ yoksa talep yeniden "Yönetici gerekli" olur. ${NOT_SKIPPED}`

/** The risks that an administrator accepts with a retry. */
export const RETRY_WARNINGS: Partial<Record<RefundReason, string>> = {
  SELLER_BALANCE_INSUFFICIENT:
    'BİLİNÇLİ ONAY: yeniden deneme bu talepte satıcı bakiyesi denetimini ATLAR. Onaylarsanız platform önden öder; tutar satıcının sonraki aktarımlarından mahsup edilir (aktarımı yoksa tahsil edilemeyebilir).',
  PRE_ACTIVATION:
    'BİLİNÇLİ ONAY: yeniden deneme bu talepte otomasyon öncesi denetimini ATLAR ve bu sipariş için PayTR panelinde ya da işletmece elle iade YAPILMADIĞINI beyan edersiniz (yapıldıysa müşteriye ikinci kez iade edilir; doğru işlem "İade gerekmiyor (kapat)" olur). Onay yalnız bu beyandır: aktarılmış ödemede satıcı bakiyesi yetmiyorsa talep "Satıcı bakiyesi yetersiz" olarak yeniden durur ve önden ödeme ayrı, ikinci bir onay ister.',
  INTERRUPTED_UNRESOLVED: IN_DOUBT,
  STATUS_QUERY_MISMATCH: IN_DOUBT,
  CASHIER_SETTLEMENT_CHANGED: `DİKKAT: yeniden deneme kasa denetimini ATLAMAZ — siparişin kasa belgesi hâlâ "ödendi" değilse ya da sipariş online ödenmişse talep yeniden "Yönetici gerekli" olur. ${NOT_SKIPPED}`,
  ORDER_REOPENED: ORDER_CHECKED,
  ORDER_MISSING: ORDER_CHECKED,
}
