/*
 * Pairs the numeric codes of a vehicle gallery with the Turkish texts shown for them. Body type,
 * sale status and publish status have tables of their own, and `satisfies` makes the compiler
 * reject a missing or unknown key. Fuel and transmission reuse the rental tables from
 * `./rentacar`, so a text edited there changes here too.
 */
import { FUEL_TYPE_LABELS, TRANSMISSION_TYPE_LABELS } from './rentacar'

export enum VehicleBodyType {
  Sedan = 0,
  Suv = 1,
  Hatchback = 2,
  StationWagon = 3,
  Coupe = 4,
  Convertible = 5,
  Pickup = 6,
  Van = 7,
  Minivan = 8,
  Crossover = 9,
  Other = 10,
}

export const VEHICLE_BODY_TYPE_LABELS = {
  [VehicleBodyType.Sedan]: 'Sedan',
  [VehicleBodyType.Suv]: 'SUV',
  [VehicleBodyType.Hatchback]: 'Hatchback',
  [VehicleBodyType.StationWagon]: 'Station Wagon',
  [VehicleBodyType.Coupe]: 'Coupe',
  [VehicleBodyType.Convertible]: 'Cabrio',
  [VehicleBodyType.Pickup]: 'Pickup',
  [VehicleBodyType.Van]: 'Van',
  [VehicleBodyType.Minivan]: 'Minivan',
  [VehicleBodyType.Crossover]: 'Crossover',
  [VehicleBodyType.Other]: 'Diğer',
} satisfies Record<VehicleBodyType, string>

export enum GalleryFuelType {
  Petrol = 0,
  Diesel = 1,
  Lpg = 2,
  Hybrid = 3,
  Electric = 4,
}

/**
 * This is the same object as `FUEL_TYPE_LABELS`, matched by number only: 2 is Lpg in both enums
 * and gives 'LPG'. A member added only to `GalleryFuelType` fails to compile, but swapping two
 * numbers in one enum compiles and shows the wrong text.
 */
export const GALLERY_FUEL_TYPE_LABELS: Record<GalleryFuelType, string> = FUEL_TYPE_LABELS

export enum GalleryTransmissionType {
  Manual = 0,
  Automatic = 1,
  SemiAutomatic = 2,
}

/**
 * Shared by number in the same way, so `GalleryTransmissionType` and `TransmissionType` must keep
 * equal values.
 */
export const GALLERY_TRANSMISSION_TYPE_LABELS: Record<GalleryTransmissionType, string> = TRANSMISSION_TYPE_LABELS

export enum GallerySaleStatus {
  ForSale = 0,
  ShowcaseOnly = 1,
}

export const GALLERY_SALE_STATUS_LABELS = {
  [GallerySaleStatus.ForSale]: 'Satışta',
  [GallerySaleStatus.ShowcaseOnly]: 'Sadece sergi - Satışa kapalıdır',
} satisfies Record<GallerySaleStatus, string>

/**
 * Draft is 0 and therefore falsy, so compare with the member instead of testing for truth.
 */
export enum GalleryPublishStatus {
  Draft = 0,
  Published = 1,
  Unpublished = 2,
}

export const GALLERY_PUBLISH_STATUS_LABELS = {
  [GalleryPublishStatus.Draft]: 'Taslak',
  [GalleryPublishStatus.Published]: 'Yayında',
  [GalleryPublishStatus.Unpublished]: 'Yayında değil',
} satisfies Record<GalleryPublishStatus, string>
