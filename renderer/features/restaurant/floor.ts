import type { PosOrder } from '@/services/api/pos'
import type { RestoTable, RestoZone } from '@/services/api/restoTables'
import { withBrandPrefix } from '@/utils/brands'
import { groupBy } from '@/utils/lists'
import { turkishLowerCase } from '@/utils/text'

/** Zones and tables without `isActive` are in use. */
export const isInUse = ({ isActive }: { isActive?: boolean }) => isActive !== false

/** The checks of each table, by table id. A check whose table id is unknown goes to the table of that name. */
export function checksByTable<Check extends Pick<PosOrder, 'restoTableId' | 'tableNo'>>(
  checks: readonly Check[],
  tables: readonly RestoTable[],
): ReadonlyMap<string, Check[]> {
  const known = new Set(tables.map(({ id }) => id))
  // Later entries of a map win, and of two tables with one name the first gets the check.
  const byName = new Map(tables.toReversed().map(({ id, name }) => [turkishLowerCase(name), id]))
  return groupBy(checks, ({ restoTableId, tableNo }) =>
    restoTableId && known.has(restoTableId) ? restoTableId : tableNo && byName.get(turkishLowerCase(tableNo)),
  )
}

export const zoneTitle = (zone: RestoZone | undefined) =>
  withBrandPrefix(zone?.name || 'Bilinmeyen Bolum', zone?.brandName)

/** The floor, zone by zone in the order that the business gave them. */
export function zoneGroups(tables: readonly RestoTable[], zones: readonly RestoZone[]) {
  const zoneOf = new Map(zones.map(zone => [zone.id, zone]))
  return [...groupBy(tables, ({ zoneId }) => zoneId)]
    .map(([zoneId, tables]) => ({ zoneId, zone: zoneOf.get(zoneId), tables }))
    .sort((a, b) => (a.zone?.displayOrder ?? 0) - (b.zone?.displayOrder ?? 0))
}
