import { queryOptions } from '@tanstack/react-query'
import type { PhotoWithCover } from '@/utils/coverPhotos'
import type {
  GalleryFuelType,
  GalleryPublishStatus,
  GallerySaleStatus,
  GalleryTransmissionType,
  VehicleBodyType,
} from '../enums/gallery'
import { get, path, post, unwrapped } from '../http/calls'
import { recordsAt } from '../http/records'
import { CATALOG_FRESH_MS, type FromServer, type VehicleCatalog } from './rentacar'

/** Forms leave out optional fields that are empty, and an update clears the fields that are left out. */
export interface GalleryVehicleInput {
  brand: string
  model: string
  year: number
  km: number
  /** In lira. Undefined if the seller names no price; 0 is a real price. */
  price?: number
  vehicleType: VehicleBodyType
  fuelType?: GalleryFuelType
  transmission?: GalleryTransmissionType
  color?: string
  city?: string
  district?: string
  title?: string
  description?: string
  saleStatus: GallerySaleStatus
  allowCall: boolean
  contactPhone?: string
  allowWhatsapp: boolean
  whatsappNumber?: string
  image360Url?: string
  images: PhotoWithCover[]
}

/** A vehicle that is for sale or on show. It doesn't belong to the rental fleet. */
export interface GalleryVehicle extends Omit<FromServer<GalleryVehicleInput>, 'images'> {
  id: string
  brand: string
  model: string
  publishStatus: GalleryPublishStatus
  images?: Partial<PhotoWithCover>[] | null
  /** Address of the cover image, if that has no name in the file store. */
  coverImageUrl?: string | null
}

interface GalleryFilter {
  search?: string
  status?: GalleryPublishStatus
  type?: VehicleBodyType
  page: number
  pageSize: number
}

export const galleryVehiclesApi = {
  ...recordsAt<GalleryVehicle, GalleryVehicleInput, GalleryFilter>('/gallery/vehicles'),
  publish: (id: string) => post(path`/gallery/vehicles/${id}/publish`),
  unpublish: (id: string) => post(path`/gallery/vehicles/${id}/unpublish`),
  getCatalog: () => unwrapped(get<VehicleCatalog>('/gallery/vehicle-catalog')),
}

const meta = { shows: ['vehicles'] } as const

export const galleryVehicleQuery = (id: string) =>
  queryOptions({ queryKey: ['gallery-vehicle', id], queryFn: () => galleryVehiclesApi.getById(id), meta })

export const galleryCatalogQuery = () =>
  queryOptions({
    queryKey: ['gallery-vehicle-catalog'],
    queryFn: async () => (await galleryVehiclesApi.getCatalog()) ?? {},
    meta,
    staleTime: CATALOG_FRESH_MS,
  })
