import { useQuery } from '@tanstack/react-query'
import { moduleSettingsQuery } from '@/services/api/modules'
import { isModuleEnabled } from './menuVisibility'

/** Whether the business uses a module. False until that is known, and where the server isn't even asked. */
export function useModuleEnabled(moduleKey: string, { isAsked = true } = {}) {
  const { data: modules = [] } = useQuery({ ...moduleSettingsQuery(), enabled: isAsked })
  return isModuleEnabled(modules, moduleKey)
}
