/*
 * Fills the service with applications from businesses that want to join, one per line of a short
 * text table. Four cells come from the table; addresses, phone numbers and times are computed from
 * the line's position, so inserting a line in the middle changes those of the lines after it. Two
 * applicants are picked out by name to get special values, so renaming them in the table loses
 * these cases.
 */
import { feature } from '../feature'
import { registrations } from '../features/tenants/registrations'
import { searchable } from '../lists'

// Each line: name, city, district, applicant.
const APPLICATIONS = `
Mavi Kapı Kahve|İzmir|Karşıyaka|Burak Arslan
Nilüfer Kuaför|Bursa|Osmangazi|Nilüfer Koç
Saklı Bahçe Kafe|Ankara|Çankaya|Onur Alkan
Bereket Kasap|Konya|Meram|Mustafa Bereket
Nar Çiçeği Butik|İstanbul|Kadıköy|Selin Aydın
Köşebaşı Tekel|Adana|Çukurova|Yusuf Kara
Pamuk Şeker Oyuncak|Denizli|Pamukkale|Zehra Can
Lodos Balıkçı|Çanakkale|Merkez|Sinan Deniz
Anka Pilates|İstanbul|Beşiktaş|Pelin Soylu
Çakıl Taşı Pansiyon|Muğla|Datça|Erol Çakıl
Gönül Ev Tekstili|Denizli|Merkezefendi|Gönül Acar
Usta Lastik|Kocaeli|İzmit|Kadir Usta
Minik Patiler Veteriner|Antalya|Konyaaltı|Derya Ak
Göksu Pide|Sakarya|Adapazarı|Ramazan Göksu
Ceviz Ağacı Mobilya|Kayseri|Kocasinan|Tarık Ceviz
Işık Gözlük|Ankara|Keçiören|Işıl Işık
Fener Kitabevi|İstanbul|Fatih|Kemal Fener
Sahil Dondurma|Ordu|Altınordu|Hande Sahil
Toprak Seramik|Kütahya|Merkez|Doğan Toprak
Yıldırım Elektrik|Bursa|Yıldırım|Serkan Yıldırım
Filiz Organik|Aydın|Efeler|Filiz Yeşil
Kaptan Nargile|Hatay|Antakya|Salih Kaptan
Mor Salkım Düğün|Tekirdağ|Süleymanpaşa|Ayten Mor
Tatlı Dükkânı|Gaziantep|Şehitkamil|Murat Bakla
Dağ Evi Kahvaltı|Rize|Çamlıhemşin|Emine Dağ
`

/**
 * Drops spaces and anything else outside a-z and 0-9 that searchable leaves, so that a name of
 * several words fits into a mail address.
 */
const inAddress = (text: string) => searchable(text).replace(/[^a-z0-9]+/g, '')

feature({
  for: ['SystemAdmin'],
  seed({ service, people }) {
    for (const [index, line] of APPLICATIONS.trim().split('\n').entries()) {
      const [salonName = '', city = '', district = '', owner = ''] = line.split('|')
      // Takes two words; a third word in an applicant's name would be lost.
      const [ownerFirstName = '', ownerLastName = ''] = owner.split(' ')
      const mailbox = `@${inAddress(salonName)}.test`
      const number = String(4715 + index * 61).replace(/(..)(..)/, '$1 $2')
      registrations(service).add({
        salonName,
        city,
        district,
        address: `Atatürk Caddesi No: ${index * 7 + 12}`,
        addressDescription: index % 3 === 0 ? 'İskelenin karşısı' : null,
        contactEmail: `merhaba${mailbox}`,
        contactPhone: `0850 000 ${number}`,
        ownerFirstName,
        ownerLastName,
        // Selin Aydın has an account already, as the owner of another business.
        ownerEmail: owner === 'Selin Aydın' ? people.owner.email : `${inAddress(ownerFirstName)}${mailbox}`,
        ownerPhone: `0534 000 ${number}`,
        ownerPassword: 'demo1234',
        createdAt: new Date(Date.UTC(2026, 10, 3 + index / 2, 8 + (index % 9), (index * 13) % 60)).toISOString(),
        resellerId: salonName === 'Nilüfer Kuaför' ? people.reseller.resellerId : null,
      })
    }
  },
})
