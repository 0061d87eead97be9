import { queryOptions } from '@tanstack/react-query'
import { get, once, path, post, put, remove } from '../http/calls'

export interface SalonImage {
  id: string
  imageUrl: string
  /** From 0. */
  displayOrder: number
  isPrimary: boolean
}

/** Data about the business that customers see and that invoices show. */
export interface SalonProfile {
  name?: string | null
  phone?: string | null
  address?: string | null
  /** Directions for finding the business. */
  addressDescription?: string | null
  city?: string | null
  district?: string | null
  latitude?: number | null
  longitude?: number | null
  servicesDescription?: string | null
  taxNumber?: string | null
  taxOffice?: string | null
  postsCount?: number | null
  reelsCount?: number | null
  rating?: number | null
  reviewCount?: number | null
  images?: SalonImage[] | null
}

export type SalonProfileInput = Omit<SalonProfile, 'postsCount' | 'reelsCount' | 'rating' | 'reviewCount' | 'images'>

export const salonsApi = {
  getProfile: (id: string) => get<SalonProfile>(path`/salons/${id}/profile`),
  updateProfile: (id: string, data: SalonProfileInput) => put(path`/salons/${id}/profile`, data),
  addImage: (id: string, data: Omit<SalonImage, 'id'>, idempotencyKey: string) =>
    post(path`/salons/${id}/images`, data, once(idempotencyKey)),
  removeImage: (imageId: string) => remove(path`/salons/images/${imageId}`),
  reorderImages: (id: string, imageIds: string[]) => put(path`/salons/${id}/images/reorder`, { imageIds }),
}

export const salonProfileQuery = (tenantId: string) =>
  queryOptions({
    queryKey: ['salon-profile', tenantId],
    queryFn: () => salonsApi.getProfile(tenantId),
    meta: { shows: ['settings'] },
    enabled: tenantId !== '',
  })
