import { get, unwrapped } from '../http/calls'

/** What a signed-in reseller sees of themselves. */
interface ResellerPanel {
  reseller?: { name: string; brandName?: string; isCourierFleet?: boolean }
}

export const resellerPanelApi = {
  getMe: () => unwrapped(get<ResellerPanel>('/reseller-panel/me')),
}
