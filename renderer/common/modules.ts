import { useQuery } from '@tanstack/react-query'
import { moduleSettingsQuery } from '@/services/moduleSettings'

/** Whether the business uses a module. Until that is known, it doesn't. */
export function useModuleEnabled(moduleKey: string, { isAsked = true } = {}) {
  const { data: modules = [] } = useQuery({ ...moduleSettingsQuery(), enabled: isAsked })
  return modules.some(module => module.moduleKey === moduleKey && module.isEnabled)
}
