/*
 * Translates a gallery listing into the values of its form and back into the input of the API.
 * Fuel and transmission make a round trip through text: 3 becomes "3" and then 3 again, "" becomes
 * undefined, and "0" would survive because it is not an empty text. Year and KM are arguments of
 * their own because the form's values may hold null for them, which the caller has to rule out
 * first. Images are numbered by their place in the list, replacing a `sortOrder` they brought
 * along.
 */
import type { GalleryVehicle, GalleryVehicleInput } from '@/services/api/vehicleGallery'
import { GallerySaleStatus, VehicleBodyType } from '@/services/enums/gallery'
import { readPhotos } from '@/utils/coverPhotos'

/** Initial values of a listing's form. */
export const galleryValues = (vehicle?: GalleryVehicle) => ({
  brand: vehicle?.brand ?? '',
  model: vehicle?.model ?? '',
  year: vehicle?.year ?? null,
  km: vehicle?.km ?? null,
  price: vehicle?.price ?? null,
  vehicleType: vehicle?.vehicleType ?? VehicleBodyType.Sedan,
  /** As texts, because they are the values of a select control. "" means none. */
  fuelType: String(vehicle?.fuelType ?? ''),
  transmission: String(vehicle?.transmission ?? ''),
  color: vehicle?.color ?? '',
  city: vehicle?.city ?? '',
  district: vehicle?.district ?? '',
  saleStatus: vehicle?.saleStatus ?? GallerySaleStatus.ForSale,
  title: vehicle?.title ?? '',
  description: vehicle?.description ?? '',
  allowCall: vehicle?.allowCall ?? false,
  contactPhone: vehicle?.contactPhone ?? '',
  allowWhatsapp: vehicle?.allowWhatsapp ?? false,
  whatsappNumber: vehicle?.whatsappNumber ?? '',
  images: readPhotos(vehicle?.images),
  image360Url: vehicle?.image360Url ?? '',
})
/**
 * Follows from what `galleryValues` returns: null stays possible for year, KM and price, and the
 * two optional choices are texts.
 */
export type GalleryValues = ReturnType<typeof galleryValues>

/** Phone numbers are only sent while buyers may use them. */
export const toGalleryInput = (values: GalleryValues, year: number, km: number): GalleryVehicleInput => ({
  ...values,
  brand: values.brand.trim(),
  model: values.model.trim(),
  year,
  km,
  price: values.price ?? undefined,
  fuelType: values.fuelType ? Number(values.fuelType) : undefined,
  transmission: values.transmission ? Number(values.transmission) : undefined,
  color: values.color || undefined,
  city: values.city || undefined,
  district: values.district || undefined,
  title: values.title || undefined,
  description: values.description || undefined,
  contactPhone: (values.allowCall && values.contactPhone) || undefined,
  whatsappNumber: (values.allowWhatsapp && values.whatsappNumber) || undefined,
  image360Url: values.image360Url || undefined,
  images: values.images.map((photo, sortOrder) => ({ ...photo, sortOrder })),
})
