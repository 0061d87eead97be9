/*
 * Fills the demo restaurant and salon with appointments. The salon's are booked through the same
 * functions that the features use, and the paid ones also run through completion; the restaurant's
 * history is written straight into its records. The order matters in the salon: customers come
 * before their bookings, and today's paid appointments before the report card, which is attached
 * to one of them.
 */
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { PaymentMethod } from '@/services/enums/payments'
import { AppointmentPaymentCode, AppointmentStatus } from '@/services/enums/salon'
import { dayIn, daysAgo } from '../days'
import { feature } from '../feature'
import { customers } from '../features/customers/customers'
import { bankAccounts, readPayment } from '../features/finance/moneyHolders'
import { packages, sellPackage } from '../features/packages/packages'
import { addProduct } from '../features/products/products'
import { complete } from '../features/salon/appointmentCompletion'
import { book, bookedServices } from '../features/salon/booking'
import { appointments, type BookedAppointment } from '../features/salon/dayPlan'
import { saveReportCard } from '../features/salon/reportCards'
import { salonServices } from '../features/salon/salonServices'
import { units } from '../features/salon/units'
import { addDrawing, addFile } from '../features/shell/files'
import { staff } from '../features/staff/staff'
import { Fields } from '../fields'
import type { Tenant } from '../people'
import type { Demo } from './businesses'
import { DEMO_CUSTOMER_IDS } from './customers'
import { SALON_CUSTOMERS } from './salon'

const { Pending, Approved, Rejected, Completed, Cancelled, NoShow, InProgress } = AppointmentStatus
const { Cash, CreditCard, DebitCard, BankTransfer } = AppointmentPaymentCode

/** The first chair stays free until noon. */
const TODAY = [
  { chairId: 'koltuk-1', startTime: '12:00', customerId: 'aslihan', serviceIds: ['sac-kesimi'], status: Approved },
  { chairId: 'koltuk-1', startTime: '13:00', customerId: 'melike', serviceIds: ['boya'], status: Approved },
  { chairId: 'koltuk-1', startTime: '16:00', customerId: 'figen', serviceIds: ['fon'], status: Pending },
  { chairId: 'koltuk-2', startTime: '10:30', customerId: 'rana', serviceIds: ['keratin'], status: InProgress },
  { chairId: 'koltuk-2', startTime: '13:30', customerId: 'selma', serviceIds: ['fon'], status: Cancelled },
  { chairId: 'bakim-odasi', startTime: '10:00', customerId: 'yasemin', serviceIds: ['cilt-bakimi'], status: NoShow },
  { chairId: 'bakim-odasi', startTime: '11:15', customerId: 'figen', serviceIds: ['on-gorusme'], status: Pending },
  {
    chairId: 'bakim-odasi',
    startTime: '14:00',
    customerId: 'nuray',
    serviceIds: ['cilt-bakimi', 'kas'],
    status: Approved,
  },
  { chairId: 'tirnak', startTime: '11:15', customerId: 'selma', serviceIds: ['pedikur'], status: Rejected },
  { chairId: 'gelin-salonu', startTime: '15:00', customerId: 'handan', serviceIds: ['on-gorusme'], status: Pending },
]

/**
 * Appointments of this morning that are booked and then completed with a payment. `paid` is the
 * amount taken. `seedReportCard` searches for Melike's completed haircut, so without the first
 * entry there would be no report card and no sold package.
 */
const PAID_TODAY = [
  { chairId: 'koltuk-2', startTime: '09:00', customerId: 'melike', serviceIds: ['sac-kesimi'], code: Cash, paid: 600 },
  { chairId: 'koltuk-2', startTime: '09:45', customerId: 'nuray', serviceIds: ['fon'], code: CreditCard, paid: 350 },
  { chairId: 'bakim-odasi', startTime: '09:30', customerId: 'tulay', serviceIds: ['kas'], code: DebitCard, paid: 200 },
  // Paid with a discount of ten percent.
  {
    chairId: 'tirnak',
    startTime: '09:45',
    customerId: 'aslihan',
    serviceIds: ['manikur'],
    code: BankTransfer,
    paid: 405,
  },
]

/**
 * Resolved from this module's folder, so the working directory doesn't matter.
 */
const VIDEO = join(import.meta.dirname, 'hairCare.webm')

/**
 * The title goes into the markup as it stands, so it must not contain characters such as & or <.
 */
const picture = (title: string, color: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="600"><rect width="600" height="600" fill="${color}"/>
<circle cx="300" cy="250" r="110" fill="#f3d9c6"/><path d="M170 430V240a130 130 0 0 1 260 0v190h-55V250a75 75 0 0 0-150 0v180z" fill="#5b3a29"/>
<text x="300" y="540" text-anchor="middle" font-family="sans-serif" font-size="48" fill="#fff">${title}</text></svg>`

/**
 * Offers two packages but sells only the first. It was bought 20 days ago and is valid for 180, so
 * about 160 days are left. The result is the customer's purchase, whose id the report card needs,
 * not the package on offer.
 */
function sellSessions(tenant: Tenant, customerId: string) {
  const care = packages(tenant).add({ name: '10 Seans Saç Bakımı', price: 9500, sessionCount: 10, validityDays: 180 })
  packages(tenant).add({ name: '5 Seans Cilt Bakımı', price: 5400, sessionCount: 5, validityDays: 120 })
  // `readPayment` takes fields as a request would bring them. The single cash part and
  // `paidAmount` both come from the package's price, so the parts add up to the 9500 paid.
  const payment = new Fields({ paymentDetails: [{ method: PaymentMethod.Cash, amount: care.price }] })
  return sellPackage(tenant, customerId, {
    packageId: care.id,
    paidAmount: care.price,
    paymentDetails: readPayment(tenant, payment).parts,
    purchaseDate: daysAgo(20),
  })
}

/** Completes an appointment as an employee at the desk would, on the appointment's day. */
function pay({ service, salon }: Demo, appointment: BookedAppointment, paymentMethod: number, paidAmount: number) {
  // Set first, so that completion starts from an approved appointment whatever status `book` gave
  // it.
  appointment.status = Approved
  const { id, staffId, services, appointmentDate } = appointment
  const serviceIds = services.map(({ serviceId }) => serviceId)
  // The first account is passed with every payment method, cash included. It is undefined if the
  // salon has no account.
  const bankAccountId = bankAccounts(salon).all[0]?.id
  const payment = new Fields({ paymentMethod, paidAmount, serviceIds, staffId, bankAccountId })
  // Today's appointments pass no time. Those of other days pass noon UTC, which is 15:00 in
  // Turkey, so the payment falls on the same date in both zones.
  complete(service, salon, id, payment, appointmentDate === dayIn(0) ? undefined : `${appointmentDate}T12:00:00Z`)
}

function seedToday(demo: Demo) {
  const day = dayIn(0)
  // `book` gets no status; the wanted one is written over its result. The appointments in the next
  // loop go through `pay` instead.
  for (const { status, customerId, ...booking } of TODAY)
    book(demo.salon, { ...booking, day }, customerId).status = status
  for (const { customerId, code, paid, ...booking } of PAID_TODAY)
    pay(demo, book(demo.salon, { ...booking, day }, customerId), code, paid)
}

/** A weekly series, half of it in the past. */
function seedSeries(demo: Demo) {
  // From 21 days ago to 14 days ahead, on one weekday. Today's falls at 14:15, clear of the other
  // bookings for this chair at 09:45 and 11:15.
  for (const weeks of [-3, -2, -1, 0, 1, 2]) {
    const booking = { chairId: 'tirnak', startTime: '14:15', serviceIds: ['manikur'], day: dayIn(weeks * 7) }
    const appointment = book(demo.salon, booking, 'yasemin')
    // The shared `seriesId` is what ties the six separate bookings together.
    Object.assign(appointment, { seriesId: 'haftalik-manikur', recurrenceIntervalWeeks: 1, status: Approved })
    // Past appointments are paid in full, in cash. Those of today and later stay approved.
    if (weeks < 0) pay(demo, appointment, Cash, appointment.totalAmount)
  }
}

/**
 * Must run after `seedToday`, which books and completes the haircut that is searched for here. The
 * products are added in any case, even if no haircut is found.
 */
function seedReportCard({ service, salon }: Demo) {
  const oil = addProduct(salon, { name: 'Argan Bakım Yağı 100 ml', brand: 'Söğüt', purchasePrice: 210, salePrice: 380 })
  addProduct(salon, { name: 'Saç Boyası 60 ml', brand: 'Söğüt', purchasePrice: 95, salePrice: 180 })
  addProduct(salon, { name: 'Oksidan 1 lt', brand: 'Menekşe', purchasePrice: 120, salePrice: 210 })
  // The status matters, because Melike has a second appointment today, for another service, that
  // is only approved.
  const haircut = appointments(salon).all.find(
    ({ customerId, status }) => customerId === 'melike' && status === Completed,
  )
  if (!haircut) return
  const draw = (title: string, color: string) =>
    addDrawing(service, salon, `report-cards/${title}`, picture(title, color))
  const video = new Uint8Array(readFileSync(VIDEO))
  // The card shows two drawings and a video in one list of addresses. The package is sold while
  // these arguments are built, to the customer of the haircut, and the visit counts as session 1
  // of its 10.
  saveReportCard(salon, haircut.id, {
    description: 'Uçlardan 3 cm alındı, katlar tazelendi.',
    serviceIds: ['sac-kesimi'],
    products: [{ productId: oil.id, quantity: 1 }],
    imageUrls: [
      draw('Önce', '#6b7280'),
      draw('Sonra', '#8a5a83'),
      addFile(service, `${salon.schemaName}/report-cards/sonuc.webm`, 'video/webm', video),
    ],
    customerPackageId: sellSessions(salon, haircut.customerId).id,
    sessionNumber: 1,
  })
}

/** A long history for one customer. */
function seedRestaurant(tenant: Tenant) {
  const offered = salonServices(tenant).all
  const past = [Completed, Completed, Completed, NoShow, Completed, Cancelled, Rejected]
  // Appointments lie nine days apart: index 0 is 387 days ago, index 43 is today and index 44 is
  // nine days ahead. The first 42 run six times through the seven statuses in `past`, which makes
  // 24 completed ones and six each of the other three.
  for (let index = 0; index < 45; index++) {
    // Takes the services in turn. With none on offer, the index is NaN and `service` undefined;
    // the appointment then has no services and a total of 0.
    const service = offered[index % offered.length]
    const isComing = index >= 42
    // Added directly, without `book` or `pay`, so a completed status here comes without a call to
    // `complete`.
    appointments(tenant).add({
      customerId: DEMO_CUSTOMER_IDS.regular,
      chairId: units(tenant).all[0]?.id,
      staffId: staff(tenant).all[0]?.id,
      appointmentDate: dayIn((index - 43) * 9),
      startTime: '14:30:00',
      endTime: '16:00:00',
      status: isComing ? [InProgress, Approved, Pending][index - 42] : past[index % past.length],
      services: bookedServices(tenant, service ? [service.id] : []),
      totalAmount: service?.price ?? 0,
      notes: index % 5 ? '' : 'Pencere kenarı istedi.',
      createdAt: daysAgo((43 - index) * 9 + 5),
    })
  }
}

feature({
  seed(demo) {
    seedRestaurant(demo.restaurant)
    // The bookings below name these customers by id, so they have to exist first.
    for (const customer of SALON_CUSTOMERS) customers(demo.salon).add({ ...customer, createdAt: daysAgo(60) })
    seedToday(demo)
    seedSeries(demo)
    seedReportCard(demo)
  },
})
