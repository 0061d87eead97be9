import { useQuery } from '@tanstack/react-query'
import { useTenantSetupContext } from '@/common/tenantSetup'
import { productGroupsQuery } from '@/services/api/productGroups'
import { useAuthStore } from '@/services/session'

/** Where dishes are made; none for those who may not know. */
export function useProductGroups() {
  const isSetup = useTenantSetupContext() !== null
  const mayRead = useAuthStore(session => session.hasModuleAccess('product_groups'))
  const { data: groups = [] } = useQuery({ ...productGroupsQuery(), enabled: !isSetup && mayRead })
  return groups
}

/** For a field: the active ones, and the one that is chosen already. */
export const groupOptions = (groups: ReturnType<typeof useProductGroups>, chosen = '') =>
  groups
    .filter(({ id, isActive }) => isActive !== false || id === chosen)
    .map(({ id, name }) => ({ value: id, label: name }))
