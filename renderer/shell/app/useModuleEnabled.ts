import { useQuery } from '@tanstack/react-query'
import { moduleSettingsQuery } from '@/services/api/modules'
import { isStaffUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { isModuleEnabled } from './menuVisibility'

/**
 * Whether somebody may use a module: the business has it, and an employee was given it. False until that is known, and
 * where the server isn't even asked.
 */
export function useModuleEnabled(moduleKey: string, { isAsked = true } = {}) {
  const { data: modules = [] } = useQuery({ ...moduleSettingsQuery(), enabled: isAsked })
  const isGranted = useAuthStore(({ user, hasModuleAccess }) => !isStaffUser(user) || hasModuleAccess(moduleKey))
  return isGranted && isModuleEnabled(modules, moduleKey)
}
