import toast from 'react-hot-toast'
import { isOwnerUser, isStaffUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'

/** What somebody may add on the spot, beside the field that chooses it. */
export function useQuickCreatePermissions() {
  const user = useAuthStore(session => session.user)
  const worksHere = isOwnerUser(user) || isStaffUser(user)
  return {
    canAddCustomer: useModuleEnabled('customers') && worksHere,
    canAddSupplier: useModuleEnabled('suppliers') && worksHere,
    canAddProduct: useModuleEnabled('products') && isOwnerUser(user),
  }
}

/** Chooses a new record in the field that asked for it. Null, when the answer didn't name it: then the user has to choose. */
export function handOver<T>(created: T | null, onCreated: ((created: T) => void) | undefined) {
  if (created) onCreated?.(created)
  else if (onCreated) toast('Kayıt oluşturuldu ancak otomatik seçilemedi, lütfen listeden seçiniz.', { icon: '⚠️' })
}
