import { create } from 'zustand'
import { persist } from 'zustand/middleware'
import { shallow } from 'zustand/shallow'
import { errorSummary } from '@/utils/errorSummary'
import { createListeners } from '@/utils/listeners'
import { EXPLICIT_WRITE_MODULES, expandModuleDependencies } from '@/utils/modules'
import type { Branch } from './api/branches'
import { UserRole } from './enums/users'
import { forgetRefreshToken, revokeRefreshTokens, storedRefreshToken, storeRefreshToken } from './http/tokens'
import { isCallCenterAgentRole, isOwnerUser, isStaffUser, isSystemAdminUser } from './roles'
import { clearWorkspaceTabsStorage } from './workspaceTabsStorage'

export interface SessionUser {
  id: string
  firstName: string
  lastName: string
  email: string
  phone?: string | null
  role: UserRole
  tenantId?: string | null
  staffId?: string | null
}

export interface SessionTenant {
  id: string
  name: string
  status?: string
  schemaName?: string
  modeBackgroundColor?: string | null
  modeThemeAppearance?: string | null
  modeThemeHintDismissed?: boolean
  isOnlineSalesEnabled?: boolean
  canCustomizeBusinessModes?: boolean
}

export interface AccessibleTenant {
  tenantId: string
  tenantName: string
  city?: string | null
  relationType: 'Own' | 'Parent' | 'Child'
  /** "FullAccess", or a role that may only look. */
  roleName: string
  isCurrentTenant: boolean
}

/**
 * `allowedModules` are those that the user may open, with the modules that they need; `explicitModules` only those
 * granted by name. Null means no restriction.
 */
interface ModuleGrants {
  allowedModules: string[] | null
  explicitModules: string[] | null
}

/** The own session, kept while the user works in another business. */
interface OriginalTenantContext extends ModuleGrants {
  token: string
  tenant: SessionTenant
  isTestMode: boolean
  refreshToken?: string
}

interface SessionIds {
  user: Pick<SessionUser, 'id' | 'role'> | null
  tenant: Pick<SessionTenant, 'id'> | null
}

interface AuthSession extends ModuleGrants {
  user: SessionUser | null
  token: string | null
  tenant: SessionTenant | null
  accessibleTenants: AccessibleTenant[] | null
  originalTenant: OriginalTenantContext | null
  isViewOnlyTenant: boolean
  isAuthenticated: boolean
  /** The business runs on demonstration data. */
  isTestMode: boolean
  activeBranchId: string | null
  /** True until the server has confirmed a change of branch. The screens still show the former branch's data. */
  isBranchChanging: boolean
  branches: Branch[]
  /** Ended by the server: its carts, drafts and tabs wait for the same user. Null after a sign-out. */
  endedSession: (SessionIds & { activeBranchId: string | null }) | null
}

interface TenantSwitchOptions {
  refreshToken?: string | null
  isViewOnly?: boolean
  relationType?: string
}

interface SessionActions {
  /** The caller has stored the refresh token already. */
  login: (
    user: SessionUser,
    token: string | null | undefined,
    tenant?: SessionTenant | null,
    accessibleTenants?: AccessibleTenant[] | null,
    moduleKeys?: string[] | null,
  ) => void
  logout: () => void
  /** For a session that the server no longer accepts. */
  endSession: () => void
  updateTokens: (token: string, refreshToken?: string | null) => void
  setTestMode: (isTestMode: boolean) => void
  setViewOnlyTenant: (isViewOnly: boolean) => void
  syncTenantName: (tenantId: string, name: string) => void
  /** Undefined arguments leave their values unchanged. */
  syncTenantModeTheme: (
    tenantId: string,
    backgroundColor?: string | null,
    appearance?: string | null,
    isHintDismissed?: boolean,
  ) => void
  syncTenantOnlineSales: (tenantId: string, isEnabled: boolean) => void
  syncTenantModeRights: (tenantId: string, canCustomizeBusinessModes: boolean) => void
  switchTenantContext: (
    token: string,
    tenant: SessionTenant,
    accessibleTenants?: AccessibleTenant[] | null,
    options?: TenantSwitchOptions,
  ) => void
  returnToOriginalTenant: () => void
  /** Loads the modules that the owner currently grants the employee. */
  loadMyModules: () => Promise<void>
  /** An employee stays in a branch that is no longer theirs: see `followRights`. */
  loadMyBranches: () => Promise<void>
  /** Applies at once; fails when the server refuses, and the former branch is active again. */
  setActiveBranch: (branchId: string) => Promise<void>
  hasMultipleTenants: () => boolean
  isSwitchedTenant: () => boolean
  hasModuleAccess: (moduleKey: string) => boolean
  canWriteModule: (moduleKey: string) => boolean
}

const SIGNED_OUT: AuthSession = {
  user: null,
  token: null,
  tenant: null,
  accessibleTenants: null,
  allowedModules: null,
  explicitModules: null,
  originalTenant: null,
  isViewOnlyTenant: false,
  isAuthenticated: false,
  isTestMode: false,
  activeBranchId: null,
  isBranchChanging: false,
  branches: [],
  endedSession: null,
}

/** Values that are reset when the session moves to another business. */
const OTHER_TENANT = { isTestMode: false, activeBranchId: null, branches: [] } satisfies Partial<AuthSession>

type SessionReset = 'signedOut' | 'ended' | 'userChanged' | 'tenantChanged'

const resets = createListeners<SessionReset>('[authStore] Önceki oturumun bir önbelleği temizlenemedi:')

/** For code that keeps data of one user or business: the listener is called when that data may no longer be shown. */
export const onSessionReset = resets.add
const announce = resets.call

/** Like `onSessionReset`, but not called when the server ends the session: its user may come back. */
export const onUserLeft = (forget: () => void) =>
  onSessionReset(reset => {
    if (reset !== 'ended') forget()
  })

const isDifferentUser = (before: SessionIds['user'], now: SessionIds['user']) =>
  !before || !now || before.id !== now.id || before.role !== now.role

/** Same user, role and business. Only then may an answer that one session requested be used in the other. */
const isSameSession = (before: SessionIds, now: SessionIds) =>
  !isDifferentUser(before.user, now.user) && before.tenant?.id === now.tenant?.id

const isUnrestricted = (user: SessionUser | null) =>
  !user || user.role === UserRole.SalonOwner || user.role === UserRole.SystemAdmin

const grantsOf = (moduleKeys: string[] | null): ModuleGrants => ({
  allowedModules: moduleKeys && expandModuleDependencies(moduleKeys),
  explicitModules: moduleKeys && [...moduleKeys],
})

/**
 * Data that is fetched again and again has mostly not changed: the session then keeps its identity, and no screen
 * renders.
 */
const ifChanged = (change: Partial<AuthSession>) => (session: AuthSession & SessionActions) =>
  JSON.stringify({ ...session, ...change }) === JSON.stringify(session) ? session : change

/** The branch of a user who hasn't chosen one. */
export const usualBranch = (branches: readonly Branch[]) => branches.find(({ isDefault }) => isDefault) ?? branches[0]

/** The session to return to from another business. Null if it lacks a token or a business. */
function currentContext(session: AuthSession): OriginalTenantContext | null {
  const { token, tenant, isTestMode, allowedModules, explicitModules } = session
  if (!token || !tenant) return null
  return { token, tenant, isTestMode, allowedModules, explicitModules, refreshToken: storedRefreshToken() ?? undefined }
}

/** Changes a business wherever the session holds it. Unchanged objects keep their identity: no screen renders then. */
const withTenantChange = (tenantId: string, change: Partial<SessionTenant>) => (session: AuthSession) => {
  const changed = (tenant: SessionTenant) => {
    const next = { ...tenant, ...change }
    return tenant.id !== tenantId || shallow(next, tenant) ? tenant : next
  }
  const { tenant, originalTenant } = session
  const home = originalTenant && changed(originalTenant.tenant)
  return {
    tenant: tenant && changed(tenant),
    originalTenant: home && home !== originalTenant.tenant ? { ...originalTenant, tenant: home } : originalTenant,
  }
}

/** Imported on demand: the HTTP client imports this file, so a static import would be circular. */
const branchesApi = async () => (await import('./api/branches')).branchesApi
const authApi = async () => (await import('./api/auth')).authApi

export const useAuthStore = create<AuthSession & SessionActions>()(
  persist(
    (set, get) => ({
      ...SIGNED_OUT,

      login: (user, token, tenant = null, accessibleTenants = null, moduleKeys = null) => {
        const before = get().endedSession ?? get()
        const isSame = isSameSession(before, { user, tenant })
        set({
          user,
          token: token ?? null,
          tenant,
          accessibleTenants,
          ...grantsOf(moduleKeys),
          originalTenant: null,
          isViewOnlyTenant: false,
          isAuthenticated: true,
          endedSession: null,
          // A user who signs in again stays in the branch: carts are sold in the branch in which they were begun.
          ...(isSame && { activeBranchId: before.activeBranchId }),
        })
        if (isSame) return
        clearWorkspaceTabsStorage()
        announce(isDifferentUser(before.user, user) ? 'userChanged' : 'tenantChanged')
      },

      logout: () => {
        revokeRefreshTokens([storedRefreshToken(), get().originalTenant?.refreshToken])
        forgetRefreshToken()
        clearWorkspaceTabsStorage()
        set(SIGNED_OUT)
        announce('signedOut')
      },

      endSession: () => {
        const { user, tenant, originalTenant, activeBranchId } = get()
        if (!user) return
        revokeRefreshTokens([originalTenant?.refreshToken])
        forgetRefreshToken()
        const ids = { user: { id: user.id, role: user.role }, tenant: tenant && { id: tenant.id } }
        set({ ...SIGNED_OUT, endedSession: { ...ids, activeBranchId } })
        announce('ended')
      },

      updateTokens: (token, refreshToken) => {
        storeRefreshToken(refreshToken)
        set({ token })
      },

      setTestMode: isTestMode => set({ isTestMode }),
      setViewOnlyTenant: isViewOnlyTenant => set({ isViewOnlyTenant }),

      syncTenantName: (tenantId, name) => {
        if (name.trim()) set(withTenantChange(tenantId, { name: name.trim() }))
      },
      syncTenantModeTheme: (tenantId, modeBackgroundColor, modeThemeAppearance, modeThemeHintDismissed) =>
        set(
          withTenantChange(tenantId, {
            ...(modeBackgroundColor !== undefined && { modeBackgroundColor }),
            ...(modeThemeAppearance !== undefined && { modeThemeAppearance }),
            ...(modeThemeHintDismissed !== undefined && { modeThemeHintDismissed }),
          }),
        ),
      syncTenantOnlineSales: (tenantId, isOnlineSalesEnabled) =>
        set(withTenantChange(tenantId, { isOnlineSalesEnabled })),
      syncTenantModeRights: (tenantId, canCustomizeBusinessModes) =>
        set(withTenantChange(tenantId, { canCustomizeBusinessModes })),

      switchTenantContext: (token, tenant, accessibleTenants, { refreshToken, isViewOnly, relationType } = {}) => {
        const session = get()
        const home = session.originalTenant ?? currentContext(session)
        const isHome = relationType === 'Own'
        const homeRefreshToken = session.originalTenant?.refreshToken
        if (isHome && refreshToken && refreshToken !== homeRefreshToken) revokeRefreshTokens([homeRefreshToken])
        storeRefreshToken(refreshToken)
        const { refreshToken: _, ...known } = home ?? {}
        set({
          ...OTHER_TENANT,
          allowedModules: null,
          explicitModules: null,
          tenant,
          // The answer to a switch holds little more than the business's name.
          ...(isHome && home?.tenant.id === tenant.id && known),
          token,
          accessibleTenants: accessibleTenants ?? session.accessibleTenants,
          originalTenant: isHome ? null : home,
          isViewOnlyTenant: !isHome && isViewOnly === true,
        })
        announce('tenantChanged')
      },

      returnToOriginalTenant: () => {
        const { originalTenant } = get()
        if (!originalTenant) return
        const { refreshToken, ...home } = originalTenant
        if (refreshToken && storedRefreshToken() !== refreshToken) revokeRefreshTokens([storedRefreshToken()])
        storeRefreshToken(refreshToken)
        set({ ...OTHER_TENANT, ...home, originalTenant: null, isViewOnlyTenant: false })
        announce('tenantChanged')
      },

      loadMyModules: async () => {
        const before = get()
        // A visit to another business has rights of its own.
        if (!isStaffUser(before.user) || before.originalTenant) return
        try {
          const moduleKeys = await (await authApi()).getMyModulePermissions()
          if (isSameSession(before, get())) set(ifChanged(grantsOf(moduleKeys)))
        } catch (error) {
          console.error('[Yetki] loadMyModules failed', errorSummary(error))
        }
      },

      loadMyBranches: async () => {
        const before = get()
        if (isCallCenterAgentRole(before.user?.role)) return
        try {
          const { branches, isEarlier } = await (await branchesApi()).getMyBranches()
          const { user, branches: known, activeBranchId } = get()
          if (!isSameSession(before, get()) || (isEarlier && known.length > 0)) return
          const stays = isStaffUser(user) ? activeBranchId !== null : branches.some(({ id }) => id === activeBranchId)
          set(ifChanged({ branches, activeBranchId: stays ? activeBranchId : (usualBranch(branches)?.id ?? null) }))
        } catch (error) {
          console.error('[Branch] loadMyBranches failed', errorSummary(error))
        }
      },

      setActiveBranch: async branchId => {
        const before = get()
        set({ activeBranchId: branchId, isBranchChanging: true })
        try {
          await (await branchesApi()).setActiveBranch(branchId)
        } catch (error) {
          if (isSameSession(before, get()) && get().activeBranchId === branchId)
            set({ activeBranchId: before.activeBranchId })
          console.error('[Branch] setActiveBranch failed', errorSummary(error))
          throw error
        } finally {
          set({ isBranchChanging: false })
        }
      },

      hasMultipleTenants: () => (get().accessibleTenants?.length ?? 0) > 1,
      isSwitchedTenant: () => get().originalTenant !== null,

      hasModuleAccess: moduleKey => {
        const { allowedModules } = get()
        return allowedModules === null || isUnrestricted(get().user) || allowedModules.includes(moduleKey)
      },
      canWriteModule: moduleKey => {
        const { user, explicitModules, hasModuleAccess } = get()
        if (!hasModuleAccess(moduleKey)) return false
        if (isUnrestricted(user) || !EXPLICIT_WRITE_MODULES.has(moduleKey)) return true
        return explicitModules === null || explicitModules.includes(moduleKey)
      },
    }),
    {
      name: 'auth-storage',
      // A stored session without a user would pass every check of roles and modules.
      merge: (stored, initial) => {
        const session = { ...initial, ...(typeof stored === 'object' ? stored : null), isBranchChanging: false }
        return session.user ? session : { ...initial, endedSession: session.endedSession }
      },
    },
  ),
)

/** Whether the business belongs to the signed-in user. */
export const useIsOwner = () => useAuthStore(session => isOwnerUser(session.user))
export const useIsSystemAdmin = () => useAuthStore(session => isSystemAdminUser(session.user))

/** Whether the business sells in the online shop. */
export const useOnlineSalesEnabled = () => useAuthStore(({ tenant }) => tenant?.isOnlineSalesEnabled === true)
