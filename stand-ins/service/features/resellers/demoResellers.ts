/*
 * Seeds demo resellers: a courier fleet with logins, a mail account and businesses, a reseller for
 * İzmir, a suspended one, and the plain ones listed in OTHERS. Each reseller is added before the
 * users and tenants that point to its id. The two loops over the tenants overwrite `resellerId`,
 * so their order matters: a tenant matched by both would belong to the İzmir reseller.
 */
import { inAddress } from '../../demo/otherBusinesses'
import { feature } from '../../feature'
import { tenants, type User, users } from '../../people'
import { mailAccounts } from './resellerPanel'
import { resellers } from './resellers'

// Each line: name, city, day of registration.
const OTHERS = `
Akdeniz Dijital|Antalya|2024-08-12
Anadolu Pos Sistemleri|Ankara|2024-09-03
Boğaz Yazılım|İstanbul|2024-10-21
Çukurova Bilişim|Adana|2024-11-18
Doğu Otomasyon|Erzurum|2024-12-09
Efes Teknoloji|İzmir|2025-01-20
Fırat Bilgisayar|Elazığ|2025-02-11
Göller Yazarkasa|Isparta|2025-03-05
Hattuşa Yazılım|Çorum|2025-04-14
Ihlara Danışmanlık|Aksaray|2025-05-19
İda Bilişim|Çanakkale|2025-06-23
Kapadokya Pos|Nevşehir|2025-07-28
Karadeniz Yazarkasa|Trabzon|2025-08-18
Likya Teknoloji|Muğla|2025-09-22
Marmara Otomasyon|Kocaeli|2025-10-13
Pamukkale Bilişim|Denizli|2025-11-24
Trakya Yazılım|Edirne|2026-01-12
`

/**
 * The third element overrides or extends what the seed sets for the user. With `{}` the account
 * keeps the defaults of the table.
 */
const COLLEAGUES: [firstName: string, lastName: string, details: Partial<User>][] = [
  ['Pelin', 'Arslan', { phone: '0544 000 55 24', lastLoginAt: '2026-02-11T06:40:00Z' }],
  ['Tarık', 'Güven', { isActive: false, lastLoginAt: '2025-08-04T11:15:00Z' }],
  ['Eda', 'Yılmaz', {}],
]

feature({
  seed({ service, restaurant, suspended, people }) {
    // Rows added here bypass the checks of the routes, so a slug must be unique and well formed by
    // itself.
    const fleet = resellers(service).add({
      name: 'Kadıköy Kurye Hizmetleri',
      slug: 'kadikoy-kurye',
      brandName: 'Kadıköy Kurye',
      contactEmail: 'operasyon@kadikoykurye.test',
      contactPhone: '0216 000 55 20',
      domain: 'panel.kadikoykurye.test',
      primaryColor: '#0F766E',
      address: 'Rıhtım Caddesi No: 32, Kadıköy',
      taxNumber: '4810000552',
      taxOffice: 'Kadıköy',
      defaultSmsHeader: 'KDKYKURYE',
      notes: 'Sözleşme her yıl haziranda yenilenir.',
      isCourierFleet: true,
      createdAt: '2024-06-10T06:00:00Z',
    })
    // The demo login already exists and only gets linked here. Without the link, `ownReseller`
    // would refuse it with a 403.
    users(service).change(people.reseller.id, { resellerId: fleet.id, lastLoginAt: '2026-02-16T05:55:00Z' })
    for (const [firstName, lastName, details] of COLLEAGUES) {
      const email = `${inAddress(firstName)}@kadikoykurye.test`
      const password = people.reseller.password
      users(service).add({
        firstName,
        lastName,
        email,
        password,
        role: 'ResellerAdmin',
        resellerId: fleet.id,
        ...details,
      })
    }
    // Changes the one row of this reseller's mail table. Fields that aren't named, such as the
    // port, keep their values.
    Object.assign(mailAccounts(fleet).single, {
      smtpHost: 'smtp.kadikoykurye.test',
      smtpUsername: 'bildirim',
      smtpPassword: 'martı-iskele-41',
      fromEmail: 'bildirim@kadikoykurye.test',
      fromName: 'Kadıköy Kurye',
      isEnabled: true,
      lastTestedAt: '2026-02-10T08:20:00Z',
      lastTestSuccess: true,
    })
    const served = ['Kestane Pastanesi', 'Reyhan Ev Yemekleri']
    // `restaurant` and `suspended` are matched as objects, the other businesses by name, so
    // renaming one in the demo data drops it from this reseller.
    for (const tenant of tenants(service).all)
      if (tenant === restaurant || tenant === suspended || served.includes(tenant.name)) tenant.resellerId = fleet.id

    const { id: resellerId } = resellers(service).add({
      name: 'Ege Yazılım Bayiliği',
      slug: 'ege-yazilim',
      brandName: 'Ege Yazılım',
      contactEmail: 'satis@egeyazilim.test',
      contactPhone: '0232 000 66 10',
      address: 'Mithatpaşa Caddesi No: 118, Konak',
      createdAt: '2024-06-24T06:00:00Z',
    })
    for (const tenant of tenants(service).all) if (tenant.city === 'İzmir') tenant.resellerId = resellerId

    // The only reseller here with a status of its own. The others get 'Active' from the table, and
    // anything else counts as suspended.
    const closed = resellers(service).add({
      name: 'Uludağ Bilişim',
      slug: 'uludag-bilisim',
      brandName: 'Uludağ',
      contactEmail: 'info@uludagbilisim.test',
      contactPhone: '0224 000 71 30',
      status: 'Suspended',
      createdAt: '2024-07-15T06:00:00Z',
    })
    users(service).add({
      firstName: 'Nevzat',
      lastName: 'Tok',
      email: 'nevzat@uludagbilisim.test',
      password: people.reseller.password,
      role: 'ResellerAdmin',
      resellerId: closed.id,
    })
    // The trim removes the line breaks at both ends of the template. Without it, each would yield
    // a reseller with no name and an unusable date.
    for (const [index, line] of OTHERS.trim().split('\n').entries()) {
      const [name = '', city = '', day] = line.split('|')
      const slug = inAddress(name)
      // The second line has index 1, so 7000 + 13 gives '7013', which is split into '70 13' for
      // the phone number 0850 000 70 13. Its brand is the first word, 'Anadolu'.
      resellers(service).add({
        name,
        slug,
        brandName: name.split(' ')[0] ?? name,
        contactEmail: `bilgi@${slug}.test`,
        contactPhone: `0850 000 ${String(7000 + index * 13).replace(/(..)(..)/, '$1 $2')}`,
        address: city,
        createdAt: `${day}T06:00:00Z`,
      })
    }
  },
})
