import { queryOptions } from '@tanstack/react-query'
import { getList, put } from '../http/calls'

export interface Sector {
  id: string
  name: string
  displayOrder: number
}

/** A sector that the business works in. */
export interface TenantSector {
  sectorId: string
  isPrimary: boolean
}

export const sectorsApi = {
  getAll: (activeOnly = true) => getList<Sector>('/sectors', { activeOnly }),
  getTenantSectors: () => getList<TenantSector>('/sectors/tenant'),
  updateTenantSectors: (data: { sectorIds: readonly string[]; primarySectorId?: string }) =>
    put('/sectors/tenant', data),
}

export const activeSectorsQuery = () =>
  queryOptions({ queryKey: ['sectors'], queryFn: () => sectorsApi.getAll(), meta: { shows: [] } })

export const tenantSectorsQuery = () =>
  queryOptions({
    queryKey: ['tenant-sectors'],
    queryFn: () => sectorsApi.getTenantSectors(),
    meta: { shows: ['settings'] },
  })
