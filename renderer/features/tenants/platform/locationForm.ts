/*
 * Converts a business's place between the server's shape and the texts of a form, and formats it
 * for the table. toLocationForm and toLocationRequest are each other's inverse, so a field added
 * to one needs its counterpart in the other. Numbers are read by one strict reader, which the
 * fault check and the request share; run the check first, because the request would carry NaN for
 * a text that is no number.
 */
import type { TenantMapLocation, TenantPlace } from '@/services/api/bazaars'
import { formatHourMinute } from '@/utils/days'
import { textOrNull } from '@/utils/text'

/** When a shop counts as open in its bazaar, in the server's order. */
const OPEN_MODES = ['Auto', 'Open', 'Closed'] as const
export type OpenMode = (typeof OPEN_MODES)[number]

/**
 * The mode is chosen from a fixed list and not typed, so it keeps a type of its own.
 */
type TextField = Exclude<keyof TenantPlace, 'virtualOpenMode'>

/** A place as it is typed. An empty text stands for null. */
export type LocationForm = Record<TextField, string> & { virtualOpenMode: OpenMode }

/**
 * Tests the type and not the truth of the value, so 0 becomes "0" and not an empty text.
 */
const digits = (value: number | null) => (typeof value === 'number' ? String(value) : '')

/**
 * A mode number without an entry in OPEN_MODES, such as 3, falls back to "Auto".
 */
export const toLocationForm = (place: TenantPlace): LocationForm => ({
  bazaarId: place.bazaarId ?? '',
  latitude: digits(place.latitude),
  longitude: digits(place.longitude),
  buildingFloor: place.buildingFloor ?? '',
  buildingUnit: place.buildingUnit ?? '',
  virtualBannerUrl: place.virtualBannerUrl ?? '',
  virtualOpenMode: OPEN_MODES[place.virtualOpenMode] ?? 'Auto',
  virtualOpenHoursStart: formatHourMinute(place.virtualOpenHoursStart),
  virtualOpenHoursEnd: formatHourMinute(place.virtualOpenHoursEnd),
  storefrontImageUrl: place.storefrontImageUrl ?? '',
  interiorImageUrl: place.interiorImageUrl ?? '',
  storefrontTagline: place.storefrontTagline ?? '',
  streetViewHeading: digits(place.streetViewHeading),
  streetViewPitch: digits(place.streetViewPitch),
})

/** Reads a number with a point before its decimals. Null for an empty text, NaN for any other text. */
const numberIn = (text: string) => {
  const trimmed = text.trim()
  if (!trimmed) return null
  // The pattern is stricter than Number: "5." and ".5" are read, but "41,01", "1e3" and "0x10"
  // give NaN, though Number would accept the last two.
  return /^[+-]?(\d+\.?\d*|\.\d+)$/.test(trimmed) ? Number(trimmed) : Number.NaN
}

/** "09:00" as "09:00:00". */
function serverTimeValue(text: string): string | null {
  const time = text.trim()
  if (/^\d\d:\d\d$/.test(time)) return `${time}:00`
  // A time that already has seconds goes through unchanged, and any other text, an empty one
  // included, becomes null.
  return /^\d\d:\d\d:\d\d$/.test(time) ? time : null
}

/**
 * The order decides which fault is reported when there are several. With infinite bounds, latitude
 * and longitude fail only for texts that aren't numbers.
 */
const LIMITS = [
  ['latitude', Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY, 'Latitude sayı olmalı.'],
  ['longitude', Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY, 'Longitude sayı olmalı.'],
  ['streetViewHeading', 0, 360, 'Sokak Görünümü yönü 0-360 arasında olmalı.'],
  ['streetViewPitch', -90, 90, 'Sokak Görünümü bakış açısı -90 ile 90 arasında olmalı.'],
] as const

/** The form's first fault. Undefined if it can be saved. */
export function locationFault(form: LocationForm): string | undefined {
  for (const [name, least, most, fault] of LIMITS) {
    const number = numberIn(form[name])
    // Null is an emptied field and passes. NaN makes both comparisons false, so negating the whole
    // range test catches it, while "number < least || number > most" would let it through.
    if (number !== null && !(number >= least && number <= most)) return fault
  }
}

/**
 * indexOf turns the mode back into its number, so the order of OPEN_MODES is part of what is sent.
 */
export const toLocationRequest = (tenantId: string, form: LocationForm): TenantPlace & { tenantId: string } => ({
  tenantId,
  bazaarId: form.bazaarId || null,
  latitude: numberIn(form.latitude),
  longitude: numberIn(form.longitude),
  buildingFloor: textOrNull(form.buildingFloor),
  buildingUnit: textOrNull(form.buildingUnit),
  virtualBannerUrl: textOrNull(form.virtualBannerUrl),
  virtualOpenMode: OPEN_MODES.indexOf(form.virtualOpenMode),
  virtualOpenHoursStart: serverTimeValue(form.virtualOpenHoursStart),
  virtualOpenHoursEnd: serverTimeValue(form.virtualOpenHoursEnd),
  storefrontImageUrl: textOrNull(form.storefrontImageUrl),
  interiorImageUrl: textOrNull(form.interiorImageUrl),
  storefrontTagline: textOrNull(form.storefrontTagline),
  streetViewHeading: numberIn(form.streetViewHeading),
  streetViewPitch: numberIn(form.streetViewPitch),
})

/**
 * Missing parts are dropped before joining: "K2" and "324" give "K2 / 324", and a unit alone gives
 * "324" with no stray slash.
 */
export const floorAndUnit = ({ buildingFloor, buildingUnit }: TenantMapLocation) =>
  [buildingFloor, buildingUnit].filter(Boolean).join(' / ') || '-'

/**
 * Compared with null, so a coordinate of 0 is shown: 41.0107 and 0 give "41.0107, 0.0000".
 */
export const coordinates = ({ latitude, longitude }: TenantMapLocation) =>
  latitude != null && longitude != null ? `${latitude.toFixed(4)}, ${longitude.toFixed(4)}` : '-'

/** Address of the street view at the typed place. Undefined until both coordinates are typed. */
export function streetViewAddress(maps: string, { latitude, longitude }: LocationForm): string | undefined {
  const place = [latitude.trim(), longitude.trim()]
  // These are texts, so a typed "0" counts as present. Each is encoded by itself, which keeps the
  // comma between them plain.
  if (place.every(Boolean)) return `${maps}/maps?q=&layer=c&cbll=${place.map(encodeURIComponent).join(',')}`
}
