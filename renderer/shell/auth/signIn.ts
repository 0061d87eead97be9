import axios from 'axios'
import { authApi, type LoginResponse } from '@/services/api/auth'
import { storeRefreshToken } from '@/services/http/tokens'
import { isCallCenterAgentRole, parseUserRole } from '@/services/roles'
import { type AccessibleTenant, type SessionUser, useAuthStore } from '@/services/session'
import { useDashboardModeStore } from '@/shell/modes/modeStore'
import { clockFault } from '@/utils/build'

/** The session is stored on this computer: it keeps these fields and no others that the server may send. */
const accessibleTenant = (tenant: AccessibleTenant): AccessibleTenant => ({
  tenantId: tenant.tenantId,
  tenantName: tenant.tenantName,
  city: tenant.city,
  relationType: tenant.relationType,
  roleName: tenant.roleName,
  isCurrentTenant: tenant.isCurrentTenant,
})

/** Opens the session that the server granted, and returns its user. */
export function openSession(answer: LoginResponse): SessionUser {
  const { user, tenant, refreshToken, accessibleTenants, allowedModules } = answer
  const token = answer.token ?? answer.accessToken
  const sessionUser: SessionUser = {
    ...user,
    // An account may lack either name.
    firstName: user.firstName ?? '',
    lastName: user.lastName ?? '',
    role: parseUserRole(user.role) ?? user.role,
    tenantId: tenant?.id ?? user.tenantId,
  }
  storeRefreshToken(refreshToken)
  const session = useAuthStore.getState()
  session.login(sessionUser, token, tenant, accessibleTenants?.map(accessibleTenant) ?? null, allowedModules ?? null)
  session.setTestMode(answer.isTestMode === true)
  if (!isCallCenterAgentRole(user.role)) {
    useDashboardModeStore.getState().hydrateFromServer(answer.activeMode ?? null)
    session.loadMyBranches()
  }
  return sessionUser
}

export const signIn = (email: string, password: string): Promise<LoginResponse> => authApi.login(email, password)

/** The reason why signing in failed, in the user's words. */
export function signInFailure(error: unknown, isOnline: boolean): string {
  const answer = axios.isAxiosError<{ error?: string }>(error) ? error.response : undefined
  if (answer?.status === 401) return 'Email veya sifre hatali'
  if (answer?.status === 403) return 'Hesabiniz askiya alinmis'
  if (answer?.data?.error) return answer.data.error
  const fault = answer ? null : clockFault()
  if (fault) return fault
  return isOnline ? 'Giris yapilamadi. Lutfen tekrar deneyin.' : 'Internet baglantinizi kontrol edin'
}
