import toast from 'react-hot-toast'
import { isOwnerUser, isStaffUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'

/** The kinds of records that the user may create right beside the field that selects one. */
export function useQuickCreatePermissions() {
  const user = useAuthStore(session => session.user)
  const worksHere = isOwnerUser(user) || isStaffUser(user)
  return {
    canAddCustomer: useModuleEnabled('customers') && worksHere,
    canAddSupplier: useModuleEnabled('suppliers') && worksHere,
    canAddProduct: useModuleEnabled('products') && isOwnerUser(user),
  }
}

/**
 * Selects a new record in the field that asked for it. `created` is null if the server's answer didn't contain the
 * record: the user then has to select it.
 */
export function selectCreated<T>(created: T | null, onCreated: ((created: T) => void) | undefined) {
  if (created) onCreated?.(created)
  else if (onCreated) toast('Kayıt oluşturuldu ancak otomatik seçilemedi, lütfen listeden seçiniz.', { icon: '⚠️' })
}
