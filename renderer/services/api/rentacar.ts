import { queryOptions } from '@tanstack/react-query'
import type { PhotoWithCover } from '@/utils/coverPhotos'
import type {
  ExtraPricingModel,
  FuelPolicy,
  FuelType,
  RentalDiscountType,
  RentalPaymentMethod,
  RentalRateType,
  RentalReservationStatus,
  RentalVehicleStatus,
  ReservationChannel,
  TransmissionType,
  VehicleOwnership,
} from '../enums/rentacar'
import { type CallOptions, get, getList, getPage, once, path, post, put, quiet, unwrapped } from '../http/calls'
import { recordsAt, writesAt } from '../http/records'
import { type AskedPage, fetchAll } from '../lists'

// Times are local, such as "2026-06-01T10:00", and are sent without a time zone. Days are strings such as "2026-06-01";
// a time may follow and must be ignored. Amounts are in lira. Forms leave out optional fields that are empty, and an
// update clears the fields that are left out.

/** A record as the server sends it: optional fields may be null. */
export type FromServer<Input> = {
  [Field in keyof Input]?: undefined extends Input[Field] ? Input[Field] | null : Input[Field]
}

export interface VehicleClassInput {
  name: string
  code: string
  description?: string
  iconUrl?: string
  sortOrder: number
  isActive: boolean
}

/** A segment of the fleet. Prices are set for a class. */
export interface VehicleClass extends FromServer<VehicleClassInput> {
  id: string
  name: string
}

export interface RentalBranchInput {
  name: string
  address?: string
  city?: string
  district?: string
  phone?: string
  latitude?: number
  longitude?: number
  workingHours?: string
  isPickupPoint: boolean
  isDropoffPoint: boolean
  isActive: boolean
}

/** A place where vehicles are picked up and returned. */
export interface RentalBranch extends FromServer<RentalBranchInput> {
  id: string
  name: string
}

export interface RentalVehicleInput {
  vehicleClassId: string
  branchId?: string
  plate: string
  brand: string
  model: string
  modelYear?: number
  chassisNo?: string
  engineNo?: string
  color?: string
  fuelType: FuelType
  transmission: TransmissionType
  seatCount: number
  doorCount: number
  currentKm: number
  status: RentalVehicleStatus
  ownership: VehicleOwnership
  registrationDocNo?: string
  /** Only shown on the vehicle's card. Reservations are priced by the rate plan of the class. */
  dailyBaseRate: number
  kaskoExpiry?: string
  trafikSigortasiExpiry?: string
  inspectionExpiry?: string
  kaskoCompany?: string
  kaskoPolicyNo?: string
  isOpenToOnlineReservation: boolean
  isActive: boolean
  notes?: string
  tankCapacityLitres?: number
  photos: PhotoWithCover[]
}

export interface RentalVehicle extends Omit<FromServer<RentalVehicleInput>, 'photos'> {
  id: string
  vehicleClassId: string
  vehicleClassName?: string | null
  plate: string
  brand: string
  model: string
  status: RentalVehicleStatus
  photos?: Partial<PhotoWithCover>[] | null
}

/** Makes and models to choose from. A vehicle may have others. */
export interface VehicleCatalog {
  brands?: { name: string; models: string[] }[]
}

export interface RateTier {
  minDays: number
  /** Null if the tier has no upper limit. */
  maxDays?: number | null
  /** Price per day for a rental of this length. */
  dailyRate: number
}

export interface RatePlanInput {
  vehicleClassId: string
  rateType: RentalRateType
  dailyRate: number
  weeklyRate?: number
  monthlyRate?: number
  /** Undefined for unlimited kilometres. */
  kmLimitPerDay?: number
  extraKmCharge?: number
  fuelPolicy: FuelPolicy
  fuelMissingChargePerLitre?: number
  securityDeposit: number
  /** Percent of the grand total. */
  advanceDepositPercentage: number
  /** VAT in percent. */
  kdvRate: number
  isActive: boolean
  /** The first tier that fits the length of a rental applies. */
  tiers: RateTier[]
}

export interface RatePlan extends Omit<FromServer<RatePlanInput>, 'tiers'> {
  id: string
  vehicleClassId: string
  vehicleClassName?: string | null
  tiers?: RateTier[] | null
}

export interface SeasonalPriceInput {
  vehicleClassId: string
  name: string
  startDate: string
  endDate: string
  dailyRate: number
  isActive: boolean
}

export interface SeasonalPrice extends SeasonalPriceInput {
  id: string
  vehicleClassName?: string | null
}

export interface RentalExtraInput {
  name: string
  pricingModel: ExtraPricingModel
  /** In lira, or in percent of the rental. */
  price: number
  maxQuantity: number
  isStockLimited: boolean
  availableStock?: number
  isActive: boolean
}

export interface RentalExtra extends RentalExtraInput {
  id: string
}

export interface RentalDriver {
  fullName: string
  /** National identity number. */
  tckn?: string
  phone?: string
  licenseNo?: string
  licenseClass?: string
  licenseExpiry?: string
  isPrimary: boolean
}

export interface RentalPayment {
  amount: number
  paymentDate: string
  paymentMethod: RentalPaymentMethod
  notes?: string
}

export interface NewRentalReservation {
  customerId: string
  /** Undefined for any free vehicle of the class. */
  vehicleId?: string
  vehicleClassId: string
  pickupBranchId?: string
  dropoffBranchId?: string
  pickupDateTime: string
  dropoffDateTime: string
  channel: ReservationChannel
  promoCode?: string
  customerName: string
  customerPhone?: string
  notes?: string
  extras: { extraId: string; quantity: number }[]
  drivers: RentalDriver[]
}

/** A reservation as it is sent in lists. */
export interface RentalReservationRow {
  id: string
  reservationNo: string
  status: RentalReservationStatus
  customerName?: string | null
  /** Null until a vehicle is chosen. */
  vehiclePlate?: string | null
  vehicleClassName?: string | null
  pickupDateTime: string
  dropoffDateTime: string
  grandTotal: number
}

export interface RentalReservation extends RentalReservationRow {
  customerPhone?: string | null
  channel: ReservationChannel
  rentalDays: number
  dailyRate: number
  subtotal: number
  extrasTotal: number
  discountTotal: number
  taxTotal: number
  paidAmount: number
  depositAmount: number
  securityDeposit?: number | null
  pickupOdometer?: number | null
  returnOdometer?: number | null
  drivers?: Partial<RentalDriver>[] | null
  payments?: RentalPayment[] | null
}

/** The state of a vehicle when it is handed over or returned. */
export interface VehicleHandover {
  odometerKm?: number
  fuelLevelPercent?: number
  damageNotes?: string
  signature?: string
  photos?: { url: string; sortOrder: number }[]
}

export interface AvailabilityQuestion {
  /** Only sent without `vehicleId`. */
  classId?: string
  vehicleId?: string
  startDate: string
  endDate: string
}

export interface AvailabilityResult {
  isAvailable: boolean
  availableCount?: number | null
  /** Reservations because of which the vehicle isn't available. */
  conflicting?:
    | {
        reservationId: string
        reservationNo?: string | null
        pickupDateTime: string
        dropoffDateTime: string
      }[]
    | null
}

export interface RentalCampaignInput {
  title: string
  description?: string
  /** The code that customers give to get the discount. */
  promoCode?: string
  discountType: RentalDiscountType
  /** Percent or lira. */
  discountValue: number
  startDate: string
  endDate: string
  /** 0 for any length. */
  minRentalDays: number
  usageLimit?: number
  isActive: boolean
}

export interface RentalCampaign
  extends Omit<RentalCampaignInput, 'description' | 'promoCode' | 'usageLimit'>,
    FromServer<Pick<RentalCampaignInput, 'description' | 'promoCode' | 'usageLimit'>> {
  id: string
  usedCount?: number
}

/** Rules for reservations that customers make online. */
export interface RentalOnlineSettings {
  isOnlineReservationEnabled: boolean
  minAdvanceHours: number
  maxAdvanceDays: number
  minRentalDays: number
  turnaroundBufferMinutes: number
  requiresApproval: boolean
  requiresDeposit: boolean
  /** Percent. */
  depositPercentage: number
  termsText?: string
}

export const DEFAULT_RENTAL_ONLINE_SETTINGS = {
  isOnlineReservationEnabled: true,
  minAdvanceHours: 2,
  maxAdvanceDays: 180,
  minRentalDays: 1,
  turnaroundBufferMinutes: 0,
  requiresApproval: true,
  requiresDeposit: false,
  depositPercentage: 0,
  termsText: '',
} satisfies RentalOnlineSettings

export interface UpcomingExpiry {
  vehicleId: string
  plate: string
  /** See `EXPIRY_TYPE_LABELS`. */
  expiryType: string
  expiryDate: string
  /** Below 0 once the date has passed. */
  daysRemaining: number
}

export interface OverdueReturn {
  reservationId: string
  reservationNo: string
  vehiclePlate?: string | null
  customerName?: string | null
  dropoffDateTime: string
  daysOverdue: number
}

type FleetStatus = Record<'available' | 'rented' | 'maintenance' | 'outOfService' | 'reserved' | 'total', number>

export interface RentacarDashboardSummary {
  fleetStatus?: Partial<FleetStatus> | null
  activeReservationsCount?: number | null
  utilizationPercent?: number | null
  upcomingExpiries?: UpcomingExpiry[] | null
  overdueReturns?: OverdueReturn[] | null
}

/** For records with a short list, which the server sends without pages. */
const shortListAt = <Row, Input>(family: string) => ({
  ...recordsAt<Row, Input, object>(family),
  getAll: () => getList<Row>(family),
})

export const vehicleClassesApi = shortListAt<VehicleClass, VehicleClassInput>('/rentacar/classes')
export const rentalBranchesApi = shortListAt<RentalBranch, RentalBranchInput>('/rentacar/branches')

export const rentalVehiclesApi = {
  ...recordsAt<RentalVehicle, RentalVehicleInput, object>('/rentacar/vehicles'),
  getAll: (
    filter: AskedPage & { searchTerm?: string; classId?: string; status?: RentalVehicleStatus },
    options?: CallOptions,
  ) => getPage<RentalVehicle>('/rentacar/vehicles', filter, options),
  getCatalog: () => unwrapped(get<VehicleCatalog>('/rentacar/vehicle-catalog')),
  updateStatus: (id: string, status: RentalVehicleStatus) => put(path`/rentacar/vehicles/${id}/status`, { status }),
  updateOnline: (id: string, isOpenToOnlineReservation: boolean) =>
    put(path`/rentacar/vehicles/${id}/online`, { isOpenToOnlineReservation }),
}

const plans = shortListAt<RatePlan, RatePlanInput>('/rentacar/pricing/plans')
const seasons = shortListAt<SeasonalPrice, SeasonalPriceInput>('/rentacar/pricing/seasonal')

export const rentalPricingApi = {
  getPlans: plans.getAll,
  getPlanById: plans.getById,
  createPlan: plans.create,
  updatePlan: plans.update,
  deletePlan: plans.delete,
  getSeasonal: seasons.getAll,
  createSeasonal: seasons.create,
  updateSeasonal: seasons.update,
  deleteSeasonal: seasons.delete,
}

export const rentalExtrasApi = {
  getAll: () => getList<RentalExtra>('/rentacar/extras'),
  ...writesAt<RentalExtraInput>('/rentacar/extras'),
}

export const rentalReservationsApi = {
  getAll: (filter: AskedPage & { status?: RentalReservationStatus; startDate?: string; endDate?: string }) =>
    getPage<RentalReservationRow>('/rentacar/reservations', filter),
  getById: (id: string) => unwrapped(get<RentalReservation>(path`/rentacar/reservations/${id}`)),
  create: (data: NewRentalReservation, idempotencyKey: string) =>
    post('/rentacar/reservations', data, once(idempotencyKey)),
  update: (id: string, data: NewRentalReservation) => put(path`/rentacar/reservations/${id}`, data),
  updateStatus: (id: string, status: RentalReservationStatus) =>
    put(path`/rentacar/reservations/${id}/status`, { status }),
  checkAvailability: (question: AvailabilityQuestion) =>
    unwrapped(get<AvailabilityResult>('/rentacar/reservations/availability', question)),
  checkout: (id: string, data: VehicleHandover, idempotencyKey: string) =>
    post(path`/rentacar/reservations/${id}/checkout`, data, once(idempotencyKey)),
  checkin: (id: string, data: VehicleHandover, idempotencyKey: string) =>
    post(path`/rentacar/reservations/${id}/checkin`, data, once(idempotencyKey)),
  addPayment: (id: string, data: RentalPayment, idempotencyKey: string) =>
    post(path`/rentacar/reservations/${id}/payments`, data, once(idempotencyKey)),
  addDriver: (id: string, data: RentalDriver, idempotencyKey: string) =>
    post(path`/rentacar/reservations/${id}/drivers`, data, once(idempotencyKey)),
  getContract: (id: string) => get<unknown>(path`/rentacar/reservations/${id}/contract`),
  createContract: (id: string, data: object) => post(path`/rentacar/reservations/${id}/contract`, data),
}

export const rentalCampaignsApi = {
  ...shortListAt<RentalCampaign, RentalCampaignInput>('/rentacar/campaigns'),
  getAll: (includeInactive = true) => getList<RentalCampaign>('/rentacar/campaigns', { includeInactive }),
  toggleStatus: (id: string, isActive: boolean) => put(path`/rentacar/campaigns/${id}/status`, { isActive }),
}

export const rentalOnlineSettingsApi = {
  get: () => unwrapped(get<Partial<RentalOnlineSettings>>('/rentacar/online-settings')),
  update: (data: RentalOnlineSettings) => put('/rentacar/online-settings', data),
}

export const rentalDashboardApi = {
  get: () => unwrapped(get<RentacarDashboardSummary>('/rentacar/dashboard')),
}

const meta = { shows: ['vehicles'] } as const
export const CATALOG_FRESH_MS = 30 * 60_000

export const vehicleClassesQuery = () =>
  queryOptions({ queryKey: ['rentacar-classes'], queryFn: vehicleClassesApi.getAll, meta })

export const rentalBranchesQuery = () =>
  queryOptions({ queryKey: ['rentacar-branches'], queryFn: rentalBranchesApi.getAll, meta })

export const rentalVehicleQuery = (id: string) =>
  queryOptions({ queryKey: ['rentacar-vehicle', id], queryFn: () => rentalVehiclesApi.getById(id), meta })

/** All vehicles of any status, for lists of choices. */
export const allRentalVehiclesQuery = () =>
  queryOptions({
    queryKey: ['rentacar-vehicles', 'all'],
    queryFn: () => fetchAll((page, pageSize) => rentalVehiclesApi.getAll({ page, pageSize })),
    meta,
  })

/** Mileage from a vehicle's card. Quiet, because employees who may not read vehicles can work without it. */
export const currentKmQuery = (plate: string) =>
  queryOptions({
    queryKey: ['rentacar-vehicle-km', plate],
    async queryFn() {
      const { items } = await rentalVehiclesApi.getAll({ page: 1, pageSize: 20, searchTerm: plate }, quiet)
      return items.find(vehicle => vehicle.plate === plate)?.currentKm ?? null
    },
    meta,
    staleTime: 0,
  })

export const rentalCatalogQuery = () =>
  queryOptions({
    queryKey: ['rentacar-vehicle-catalog'],
    queryFn: async () => (await rentalVehiclesApi.getCatalog()) ?? {},
    meta,
    staleTime: CATALOG_FRESH_MS,
  })

export const ratePlansQuery = () =>
  queryOptions({ queryKey: ['rentacar-rate-plans'], queryFn: rentalPricingApi.getPlans, meta })

export const seasonalPricesQuery = () =>
  queryOptions({ queryKey: ['rentacar-seasonal'], queryFn: rentalPricingApi.getSeasonal, meta })

export const rentalExtrasQuery = () =>
  queryOptions({ queryKey: ['rentacar-extras'], queryFn: rentalExtrasApi.getAll, meta })

/** Always fetched again, because colleagues at the same desk change the reservation too. */
export const rentalReservationQuery = (id: string) =>
  queryOptions({
    queryKey: ['rentacar-reservation', id],
    queryFn: () => rentalReservationsApi.getById(id),
    meta,
    staleTime: 0,
  })

export const rentalCampaignsQuery = () =>
  queryOptions({ queryKey: ['rentacar-campaigns'], queryFn: () => rentalCampaignsApi.getAll(), meta })

/** Settings that the server omits have their default value. */
export const rentalOnlineSettingsQuery = () =>
  queryOptions({
    queryKey: ['rentacar-online-settings'],
    queryFn: async () => ({ ...DEFAULT_RENTAL_ONLINE_SETTINGS, ...(await rentalOnlineSettingsApi.get()) }),
    meta,
    // The form sends all settings back: old values would undo a change made on another computer.
    staleTime: 0,
  })

export const rentalDashboardQuery = () =>
  queryOptions({
    queryKey: ['rentacar-dashboard'],
    queryFn: async () => (await rentalDashboardApi.get()) ?? {},
    meta,
  })
