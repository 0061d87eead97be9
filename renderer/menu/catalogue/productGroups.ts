import { useQuery } from '@tanstack/react-query'
import { useTenantSetupContext } from '@/common/tenantSetup'
import { type ProductGroup, productGroupsQuery } from '@/services/api/productGroups'
import { useAuthStore } from '@/services/session'

/** Who may not see where dishes are made can't change it either: forms keep it as it is. */
export function useMayChooseGroup() {
  const isSetup = useTenantSetupContext() !== null
  const mayRead = useAuthStore(session => session.hasModuleAccess('product_groups'))
  return !isSetup && mayRead
}

export function useProductGroups() {
  const { data: groups = [] } = useQuery({ ...productGroupsQuery(), enabled: useMayChooseGroup() })
  return groups
}

/** For a field: the active ones, and the one that is chosen already. */
export const groupOptions = (groups: readonly ProductGroup[], chosen = '') =>
  groups
    .filter(({ id, isActive }) => isActive !== false || id === chosen)
    .map(({ id, name }) => ({ value: id, label: name }))
