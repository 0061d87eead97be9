import { EXPLICIT_WRITE_MODULES, expandModuleDependencies } from '@/utils/modules'

/** Whether staff with these grants may use a module. No granted modules at all means no restriction. */
export function mayUseModule(granted: string[], module: string, writing: boolean) {
  if (granted.length === 0 || granted.includes(module)) return true
  if (writing && EXPLICIT_WRITE_MODULES.has(module)) return false
  return expandModuleDependencies(granted).includes(module)
}
