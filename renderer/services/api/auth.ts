import { filledText } from '@/utils/foreignData'
import { get, inBackground, once, post, unwrapped } from '../http/calls'
import { storedRefreshToken } from '../http/tokens'
import type { AccessibleTenant, SessionTenant, SessionUser } from '../session'
import type { BusinessMode } from './businessModes'

export interface LoginResponse {
  token?: string
  accessToken?: string
  refreshToken?: string
  /** The role may come in any of the server's spellings: see `parseUserRole`. */
  user: SessionUser
  tenant?: SessionTenant | null
  accessibleTenants?: AccessibleTenant[] | null
  /** Undefined or null if all modules are allowed. */
  allowedModules?: string[] | null
  isTestMode?: boolean
  activeMode?: BusinessMode | null
}

export const authApi = {
  login: (email: string, password: string) => unwrapped(post<LoginResponse>('/auth/login', { email, password })),
  register: (data: object) => post('/auth/register', data),
  forgotPassword: (email: string) => post('/auth/forgot-password', { email }),
  resetPassword: (email: string, code: string, newPassword: string) =>
    post('/auth/reset-password', { email, code, newPassword }),
  /** The server ends the user's other sessions. The refresh token tells it which session to keep. */
  changePassword: (currentPassword: string, newPassword: string, idempotencyKey: string) =>
    post(
      '/auth/change-password',
      { currentPassword, newPassword, currentRefreshToken: storedRefreshToken() ?? undefined },
      once(idempotencyKey),
    ),
  /**
   * Keys of the allowed modules, or only `NO_MODULE_ACCESS`. Null if all are allowed: the server then sends null or an
   * empty response. Fails for an empty list, which could mean all modules as well as none.
   */
  async getMyModulePermissions(): Promise<string[] | null> {
    const answer = await unwrapped(get<unknown>('/auth/my-module-permissions', undefined, inBackground))
    if (answer === null || answer === '') return null
    const moduleKeys = Array.isArray(answer) ? answer.filter(filledText) : []
    if (moduleKeys.length > 0) return moduleKeys
    throw new Error('The server named no module')
  },
}

export const accountDeletionApi = {
  requestAccountDeletion: (data: { email: string; reason: string }) => post('/my/account/deletion-request', data),
}
