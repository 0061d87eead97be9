import { isRecord, parseJson } from '@/utils/foreignData'
import type { Tenant } from '../../people'
import { deliveryZones } from './deliveryZones'

interface Destination {
  customerAddress?: string
  deliveryLatitude?: number | null
  deliveryLongitude?: number | null
}

const isCorner = (value: unknown): value is [east: number, north: number] => Array.isArray(value) && value.length >= 2

/** Counts how often a line from the point to the east crosses the ring: an odd number means inside. */
function isInside(ring: unknown, east: number, north: number) {
  const corners = Array.isArray(ring) ? ring.filter(isCorner) : []
  return corners.reduce((inside, [x, y], index) => {
    const [otherX, otherY] = corners.at(index - 1) ?? [x, y]
    const crosses = y > north !== otherY > north && east < ((otherX - x) * (north - y)) / (otherY - y) + x
    return crosses ? !inside : inside
  }, false)
}

function covers(geoJson: string | null, east: number, north: number) {
  const area = parseJson(geoJson ?? '')
  if (!isRecord(area) || !Array.isArray(area.coordinates)) return false
  const polygons: unknown[] = area.type === 'MultiPolygon' ? area.coordinates : [area.coordinates]
  return polygons.some(polygon => Array.isArray(polygon) && isInside(polygon[0], east, north))
}

function zoneOf(tenant: Tenant, { deliveryLatitude: north, deliveryLongitude: east }: Destination) {
  if (north == null || east == null) return
  return deliveryZones(tenant)
    .all.filter(({ isActive, geoJson }) => isActive && covers(geoJson, east, north))
    .sort((a, b) => b.priority - a.priority)[0]
}

/** "Caferağa Mahallesi, …, Kadıköy" lies in Caferağa. An address without a neighbourhood gives its district. */
function neighbourhoodOf({ customerAddress = '' }: Destination) {
  const [, named] = /([\p{L}\d][\p{L}\d. ]*?) Mah(?:allesi|\.)/u.exec(customerAddress) ?? []
  return named ?? customerAddress.split(',').at(-1)?.trim() ?? ''
}

/** Zone and neighbourhood of a new order. They are stored with the order, because zones may change later. */
export function placeOf(tenant: Tenant, destination: Destination) {
  const zone = zoneOf(tenant, destination)
  return { zoneId: zone?.id ?? null, zoneName: zone?.name ?? '', neighbourhood: neighbourhoodOf(destination) }
}
