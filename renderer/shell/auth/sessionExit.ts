import { loadPageAt } from '@/services/pageAddress'
import { useAuthStore } from '@/services/session'
import { useOuterNavigate } from '@/shell/tabs/navigation'

export function useLogout() {
  const navigate = useOuterNavigate()
  return () => {
    useAuthStore.getState().logout()
    navigate('/login')
  }
}

export function returnToOriginalTenant() {
  useAuthStore.getState().returnToOriginalTenant()
  loadPageAt('/')
}
