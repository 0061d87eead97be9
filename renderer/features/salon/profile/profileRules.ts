import type { SalonProfile, SalonProfileInput } from '@/services/api/salons'
import type { TenantSector } from '@/services/api/sectors'
import { toggleChoice } from '@/utils/lists'
import { isSame } from '@/utils/mergeEdits'

const coordinateText = (value: number | null | undefined) => (value == null ? '' : String(value))

/** The fields as they are typed. */
export const profileFormValues = (profile: SalonProfile) => ({
  name: profile.name ?? '',
  phone: profile.phone ?? '',
  address: profile.address ?? '',
  addressDescription: profile.addressDescription ?? '',
  city: profile.city ?? '',
  district: profile.district ?? '',
  latitude: coordinateText(profile.latitude),
  longitude: coordinateText(profile.longitude),
  servicesDescription: profile.servicesDescription ?? '',
  taxNumber: profile.taxNumber ?? '',
  taxOffice: profile.taxOffice ?? '',
})
export type ProfileFormValues = ReturnType<typeof profileFormValues>

const readCoordinate = (text: string) => (text.trim() ? Number(text) : undefined)

export const toProfileInput = (values: ProfileFormValues): SalonProfileInput => ({
  ...values,
  latitude: readCoordinate(values.latitude),
  longitude: readCoordinate(values.longitude),
})

/** The sectors in the order in which they were chosen. */
export interface SectorChoice {
  sectorIds: readonly string[]
  primarySectorId?: string
}

export const toSectorChoice = (sectors: readonly TenantSector[]): SectorChoice => ({
  sectorIds: sectors.map(({ sectorId }) => sectorId),
  primarySectorId: sectors.find(({ isPrimary }) => isPrimary)?.sectorId,
})

/** Ignores the order: removing a sector and adding it again isn't a change. */
export const isSameChoice = (choice: SectorChoice, other: SectorChoice) =>
  choice.primarySectorId === other.primarySectorId && isSame(choice.sectorIds.toSorted(), other.sectorIds.toSorted())

/** The first chosen sector becomes the primary one; when that is taken away, the next in line takes its place. */
export function toggleSector({ sectorIds, primarySectorId }: SectorChoice, sectorId: string): SectorChoice {
  const chosen = toggleChoice(sectorIds, sectorId)
  const isPrimaryLeft = primarySectorId === sectorId
  if (chosen.length === 1 || isPrimaryLeft) return { sectorIds: chosen, primarySectorId: chosen[0] }
  return { sectorIds: chosen, primarySectorId }
}

/** The order after `dragged` was dropped on `target`, whose place it takes. */
export function movePicture(ids: readonly string[], dragged: string, target: string): string[] {
  const others = ids.filter(id => id !== dragged)
  return others.toSpliced(ids.indexOf(target), 0, dragged)
}

const SHOWN_NAME_LENGTH = 24

const decodeName = (name: string) => {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

/** The end of a picture's file name, enough to tell pictures apart. */
export function maskImageFileName(imageUrl: string | null | undefined): string {
  if (!imageUrl) return ''
  const [address = ''] = imageUrl.split(/[?#]/)
  const name = decodeName(address.split('/').findLast(Boolean) ?? address)
  return `****${name.length > SHOWN_NAME_LENGTH ? `…${name.slice(-SHOWN_NAME_LENGTH)}` : name}`
}
