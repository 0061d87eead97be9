/**
 * Holds the Turkish texts for the actions on a payment. The keys of the labels define the
 * PaymentAction type, and the help texts are checked against it, so a new action starts with its
 * label and does not compile until its help exists. A key is more than a name for a text, since it
 * becomes part of the request, while a label can be reworded freely as long as the texts that
 * quote it follow. The order of the keys does not set the order of the buttons: for a payment that
 * is ready, availablePaymentActions puts transfer-now before hold.
 */
export const ACTION_LABELS = {
  hold: 'Bekletmeye al',
  release: 'Serbest bırak',
  requeue: 'Yeniden sıraya al',
  'resolve-unknown': 'Belirsiz aktarımı çöz',
  'resend-returned': 'Geri döneni yeniden gönder',
  'set-fee': 'PayTR ücretini gir',
  refund: 'PayTR iadesi yap',
  'transfer-now': 'Şimdi aktar',
  'resolve-refund': 'İade sonucunu çöz',
  'void-test': 'Test ödemesini kapat',
  'acknowledge-alert': 'Alarmı Kapat (mutabakat yapıldı)',
  'pay-returned-credit': 'Geri dönen tutarı satıcıya gönder',
  'cancel-instruction-debt': 'Talimat borcunu iptal et',
}

/** Also the last part of the path in the action's request. */
export type PaymentAction = keyof typeof ACTION_LABELS

/**
 * Spells out who bears the PayTR fee of a cancelled or refunded payment, including the exceptions
 * in which it stays with the platform. The help for set-fee states only the main rule, so a change
 * to that rule concerns both texts. The case does occur, because a refunded payment without a fee
 * is still offered set-fee.
 */
export const REFUNDED_PAYMENT_FEE_NOTE =
  'İptal ya da iade edilen ödemede girilen ücret satıcıya "İade edilen ödemenin PayTR ücreti" adıyla borç yazılır ve mahsup edilir. İstisna: işletme siparişi kabul / onay etmeden önceki müşteri iptali, mükerrer ödeme ve kapalı siparişe geç ödeme (ücret platformda kalır). Satıcı gecikmesinden (30 gün kargolanmayan onaylı sipariş) doğan müşteri iptalinde ücret satıcıya yazılır.'

/**
 * The satisfies clause demands a text for each action and rejects unknown keys. The texts describe
 * rules that are applied elsewhere and have to change with them. For example, "Aktarılmadı" is
 * refused for a trans_id that begins with MPC, and an open alarm withholds resend-returned until
 * it is acknowledged. The amount in pay-returned-credit is the smaller of two limits: with a
 * source of 50, of which 20 was already sent, and a seller credit of 25, the remaining 30 is cut
 * to 25.
 */
export const ACTION_HELP = {
  hold: 'Ödeme bekletmeye alınır; siz serbest bırakana kadar satıcıya aktarılmaz.',
  release:
    'Bekletme kaldırılır. "Hemen aktarıma hazır" seçilirse bekleme süresi atlanır ve ödeme bir sonraki transfer işinde aktarılır.',
  requeue:
    'Reddedilen aktarım YENİ bir trans_id ile yeniden sıraya alınır (varsa mahsup geri alınır). Önce satıcının IBAN/ünvan sorununun giderildiğinden emin olun.',
  'resolve-unknown':
    'PayTR panelinde teyit ettiğiniz sonucu işler. "Aktarıldı" ödemeyi kapatır; "Aktarılmadı" eski trans_id\'yi terk edip ödemeyi yenisiyle sıraya alır. Hesaptan gönderimde (MPC ile başlayan trans_id) "Aktarılmadı" yoktur: "Geri döndü" ödemeyi geri dönenler listesine alır. Panelden teyit etmeden "Aktarılmadı" ya da "Geri döndü" seçmek satıcıya İKİ KEZ ödeme yapabilir.',
  'resend-returned':
    'Geri dönen tutar, satıcının ŞU ANKİ onaylı IBAN\'ına "hesaptan gönder" ile yeniden yollanır. Satıcı hesabı onaylı ve düzeltilmiş olmalıdır.',
  'set-fee':
    'PayTR panelinde gördüğünüz GERÇEK işlem ücretini girin, tahmin girmeyin. Bekletme nedeni FEE_NOT_FOUND ise ödeme aktarıma hazır olur; başka bir nedenle bekliyorsa ücret yazılır, ödeme beklemede kalır ve "Serbest bırak" gerekir. İptal ya da iade edilen ödemede ücret satıcıya borç yazılır ve sonraki aktarımından düşülür.',
  refund:
    'İptal / iade edilen pazaryeri siparişlerinin müşteri iadeleri artık OTOMATİK yapılır (Pazaryeri Ödemeleri → İade Talepleri). Bu düğme yalnız elle ya da ek iade içindir; önce siparişin açık iade talebi olmadığını kontrol edin. İade PayTR üzerinden alıcıya gider, kısmi tutar girilebilir. Aktarımdan sonraki iade satıcıya borç yazılır ve sonraki aktarımlardan mahsup edilir. Sonuç belirsiz dönerse panelden kontrol etmeden TEKRAR DENEMEYİN.',
  'transfer-now': 'Transfer işini beklemeden bu ödeme için PayTR platform transferi denenir.',
  'resolve-refund':
    'Sonucu belirsiz kalan PayTR iadesini, panelde teyit ettiğiniz sonuca göre kapatır. "İade edildi" iadeyi deftere yazar (aktarımdan sonraysa satıcı borcu olur); "İade edilmedi" iade işaretini kaldırır ve ödeme normal akışına döner. Panelden teyit etmeden seçim yapmayın.',
  'void-test':
    'PayTR TEST modunda alınan ödemeyi kapatır (gerçek tahsilat yoktur; PayTR\'ye çağrı yapılmaz). Ödeme "İade edildi" durumuna geçer ve satıcıya ASLA aktarılmaz.',
  'acknowledge-alert':
    'Çift ödeme ya da iade mutabakat alarmını kapatır. Yalnız PayTR paneli ve satıcı hesabıyla mutabakat yaptıktan sonra kullanın; gerekiyorsa önce ilgili düzeltmeyi yapın (talimat borcu için "Talimat borcunu iptal et", diğer borç kayıtları için mahsup defterinde "Borç kaydını iptal et"; serbest elle kredi yoktur). Para hareket etmez; alarm kapanınca yeniden gönderim gibi kapalı eylemler açılır.',
  'pay-returned-credit':
    'Bu ödemenin satıcı alacağını satıcının ŞU ANKİ onaylı IBAN\'ına "hesaptan gönder" ile yollar. Kaynağı, borcu iptal edilmiş geri dönen bir talimat (para PayTR\'nin geri dönen bakiyesinde bekler) ya da geç düzeltme satıcı alacağıdır; aktarımlar bu alacağı kendiliğinden ödemez. Tutar, bu ödemenin kaynağından (daha önce gönderilenler düşülmüş) ve işletmenin satıcı alacağından küçük olanıdır. Ödemenin durumu değişmez. Yalnız panelden teyit edip alarmı kapattıktan sonra kullanın; sonucu PayTR bildirimi kesinleştirir ve sonucu belirsiz gönderim YENİDEN GÖNDERİLMEZ.',
  'cancel-instruction-debt':
    'PayTR panelinde talimatın geri döndüğünü (satıcının parayı ALMADIĞINI) teyit ettikten sonra o talimatın açık borcunu iptal eder. İptal talimata bağlıdır: talimat sonradan geri dönenler listesinde görünürse borç ikinci kez iptal edilmez. Talimat borcu yalnız buradan ya da geri dönenler listesiyle otomatik azalır. Para hareket etmez, alarm açık kalır; ödemenin kendi aktarımı ancak talimat geri dönenler listesinde görününce açılır. İptal defteri eksiye düşürürse satıcı alacağı bir kez "Geri dönen tutarı satıcıya gönder" ile ödenir.',
} satisfies Record<PaymentAction, string>
