import { queryOptions } from '@tanstack/react-query'
import { getApiBaseUrl } from '../connection'
import { getList, once, path, post, put, remove, upload } from '../http/calls'
import { findRecord } from '../lists'

/** `realSceneType` of a scanned scene that the platform hosts itself. 0 means that the bazaar has no scene. */
export const OWN_SCENE = 5

/** The public 3-D view of a bazaar. */
export interface BazaarScene {
  realSceneType: number
  realSceneUrl: string | null
  realScenePosterUrl: string | null
  realSceneCaptureDate: string | null
  realSceneCaptureNotes: string | null
}

export interface BazaarRequest extends BazaarScene {
  name: string
  slug: string
  country: string
  city: string
  district: string
  description: string | null
  /** In degrees. With `longitude`, the centre of the bazaar. */
  latitude: number
  longitude: number
  defaultZoom: number
  /** In degrees, as is `defaultHeading`. */
  defaultTilt: number
  defaultHeading: number
  scatterRadiusMeters: number
  /** Name of a stored object, or a URL. */
  imageUrl: string | null
  isActive: boolean
}

/** A shopping street with the shops of many businesses. Servers omit the fields that they don't support. */
export interface Bazaar extends Partial<BazaarRequest> {
  id: string
  name: string
  city: string
  splatProcessingStatus?: string | null
  splatProcessingError?: string | null
  /** True while an uploaded file waits for its conversion. */
  hasPendingSplatUpload?: boolean
}

/** Permission to upload a scene's file straight to the storage, not through the server. */
export interface SceneUploadGrant {
  uploadUrl: string
  blobPath: string
  finalPublicUrl: string
  maxSplatBytes: number
}

export type SceneQuality = 'low' | 'medium' | 'high'

/** A shop inside a scene. Positions are in metres. */
export interface BazaarHotspot {
  /** Null for a new record. */
  id: string | null
  tenantId: string
  label: string | null
  positionX: number
  positionY: number
  positionZ: number
  radiusMeters: number
  isActive: boolean
  /** Version of the record that was read. Null for a new record. */
  concurrencyToken: unknown
}

export interface LocationCountry {
  country: string
  provinces: { name: string; districts: string[] }[]
}

/** Location of a business in its bazaar, and its look for visitors. */
export interface TenantPlace {
  bazaarId: string | null
  /** In degrees. */
  latitude: number | null
  longitude: number | null
  buildingFloor: string | null
  buildingUnit: string | null
  virtualBannerUrl: string | null
  /** 0: by the opening hours, 1: always open, 2: always closed. */
  virtualOpenMode: number
  /** "HH:mm:ss" */
  virtualOpenHoursStart: string | null
  virtualOpenHoursEnd: string | null
  storefrontImageUrl: string | null
  interiorImageUrl: string | null
  storefrontTagline: string | null
  /** Direction of the camera in degrees, 0 to 360. `streetViewPitch` is its angle, from -90 (down) to 90 (up). */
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
  adminCreate: (data: BazaarRequest, idempotencyKey: string) =>
    post<{ id: string }>('/admin/bazaars', data, once(idempotencyKey)),
  adminUpdate: (id: string, data: BazaarRequest) => put(path`/admin/bazaars/${id}`, { ...data, id }),
  adminDelete: (id: string) => remove(path`/admin/bazaars/${id}`),
  adminCreateSplatUploadSas: (id: string, data: { fileName: string; contentType: string; contentLength: number }) =>
    post<SceneUploadGrant>(path`/admin/bazaars/${id}/splat-upload-sas`, data),
  adminFinalizeSplatUpload: (id: string, data: { blobPath: string; finalPublicUrl: string; quality: SceneQuality }) =>
    post(path`/admin/bazaars/${id}/splat-finalize`, data),
  adminDeleteSplat: (id: string) => remove(path`/admin/bazaars/${id}/splat`),
  adminUploadCoverImage: (id: string, file: File, onProgress?: (percent: number) => void, signal?: AbortSignal) =>
    upload<{ objectName: string; previewUrl?: string }>(path`/admin/bazaars/${id}/cover-image`, 'file', file, {
      onProgress,
      signal,
    }),
  adminDeleteCoverImage: (id: string) => remove(path`/admin/bazaars/${id}/cover-image`),
  adminGetHotspots: (id: string, includeInactive = true) =>
    getList<BazaarHotspot>(path`/admin/bazaars/${id}/hotspots`, { includeInactive }),
  adminUpsertHotspots: (id: string, hotspots: readonly BazaarHotspot[], idempotencyKey: string) =>
    put(path`/admin/bazaars/${id}/hotspots`, { hotspots }, once(idempotencyKey)),
  /** Not paged: the response holds all businesses that match. */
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

/** An empty `search` returns all businesses. */
export const tenantLocationsQuery = (search: string) =>
  queryOptions({
    queryKey: ['admin-tenant-locations', search],
    queryFn: () => bazaarsApi.adminGetTenantLocations(search || undefined),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

export const bazaarHotspotsQuery = (bazaarId: string) =>
  queryOptions({
    queryKey: ['admin-bazaar-hotspots', bazaarId],
    queryFn: () => bazaarsApi.adminGetHotspots(bazaarId),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

const HOUR_MS = 60 * 60_000

/** Public data, the same for all users: fetched without the session's headers. */
async function fetchLocations(): Promise<LocationCountry[]> {
  const answer = await fetch(`${getApiBaseUrl()}/locations/tr`)
  if (!answer.ok) throw new Error(`Locations: ${answer.status}`)
  return answer.json()
}

export const locationsQuery = () =>
  queryOptions({
    queryKey: ['locations', 'tr'],
    queryFn: fetchLocations,
    meta: { shows: [] },
    staleTime: HOUR_MS,
    gcTime: HOUR_MS,
  })

/** Location of one business. The server only searches by name, so the business is picked from the results by its id. */
export const tenantLocationQuery = ({ tenantId, name }: Pick<TenantMapLocation, 'tenantId' | 'name'>) =>
  queryOptions({
    queryKey: ['admin-tenant-location', tenantId],
    queryFn: () => findRecord(bazaarsApi.adminGetTenantLocations(name), location => location.tenantId === tenantId),
    meta: { shows: ['businesses'] },
  })
