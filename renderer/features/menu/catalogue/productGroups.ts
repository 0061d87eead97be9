import { useQuery } from '@tanstack/react-query'
import type { MenuItem } from '@/services/api/menu'
import { type ProductGroup, productGroupsQuery } from '@/services/api/productGroups'
import { useAuthStore } from '@/services/session'
import { useTenantSetupContext } from '@/shell/tenantSetup'

/**
 * A dish's group decides on which kitchen printer its tickets come out. Users who may not read the groups aren't offered
 * them, and their forms send back the group that the dish had.
 */
export function useMayChooseGroup() {
  const isSetup = useTenantSetupContext() !== null
  const mayRead = useAuthStore(session => session.hasModuleAccess('product_groups'))
  return !isSetup && mayRead
}

export function useProductGroups() {
  const { data: groups = [] } = useQuery({ ...productGroupsQuery(), enabled: useMayChooseGroup() })
  return groups
}

/** Tells the name of a dish's group. Some answers carry only the group's id. */
export function useGroupName() {
  const groups = useProductGroups()
  return ({ productGroupId, productGroupName }: MenuItem) =>
    productGroupId ? (productGroupName ?? groups.find(({ id }) => id === productGroupId)?.name) : undefined
}

/** The entries of a field: the active groups, and the chosen one even if it is passive by now. */
export const groupOptions = (groups: readonly ProductGroup[], chosen = '') =>
  groups
    .filter(({ id, isActive }) => isActive !== false || id === chosen)
    .map(({ id, name }) => ({ value: id, label: name }))
