import { parseJwtPayload } from '../http/tokens'
import { useAuthStore } from '../session'

/** The session that made a write. The write is sent for this session or not at all. */
export interface OfflineOwner {
  tenantId: string | null
  userId: string | null
  /** Set in a session that was opened through a link between two businesses. */
  tenantLinkId: string | null
}

export function identityFromToken(token: string | null): OfflineOwner | null {
  const claims = parseJwtPayload(token) ?? {}
  const claim = (name: string) => (typeof claims[name] === 'string' && claims[name]) || null
  const owner = { tenantId: claim('tenant_id'), userId: claim('user_id'), tenantLinkId: claim('tenant_link_id') }
  return owner.tenantId || owner.userId ? owner : null
}

export const currentIdentity = () => identityFromToken(useAuthStore.getState().token)

type MaybeOwner = OfflineOwner | null | undefined

export const sameIdentity = (a: MaybeOwner, b: MaybeOwner) =>
  !!a && !!b && a.tenantId === b.tenantId && a.userId === b.userId && a.tenantLinkId === b.tenantLinkId

export const areColleagues = (a: MaybeOwner, b: MaybeOwner) =>
  !!a && !!b && a.tenantId === b.tenantId && a.userId !== b.userId
