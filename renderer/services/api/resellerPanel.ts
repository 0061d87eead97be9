import { queryOptions } from '@tanstack/react-query'
import { get, unwrapped } from '../http/calls'

/** What a signed-in reseller sees of themselves. */
export interface ResellerPanelMe {
  reseller?: { name: string; brandName?: string; isCourierFleet?: boolean }
  stats?: { totalTenants: number; activeTenants: number; suspendedTenants: number }
}

export const resellerPanelApi = {
  getMe: () => unwrapped(get<ResellerPanelMe>('/reseller-panel/me')),
}

/** The frame's menu, the settings and the dashboard read it. */
export const resellerPanelQuery = () =>
  queryOptions({
    queryKey: ['reseller-panel-me'],
    queryFn: () => resellerPanelApi.getMe(),
    meta: { shows: ['businesses'] },
    staleTime: 5 * 60_000,
  })
