import { useQuery } from '@tanstack/react-query'
import toast from 'react-hot-toast'
import { moduleSettingsQuery } from '@/services/api/modules'
import { isOwnerUser, isStaffUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { isModuleEnabled } from '@/shell/app/menuVisibility'

/** What somebody may add on the spot, beside the field that chooses it. */
export function useQuickCreatePermissions() {
  const { data: modules = [] } = useQuery(moduleSettingsQuery())
  const user = useAuthStore(session => session.user)
  const hasModuleAccess = useAuthStore(session => session.hasModuleAccess)
  const mayUse = (key: string) => isModuleEnabled(modules, key) && (!isStaffUser(user) || hasModuleAccess(key))
  const worksHere = isOwnerUser(user) || isStaffUser(user)
  return {
    canAddCustomer: worksHere && mayUse('customers'),
    canAddSupplier: worksHere && mayUse('suppliers'),
    canAddProduct: isOwnerUser(user) && mayUse('products'),
  }
}

/** Chooses a new record in the field that asked for it. Null, when the answer didn't name it: then the user has to choose. */
export function handOver<T>(created: T | null, onCreated: ((created: T) => void) | undefined) {
  if (created) onCreated?.(created)
  else if (onCreated) toast('Kayıt oluşturuldu ancak otomatik seçilemedi, lütfen listeden seçiniz.', { icon: '⚠️' })
}
