/*
 * Fills one demo business with serviced equipment, maintenance plans, appointments and service
 * receipts. The equipment comes first, because visits and receipts pick their devices by row
 * number in that table, and it is shared out among customers who must exist by then. Job
 * definitions and spare parts follow, and the receipts draw on both. The functions hand each other
 * only ids and rows; everything else stays in the tenant's tables. Dates are counted from today,
 * so the same mix of overdue, due and finished work appears whenever it is seeded.
 */
import {
  type MaintenanceEquipmentType as Kind,
  MaintenanceAppointmentStatus as VisitStatus,
} from '@/services/enums/maintenance'
import { StockDocumentType } from '@/services/enums/stock'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { dayIn } from '../days'
import { feature } from '../feature'
import { customers } from '../features/customers/customers'
import { endAppointment } from '../features/maintenance/appointments'
import { cancelReceipt, completeReceipt, documentOf, saveDraft } from '../features/maintenance/receipts'
import { appointments, equipment, jobDefinitions, plans } from '../features/maintenance/records'
import { addProduct, products } from '../features/products/products'
import { bookDocument } from '../features/stock/stockBooking'
import { invoiceDocument } from '../features/trade/invoices'
import type { Tenant } from '../people'
import { DEMO_CUSTOMER_IDS } from './customers'

/** `name | type | brand | model | location | days to the next maintenance, if it is planned`. */
const EQUIPMENT = `
  A Blok Yolcu Asansörü | 1 | Yükseliş | Y-630 | Merkez Bina, A Blok | -12
  B Blok Yolcu Asansörü | 1 | Yükseliş | Y-630 | Merkez Bina, B Blok | 0
  Yük Asansörü | 1 | Kaldıraç | KL-2000 | Depo, zemin kat | 5
  Otopark Kameraları | 2 | Gözcü | G16 | Otopark -1 ve -2 | 20
  Giriş Turnikesi | 2 | Gözcü | T2 | Ana giriş |
  Salon Kliması | 3 | Meltem | M-24 | Kat 1, salon | 5
  Toplantı Odası Kliması | 3 | Meltem | M-12 | Kat 3 | -3
  Soğuk Hava Deposu | 4 | Kutup | SD-40 | Mutfak arkası | 20
  Endüstriyel Bulaşık Makinesi | 4 | Köpük | E-900 | Mutfak |
  Kombi | 4 | Sıcak Yuva | 24 kW | Daire 7 | 64
  Sunucu Kabini | 5 | Direk | 42U | Bilgi işlem |
  Jeneratör 150 kVA | 6 | Gürbüz | GZ-150 | Bahçe | 0
  Yangın Algılama Paneli | 7 | Kor | K-8 | Güvenlik odası | 20
  Sprinkler Pompası | 7 | Kor | P-30 | Teknik kat | 5
  Eski Vitrin Tipi Klima | 3 | Meltem | M-9 | Dükkân | `

function seedEquipment(tenant: Tenant) {
  // Two neighbouring rows share an owner. With seven owners, rows 0 and 1 go to the first, rows 12
  // and 13 to the seventh, and row 14 wraps round to the first. Fewer than 24 customers make the
  // list shorter, but it is never empty, so the modulus below stays valid.
  const owners = [
    DEMO_CUSTOMER_IDS.companyOverLimit,
    ...customers(tenant)
      .all.slice(18, 24)
      .map(({ id }) => id),
  ]
  const rows = EQUIPMENT.trim().split('\n')
  return rows.map((row, index) => {
    const [name = '', kind, brand = '', model = '', location = '', due = ''] = row.split('|').map(cell => cell.trim())
    const equipmentType: Kind = Number(kind)
    // The row number varies the data. Row 0 has a warranty with 200 days left, row 9 one with 20
    // days left, and the one of row 12 ended 40 days ago; rows not divisible by 3 have none.
    // Serial numbers rise by 37 a row, so row 2 gets KA-2284. Only the last row is inactive.
    const { id } = equipment(tenant).add({
      customerId: owners[Math.floor(index / 2) % owners.length],
      name,
      equipmentType,
      brand,
      model,
      location,
      serialNo: `${brand.slice(0, 2).toUpperCase()}-${2210 + index * 37}`,
      installDate: dayIn(-900 + index * 20),
      warrantyEnd: index % 3 ? '' : dayIn(200 - index * 20),
      notes: index === 0 ? 'Anahtar güvenlikte.\nMakine dairesine çatıdan çıkılıyor.' : '',
      isActive: index < rows.length - 1,
    })
    // Compare the text, not the number: "0" means due today, and Number('') is 0 as well, so a
    // device without a date would otherwise get a plan for today.
    if (due === '') return { id }
    // A plan repeats by days or by months, not by both: row 3 gives 45 days, row 0 one month, row
    // 1 three months.
    const interval = index % 4 === 3 ? { intervalDays: 45 } : { intervalMonths: index % 3 ? 3 : 1 }
    const nextDueDate = dayIn(Number(due))
    const plan = plans(tenant).add({ equipmentId: id, nextDueDate, notifyCustomerSms: index % 2 === 0, ...interval })
    return { id, planId: plan.id }
  })
}

/**
 * Receipts take their labour from the first three entries of the returned list. The three
 * definitions added first have a price; one without a price among them would put labour at 0 on a
 * receipt.
 */
function seedJobs(tenant: Tenant) {
  const add = (name: string, defaultPrice: number | null, defaultDurationMinutes: number | null, isActive = true) =>
    jobDefinitions(tenant).add({ name, defaultPrice, defaultDurationMinutes, isActive })
  add('Periyodik bakım', 1250, 90)
  add('Yağlama ve ayar', 650, 45)
  add('Gaz dolumu', 1800, 60)
  add('Arıza tespiti', null, 30)
  add('Telefonla destek', 150, null, false)
  return jobDefinitions(tenant).all
}

function seedParts(tenant: Tenant) {
  const add = (name: string, purchasePrice: number, salePrice: number) =>
    addProduct(tenant, { categoryId: 'kitchen', unit: 'Adet', vatRate: 20, name, purchasePrice, salePrice }).id
  const parts = [
    add('Kabin Lambası 12 W', 85, 160),
    add('Kapı Rulmanı', 240, 420.5),
    add('Klima Filtresi', 60, 130),
    add('Yangın Dedektörü', 310, 540),
  ]
  const lines = parts.map(productId => ({ productId, quantity: 60, unitPrice: 50 }))
  // The stock has to arrive before it is used: the oldest receipt is dated 340 days ago.
  const documentDate = dayIn(-365)
  bookDocument(tenant, {
    documentType: StockDocumentType.AdjustmentIn,
    documentDate,
    description: 'Servis deposu',
    lines,
  })
  return parts
}

type Seeded = ReturnType<typeof seedEquipment>

function seedVisits(tenant: Tenant, devices: Seeded, staffId: string | null) {
  // Returns the id of the new appointment, which endAppointment needs. The details are spread
  // last, so a caller can replace the device's plan or the technician.
  const visit = (index: number, day: number, startTime = '', details: object = {}) => {
    const { id: equipmentId = '', planId = null } = devices[index] ?? {}
    // The end is always at half past the next hour: 09:00 gives 10:30, and 10:30 gives 11:30. An
    // empty start gives an empty end. Hours don't wrap at midnight, so keep starts before 23:00.
    const endTime = startTime && `${String(Number(startTime.slice(0, 2)) + 1).padStart(2, '0')}:30`
    const scheduledDate = dayIn(day)
    return appointments(tenant).add({ equipmentId, planId, scheduledDate, startTime, endTime, staffId, ...details }).id
  }
  // One visit today for each of devices 0 to 4. The last has no time, and as device 4 has no plan
  // either, its planId is null.
  for (const [index, startTime] of ['09:00', '10:30', '13:00', '15:30', ''].entries()) visit(index, 0, startTime)
  visit(5, 3, '11:00')
  visit(7, 8, '09:30', { staffId: null })
  const jobs = [{ description: 'Filtre temizliği', price: 400 }, { description: 'Gaz kaçağı kontrolü' }]
  // Past visits have no plan here: their plans have moved on to the next date.
  endAppointment(
    tenant,
    visit(8, -4, '10:00', { planId: null, jobs }),
    VisitStatus.Completed,
    'Kapak contası yıpranmış.',
  )
  endAppointment(tenant, visit(10, -2, '14:00', { planId: null }), VisitStatus.NoAccess, 'Kapıyı açan olmadı.')
  endAppointment(tenant, visit(4, -1, '16:00', { planId: null }), VisitStatus.Cancelled)
}

/** Two receipts a month for a year, and drafts that aren't completed yet. */
function seedReceipts(tenant: Tenant, devices: Seeded, jobs: ReturnType<typeof seedJobs>, parts: string[]) {
  // The number decides the whole receipt. Number 5 takes job 2 with a quantity of 1.5, part 1 with
  // a quantity of 2, and device 25 % 14 = 11. Numbers divisible by 3 have labour only.
  const write = (number: number, day: string) => {
    const job = jobs[number % 3]
    const productId = parts[number % parts.length] ?? ''
    const { salePrice, purchasePrice } = products(tenant).get(productId)
    // The modulus 14 leaves out the inactive last device. As 5 and 14 share no factor, 14 numbers
    // in a row reach 14 different devices.
    return saveDraft(tenant, {
      equipmentId: devices[(number * 5) % 14]?.id,
      receiptDate: day,
      laborItems: [
        {
          jobDefinitionId: job?.id ?? null,
          description: job?.name ?? '',
          quantity: 1 + (number % 2) / 2,
          unitPrice: job?.defaultPrice ?? 0,
        },
      ],
      parts:
        number % 3 ? [{ productId, quantity: 1 + (number % 2), unitPrice: salePrice, unitCost: purchasePrice }] : [],
    }).id
  }
  const today = new Date()
  for (let months = 11; months >= 0; months--)
    for (const turn of [0, 1]) {
      // Turn 1 lies nine days before turn 0: for month 2 they fall 61 and 70 days ago. The last -1
      // keeps the newest receipt before today.
      const day = addLocalDays(today, -30 * months - turn * 9 - 1)
      const id = write(months * 2 + turn, toLocalIsoDate(day))
      completeReceipt(tenant, id)
      // Number 2, from 31 days ago, is the one that also gets an invoice. Number 4, from 61 days
      // ago, is completed first and then cancelled.
      if (months === 1 && turn === 0) invoiceDocument(tenant, documentOf(tenant, id))
      if (months === 2 && turn === 0) cancelReceipt(tenant, id)
    }
  // The loop uses numbers 0 to 23. This receipt is never passed to completeReceipt, so it stays a
  // draft dated today.
  write(31, dayIn(0))
}

feature({
  seed({ restaurant, people }) {
    const devices = seedEquipment(restaurant)
    seedVisits(restaurant, devices, people.technician.staffId)
    seedReceipts(restaurant, devices, seedJobs(restaurant), seedParts(restaurant))
  },
})
