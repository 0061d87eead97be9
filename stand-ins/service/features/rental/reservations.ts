/*
 * Takes a reservation from booking through hand-over and return to completion, and records its
 * payments and drivers. The routes turn the request into plain values and call functions that work
 * on the tenant's tables, some of which are exported for use elsewhere. The status of the
 * reservation decides which action is allowed, and hand-over, return and late cancellation also
 * set the status of the vehicle, so the two must change together. Plate, class name and paid
 * amount are not stored but added whenever a reservation is sent out.
 */
import { isRecord } from '@bridge/foreignData'
import type { RentalDriver } from '@/services/api/rentacar'
import { ActivityLogType } from '@/services/enums/finance'
import { PaymentMethod } from '@/services/enums/payments'
import { RentalPaymentMethod, RentalVehicleStatus, RentalReservationStatus as Status } from '@/services/enums/rentacar'
import { TransactionType } from '@/services/enums/salon'
import { planOfClass, priceRental, rentalDays } from '@/services/rentalPrice'
import { roundMoney, sumMoney } from '@/utils/money'
import type { Call } from '../../call'
import { momentOf } from '../../days'
import { feature, get, post, put } from '../../feature'
import { Fields } from '../../fields'
import { pageOf, selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid, Refusal } from '../../refusal'
import { customers } from '../customers/customers'
import { logActivity } from '../finance/activityLog'
import { defaultAccountId, readPart } from '../finance/moneyHolders'
import { bookTransaction } from '../finance/transactions'
import { availabilityOf, freeVehicles, isUsable, type Wanted } from './availability'
import { classNameOf } from './fleet'
import { campaignFor, discountBy } from './pricing'
import { type Rental, ratePlans, rentalExtras, rentals, vehicles } from './records'

/**
 * The vehicle is looked up with find because a reservation may have no vehicle before hand-over,
 * and its plate is then undefined.
 */
const view = (tenant: Tenant, rental: Rental) => ({
  ...rental,
  vehiclePlate: vehicles(tenant).find(rental.vehicleId)?.plate,
  vehicleClassName: classNameOf(tenant, rental.vehicleClassId),
  paidAmount: sumMoney(rental.payments.map(({ amount }) => amount)),
})

/**
 * The vehicle or class and the period are required. The other columns of a rental are optional and
 * fall back to the table's blank row.
 */
interface NewRental extends Wanted, Partial<Omit<Rental, keyof Wanted>> {
  promoCode?: string
  extras?: { extraId: string; quantity: number }[]
}

function chosenExtra(tenant: Tenant, { extraId, quantity }: { extraId: string; quantity: number }) {
  const extra = rentalExtras(tenant).get(extraId)
  if (quantity > extra.maxQuantity) throw invalid(`"${extra.name}" en fazla ${extra.maxQuantity} adet alınabilir.`)
  // A copy, so the chosen quantity isn't written into the stored extra.
  return { ...extra, quantity }
}

/** Adds a reservation with its price and number. Refused when no vehicle is available any more. */
export function bookRental(tenant: Tenant, { promoCode = '', extras = [], ...wanted }: NewRental) {
  const days = rentalDays(wanted.pickupDateTime, wanted.dropoffDateTime)
  // The check and the adding of the row run without an await between them, so no other request can
  // take the last car in the meantime.
  if (!availabilityOf(tenant, wanted).isAvailable)
    throw conflict('Seçilen araç veya sınıf bu tarihlerde artık müsait değil. Uygunluğu yeniden kontrol edin.')
  // The plan depends on the class alone, so callers that name a vehicle must pass that vehicle's
  // class.
  const plan = planOfClass(ratePlans(tenant).all, wanted.vehicleClassId)
  if (!plan) throw conflict('Bu sınıf için tarife planı tanımlı değil.')
  const campaign = campaignFor(tenant, promoCode, days)
  const chosen = extras.map(extra => chosenExtra(tenant, extra))
  const price = priceRental(plan, days, chosen, discountBy(campaign))
  // Counted after all checks, so a booking refused for its extras, its dates or a missing plan
  // uses up nothing.
  if (campaign) campaign.usedCount++
  // Amounts are rounded when they are stored, not during the calculation. The number comes from
  // the count of rows: with 41 reservations, the next one is ARK-00042.
  return rentals(tenant).add({
    ...wanted,
    reservationNo: `ARK-${String(rentals(tenant).all.length + 1).padStart(5, '0')}`,
    rentalDays: days,
    dailyRate: price.dailyRate,
    subtotal: roundMoney(price.subtotal),
    extrasTotal: roundMoney(price.extrasTotal),
    discountTotal: roundMoney(price.discountTotal),
    taxTotal: roundMoney(price.taxTotal),
    grandTotal: roundMoney(price.grandTotal),
    depositAmount: roundMoney(price.advance),
    securityDeposit: price.securityDeposit,
  })
}

/** Plain changes of the status. Hand-over and return are missing, because their requests carry more than a status. */
const STEPS: Partial<Record<Status, Status[]>> = {
  [Status.Draft]: [Status.Confirmed, Status.Cancelled],
  [Status.Confirmed]: [Status.NoShow, Status.Cancelled],
  [Status.CheckedOut]: [Status.Cancelled],
  [Status.Returned]: [Status.Completed],
}

const wrongStep = () => conflict('Rezervasyon bu işlem için uygun durumda değil.')

/**
 * The owner flag defaults to true, so a caller that acts for someone else must pass false. The
 * status route derives it from the user's role.
 */
export function moveRental(tenant: Tenant, id: string, status: Status, isOwner = true) {
  const rental = rentals(tenant).get(id)
  // Cancelled, completed and no-show reservations have no entry in STEPS. The lookup then gives
  // undefined, and the step is refused.
  if (!STEPS[rental.status]?.includes(status)) throw wrongStep()
  // The one step listed for a handed-over rental is cancelling, so this branch deals with a
  // cancellation while the car is out. The owner check comes before the vehicle is touched, so a
  // refusal changes nothing.
  if (rental.status === Status.CheckedOut) {
    if (!isOwner) throw new Refusal(403, 'Teslim edilmiş bir kiralamayı yalnızca işletme sahibi iptal edebilir.')
    vehicles(tenant).change(rental.vehicleId, { status: RentalVehicleStatus.Available })
  }
  rental.status = status
}

/** Whether the previous customer still has the vehicle. */
const isOut = (tenant: Tenant, vehicleId: string) =>
  rentals(tenant).all.some(rental => rental.status === Status.CheckedOut && rental.vehicleId === vehicleId)

export function handOver(tenant: Tenant, id: string, odometerKm: number | null) {
  const rental = rentals(tenant).get(id)
  if (rental.status !== Status.Confirmed) throw wrongStep()
  // A vehicle chosen at booking is the one candidate and isn't swapped for another. Without one,
  // any free vehicle for the reservation's class and period will do.
  const candidates = rental.vehicleId
    ? [vehicles(tenant).get(rental.vehicleId)]
    : freeVehicles(tenant, rental, rental).free
  // A free calendar isn't enough: the car may be in maintenance, or an earlier customer may be
  // late in returning it.
  const vehicle = candidates.find(one => isUsable(one) && !isOut(tenant, one.id))
  if (!vehicle) throw conflict('Teslim edilebilecek araç yok: araç bakımda, hizmet dışı veya henüz dönmedi.')
  vehicle.status = RentalVehicleStatus.Rented
  // The id is stored even when the vehicle was picked just now, because return and cancellation
  // find the car through it.
  Object.assign(rental, { status: Status.CheckedOut, vehicleId: vehicle.id, pickupOdometer: odometerKm })
}

export function takeBack(tenant: Tenant, id: string, odometerKm: number | null) {
  const rental = rentals(tenant).get(id)
  if (rental.status !== Status.CheckedOut) throw wrongStep()
  const vehicle = vehicles(tenant).get(rental.vehicleId)
  vehicle.status = RentalVehicleStatus.Available
  // Without a reading the old mileage stays. The operator ?? replaces null but not 0, so a reading
  // of 0 would be stored. The reading at hand-over is kept on the reservation and doesn't change
  // the car's mileage.
  vehicle.currentKm = odometerKm ?? vehicle.currentKm
  Object.assign(rental, { status: Status.Returned, returnOdometer: odometerKm })
}

/**
 * Translates the rental's payment methods into those of the finance feature. Two have no direct
 * counterpart: a virtual POS counts as a credit card, and other ways as a bank transfer. Because
 * of satisfies, a new rental method without an entry here fails to compile.
 */
const METHODS = {
  [RentalPaymentMethod.Cash]: PaymentMethod.Cash,
  [RentalPaymentMethod.CreditCard]: PaymentMethod.CreditCard,
  [RentalPaymentMethod.BankTransfer]: PaymentMethod.BankTransfer,
  [RentalPaymentMethod.VirtualPos]: PaymentMethod.CreditCard,
  [RentalPaymentMethod.Other]: PaymentMethod.BankTransfer,
} satisfies Record<RentalPaymentMethod, PaymentMethod>

/**
 * Not the opposite of isOpen: returned and completed rentals are neither open nor closed in this
 * sense, so a customer can still pay after bringing the car back.
 */
const isClosed = ({ status }: Rental) => status === Status.Cancelled || status === Status.NoShow

export function payRental(tenant: Tenant, id: string, payment: Rental['payments'][number]) {
  const rental = rentals(tenant).get(id)
  if (isClosed(rental)) throw wrongStep()
  const { amount, paymentDate, paymentMethod } = payment
  // Written as a negation so that NaN is refused along with zero and negative amounts.
  if (!(amount > 0)) throw invalid("Ödeme tutarı 0'dan büyük olmalıdır.")
  const method = METHODS[paymentMethod]
  // The fields are built here in the form that readPart expects, with the tenant's default account
  // filled in, because a rental payment doesn't name an account.
  const part = readPart(tenant, new Fields({ amount, bankAccountId: defaultAccountId(tenant) }), method)
  const at = momentOf(paymentDate).toISOString()
  const description = `Araç kiralama ${rental.reservationNo}, ${rental.customerName}`
  const reason = { categoryName: 'Hizmet Geliri', description, sourceId: rental.id, transactionDate: at }
  // The income is booked before the payment joins the reservation. If the booking throws, the paid
  // amount stays as it was.
  bookTransaction(tenant, TransactionType.Income, part, reason)
  logActivity(tenant, { type: ActivityLogType.Transaction, description, customerId: rental.customerId, amount, at })
  rental.payments.push(payment)
}

/**
 * The full name is the one field without a fallback. The others become an empty text, or false for
 * isPrimary.
 */
const readDriver = (sent: Fields): RentalDriver => ({
  fullName: sent.text('fullName'),
  tckn: sent.text('tckn', ''),
  phone: sent.text('phone', ''),
  licenseNo: sent.text('licenseNo', ''),
  licenseClass: sent.text('licenseClass', ''),
  licenseExpiry: sent.text('licenseExpiry', ''),
  isPrimary: sent.flag('isPrimary', false),
})

/** Adds a driver. A new primary driver replaces the previous one. */
export function addDriver(tenant: Tenant, id: string, driver: RentalDriver) {
  const rental = rentals(tenant).get(id)
  if (isClosed(rental)) throw wrongStep()
  // The old drivers are reset before the new one is added, or the new one would lose the mark as
  // well. A driver who isn't primary leaves the others alone.
  if (driver.isPrimary) for (const other of rental.drivers) other.isPrimary = false
  rental.drivers.push(driver)
}

/** The wanted rental. If a vehicle was chosen, its own class counts. */
function checkWanted(tenant: Tenant, wanted: Wanted): Wanted {
  // A rental of 0 days means that the return isn't after the pickup, as when both are at 10:00 on
  // the same day.
  if (rentalDays(wanted.pickupDateTime, wanted.dropoffDateTime) === 0)
    throw invalid('Teslim etme, teslim almadan sonra olmalıdır.')
  const { vehicleId, vehicleClassId } = wanted
  // A class sent along with a vehicle is ignored, so the price can't come from another class than
  // the car's.
  return { ...wanted, vehicleClassId: vehicleId ? vehicles(tenant).get(vehicleId).vehicleClassId : vehicleClassId }
}

/**
 * Checks the wanted period and vehicle first, since the class found there is the one bookRental
 * prices. The customer's id is taken from the customer's record, not straight from the request.
 */
function create({ tenant, body }: Call) {
  const text = (name: string) => body.text(name, '')
  const rental = bookRental(tenant, {
    ...checkWanted(tenant, {
      vehicleId: text('vehicleId'),
      vehicleClassId: text('vehicleClassId'),
      pickupDateTime: text('pickupDateTime'),
      dropoffDateTime: text('dropoffDateTime'),
    }),
    customerId: customers(tenant).get(body.text('customerId')).id,
    customerName: text('customerName'),
    customerPhone: text('customerPhone'),
    pickupBranchId: text('pickupBranchId'),
    dropoffBranchId: text('dropoffBranchId'),
    channel: body.number('channel', 0),
    notes: text('notes'),
    promoCode: text('promoCode'),
    extras: body
      .items('extras', [])
      .map(extra => ({ extraId: extra.text('extraId'), quantity: extra.number('quantity') })),
    drivers: body.items('drivers', []).map(readDriver),
  })
  return { value: view(tenant, rental) }
}

/** Null when the employee left out the odometer reading. */
const odometerOf = (sent: Fields) => (isRecord(sent.raw) && 'odometerKm' in sent.raw ? sent.number('odometerKm') : null)

// Handlers that return a value send it as the answer. Those for steps, hand-over and return give
// back nothing, and the client gets 204.
feature({
  module: 'rentacar_reservations',
  routes: [
    get('/rentacar/reservations', ({ tenant, query }) => {
      // The rows are cut to one page before view runs, so the lookups for plate and class are made
      // just for what is shown.
      const page = pageOf(selectRows(rentals(tenant).all, query, { date: 'pickupDateTime' }), query)
      return { value: { ...page, items: page.items.map(rental => view(tenant, rental)) } }
    }),
    get('/rentacar/reservations/availability', ({ tenant, query }) => {
      // Uses the same check as a booking, so both refuse the same periods and settle on the same
      // class. The query has shorter names: classId, startDate and endDate.
      const wanted = checkWanted(tenant, {
        vehicleId: query.get('vehicleId') ?? '',
        vehicleClassId: query.get('classId') ?? '',
        pickupDateTime: query.get('startDate') ?? '',
        dropoffDateTime: query.get('endDate') ?? '',
      })
      return { value: availabilityOf(tenant, wanted) }
    }),
    get('/rentacar/reservations/:id', ({ tenant }, id) => ({ value: view(tenant, rentals(tenant).get(id)) })),
    post('/rentacar/reservations', create),
    put('/rentacar/reservations/:id/status', ({ tenant, user, body }, id) => {
      moveRental(tenant, id, body.number('status'), user.role === 'SalonOwner')
    }),
    post('/rentacar/reservations/:id/checkout', ({ tenant, body }, id) => {
      // A missing reading arrives as null, so staff can hand over a car without noting the
      // mileage.
      handOver(tenant, id, odometerOf(body))
    }),
    post('/rentacar/reservations/:id/checkin', ({ tenant, body }, id) => {
      takeBack(tenant, id, odometerOf(body))
    }),
    post('/rentacar/reservations/:id/payments', ({ tenant, body }, id) => {
      // Rounding comes before the check in payRental, so a tiny amount that rounds to 0 is
      // refused.
      payRental(tenant, id, {
        amount: roundMoney(body.number('amount')),
        paymentDate: body.text('paymentDate'),
        paymentMethod: body.number('paymentMethod'),
        notes: body.text('notes', ''),
      })
    }),
    post('/rentacar/reservations/:id/drivers', ({ tenant, body }, id) => {
      addDriver(tenant, id, readDriver(body))
    }),
  ],
})
