import { isRecord, parseJson } from '@/utils/foreignData'

/** A corner of a zone, in degrees. */
export interface GeoPoint {
  lat: number
  lng: number
}

export const MIN_ZONE_VERTICES = 3
/** Includes the closing position. */
const MAX_ZONE_POSITIONS = 12_000
const SAME_POINT_DEGREES = 1e-9
const DEEPEST_WRAPPING = 8

const samePoint = (a: GeoPoint, b: GeoPoint) =>
  Math.abs(a.lat - b.lat) < SAME_POINT_DEGREES && Math.abs(a.lng - b.lng) < SAME_POINT_DEGREES

const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : [])

/** Each polygon as the list of its rings, whatever it is wrapped in. */
function collectPolygons(value: unknown, depth = 0): (readonly unknown[])[] {
  if (depth > DEEPEST_WRAPPING || !isRecord(value)) return []
  const inside = (parts: readonly unknown[]) => parts.flatMap(part => collectPolygons(part, depth + 1))
  switch (value.type) {
    case 'Polygon':
      return Array.isArray(value.coordinates) ? [value.coordinates] : []
    case 'MultiPolygon':
      return listOf(value.coordinates).filter(Array.isArray)
    case 'Feature':
      return inside([value.geometry])
    case 'FeatureCollection':
      return inside(listOf(value.features))
    case 'GeometryCollection':
      return inside(listOf(value.geometries))
    default:
      return []
  }
}

const isWithin = (value: unknown, most: number): value is number => typeof value === 'number' && Math.abs(value) <= most

function parsePosition(position: unknown): GeoPoint[] {
  const [lng, lat] = listOf(position)
  return isWithin(lng, 180) && isWithin(lat, 90) ? [{ lat, lng }] : []
}

/** One unreadable corner makes the whole ring unusable. */
function parseRing(ring: unknown): GeoPoint[][] {
  const positions = listOf(ring)
  const points = positions.flatMap(parsePosition)
  const [first, last] = [points[0], points.at(-1)]
  if (points.length !== positions.length || !first || !last) return []
  if (points.length > 1 && samePoint(first, last)) points.pop()
  return points.length >= MIN_ZONE_VERTICES ? [points] : []
}

export interface ZoneBoundary {
  /** Without the closing points. Only the first ring can be edited. */
  rings: readonly (readonly GeoPoint[])[]
  /** False for a boundary of several parts or with holes, and for none. */
  isSimplePolygon: boolean
}

/** Reads any GeoJSON that the server has stored. Unusable rings are left out. */
export function parseZoneBoundary(text: string | null | undefined): ZoneBoundary {
  const polygons = collectPolygons(parseJson(text ?? ''))
  const rings = polygons.flat().flatMap(parseRing)
  return { rings, isSimplePolygon: polygons.length === 1 && polygons[0]?.length === 1 && rings.length === 1 }
}

/** The boundary as the server keeps it; null when the corners enclose nothing, or are too many. */
export function serializeZoneBoundary(points: readonly GeoPoint[]): string | null {
  const [first, last] = [points[0], points.at(-1)]
  if (points.length < MIN_ZONE_VERTICES || points.length >= MAX_ZONE_POSITIONS || !first || !last) return null
  const closed = samePoint(first, last) ? points : [...points, first]
  if (closed.length <= MIN_ZONE_VERTICES) return null
  return JSON.stringify({ type: 'Polygon', coordinates: [closed.map(({ lat, lng }) => [lng, lat])] })
}

/** South-west and north-east corner around all points. */
export function ringsBounds(rings: ZoneBoundary['rings']): [[number, number], [number, number]] | null {
  const bounds = { south: Number.POSITIVE_INFINITY, west: Number.POSITIVE_INFINITY, north: -90, east: -180 }
  for (const { lat, lng } of rings.flat()) {
    bounds.south = Math.min(bounds.south, lat)
    bounds.west = Math.min(bounds.west, lng)
    bounds.north = Math.max(bounds.north, lat)
    bounds.east = Math.max(bounds.east, lng)
  }
  if (!Number.isFinite(bounds.south)) return null
  return [
    [bounds.south, bounds.west],
    [bounds.north, bounds.east],
  ]
}

/** Zoomed out, the map repeats the world: a click on a repetition has a longitude beyond ±180. */
export const inWorldRange = ({ lat, lng }: GeoPoint): GeoPoint => ({
  lat: Math.max(-90, Math.min(90, lat)),
  lng: Math.abs(lng) <= 180 ? lng : ((((lng + 180) % 360) + 360) % 360) - 180,
})

const ZONE_COLORS = ['#2563eb', '#16a34a', '#db2777', '#ea580c', '#7c3aed', '#0891b2', '#ca8a04', '#dc2626'] as const
export const NEW_ZONE_COLOR = '#111827'

/** Derived from the id, so that a zone has one colour on all maps. */
export function zoneColor(id: string): string {
  let sum = 0
  for (const letter of id) sum = (sum * 31 + letter.charCodeAt(0)) % 9973
  return ZONE_COLORS[sum % ZONE_COLORS.length] ?? NEW_ZONE_COLOR
}
