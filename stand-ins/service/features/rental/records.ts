/*
 * Defines the tables of the rental and gallery features, which the routes open per tenant. Each
 * definition is a blank row that supplies both the default values and the column types, and the
 * row types used elsewhere are derived from it. It also holds the shared rule for which
 * reservations still claim a vehicle, and the catalog of brands that is the same for all tenants.
 */
import type { RateTier, RentalDriver, RentalOnlineSettings, RentalPayment } from '@/services/api/rentacar'
import { GalleryPublishStatus, GallerySaleStatus, VehicleBodyType } from '@/services/enums/gallery'
import {
  ExtraPricingModel,
  FuelPolicy,
  FuelType,
  RentalDiscountType,
  RentalRateType,
  RentalVehicleStatus,
  ReservationChannel,
  RentalReservationStatus as Status,
  TransmissionType,
  VehicleOwnership,
} from '@/services/enums/rentacar'
import type { PhotoWithCover } from '@/utils/coverPhotos'
import { type RowOf, table } from '../../tables'

export const vehicleClasses = table({
  name: '',
  code: '',
  description: '',
  iconUrl: '',
  sortOrder: 0,
  isActive: true,
})

/**
 * The casts on null are needed: without them the type of the column would be just null, and no
 * number could be assigned to it.
 */
export const rentalBranches = table({
  name: '',
  address: '',
  city: '',
  district: '',
  phone: '',
  latitude: null as number | null,
  longitude: null as number | null,
  workingHours: '',
  isPickupPoint: true,
  isDropoffPoint: true,
  isActive: true,
})

/**
 * A new car starts as available and open to online reservation. An empty expiry date means that
 * none is known, and the dashboard skips it.
 */
export const vehicles = table({
  vehicleClassId: '',
  branchId: '',
  plate: '',
  brand: '',
  model: '',
  modelYear: null as number | null,
  chassisNo: '',
  engineNo: '',
  color: '',
  fuelType: FuelType.Petrol,
  transmission: TransmissionType.Manual,
  seatCount: 5,
  doorCount: 4,
  currentKm: 0,
  status: RentalVehicleStatus.Available,
  ownership: VehicleOwnership.Owned,
  registrationDocNo: '',
  dailyBaseRate: 0,
  kaskoExpiry: '',
  trafikSigortasiExpiry: '',
  inspectionExpiry: '',
  kaskoCompany: '',
  kaskoPolicyNo: '',
  isOpenToOnlineReservation: true,
  isActive: true,
  notes: '',
  tankCapacityLitres: null as number | null,
  photos: [] as PhotoWithCover[],
})
/**
 * Derived from the table, so a new column reaches this type without a second edit. Rows also have
 * an id, which the blank row doesn't list.
 */
export type Vehicle = RowOf<typeof vehicles>

/**
 * The daily rate is before VAT. At 100 a day, a kdvRate of 20 and an advanceDepositPercentage of
 * 10, three days cost 360 with an advance of 36. The securityDeposit is kept apart and isn't part
 * of that total.
 */
export const ratePlans = table({
  vehicleClassId: '',
  rateType: RentalRateType.Daily,
  dailyRate: 0,
  weeklyRate: null as number | null,
  monthlyRate: null as number | null,
  kmLimitPerDay: null as number | null,
  extraKmCharge: null as number | null,
  fuelPolicy: FuelPolicy.FullToFull,
  fuelMissingChargePerLitre: null as number | null,
  securityDeposit: 0,
  advanceDepositPercentage: 0,
  kdvRate: 20,
  isActive: true,
  tiers: [] as RateTier[],
})

export const seasonalPrices = table({
  vehicleClassId: '',
  name: '',
  startDate: '',
  endDate: '',
  dailyRate: 0,
  isActive: true,
})

/**
 * A booking that asks for more than maxQuantity of an extra is refused, so with the default of 1 a
 * quantity of 2 fails.
 */
export const rentalExtras = table({
  name: '',
  pricingModel: ExtraPricingModel.PerDay,
  price: 0,
  maxQuantity: 1,
  isStockLimited: false,
  availableStock: null as number | null,
  isActive: true,
})

/**
 * The discountType decides whether discountValue is a percentage or an amount in lira. The default
 * minRentalDays of 0 sets no minimum, and a usageLimit of null sets no maximum. Each booking with
 * the code raises usedCount.
 */
export const rentalCampaigns = table({
  title: '',
  description: '',
  promoCode: '',
  discountType: RentalDiscountType.Percentage,
  discountValue: 0,
  startDate: '',
  endDate: '',
  minRentalDays: 0,
  usageLimit: null as number | null,
  usedCount: 0,
  isActive: true,
})

/**
 * Read through its single row rather than as a list. The type is partial because the blank row has
 * just termsText, so readers must expect the other settings to be undefined.
 */
export const onlineSettings = table<Partial<RentalOnlineSettings>>({ termsText: '' })

/** Times are Turkish, without a time zone. */
export const rentals = table({
  reservationNo: '',
  status: Status.Draft,
  customerId: '',
  customerName: '',
  customerPhone: '',
  vehicleId: '',
  vehicleClassId: '',
  pickupBranchId: '',
  dropoffBranchId: '',
  pickupDateTime: '',
  dropoffDateTime: '',
  channel: ReservationChannel.WalkIn,
  notes: '',
  rentalDays: 0,
  dailyRate: 0,
  subtotal: 0,
  extrasTotal: 0,
  discountTotal: 0,
  taxTotal: 0,
  grandTotal: 0,
  depositAmount: 0,
  securityDeposit: 0,
  pickupOdometer: null as number | null,
  returnOdometer: null as number | null,
  drivers: [] as RentalDriver[],
  payments: [] as RentalPayment[],
})
export type Rental = RowOf<typeof rentals>

/** Whether a vehicle is still promised to the customer or handed over. */
export const isOpen = ({ status }: Rental) =>
  status === Status.Draft || status === Status.Confirmed || status === Status.CheckedOut

/**
 * A new entry starts as a draft that is for sale. Price, fuel and transmission start as null, so a
 * value not given yet differs from a price of 0 or a real choice.
 */
export const galleryVehicles = table({
  brand: '',
  model: '',
  year: 0,
  km: 0,
  price: null as number | null,
  vehicleType: VehicleBodyType.Sedan,
  fuelType: null as number | null,
  transmission: null as number | null,
  color: '',
  city: '',
  district: '',
  title: '',
  description: '',
  saleStatus: GallerySaleStatus.ForSale,
  publishStatus: GalleryPublishStatus.Draft,
  allowCall: false,
  contactPhone: '',
  allowWhatsapp: false,
  whatsappNumber: '',
  image360Url: '',
  images: [] as PhotoWithCover[],
})

/** Shared by all businesses. */
export const VEHICLE_CATALOG = {
  brands: [
    { name: 'Arvena', models: ['Lira', 'Nova', 'Terra'] },
    { name: 'Boralis', models: ['City', 'Cross', 'Vento'] },
    { name: 'Karayel', models: ['K2', 'K4', 'K7 SUV'] },
    { name: 'Meridya', models: ['Comfort', 'Prime', 'Van'] },
    { name: 'Toros', models: ['Ova', 'Yayla', 'Zirve'] },
  ],
}
