/*
 * Builds a car rental business and a small gallery of cars for sale. The fleet comes first, with
 * its classes and branches; prices, campaigns and extras follow from the classes, and the rentals
 * need all of these. Rentals are taken through booking, handover, return and payment by the
 * feature's own functions, so that they end in different states. Dates are offsets from today,
 * which keeps a late return late and a future booking ahead. The gallery needs none of the rental
 * data.
 */
import { VehicleBodyType as Body, GalleryPublishStatus, GallerySaleStatus } from '@/services/enums/gallery'
import {
  ExtraPricingModel as Extra,
  RentalVehicleStatus as Fleet,
  FuelType as Fuel,
  FuelPolicy,
  TransmissionType as Gear,
  RentalPaymentMethod as Paid,
  RentalDiscountType,
  ReservationChannel,
  RentalReservationStatus as Status,
} from '@/services/enums/rentacar'
import { roundMoney } from '@/utils/money'
import { dayIn } from '../days'
import { feature } from '../feature'
import { customers } from '../features/customers/customers'
import {
  galleryVehicles,
  onlineSettings,
  type Rental,
  ratePlans,
  rentalBranches,
  rentalCampaigns,
  rentalExtras,
  seasonalPrices,
  vehicleClasses,
  vehicles,
} from '../features/rental/records'
import { addDriver, bookRental, handOver, moveRental, payRental, takeBack } from '../features/rental/reservations'
import { addDrawing } from '../features/shell/files'
import { fullName, type Tenant } from '../people'
import type { Service } from '../service'

/** A car on a road, in its own colour. */
const drawing = (colour: string, sky = '#e0f2fe') =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 200"><rect width="320" height="200" fill="${sky}"/><path d="M0 150h320v50H0z" fill="#94a3b8"/><path d="M40 138v-26q2-10 16-12l34-4 32-32q6-6 16-6h58q10 0 16 8l24 32 34 6q12 3 12 14v20z" fill="${colour}"/><path d="M106 96l26-26h28v26zm62 0V70h26l20 26z" fill="#f8fafc"/><circle cx="92" cy="140" r="20" fill="#1e293b"/><circle cx="92" cy="140" r="8" fill="#e2e8f0"/><circle cx="232" cy="140" r="20" fill="#1e293b"/><circle cx="232" cy="140" r="8" fill="#e2e8f0"/></svg>`

/**
 * The photo with sort order 0 is the cover, so the first colour in a list decides what is shown as
 * such. Photos without a stored file leave objectName undefined.
 */
const photo = (url: string, sortOrder: number, objectName?: string) => ({
  url,
  objectName,
  isCover: sortOrder === 0,
  sortOrder,
})

/** The fleet's photos are addresses: there is no upload. */
const pictured = (...colours: string[]) =>
  colours.map((colour, index) => photo(`data:image/svg+xml,${encodeURIComponent(drawing(colour))}`, index))

/** `plate | class | brand | model | year | km` */
const CARS = `
  34 ABK 101 | EKO | Arvena | Lira | 2023 | 41250
  34 ABK 102 | EKO | Arvena | Lira | 2023 | 38700
  34 ABK 103 | EKO | Arvena | Lira | 2024 | 22140
  34 ABK 104 | EKO | Arvena | Nova | 2024 | 19800
  34 ABK 105 | EKO | Boralis | City | 2022 | 58300
  34 ABK 106 | EKO | Boralis | City | 2022 | 61220
  34 ABK 107 | EKO | Boralis | City | 2024 | 17450
  34 ABK 108 | EKO | Karayel | K2 | 2025 | 8900
  34 ABK 109 | EKO | Karayel | K2 | 2025 | 7640
  34 ABK 110 | EKO | Toros | Ova | 2021 | 88410
  34 ABK 111 | EKO | Serçe | Klasik | 1992 | 143000
  34 ABK 112 | EKO | Toros | Ova | 2021 | 90120
  34 CDR 201 | ORT | Karayel | K4 | 2023 | 44800
  34 CDR 202 | ORT | Karayel | K4 | 2023 | 47130
  34 CDR 203 | ORT | Meridya | Comfort | 2024 | 25600
  34 CDR 204 | ORT | Meridya | Comfort | 2024 | 23970
  34 CDR 205 | ORT | Boralis | Cross | 2025 | 11020
  34 CDR 206 | ORT | Toros | Yayla | 2022 | 66540
  34 CDR 207 | ORT | Toros | Yayla | 2022 | 70310
  34 CDR 208 | ORT | Arvena | Terra | 2025 | 9340
  34 PRM 301 | UST | Meridya | Prime | 2025 | 12850
  34 PRM 302 | UST | Meridya | Prime | 2025 | 10400
  34 PRM 303 | UST | Toros | Zirve | 2024 | 28760
  34 PRM 304 | UST | Toros | Zirve | 2024 | 31900
  34 MNB 401 | MIN | Meridya | Van | 2019 | 164200`
  .trim()
  .split('\n')
  .map(line => line.split('|').map(cell => cell.trim()))

/**
 * Exceptions by plate, spread last over the usual values of a car, so they win: 34 ABK 101 has
 * insurance for 3 more days instead of 60. A plate that is not in the car list is ignored without
 * an error. The days here are worked out when the module loads, the usual ones when the seed runs.
 */
const IN_DETAIL: Partial<Record<string, Partial<ReturnType<typeof vehicles>['blank']>>> = {
  '34 ABK 101': { photos: pictured('#2563eb', '#1d4ed8'), kaskoExpiry: dayIn(3), color: 'Mavi' },
  '34 ABK 103': { photos: pictured('#dc2626'), color: 'Kırmızı', tankCapacityLitres: 45 },
  '34 ABK 105': { trafikSigortasiExpiry: dayIn(20) },
  '34 ABK 110': { status: Fleet.Maintenance, notes: 'Fren balataları değişiyor.' },
  '34 ABK 111': { status: Fleet.OutOfService, isActive: false, isOpenToOnlineReservation: false },
  '34 ABK 112': { status: Fleet.Maintenance, inspectionExpiry: dayIn(-4) },
  '34 CDR 203': { photos: pictured('#0f766e', '#115e59', '#134e4a'), fuelType: Fuel.Diesel },
  '34 CDR 205': { photos: pictured('#f59e0b'), fuelType: Fuel.Hybrid },
  '34 PRM 301': { photos: pictured('#111827'), fuelType: Fuel.Electric, inspectionExpiry: dayIn(400) },
  '34 PRM 304': { status: Fleet.Reserved },
  '34 MNB 401': { status: Fleet.OutOfService, seatCount: 9, doorCount: 5, isActive: false },
}

function seedFleet(tenant: Tenant) {
  // The rate is held back from the class record and joined to the result again, because both the
  // cars and the rate plans are priced from it. The position in the array becomes the sort order.
  const classes = [
    { name: 'Ekonomik', code: 'EKO', description: 'Şehir içi için küçük, az yakan araçlar.', rate: 950 },
    { name: 'Orta Sınıf', code: 'ORT', description: 'Aile ve uzun yol için.', rate: 1450 },
    { name: 'Üst Sınıf', code: 'UST', description: 'Otomatik vites, deri döşeme.', rate: 2750 },
    { name: 'Minibüs', code: 'MIN', description: '', rate: 2200, isActive: false },
  ].map(({ rate, ...one }, sortOrder) => ({ rate, ...vehicleClasses(tenant).add({ ...one, sortOrder }) }))
  const city = { city: 'İstanbul', workingHours: '08:00 - 20:00' }
  // The order counts, because other code picks branches by position. The car park that takes
  // returns only stays last: cars are stationed at the first two, and rentals start at the first.
  const branches = [
    { ...city, name: 'Kadıköy Ofis', district: 'Kadıköy', address: 'Moda Caddesi No: 84', phone: '0216 000 14 52' },
    { ...city, name: 'Havalimanı', district: 'Pendik', workingHours: '7/24', latitude: 40.8986, longitude: 29.3092 },
    { name: 'Sahil Otoparkı (yalnızca iade)', district: 'Maltepe', isPickupPoint: false },
  ].map(branch => rentalBranches(tenant).add(branch).id)
  for (const [index, [plate = '', code, brand = '', model = '', year, km]] of CARS.entries()) {
    // A code that matches no class gives an empty class id and a rate of 0 instead of stopping the
    // seed.
    const { id: vehicleClassId = '', rate = 0 } = classes.find(one => one.code === code) ?? {}
    // Insurance dates are staggered so that they don't all run out together: index 2 gets 78 and
    // 104 days.
    vehicles(tenant).add({
      vehicleClassId,
      branchId: branches[index % 2],
      plate,
      brand,
      model,
      modelYear: Number(year),
      currentKm: Number(km),
      dailyBaseRate: rate,
      transmission: code === 'EKO' ? Gear.Manual : Gear.Automatic,
      kaskoExpiry: dayIn(60 + index * 9),
      trafikSigortasiExpiry: dayIn(90 + index * 7),
      ...IN_DETAIL[plate],
    })
  }
  return { classes, branches }
}

function seedPrices(tenant: Tenant, { classes }: ReturnType<typeof seedFleet>) {
  for (const { id: vehicleClassId, rate, isActive } of classes) {
    // For the economy class at 950 a day the deposit is 3800. The plan takes over the active flag
    // of its class, so the plan for the inactive minibus class is inactive too.
    const usual = { vehicleClassId, dailyRate: rate, securityDeposit: rate * 4, isActive }
    // The tiers join without a gap or overlap, and the last has no upper limit. Economy costs 950
    // for 1 to 3 days, 900 for 4 to 6 and 800 from the seventh.
    const tiers = [
      { minDays: 1, maxDays: 3, dailyRate: rate },
      { minDays: 4, maxDays: 6, dailyRate: rate - 50 },
      { minDays: 7, dailyRate: rate - 150 },
    ]
    // A week costs six daily rates, 5700 for economy.
    ratePlans(tenant).add({ ...usual, advanceDepositPercentage: 10, weeklyRate: rate * 6, kmLimitPerDay: 300, tiers })
  }
  // Taken by position, so these names hold as long as the class list starts with economy and
  // middle.
  const [economy, middle] = classes
  // A second, inactive plan for a class that already has one, with a fraction in its price.
  ratePlans(tenant).add({
    vehicleClassId: economy?.id,
    dailyRate: 780.5,
    fuelPolicy: FuelPolicy.FullToEmpty,
    isActive: false,
  })
  // Replaces no rate plan: it is a separate record for ten days, at 1900 against the usual 1450.
  seasonalPrices(tenant).add({
    vehicleClassId: middle?.id,
    name: 'Bayram Haftası',
    startDate: dayIn(40),
    endDate: dayIn(49),
    dailyRate: 1900,
  })
  const extra = (name: string, pricingModel: Extra, price: number, details: object = {}) =>
    rentalExtras(tenant).add({ name, pricingModel, price, ...details }).id
  // Both bounds are days from today, and a negative number lies in the past.
  const offer = (title: string, from: number, to: number, details: object) =>
    rentalCampaigns(tenant).add({ title, startDate: dayIn(from), endDate: dayIn(to), ...details })
  // Has to cover today and allow seven days, since the family rental below is booked with this
  // code.
  offer('Hafta Boyu Yollarda', -10, 12, {
    description: 'Yedi gün ve üzeri kiralamalarda.',
    promoCode: 'HAFTA15',
    discountValue: 15,
    minRentalDays: 7,
    usageLimit: 50,
  })
  const fixed = { discountType: RentalDiscountType.Fixed }
  // Starts in 20 days, while the next one ended 20 days ago.
  offer('Erken Rezervasyon', 20, 60, { ...fixed, promoCode: 'ERKEN', discountValue: 250 })
  offer('Sonbahar Kaçamağı', -60, -20, { promoCode: 'SONBAHAR', discountValue: 12.5 })
  // Within its dates but used up: 20 of 20 uses are taken.
  offer('İlk 20 Kişi', -5, 25, { ...fixed, promoCode: 'ILK20', discountValue: 500, usageLimit: 20, usedCount: 20 })
  offer('Öğrenci İndirimi', -90, -45, { discountValue: 10, isActive: false })
  onlineSettings(tenant).add({
    minAdvanceHours: 4,
    maxAdvanceDays: 120,
    turnaroundBufferMinutes: 45,
    requiresDeposit: true,
    depositPercentage: 12.5,
    termsText: 'Sürücü en az 21 yaşında ve 2 yıllık ehliyet sahibi olmalıdır.',
  })
  // The ids are returned because the bookings refer to extras by id.
  return {
    seat: extra('Bebek Koltuğu', Extra.PerDay, 90, { maxQuantity: 2, isStockLimited: true, availableStock: 6 }),
    delivery: extra('Adrese Teslim', Extra.PerRental, 350),
    cover: extra('Mini Hasar Güvencesi', Extra.Percentage, 8),
  }
}

function seedRentals(tenant: Tenant, branches: string[], extras: ReturnType<typeof seedPrices>) {
  // Leaves the first three customers out of the rentals. With three customers or fewer the list is
  // empty, the lookup by remainder finds no driver and the bookings get an empty name.
  const drivers = customers(tenant).all.slice(3)
  // Shared by all bookings below. It decides the driver, return branch, channel and licence
  // number, so a booking inserted early shifts these for the ones after it.
  let count = 0
  // Books a car from a day offset for a number of days, 10:00 to 10:00. The details are spread
  // last and can replace any value, even the car found by its plate.
  const book = (plate: string, from: number, days: number, details: Partial<Parameters<typeof bookRental>[1]> = {}) => {
    const turn = count++
    const driver = drivers[turn % drivers.length]
    const { id, vehicleClassId } = vehicles(tenant).getBy({ plate })
    const name = driver ? fullName(driver) : ''
    return bookRental(tenant, {
      vehicleId: id,
      vehicleClassId,
      pickupDateTime: `${dayIn(from)}T10:00`,
      dropoffDateTime: `${dayIn(from + days)}T10:00`,
      pickupBranchId: branches[0],
      dropoffBranchId: branches[turn % 3],
      customerId: driver?.id,
      customerName: name,
      customerPhone: driver?.phone,
      channel: turn % 4,
      drivers: [{ fullName: name, licenseNo: `${410_000 + turn * 37}`, isPrimary: true }],
      ...details,
    })
  }
  // Confirms the booking, then hands the car over at the reading it has now.
  const leave = ({ id, vehicleId }: Rental) => {
    moveRental(tenant, id, Status.Confirmed)
    handOver(tenant, id, vehicles(tenant).get(vehicleId).currentKm)
  }
  // Reads the car's kilometres at the moment of return and adds 140 per rental day, so three days
  // add 420.
  const comeBack = ({ id, vehicleId, rentalDays }: Rental) =>
    takeBack(tenant, id, vehicles(tenant).get(vehicleId).currentKm + rentalDays * 140)
  // Pays a share of the total, rounded as money and dated at pickup. A share of 0.4 on 1000 pays
  // 400.
  const pay = ({ id, grandTotal, pickupDateTime }: Rental, share = 1, paymentMethod = Paid.CreditCard) =>
    payRental(tenant, id, { amount: roundMoney(grandTotal * share), paymentDate: pickupDateTime, paymentMethod })

  // Collected before the first booking. Cars that the exceptions put into maintenance, out of
  // service or on reserve drop out.
  const usable = vehicles(tenant).all.filter(({ isActive, status }) => isActive && status === Fleet.Available)
  // Finished rentals: one per usable car, then a second for the first eight.
  for (const [index, { plate }] of [...usable, ...usable.slice(0, 8)].entries()) {
    // The first round starts 45 to 39 days ago and lasts at most 7 days, so it is over 32 days
    // ago. The second starts 25 to 18 days ago and is over 11 days ago. Neither overlaps the other
    // or the current rentals, of which the earliest starts 6 days ago. Keep these gaps when
    // changing the numbers.
    const rental = book(
      plate,
      index < usable.length ? -45 + (index % 7) : -25 + index - usable.length,
      2 + (index % 6),
      {
        extras: index % 3 === 0 ? [{ extraId: extras.cover, quantity: 1 }] : [],
      },
    )
    leave(rental)
    comeBack(rental)
    pay(rental)
    moveRental(tenant, rental.id, Status.Completed)
  }

  // Came back yesterday, but is neither paid nor completed.
  const back = book('34 ABK 102', -4, 3)
  leave(back)
  comeBack(back)
  // Was due two days ago and is still out, with 40% paid in cash.
  const late = book('34 ABK 105', -6, 4, { channel: ReservationChannel.Phone })
  leave(late)
  pay(late, 0.4, Paid.Cash)
  // Meets the campaign's minimum of seven days exactly, and takes as many seats as one rental may
  // have.
  const family = book('34 CDR 203', -2, 7, { extras: [{ extraId: extras.seat, quantity: 2 }], promoCode: 'HAFTA15' })
  leave(family)
  addDriver(tenant, family.id, { fullName: 'Nermin Öztürk', licenseNo: '418207', isPrimary: false })
  for (const plate of ['34 ABK 101', '34 PRM 301']) leave(book(plate, -1, 4))

  const confirm = (rental: Rental) => moveRental(tenant, rental.id, Status.Confirmed)
  confirm(book('34 ABK 104', 0, 3))
  // The car is marked as reserved in the exceptions, and this is its one booking here.
  confirm(book('34 PRM 304', 1, 5, { extras: [{ extraId: extras.delivery, quantity: 1 }] }))
  confirm(book('34 CDR 204', 4, 2))
  // Confirmed for three days ago and never handed over.
  const missed = book('34 ABK 106', -3, 2)
  confirm(missed)
  moveRental(tenant, missed.id, Status.NoShow)
  moveRental(tenant, book('34 CDR 201', 5, 3).id, Status.Cancelled)
  book('34 ABK 103', 2, 4, { channel: ReservationChannel.Online })
  // The empty vehicle id overrides the car, so the plate serves here just to find the vehicle
  // class. The booking asks for a class with no car assigned.
  book('34 CDR 202', 6, 10, { vehicleId: '', channel: ReservationChannel.Online })
  book('34 ABK 107', 9, 2, { vehicleId: '', channel: ReservationChannel.Agency })
}

function seedGallery(service: Service, tenant: Tenant) {
  const listed = (name: string, colours: string[]) =>
    colours.map((colour, index) => {
      // Unlike the fleet's pictures, these are stored as files, and the name returned serves as
      // both address and object name. Listing name and index together keep the file names apart.
      const objectName = addDrawing(service, tenant, `gallery/${name}-${index}`, drawing(colour, '#fef3c7'))
      return photo(objectName, index, objectName)
    })
  const city = { city: 'İstanbul', district: 'Kadıköy' }
  // The listings differ in completeness: one has nearly every field, one is unpublished, one sets
  // no publish status and two have no price.
  for (const listing of [
    {
      brand: 'Arvena',
      model: 'Terra',
      year: 2022,
      km: 48_500,
      price: 1_145_000,
      vehicleType: Body.Suv,
      fuelType: Fuel.Diesel,
      transmission: Gear.Automatic,
      title: 'İlk sahibinden, servis bakımlı',
      allowCall: true,
      contactPhone: '02160001452',
      publishStatus: GalleryPublishStatus.Published,
      images: listed('terra', ['#7c3aed', '#6d28d9']),
    },
    {
      brand: 'Boralis',
      model: 'City',
      year: 2019,
      km: 92_300,
      price: 689_900.5,
      publishStatus: GalleryPublishStatus.Published,
      images: listed('city', ['#0891b2']),
    },
    { brand: 'Karayel', model: 'K4', year: 2020, km: 76_000, publishStatus: GalleryPublishStatus.Unpublished },
    { brand: 'Toros', model: 'Zirve', year: 2024, km: 15_200, price: 1_780_000, vehicleType: Body.Crossover },
    {
      brand: 'Serçe',
      model: 'Klasik',
      year: 1986,
      km: 143_000,
      saleStatus: GallerySaleStatus.ShowcaseOnly,
      publishStatus: GalleryPublishStatus.Published,
      title: 'Dükkânın ilk arabası',
      images: listed('klasik', ['#b91c1c']),
    },
  ])
    galleryVehicles(tenant).add({ ...city, ...listing })
}

feature({
  seed({ service, restaurant }) {
    const fleet = seedFleet(restaurant)
    // The argument is evaluated first, so prices, campaigns and extras exist before the first
    // booking.
    seedRentals(restaurant, fleet.branches, seedPrices(restaurant, fleet))
    seedGallery(service, restaurant)
  },
})
