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
  /** Keys of the allowed modules. Null if all are allowed: the server then sends null or an empty response. */
  async getMyModulePermissions(): Promise<string[] | null> {
    const moduleKeys = await unwrapped(get<unknown>('/auth/my-module-permissions', undefined, inBackground))
    if (moduleKeys === null || moduleKeys === '') return null
    if (Array.isArray(moduleKeys)) return moduleKeys.map(String)
    throw new Error('The server sent no list of modules')
  },
}

export const accountDeletionApi = {
  requestAccountDeletion: (data: { email: string; reason: string }) => post('/my/account/deletion-request', data),
}
