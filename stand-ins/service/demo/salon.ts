/*
 * Holds the fixed data of the demo's salon: its services, staff, units and customers. The lists
 * are tied together by plain string ids: staff name the services they perform, and units name the
 * staff who work there. The compiler does not check these ids, so renaming one means searching for
 * it in the other lists and in the demo data elsewhere that uses it. Nothing is stored here; the
 * arrays are built when the module loads.
 */
import { UnitType } from '@/services/enums/salon'
import { NO_MODULE_ACCESS } from '@/utils/modules'

/** Services of the demo's salon. Other demo data names them by these ids. */
export const SALON_SERVICES = [
  {
    id: 'sac-kesimi',
    name: 'Saç kesimi',
    price: 600,
    durationMinutes: 45,
    description: 'Yıkama ve şekillendirme dahil',
  },
  { id: 'fon', name: 'Fön', price: 350, durationMinutes: 30 },
  {
    id: 'boya',
    name: 'Saç boyama',
    price: 2400,
    durationMinutes: 120,
    description: 'Amonyaksız boya, bakım maskesiyle',
  },
  { id: 'rofle', name: 'Röfle', price: 3250, durationMinutes: 150 },
  { id: 'keratin', name: 'Keratin bakımı', price: 2850.5, durationMinutes: 90 },
  {
    id: 'cilt-bakimi',
    name: 'Cilt bakımı',
    price: 1250.5,
    durationMinutes: 60,
    description: 'Analiz, temizlik ve maske',
  },
  { id: 'manikur', name: 'Manikür', price: 450, durationMinutes: 45 },
  { id: 'pedikur', name: 'Pedikür', price: 550, durationMinutes: 60 },
  { id: 'kas', name: 'Kaş tasarımı', price: 200, durationMinutes: 15 },
  { id: 'gelin', name: 'Gelin başı', price: 7500, durationMinutes: 180, description: 'Prova ayrıca planlanır' },
  { id: 'on-gorusme', name: 'Ön görüşme', price: 0, durationMinutes: 15, description: 'Ücretsiz' },
  { id: 'solaryum', name: 'Solaryum', price: 400, durationMinutes: 20, isActive: false },
]

/**
 * The groups are shared by several members, so a change here reaches each of them. The services
 * gelin and solaryum are in none of the three groups, so no staff member lists them.
 */
const HAIR = ['sac-kesimi', 'fon', 'boya', 'rofle', 'keratin']
const SKIN = ['cilt-bakimi', 'kas', 'on-gorusme']
const NAILS = ['manikur', 'pedikur']

/**
 * Optional fields make the members differ: some have a salary and a commission, one a commission
 * alone, others neither.
 */
interface DemoStaff {
  /**
   * The first eight members have short ids written by hand. The fifteen assistants use their full
   * name as id, so two assistants must not share a name.
   */
  id: string
  name: string
  title: string
  /**
   * Ids from the list of services. Reception, the trainee and the assistants leave it out.
   */
  serviceIds?: string[]
  /** Percent. */
  commissionRate?: number
  monthlySalary?: number
  /**
   * Set for one member, to false; the others leave it undefined, which is not the same as true for
   * code that reads it.
   */
  isActive?: boolean
  /** Undefined: all modules. */
  moduleKeys?: string[]
  /** Whether the name is only in the account that the member signs in with, and not in the staff record. */
  isNamedByAccount?: boolean
}

/** The salon's staff. Each member can sign in with their first name at the salon's mail domain. */
export const SALON_STAFF: DemoStaff[] = [
  { id: 'elif', name: 'Elif Korkmaz', title: 'Kuaför', serviceIds: HAIR, commissionRate: 20, monthlySalary: 42_000 },
  { id: 'burak', name: 'Burak Şen', title: 'Kuaför', serviceIds: HAIR, commissionRate: 15, monthlySalary: 38_500 },
  {
    id: 'isil',
    name: 'Işıl Tuna',
    title: 'Estetisyen',
    serviceIds: SKIN,
    commissionRate: 25,
    moduleKeys: ['appointments'],
  },
  {
    id: 'gamze',
    name: 'Gamze Acar',
    title: 'Manikürist',
    serviceIds: NAILS,
    moduleKeys: ['appointments', 'transactions'],
  },
  {
    id: 'cansu',
    name: 'Cansu Er',
    title: 'Resepsiyon',
    monthlySalary: 31_000,
    moduleKeys: ['appointments', 'customers', 'expenses'],
  },
  { id: 'tolga', name: 'Tolga Ateş', title: 'Stajyer', moduleKeys: [NO_MODULE_ACCESS] },
  { id: 'sibel', name: 'Sibel Uçar', title: 'Kuaför', serviceIds: HAIR, isActive: false },
  { id: 'umut', name: 'Umut Deniz', title: 'Makyaj uzmanı', isNamedByAccount: true },
  ...`Pınar Ay, Serkan Baş, Yeliz Çam, Onur Dağ, Seda Erol, Barış Gök, Nazlı Han, Kaan İnce, Melis Kaplan, Arda Mert,
    Gizem Oral, Volkan Pak, Derin Sağlam, Ebru Taş, Tuğba Uysal`
    .split(',')
    .map(name => name.trim())
    .map(name => ({ id: name, name, title: 'Yardımcı' })),
]

/**
 * Staff and units are many to many: burak works at two chairs, while the bridal room and the chair
 * under repair name nobody. The numbers are written by hand and have to stay distinct.
 */
export const SALON_UNITS = [
  { id: 'koltuk-1', name: 'Koltuk 1', number: 1, type: UnitType.Chair, staffIds: ['elif', 'burak'] },
  { id: 'koltuk-2', name: 'Koltuk 2', number: 2, type: UnitType.Chair, staffIds: ['burak'] },
  { id: 'koltuk-3', name: 'Koltuk 3', number: 3, type: UnitType.Chair, isActive: false, description: 'Tamirde' },
  { id: 'bakim-odasi', name: 'Bakım Odası', number: 4, type: UnitType.Room, staffIds: ['isil'] },
  { id: 'gelin-salonu', name: 'Gelin Salonu', number: 5, type: UnitType.Salon, description: 'Prova ve hazırlık' },
  { id: 'tirnak', name: 'Tırnak Bölümü', number: 6, type: UnitType.Section, staffIds: ['gamze'] },
]

/**
 * Phone numbers come from the position: the first customer ends in 30 18, the tenth in 39 45. The
 * consent limit is a fixed 8, so it fits a list of ten; customers added at the end would count as
 * not having agreed, and one inserted earlier pushes another past the limit.
 */
export const SALON_CUSTOMERS = [
  { id: 'aslihan', firstName: 'Aslıhan', lastName: 'Toprak' },
  {
    id: 'melike',
    firstName: 'Melike',
    lastName: 'Sönmez',
    email: 'melike.sonmez@posta.test',
    address: 'Çınar Sokak No: 8',
  },
  { id: 'figen', firstName: 'Figen', lastName: 'Atasoy' },
  { id: 'handan', firstName: 'Handan', lastName: 'Özgür' },
  { id: 'nuray', firstName: 'Nuray', lastName: 'Bilgin' },
  { id: 'rana', firstName: 'Rana', lastName: 'Soylu' },
  { id: 'selma', firstName: 'Selma', lastName: 'Karaca' },
  { id: 'tulay', firstName: 'Tülay', lastName: 'Ersoy' },
  { id: 'yasemin', firstName: 'Yasemin', lastName: 'Durak' },
  { id: 'zerrin', firstName: 'Zerrin', lastName: 'Akın' },
].map((customer, index) => ({
  ...customer,
  phone: `0534 000 ${30 + index} ${18 + index * 3}`,
  // All but the last two agreed to advertisements.
  acceptsMarketingSms: index < 8,
  acceptsMarketingEmail: index < 8,
}))
