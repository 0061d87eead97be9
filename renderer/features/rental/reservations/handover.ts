/*
 * Holds the empty values of the hand-over form and turns filled ones into request data. Photo
 * lines are trimmed and blanks dropped before numbering, so sortOrder runs from 0 without gaps.
 */
import type { VehicleHandover } from '@/services/api/rentacar'

/** One address a line, or several with commas between them. */
export const readPhotoAddresses = (text: string) =>
  text
    .split(/[\r\n,]/)
    .map(address => address.trim())
    .filter(Boolean)
    .map((url, sortOrder) => ({ url, sortOrder }))

export const newHandover = {
  odometerKm: null as number | null,
  fuelLevelPercent: null as number | null,
  damageNotes: '',
  photoAddresses: '',
  signature: '',
}

export function toHandover({ photoAddresses, ...values }: typeof newHandover): VehicleHandover {
  const photos = readPhotoAddresses(photoAddresses)
  // Numbers use ?? so that an entered 0 is sent, while empty texts become undefined.
  return {
    odometerKm: values.odometerKm ?? undefined,
    fuelLevelPercent: values.fuelLevelPercent ?? undefined,
    damageNotes: values.damageNotes || undefined,
    signature: values.signature || undefined,
    photos: photos.length > 0 ? photos : undefined,
  }
}
