/*
 * Both hooks return a handler that first changes the session in the store and only then leads to
 * another page.
 */
import { useNavigate } from 'react-router'
import { loadPageAt } from '@/services/pageAddress'
import { useAuthStore } from '@/services/session'

export function useLogout() {
  const navigate = useNavigate()
  return () => {
    useAuthStore.getState().logout()
    navigate('/login')
  }
}

export function useReturnToOriginalTenant() {
  return () => {
    useAuthStore.getState().returnToOriginalTenant()
    loadPageAt('/')
  }
}
