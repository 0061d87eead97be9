import { toggleChoice } from '@/utils/lists'
import { isSame, mergeEdits } from '@/utils/mergeEdits'
import { MODULE_DEPENDENCIES, NO_MODULE_ACCESS } from '@/utils/modules'

/** The modules that an employee may use: all that the business has now and will have later, or only the listed ones. */
export type ModulePermissionState = { mode: 'full' } | { mode: 'restricted'; modules: readonly string[] }

export const grantAllModules = (): ModulePermissionState => ({ mode: 'full' })
export const revokeAllModules = (): ModulePermissionState => ({ mode: 'restricted', modules: [] })

/** The server stores full access as an empty list. */
export function parseModulePermissions(stored: unknown): ModulePermissionState {
  if (!Array.isArray(stored) || stored.length === 0) return grantAllModules()
  const keys = new Set(stored.filter(key => typeof key === 'string'))
  return { mode: 'restricted', modules: [...keys].filter(key => key !== '' && key !== NO_MODULE_ACCESS) }
}

/**
 * Applies this user's changes to the permissions as they are `now`. A choice of all modules or of none holds as it is,
 * whatever a colleague has granted meanwhile.
 */
export function mergePermissions(
  shown: ModulePermissionState,
  chosen: ModulePermissionState,
  now: ModulePermissionState,
  enabledKeys: readonly string[],
): ModulePermissionState {
  if (isSame(shown, chosen)) return now
  if (chosen.mode === 'full' || chosen.modules.length === 0) return chosen
  const keysIn = (state: ModulePermissionState) => grantedModuleKeys(state, enabledKeys)
  return { mode: 'restricted', modules: mergeEdits(keysIn(shown), chosen.modules, keysIn(now)) }
}

/** Modules that the business switched off meanwhile are left out. */
export function serializeModulePermissions(state: ModulePermissionState, enabledKeys: readonly string[]): string[] {
  if (state.mode === 'full') return []
  const granted = state.modules.filter(key => enabledKeys.includes(key))
  return granted.length > 0 ? granted : [NO_MODULE_ACCESS]
}

export const isModuleGranted = (state: ModulePermissionState, key: string) =>
  state.mode === 'full' || state.modules.includes(key)

const grantedModuleKeys = (state: ModulePermissionState, enabledKeys: readonly string[]) =>
  state.mode === 'full' ? enabledKeys : state.modules

export const toggleModulePermission = (
  state: ModulePermissionState,
  key: string,
  enabledKeys: readonly string[],
): ModulePermissionState => ({
  mode: 'restricted',
  modules: toggleChoice(grantedModuleKeys(state, enabledKeys), key),
})

/** Modules that are granted automatically, because a chosen module needs them. Only direct needs count. */
export function includedModuleKeys(state: ModulePermissionState, enabledKeys: readonly string[]): ReadonlySet<string> {
  const needed = grantedModuleKeys(state, enabledKeys).flatMap(key => MODULE_DEPENDENCIES.get(key) ?? [])
  return new Set(needed.filter(key => !isModuleGranted(state, key)))
}
