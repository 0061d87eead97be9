import { useQuery } from '@tanstack/react-query'
import { moduleSettingsQuery } from '@/services/api/modules'
import { isStaffUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { isModuleEnabled } from './menuVisibility'

/**
 * Whether the user may use a module: the business has it and, for an employee, the owner has granted it. False until
 * the modules are loaded; `isAsked: false` doesn't load them.
 */
export function useModuleEnabled(moduleKey: string, { isAsked = true } = {}) {
  const { data: modules = [] } = useQuery({ ...moduleSettingsQuery(), enabled: isAsked })
  const isGranted = useAuthStore(({ user, hasModuleAccess }) => !isStaffUser(user) || hasModuleAccess(moduleKey))
  return isGranted && isModuleEnabled(modules, moduleKey)
}
