/*
 * Reads and changes couriers and the vehicles of the business over HTTP. The two API objects hold
 * the requests, and the query functions wrap the reads for React Query by adding a cache key.
 * Creating a courier or vehicle takes an idempotency key from the caller, while updates and
 * deletions address an existing id and take none. The queries have a stale time of 0, so cached
 * data can appear at once but is fetched again when a component mounts.
 */
import { queryOptions } from '@tanstack/react-query'
import type {
  CourierEmploymentType,
  CourierStatus,
  CourierType,
  CourierVehicleFuelType,
  CourierVehicleStatus,
  CourierVehicleType,
} from '../enums/courier'
import { get, getList, once, path, post, put, remove, unwrappedRecord } from '../http/calls'

export interface Courier {
  id: string
  firstName: string
  lastName: string
  fullName?: string | null
  /** Some servers keep the name in the courier's login. */
  user?: { firstName?: string | null; lastName?: string | null } | null
  email?: string | null
  phone?: string | null
  courierType: CourierType
  employmentType?: CourierEmploymentType | null
  status: CourierStatus
  isOnline?: boolean
  /** Free to take an order now. */
  isAvailable?: boolean
  /** The order that the courier is delivering now. */
  currentOrderId?: string | null
  /**
   * May arrive as text, as may the longitude, so convert it before calculating: '41.5' + 1 would
   * give '41.51'. Test for null rather than for a falsy value, because 0 is a valid coordinate.
   */
  currentLatitude?: number | string | null
  currentLongitude?: number | string | null
  /** When the courier's phone last sent its position. */
  lastLocationAt?: string | null
  vehicleType: CourierVehicleType
  vehiclePlate?: string | null
  vehicleModel?: string | null
  rating: number
  totalDeliveries: number
  /** Percent. */
  commissionRate?: number | null
  monthlySalary?: number | null
  perDeliveryFee?: number | null
  createdAt?: string | null
}

/**
 * No field is optional, so a form without a plate or salary still has to pass some text or number.
 * The password, identity number, licence number and IBAN have no counterpart in `Courier`, so this
 * type can't be filled from a courier that was read.
 */
export interface NewCourier {
  email: string
  /** For signing in on the courier's phone. */
  password: string
  firstName: string
  lastName: string
  phone: string
  courierType: CourierType
  employmentType: CourierEmploymentType
  vehicleType: CourierVehicleType
  vehiclePlate: string
  vehicleModel: string
  commissionRate: number
  monthlySalary: number
  perDeliveryFee: number
  identityNumber: string
  licenseNumber: string
  bankIBAN: string
}

interface CourierFilter {
  courierType?: CourierType
  status?: CourierStatus
  isOnline?: boolean
  search?: string
  pageSize?: number
}

export const couriersApi = {
  getCouriers: (filter?: CourierFilter) => getList<Courier>('/courier/couriers', filter),
  getCourierById: (id: string) => unwrappedRecord(get<Courier>(path`/courier/couriers/${id}`)),
  createCourier: (data: NewCourier, idempotencyKey: string) => post('/courier/couriers', data, once(idempotencyKey)),
  // Sends the status alone, so no other courier data has to be loaded or repeated for it.
  updateStatus: (id: string, status: CourierStatus) => put(path`/courier/couriers/${id}/status`, { status }),
}

/**
 * The filter is part of the cache key, so each combination has its own entry. The default keeps
 * `couriersQuery()` and `couriersQuery({})` on one entry; without it, the first would have
 * undefined in its key and be cached separately.
 */
export const couriersQuery = (filter: CourierFilter = {}) =>
  queryOptions({
    queryKey: ['couriers', filter],
    queryFn: () => couriersApi.getCouriers(filter),
    meta: { shows: ['couriers'] },
    staleTime: 0,
  })

/**
 * The key starts with 'courier', not 'couriers'. React Query compares whole key elements, so
 * invalidating ['couriers'] doesn't reach this entry.
 */
export const courierQuery = (id: string) =>
  queryOptions({
    queryKey: ['courier', id],
    queryFn: () => couriersApi.getCourierById(id),
    meta: { shows: ['couriers'] },
    staleTime: 0,
  })

/** A vehicle of the business. */
export interface CourierVehicle {
  id: string
  plate?: string | null
  model?: string | null
  vehicleType?: CourierVehicleType
  fuelType?: CourierVehicleFuelType
  year?: number | null
  color?: string | null
  insuranceExpiry?: string | null
  /** The device that reports the vehicle's position. */
  navigationDevice?: string | null
  navigationDeviceSerial?: string | null
  status?: CourierVehicleStatus
  courierName?: string | null
}

/**
 * Plate, model and both types are declared anew because they may be null or missing in a stored
 * vehicle but are required here. An update takes this same type, so even a change of colour has to
 * carry them.
 */
export type VehicleInput = Pick<
  CourierVehicle,
  'year' | 'color' | 'insuranceExpiry' | 'navigationDevice' | 'navigationDeviceSerial'
> & { plate: string; model: string; vehicleType: CourierVehicleType; fuelType: CourierVehicleFuelType }

export const courierVehiclesApi = {
  getVehicles: () => getList<CourierVehicle>('/courier/vehicles'),
  createVehicle: (data: VehicleInput, idempotencyKey: string) => post('/courier/vehicles', data, once(idempotencyKey)),
  updateVehicle: (id: string, data: VehicleInput) => put(path`/courier/vehicles/${id}`, data),
  deleteVehicle: (id: string) => remove(path`/courier/vehicles/${id}`),
}

export const courierVehiclesQuery = () =>
  queryOptions({
    queryKey: ['courier-vehicles'],
    queryFn: () => courierVehiclesApi.getVehicles(),
    meta: { shows: ['couriers'] },
    staleTime: 0,
  })
