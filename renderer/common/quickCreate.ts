import { useQuery } from '@tanstack/react-query'
import toast from 'react-hot-toast'
import { moduleSettingsQuery } from '@/services/moduleSettings'
import { isOwnerUser, isStaffUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'

/** What somebody may add on the spot, beside the field that chooses it. */
export function useQuickCreatePermissions() {
  const { data: modules = [] } = useQuery(moduleSettingsQuery())
  const user = useAuthStore(session => session.user)
  const hasModuleAccess = useAuthStore(session => session.hasModuleAccess)
  const mayUse = (key: string) =>
    modules.some(({ moduleKey, isEnabled }) => moduleKey === key && isEnabled) &&
    (!isStaffUser(user) || hasModuleAccess(key))
  const worksHere = isOwnerUser(user) || isStaffUser(user)
  return {
    canAddCustomer: worksHere && mayUse('customers'),
    canAddSupplier: worksHere && mayUse('suppliers'),
    canAddProduct: isOwnerUser(user) && mayUse('products'),
  }
}

/** Gives a record created on the spot to the field that asked for it, or says that it can't be chosen by itself. */
export function handOver<T>(created: T | null, onCreated: ((created: T) => void) | undefined) {
  if (created) onCreated?.(created)
  else if (onCreated) toast('Kayıt oluşturuldu ancak otomatik seçilemedi, lütfen listeden seçiniz.', { icon: '⚠️' })
}
