/*
 * Builds the base of the demo: it stores three businesses written out here, has the remaining ones
 * added, links two of the three and creates the accounts. Businesses come before the link and the
 * users because both store the ids that the added rows carry. The result bundles the service with
 * the stored rows, so that each feature's seed can pick what it needs from one argument. The
 * account list for the terminal is derived from that same bundle, so emails and passwords there
 * can't drift from the stored users.
 */
import { links, TENANT_STATUS, tenants, type User, users } from '../people'
import type { Service } from '../service'
import { addOtherBusinesses } from './otherBusinesses'

// No subscriber number begins with 000 and no mail reaches .test: nothing that the demo sends can meet a real person.
const PASSWORD = 'demo1234'

/** Two linked businesses with a user of every role, among thirty businesses. The features add the rest to them. */
export function createDemo(service: Service) {
  // The row is kept because the link and the restaurant's users below need its id. Other demo data
  // repeats its address and phone as plain text, for example the sender of the parcels, so a
  // change here has to be made there too.
  const restaurant = tenants(service).add({
    name: 'Ihlamur Lokantası',
    slug: 'ihlamur-lokantasi',
    schemaName: 'ihlamur',
    createdAt: '2024-09-02T08:15:00Z',
    address: 'Moda Caddesi No: 84',
    city: 'İstanbul',
    district: 'Kadıköy',
    contactPhone: '0216 000 14 52',
    contactEmail: 'bilgi@ihlamur.test',
    isOnlineSalesEnabled: true,
    modeThemeHintDismissed: true,
  })
  // Unlike the restaurant, this business sets a short code and leaves the switch for online sales
  // to the table's default.
  const salon = tenants(service).add({
    name: 'Defne Güzellik Salonu',
    slug: 'defne-guzellik-salonu',
    shortCode: 'DEFNE7',
    schemaName: 'defne',
    createdAt: '2025-02-17T12:40:00Z',
    address: 'Gazi Caddesi No: 41 Kat: 2',
    city: 'İstanbul',
    district: 'Üsküdar',
    contactPhone: '0216 000 38 07',
    contactEmail: 'randevu@defne.test',
    modeThemeHintDismissed: true,
  })
  // The only one of the three that sets a status. Its owner is created like any other user, so the
  // refused sign-in noted in the account list has a complete account behind it.
  const suspended = tenants(service).add({
    name: 'Yıldız Kırtasiye',
    slug: 'yildiz-kirtasiye',
    schemaName: 'yildiz',
    createdAt: '2024-11-25T07:05:00Z',
    address: 'Ataevler Caddesi No: 9',
    city: 'Bursa',
    district: 'Nilüfer',
    contactPhone: '0224 000 61 19',
    contactEmail: 'bilgi@yildiz.test',
    status: TENANT_STATUS.suspended,
  })
  addOtherBusinesses(service)
  // The restaurant is the parent and the salon the child. The role is stored for the direction
  // from child to parent, so swapping the two ids would turn the meaning of ViewOnly around.
  links(service).add({
    parentId: restaurant.id,
    childId: salon.id,
    childToParentRole: 'ViewOnly',
    linkedAt: '2025-03-12T09:30:00Z',
  })

  // The shared password comes before the spread, so a user may bring a different one, though none
  // below does.
  const person = (user: Partial<User>) => users(service).add({ password: PASSWORD, ...user })
  // Users who work for a business carry its tenantId. The two administrators, the reseller and the
  // call center agent have none. The keys of this object are what the seeds destructure, so
  // renaming one breaks them. The second administrator is the only person whom the account list
  // leaves out.
  const people = {
    owner: person({
      firstName: 'Selin',
      lastName: 'Aydın',
      email: 'selin@ihlamur.test',
      phone: '0532 000 14 52',
      role: 'SalonOwner',
      tenantId: restaurant.id,
    }),
    staff: person({
      firstName: 'Emre',
      lastName: 'Kaya',
      email: 'emre@ihlamur.test',
      phone: '0533 000 27 81',
      role: 'Staff',
      tenantId: restaurant.id,
      moduleKeys: ['cashier', 'resto_orders', 'kitchen'],
    }),
    technician: person({
      firstName: 'Onur',
      lastName: 'Tekin',
      email: 'onur@ihlamur.test',
      phone: '0533 000 44 16',
      role: 'Staff',
      tenantId: restaurant.id,
      // The maintenance screens name customers, colleagues and spare parts, which the module `maintenance` alone
      // doesn't open.
      moduleKeys: ['maintenance', 'customers', 'staff', 'products'],
    }),
    consultant: person({
      firstName: 'Ceren',
      lastName: 'Uysal',
      email: 'ceren@ihlamur.test',
      phone: '0533 000 58 32',
      role: 'Staff',
      tenantId: restaurant.id,
      // Consulting without documents and payments. Its screens name customers and colleagues, which need modules of
      // their own.
      moduleKeys: [
        'consulting_dashboard',
        'consulting_cases',
        'consulting_leads',
        'consulting_appointments',
        'consulting_reports',
        'customers',
        'staff',
      ],
    }),
    salonOwner: person({
      firstName: 'Derya',
      lastName: 'Aydın',
      email: 'derya@defne.test',
      phone: '0535 000 38 07',
      role: 'SalonOwner',
      tenantId: salon.id,
    }),
    admin: person({
      firstName: 'Murat',
      lastName: 'Şahin',
      email: 'murat@korvanta.test',
      phone: '0542 000 90 11',
      role: 'SystemAdmin',
    }),
    adminColleague: person({
      firstName: 'Elif',
      lastName: 'Korkmaz',
      email: 'elif@korvanta.test',
      phone: '0542 000 90 12',
      role: 'SystemAdmin',
    }),
    reseller: person({
      firstName: 'Hakan',
      lastName: 'Demir',
      email: 'hakan@kadikoykurye.test',
      phone: '0544 000 55 23',
      role: 'ResellerAdmin',
    }),
    agent: person({
      firstName: 'Zeynep',
      lastName: 'Çelik',
      email: 'zeynep@korvanta.test',
      phone: '0546 000 72 30',
      role: 'CallCenterAgent',
    }),
    suspendedOwner: person({
      firstName: 'Kemal',
      lastName: 'Yıldız',
      email: 'kemal@yildiz.test',
      phone: '0537 000 61 19',
      role: 'SalonOwner',
      tenantId: suspended.id,
    }),
  }
  // These are the stored rows themselves as the tables returned them, with their ids, not the
  // literals above.
  return { service, restaurant, salon, suspended, people }
}
/**
 * Derived from the function, so a new key in its result reaches every seed without a second
 * declaration.
 */
export type Demo = ReturnType<typeof createDemo>

/** The accounts to sign in with, as the terminal lists them. */
export const demoAccounts = ({ people }: Demo) =>
  [
    { user: people.owner, note: 'İşletme sahibi, lokanta ve dükkân: bütün ekranlar' },
    { user: people.staff, note: 'Personel: yalnızca kasa, masa siparişi ve mutfak' },
    { user: people.technician, note: 'Personel: yalnızca bakım ve teknik servis' },
    { user: people.consultant, note: 'Personel: yalnızca danışmanlık dosyaları' },
    { user: people.salonOwner, note: 'İşletme sahibi, güzellik salonu' },
    { user: people.admin, note: 'Sistem yöneticisi' },
    { user: people.reseller, note: 'Bayi, kurye filosu var' },
    { user: people.agent, note: 'Çağrı merkezi temsilcisi' },
    { user: people.suspendedOwner, note: 'Askıya alınmış işletme: giriş reddedilir' },
  ].map(({ user: { role, email, password }, note }) => ({ role, email, password, note }))
