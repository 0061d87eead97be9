/*
 * Ties the statuses of vehicles, reservations and gallery publishing to label and colour, giving
 * one badge component for each. The labels come from the enum modules; only the tones are chosen
 * here.
 */
import { GALLERY_PUBLISH_STATUS_LABELS, GalleryPublishStatus } from '@/services/enums/gallery'
import {
  RENTAL_RESERVATION_STATUS_LABELS,
  RENTAL_VEHICLE_STATUS_LABELS,
  RentalReservationStatus,
  RentalVehicleStatus,
} from '@/services/enums/rentacar'
import { labelledPill } from '@/ui/ToneBadge'

/**
 * The unknownLabel yields an empty text, so an unexpected status is not shown as a raw value.
 */
export const VehicleStatusBadge = labelledPill(
  RENTAL_VEHICLE_STATUS_LABELS,
  {
    [RentalVehicleStatus.Available]: 'green',
    [RentalVehicleStatus.Rented]: 'blue',
    [RentalVehicleStatus.Maintenance]: 'amber',
    [RentalVehicleStatus.OutOfService]: 'red',
    [RentalVehicleStatus.Reserved]: 'purple',
  },
  { unknownLabel: () => '' },
)

/**
 * No unknownLabel is given, so labelledPill's own default applies.
 */
export const ReservationStatusBadge = labelledPill(RENTAL_RESERVATION_STATUS_LABELS, {
  [RentalReservationStatus.Draft]: 'gray',
  [RentalReservationStatus.Confirmed]: 'blue',
  [RentalReservationStatus.CheckedOut]: 'purple',
  [RentalReservationStatus.Returned]: 'amber',
  [RentalReservationStatus.Completed]: 'green',
  [RentalReservationStatus.Cancelled]: 'red',
  [RentalReservationStatus.NoShow]: 'orange',
})

/**
 * Here the fallback text is the draft label, so an unrecognised publish status reads like a draft.
 */
export const PublishStatusBadge = labelledPill(
  GALLERY_PUBLISH_STATUS_LABELS,
  {
    [GalleryPublishStatus.Draft]: 'gray',
    [GalleryPublishStatus.Published]: 'green',
    [GalleryPublishStatus.Unpublished]: 'amber',
  },
  { unknownLabel: () => GALLERY_PUBLISH_STATUS_LABELS[GalleryPublishStatus.Draft] },
)
