import type { BazaarHotspot } from '@/services/api/bazaars'

/** A hotspot while it is edited. Numbers are texts, because a field in which -12.5 is typed first contains only "-". */
export interface HotspotRow {
  rowKey: string
  id: string | null
  tenantId: string
  label: string
  positionX: string
  positionY: string
  positionZ: string
  radiusMeters: string
  isActive: boolean
  concurrencyToken: unknown
}

export const toHotspotRow = (hotspot: BazaarHotspot): HotspotRow => ({
  rowKey: crypto.randomUUID(),
  id: hotspot.id,
  tenantId: hotspot.tenantId,
  label: hotspot.label ?? '',
  positionX: String(hotspot.positionX),
  positionY: String(hotspot.positionY),
  positionZ: String(hotspot.positionZ),
  radiusMeters: String(hotspot.radiusMeters),
  isActive: hotspot.isActive,
  concurrencyToken: hotspot.concurrencyToken,
})

export const newHotspotRow = (): HotspotRow =>
  toHotspotRow({
    id: null,
    tenantId: '',
    label: null,
    positionX: 0,
    // At eye level.
    positionY: 1.6,
    positionZ: 0,
    radiusMeters: 1.5,
    isActive: true,
    concurrencyToken: null,
  })

export const LABEL_MAX = 200

const numberOf = (text: string) => (text.trim() ? Number(text.replace(',', '.')) : Number.NaN)
const isPosition = (text: string) => Math.abs(numberOf(text)) <= 10_000

function hotspotFault({ tenantId, positionX, positionY, positionZ, radiusMeters, label }: HotspotRow) {
  if (!tenantId) return 'Mağaza seçin.'
  if (!isPosition(positionX)) return 'PositionX -10000 ile 10000 arasında olmalı.'
  if (!isPosition(positionY)) return 'PositionY -10000 ile 10000 arasında olmalı.'
  if (!isPosition(positionZ)) return 'PositionZ -10000 ile 10000 arasında olmalı.'
  const radius = numberOf(radiusMeters)
  if (!(radius > 0 && radius <= 50)) return 'Radius (0, 50] aralığında olmalı.'
  if (label.trim().length > LABEL_MAX) return `Etiket ${LABEL_MAX} karakteri geçemez.`
}

/** The first reason why the rows can't be saved, with the row's number. Undefined if they can. */
export function hotspotsFault(rows: readonly HotspotRow[]): string | undefined {
  for (const [index, row] of rows.entries()) {
    const fault = hotspotFault(row)
    if (fault) return `#${index + 1}: ${fault}`
  }
}

const toHotspot = ({ rowKey: _, ...row }: HotspotRow): BazaarHotspot => ({
  ...row,
  label: row.label.trim() || null,
  positionX: numberOf(row.positionX),
  positionY: numberOf(row.positionY),
  positionZ: numberOf(row.positionZ),
  radiusMeters: numberOf(row.radiusMeters),
})

const placeOf = ({ tenantId, positionX, positionY, positionZ }: BazaarHotspot) =>
  [tenantId, positionX, positionY, positionZ].join()

/**
 * The server replaces the whole list. Hotspots that were placed in the viewer after the dialog had opened are sent back
 * unchanged: otherwise they would be deleted. New ones of the last try, whose answer may have got lost, are left out:
 * `rows` contains them as they are now.
 */
export function hotspotsToSave(
  rows: readonly HotspotRow[],
  shownIds: readonly string[],
  latest: readonly BazaarHotspot[],
  lastTry: readonly BazaarHotspot[] = [],
): BazaarHotspot[] {
  const tried = lastTry.filter(({ id }) => id == null).map(placeOf)
  const isPlacedSince = (hotspot: BazaarHotspot) =>
    hotspot.id != null && !shownIds.includes(hotspot.id) && !tried.includes(placeOf(hotspot))
  return [...rows.map(toHotspot), ...latest.filter(isPlacedSince)]
}
