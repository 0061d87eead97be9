import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useAuthStore } from '@/services/session'
import { isModuleOffered } from '@/shell/app/menuVisibility'
import { ROUTE_MODULE_KEYS } from '@/shell/app/routeTable'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { PREFETCHED_SCREENS, startPrefetching } from './prefetch'

/** Lets employees go on selling without a server, also on a screen that was never opened before. */
export default function TillSession() {
  const client = useQueryClient()
  const branchId = useAuthStore(session => session.activeBranchId)
  const { viewer, settings } = useModuleViewer()
  const mayOpen = (path: string) => isModuleOffered(path, ROUTE_MODULE_KEYS.get(path) ?? '', viewer)
  // A text and not an array: a new array in each render would restart the effect.
  const screens = settings.isSuccess ? PREFETCHED_SCREENS.filter(mayOpen).join() : ''
  // biome-ignore lint/correctness/useExhaustiveDependencies: another branch has other lists
  useEffect(() => (screens ? startPrefetching(client, screens.split(',')) : undefined), [client, screens, branchId])
  return null
}
