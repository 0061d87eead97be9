/** Ids of the customers to whom several features add records. */
export const DEMO_CUSTOMER_IDS = {
  /** Has records of every kind. */
  regular: 'nermin-ozturk',
  /** Owes more than the debt limit allows. */
  companyOverLimit: 'yilmaz-insaat',
  /** Has paid too much. More loyalty points were taken back than were left. */
  inCredit: 'cem-karaca',
  /** Came today for the first time. */
  blank: 'ilayda-acar',
}

export const REGULAR_CUSTOMER = {
  firstName: 'Nermin',
  lastName: 'Öztürk',
  phone: '0532 000 41 07',
  email: 'nermin.ozturk@posta.test',
  birthDate: '1984-05-17T00:00:00',
  gender: 2,
  address: 'Rıhtım Caddesi No: 12 D: 7',
  city: 'İstanbul',
  district: 'Kadıköy',
  postalCode: '34710',
  notes: 'Cam kenarını sever. Fıstığa alerjisi var.',
  referralSource: 'Arkadaş tavsiyesi',
  tckn: '10000000146',
  debtLimit: 7500,
  acceptsMarketingSms: true,
  acceptsMarketingEmail: true,
}

/** Walk-in customers: enough for three pages. */
export const OTHER_CUSTOMERS = `
Ahmet Yılmaz, Ayşe Kaya, Mehmet Demir, Fatma Çelik, Mustafa Şahin, Emine Yıldız, Ali Yıldırım, Hatice Aydın, Hüseyin Özdemir,
Zeynep Arslan, Hasan Doğan, Elif Kılıç, İbrahim Aslan, Meryem Çetin, İsmail Kara, Şerife Koç, Osman Kurt, Zehra Özkan,
Yusuf Şimşek, Sultan Polat, Murat Özcan, Hanife Korkmaz, Ömer Çakır, Merve Erdoğan, Ramazan Yavuz, Havva Can, Halil Acar,
Gülşen Şen, Süleyman Aktaş, Büşra Güler, Abdullah Yalçın, Esra Güneş, Mahmut Bozkurt, Rabia Bulut, Recep Keskin, Hülya Ünal,
Salih Turan, Özlem Gül, Fatih Özer, Sevgi Işık, Kadir Avcı`
  .split(',')
  .map((name, index) => {
    const [firstName = '', lastName = ''] = name.trim().split(' ')
    return { firstName, lastName, phone: `0555 000 ${String(10 + index)} ${String(99 - index)}` }
  })
