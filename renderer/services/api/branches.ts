import { queryOptions } from '@tanstack/react-query'
import { getAnswer, getList, inBackground, once, path, post, put, quiet, remove } from '../http/calls'
import { type AnyList, normalizeListResponse } from '../lists'

export interface Branch {
  id: string
  name: string
  code?: string | null
  phone?: string | null
  city?: string | null
  district?: string | null
  address?: string | null
  isDefault: boolean
  isActive: boolean
}

export type BranchInput = Pick<Branch, 'name'> & Partial<Omit<Branch, 'id' | 'name' | 'isDefault'>>

export const branchesApi = {
  getBranches: () => getList<Branch>('/branches'),
  async getMyBranches() {
    const { data, fromCache = false } = await getAnswer<AnyList<Branch>>('/branches/my', undefined, inBackground)
    // With an empty list, sales would be booked without a branch.
    if (typeof data !== 'object') throw new Error('The server sent no list of branches')
    return { branches: normalizeListResponse(data).items, isEarlier: fromCache }
  },
  createBranch: (data: BranchInput, idempotencyKey: string) => post<Branch>('/branches', data, once(idempotencyKey)),
  updateBranch: (id: string, data: BranchInput) => put(path`/branches/${id}`, data),
  deleteBranch: (id: string) => remove(path`/branches/${id}`),
  setDefaultBranch: (id: string) => post(path`/branches/${id}/set-default`),
  getStaffBranches: (staffId: string) => getList<string>(path`/branches/staff/${staffId}`),
  assignStaffBranches: (staffId: string, branchIds: string[], allowClearAll = false) =>
    post('/branches/assign-staff', { staffId, branchIds, allowClearAll }),
  setActiveBranch: (branchId: string) => post('/branches/set-active', { branchId }, quiet),
}

export const allBranchesQuery = () =>
  queryOptions({
    queryKey: ['branches', 'all'],
    queryFn: () => branchesApi.getBranches(),
    meta: { shows: ['businesses'] },
  })

/** The ids of the branches that a staff member works in. */
export const staffBranchesQuery = (staffId: string) =>
  queryOptions({
    queryKey: ['branches', 'staff', staffId],
    queryFn: () => branchesApi.getStaffBranches(staffId),
    meta: { shows: ['staff', 'businesses'] },
    staleTime: 0,
  })
