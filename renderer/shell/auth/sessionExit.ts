import { loadPageAt } from '@/services/pageAddress'
import { useAuthStore } from '@/services/session'
import { useMayCloseAllTabs, useOuterNavigate } from '@/shell/tabs/navigation'

export function useLogout() {
  const navigate = useOuterNavigate()
  const mayCloseAllTabs = useMayCloseAllTabs()
  return () => {
    if (!mayCloseAllTabs()) return
    useAuthStore.getState().logout()
    navigate('/login')
  }
}

export function useReturnToOriginalTenant() {
  const mayCloseAllTabs = useMayCloseAllTabs()
  return () => {
    if (!mayCloseAllTabs()) return
    useAuthStore.getState().returnToOriginalTenant()
    loadPageAt('/')
  }
}
