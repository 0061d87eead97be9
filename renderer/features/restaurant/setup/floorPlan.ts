/*
 * Turns tables, zones and brands into the labels that staff and guests read, looking records up by
 * id and falling back to names stored in the record itself.
 */
import type { RestoTable, RestoZone } from '@/services/api/restoTables'
import { type RestoBrand, withBrandPrefix } from '@/utils/brands'

/**
 * An empty `zoneName` counts as missing, as does an empty name in the list; the result is then ''.
 */
export const zoneNameOf = ({ zoneId, zoneName }: RestoTable, zones: readonly RestoZone[]) =>
  zoneName || zones.find(({ id }) => id === zoneId)?.name || ''

/** As guests know the place: "Burger Co · Bahçe" */
export const tableZoneLabel = (table: RestoTable, zones: readonly RestoZone[]) =>
  withBrandPrefix(zoneNameOf(table, zones), zones.find(({ id }) => id === table.zoneId)?.brandName)

export const brandLabel = ({ name, isActive }: RestoBrand) => (isActive ? name : `${name} (Pasif)`)

/** The brand that a zone sells under. */
export function zoneBrandLabel({ brandId, brandName }: RestoZone, brands: readonly RestoBrand[]) {
  const brand = brands.find(({ id }) => id === brandId)
  // For a brand that isn't in the list, the name kept in the zone is used, but only if the zone
  // has a `brandId`.
  return brand ? brandLabel(brand) : brandId && brandName
}
