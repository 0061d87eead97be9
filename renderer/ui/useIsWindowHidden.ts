import { useSyncExternalStore } from 'react'
import { isWindowHidden, subscribeWindowVisibility } from '@/services/desktopAttention'

function subscribe(listener: () => void) {
  const unsubscribe = subscribeWindowVisibility(listener)
  document.addEventListener('visibilitychange', listener)
  return () => {
    unsubscribe()
    document.removeEventListener('visibilitychange', listener)
  }
}

/** Whether the user can't see the program now: minimised, in the tray, or behind another browser tab. */
export const useIsWindowHidden = () => useSyncExternalStore(subscribe, isWindowHidden)
