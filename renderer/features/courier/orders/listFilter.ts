/*
 * Turns the order list's tab, platform choice, status, dates and search text into a request
 * filter, with a matching test for single orders. Tab and platform are first reduced to one
 * source, which both results share, so they agree on the channel.
 */
import type { CourierOrder, CourierOrderFilter } from '@/services/api/courierOrders'
import { EXTERNAL_PLATFORM_LABELS, ExternalPlatform } from '@/services/enums/courier'
import { toSelectOptions } from '@/services/enums/options'
import {
  ALL_SOURCES_TAB,
  type ChannelSplit,
  DULMARO_TAB,
  isChannelTab,
  isOfChannel,
  QR_MENU_TAB,
  sourceTabFilter,
} from '../order/tabModel'
import { DULMARO_LABEL } from '../orderLabels'

export interface ListFilters {
  status: string
  /** An `ExternalPlatform` as text, or `DULMARO_TAB`; "" for all. */
  platform: string
  startDate: string
  endDate: string
}

export const NO_FILTERS: ListFilters = { status: '', platform: '', startDate: '', endDate: '' }

export const platformOptions = (split: ChannelSplit) => [
  ...toSelectOptions(EXTERNAL_PLATFORM_LABELS),
  ...(split ? [{ value: DULMARO_TAB, label: DULMARO_LABEL }] : []),
]

const PUBLIC_CHANNEL = String(ExternalPlatform.PublicChannel)

/** The source that the tab shows, or the platform filter on a tab that has several. */
function sourceOf(tab: string, platform: string) {
  // A tab for one channel wins, so a platform choice left over from another tab has no effect on
  // the source.
  if (isChannelTab(tab)) return tab
  if (platform === DULMARO_TAB) return DULMARO_TAB
  return platform === PUBLIC_CHANNEL ? QR_MENU_TAB : ALL_SOURCES_TAB
}

export function orderListFilter(tab: string, split: ChannelSplit, filters: ListFilters, search: string) {
  const { status, platform, startDate, endDate } = filters
  const source = sourceOf(tab, platform)
  // The second spread overrides the first. Platform "3", if not the public channel's value, sends
  // `platform: 3`. Empty texts become undefined, but status "0" is a non-empty text and is sent as
  // 0.
  const filter: CourierOrderFilter = {
    ...sourceTabFilter(tab, split),
    ...(source === ALL_SOURCES_TAB && platform ? { platform: Number(platform) } : sourceTabFilter(source, split)),
    status: status ? Number(status) : undefined,
    startDate: startDate || undefined,
    endDate: endDate || undefined,
    search: search || undefined,
  }
  return { filter, isShown: (order: CourierOrder) => isOfChannel(order, source, split) }
}
