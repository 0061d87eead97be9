import { queryOptions } from '@tanstack/react-query'
import { getList, path, put } from '../http/calls'
import { findRecord } from '../lists'

/** A shopping street with the shops of many businesses. */
export interface Bazaar {
  id: string
  name: string
  city: string
}

/** Where visitors of a bazaar find a business, and what they see of it. */
export interface TenantPlace {
  bazaarId: string | null
  /** In degrees. */
  latitude: number | null
  longitude: number | null
  buildingFloor: string | null
  buildingUnit: string | null
  virtualBannerUrl: string | null
  /** 0 by the opening hours, 1 always open, 2 always closed. */
  virtualOpenMode: number
  /** "HH:mm:ss" */
  virtualOpenHoursStart: string | null
  virtualOpenHoursEnd: string | null
  storefrontImageUrl: string | null
  interiorImageUrl: string | null
  storefrontTagline: string | null
  /** In degrees, as the two above it on the map: towards the shop, and up or down. */
  streetViewHeading: number | null
  streetViewPitch: number | null
}

export interface TenantMapLocation extends TenantPlace {
  tenantId: string
  name: string
  publicSlug: string | null
  city: string
  bazaarName: string | null
}

export const bazaarsApi = {
  adminGetAll: () => getList<Bazaar>('/admin/bazaars'),
  /** All businesses at once. */
  adminGetTenantLocations: (search?: string) =>
    getList<TenantMapLocation>('/admin/bazaars/tenants/locations', { search }),
  adminUpdateTenantLocation: (tenantId: string, data: TenantPlace & { tenantId: string }) =>
    put(path`/admin/bazaars/tenants/${tenantId}/location`, data),
}

export const bazaarsQuery = () =>
  queryOptions({
    queryKey: ['admin-bazaars'],
    queryFn: bazaarsApi.adminGetAll,
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

/** Without a text all businesses, in one answer. */
export const tenantLocationsQuery = (search: string) =>
  queryOptions({
    queryKey: ['admin-tenant-locations', search],
    queryFn: () => bazaarsApi.adminGetTenantLocations(search || undefined),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

/** Where one business stands. It is found by its name. */
export const tenantLocationQuery = ({ tenantId, name }: Pick<TenantMapLocation, 'tenantId' | 'name'>) =>
  queryOptions({
    queryKey: ['admin-tenant-location', tenantId],
    queryFn: () => findRecord(bazaarsApi.adminGetTenantLocations(name), location => location.tenantId === tenantId),
    meta: { shows: ['businesses'] },
  })
