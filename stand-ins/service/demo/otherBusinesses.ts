/*
 * Turns a table of text rows into tenants of the demo platform, plus one user for each row that
 * names an owner, tied to the tenant by its id. The slug computed from the business name feeds the
 * schema name and the mail addresses, while street and phone numbers come from the row's position.
 * Inserting or moving a row therefore changes the numbers of the rows after it.
 */
import { searchable } from '../lists'
import { TENANT_STATUS, type Tenant, tenants, users } from '../people'
import type { Service } from '../service'

// The platform's other customers: administrators list and count them, but no demo account works in them. Each line:
// name, city, district, owner, day of registration.
const BUSINESSES = `
Kuzey Balık Evi|Trabzon|Ortahisar|Temel Aksoy|2024-06-18
Mercan Kafe|İzmir|Konak|Ece Tunalı|2024-07-02
Sümbül Kuaför|Ankara|Çankaya|Gülşen Erdoğan|2024-07-29
Hisar Döner|Ankara|Altındağ|Rıza Polat|2024-08-14
Pınar Gıda|Bursa|Osmangazi|Tuncay Işık|2024-09-20
Kestane Pastanesi|İstanbul|Kadıköy|Aylin Uysal|2024-10-07
Zeytin Dalı Restoran|İzmir|Urla|Deniz Kocabaş|2024-11-11
Lale Butik|İstanbul|Beşiktaş|Melis Sönmez|2024-12-03
Tuğra Berber|Konya|Selçuklu|İsmail Çetin|2025-01-15
Akasya Oto Kiralama|Antalya|Muratpaşa|Volkan Eren|2025-02-09
Gümüş Anahtar Otel|Nevşehir|Ürgüp|Şule Bayraktar|2025-02-27
Poyraz Klima Servisi|Adana|Seyhan|Harun Güneş|2025-03-19
Çınar Eczane Malzemeleri|Eskişehir|Odunpazarı|Figen Altun|2025-04-04
Papatya Anaokulu|İstanbul|Ataşehir|Nalan Özkan|2025-04-28
Reyhan Ev Yemekleri|İstanbul|Maltepe|Reyhan Duman|2025-05-12
Doruk Spor Salonu|Kayseri|Melikgazi|Mert Avcı|2025-07-21
Begonvil Çiçekçilik|Muğla|Bodrum|İpek Sarı|2025-08-08
Yakamoz Balık|Muğla|Marmaris|Cem Deniz|2025-09-01
Menekşe Güzellik Merkezi|İzmir|Karşıyaka|Buse Yalçın|2025-10-13
Atlas Danışmanlık|İstanbul|Şişli|Kaan Oral|2025-10-31
Değirmen Fırın|Balıkesir|Edremit|Ömer Taş|2025-11-17
Turkuaz Halı Yıkama|Diyarbakır|Kayapınar|Baran Kılıç|2025-12-02
Safran Baharat|Karabük|Safranbolu||2026-01-19
Yeni Ufuk Market|Şanlıurfa|Haliliye|Halil Demirci|2026-02-05
`

/**
 * Exceptions to the generated values, found by the exact name and spread last so that they win.
 * Overriding the slug changes that field alone: the schema name and the mail addresses still use
 * the computed one.
 */
const DETAILS: Partial<Record<string, Partial<Tenant>>> = {
  'Hisar Döner': { status: TENANT_STATUS.suspended },
  'Tuğra Berber': { status: TENANT_STATUS.inactive },
  'Papatya Anaokulu': { status: TENANT_STATUS.rejected },
  'Turkuaz Halı Yıkama': { status: TENANT_STATUS.pendingApproval },
  // Opened before businesses had public links.
  'Kuzey Balık Evi': { slug: '' },
}

/** A name as web and mail addresses spell it. */
export const inAddress = (text: string) => searchable(text).replace(/[^a-z0-9]+/g, '-')

export function addOtherBusinesses(service: Service) {
  for (const [index, line] of BUSINESSES.trim().split('\n').entries()) {
    const [name = '', city = '', district = '', owner = '', day] = line.split('|')
    const slug = inAddress(name)
    // Row 0 gives 1100, written "11 00", and row 3 gives 1211, written "12 11". The pattern
    // expects four digits, which holds up to row 240. The business and its owner share this
    // ending.
    const number = String(1100 + index * 37).replace(/(..)(..)/, '$1 $2')
    const tenant = tenants(service).add({
      name,
      slug,
      schemaName: slug.replaceAll('-', '_'),
      createdAt: `${day}T08:30:00Z`,
      address: `Cumhuriyet Caddesi No: ${index * 3 + 4}`,
      city,
      district,
      contactPhone: `0850 000 ${number}`,
      contactEmail: `bilgi@${slug}.test`,
      ...DETAILS[name],
    })
    const [firstName = '', lastName = ''] = owner.split(' ')
    // The tenant is already stored here, so a row without an owner still yields a business, only
    // without a user.
    if (!owner) continue
    users(service).add({
      firstName,
      lastName,
      email: `${inAddress(firstName)}@${slug}.test`,
      phone: `0530 000 ${number}`,
      password: 'demo1234',
      role: 'SalonOwner',
      tenantId: tenant.id,
    })
  }
}
