/*
 * Covers the life of a link between businesses: one side generates an invite code, another joins
 * with it, and either the pending invitation is cancelled or the finished link is removed by its
 * id. `switchTenant` moves the session towards one of the businesses. The two query factories at
 * the end wrap the list calls for TanStack Query, with data that counts as stale as soon as it
 * arrives.
 */
import { queryOptions } from '@tanstack/react-query'
import { getList, once, path, post, remove, unwrappedRecord } from '../http/calls'
import { type TenantSwitchAnswer, tenantSwitchRefreshToken } from '../http/sessionEnd'
import type { AccessibleTenant } from '../session'

export interface TenantLink {
  linkId: string
  tenantId: string
  tenantName: string
  tenantCity?: string | null
  city?: string | null
  roleName: string
  canAccess: boolean
  relationType: string
  linkedAt: string
}

export interface TenantInvitation {
  id: string
  code: string
  statusName: string
  isBidirectional: boolean
  childToParentRoleName?: string
  expiresAt: string
  usedByTenantName?: string | null
}

export interface InviteCodeRequest {
  isBidirectional: boolean
  /** "ViewOnly" or "FullAccess", for a two-way link. */
  childToParentRole?: string
  expirationDays: number
  description?: string
}

export const tenantLinksApi = {
  // The caller supplies the key, so a repeated attempt at the same request has to pass the same
  // key again; a fresh one makes it a new request.
  generateInviteCode: (data: InviteCodeRequest, idempotencyKey: string) =>
    post('/tenant-links/invitations/generate', data, once(idempotencyKey)),
  joinWithCode: (code: string) => post<{ message?: string }>('/tenant-links/join', { code }),
  getLinkedTenants: () => getList<TenantLink>('/tenant-links'),
  getInvitations: () => getList<TenantInvitation>('/tenant-links/invitations'),
  cancelInvitation: (id: string) => post(path`/tenant-links/invitations/${id}/cancel`),
  removeTenantLink: (id: string) => remove(path`/tenant-links/${id}`),
  // The refresh token is read when the call is made, so a token renewed in the meantime is picked
  // up. `?? undefined` turns a null token into undefined, a value that JSON leaves out of an
  // object.
  switchTenant: (targetTenantId: string) =>
    unwrappedRecord(
      post<TenantSwitchAnswer>('/tenant-links/switch', {
        targetTenantId,
        currentRefreshToken: tenantSwitchRefreshToken() ?? undefined,
      }),
    ),
  getAccessibleTenants: () => getList<AccessibleTenant>('/tenant-links/accessible'),
}

/** Linked head offices and branches. Always fetched again, because they create and remove links too. */
export const linkedTenantsQuery = () =>
  queryOptions({
    queryKey: ['linkedTenants'],
    queryFn: () => tenantLinksApi.getLinkedTenants(),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })

/**
 * Has its own key beside `linkedTenants`, so invalidating one of the two lists leaves the other
 * untouched.
 */
export const tenantInvitationsQuery = () =>
  queryOptions({
    queryKey: ['tenantInvitations'],
    queryFn: () => tenantLinksApi.getInvitations(),
    meta: { shows: ['businesses'] },
    staleTime: 0,
  })
