import { get } from '../http/calls'
import type { ValueEnvelope } from '../lists'

/** What a signed-in reseller sees of themselves. */
interface ResellerPanel {
  reseller?: { name: string; brandName?: string; isCourierFleet?: boolean }
}

export const resellerPanelApi = {
  getMe: () => get<ResellerPanel | ValueEnvelope<ResellerPanel>>('/reseller-panel/me'),
}
