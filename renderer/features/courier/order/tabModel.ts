import type { CourierActiveCounts, CourierOrder, SourceFilter } from '@/services/api/courierOrders'
import { ExternalPlatform } from '@/services/enums/courier'
import { positiveOrZero, readNumber } from '@/utils/numbers'
import { QR_MENU_LABEL } from '@/utils/orderSources'
import {
  DULMARO_CHANNEL,
  DULMARO_LABEL,
  integrationPlatformLabel,
  isDulmaroOrder,
  LORVIK_CHANNEL,
} from '../orderLabels'

/** The sources that every business has. Any other key is the id of an account with a food platform. */
export const ALL_SOURCES_TAB = 'all'
export const QR_MENU_TAB = 'qr-menu'
export const DULMARO_TAB = DULMARO_CHANNEL
export const MANUAL_TAB = 'manual'

export interface SourceTab {
  key: string
  label: string
  /** Undefined if the label already names the platform. */
  platformLabel?: string
  count: number
  /** The account is switched off. */
  isPassive?: boolean
  /** The account was deleted while it was chosen. */
  isOrphan?: boolean
}

/** How many orders each of the two public channels has; null where the server doesn't tell them apart. */
export function channelSplit({ qrMenu, dulmaro }: CourierActiveCounts = {}) {
  const counts = [readNumber(qrMenu), readNumber(dulmaro)] as const
  if (counts[0] === undefined || counts[1] === undefined) return null
  return { qrMenu: Math.trunc(positiveOrZero(counts[0])), dulmaro: Math.trunc(positiveOrZero(counts[1])) }
}
export type ChannelSplit = ReturnType<typeof channelSplit>

const normalizeSourceName = (text: string) =>
  text
    .replace(/[İIı]/g, 'i')
    .toLowerCase()
    .replace(/[\s._·|/\\-]/g, '')

const SPEAKING_LENGTH = 4

/** "Trendyol Kadıköy" needs no "Trendyol Yemek" below it. */
function labelNamesPlatform(label: string, platformLabel: string): boolean {
  const [name, platform, firstWord] = [label, platformLabel, platformLabel.split(' ', 1)[0] ?? ''].map(
    normalizeSourceName,
  )
  if (!name || !platform) return true
  if (name.includes(platform)) return true
  if (name.length >= SPEAKING_LENGTH && platform.includes(name)) return true
  return Boolean(firstWord && firstWord.length >= SPEAKING_LENGTH && name.includes(firstWord))
}

type Named = Pick<SourceTab, 'label' | 'platformLabel'>

/** `lastKnown` names the chosen tab if its account was deleted meanwhile. */
export function buildSourceTabs(counts: CourierActiveCounts = {}, chosen: string, lastKnown?: Named): SourceTab[] {
  const split = channelSplit(counts)
  const connections = (counts.connections ?? []).map(connection => {
    const platform = integrationPlatformLabel(connection.platform, connection.platformName)
    const label = connection.displayName?.trim() || platform || 'Bağlantı'
    return {
      key: connection.connectionId,
      label,
      platformLabel: platform && !labelNamesPlatform(label, platform) ? platform : undefined,
      count: connection.activeCount ?? 0,
      isPassive: connection.isActive !== true,
    }
  })
  const tabs: SourceTab[] = [
    { key: ALL_SOURCES_TAB, label: 'Tümü', count: counts.total ?? 0 },
    ...connections,
    { key: QR_MENU_TAB, label: QR_MENU_LABEL, count: split?.qrMenu ?? counts.qrMenuCount ?? 0 },
    ...(split || chosen === DULMARO_TAB
      ? [{ key: DULMARO_TAB, label: DULMARO_LABEL, count: split?.dulmaro ?? 0 }]
      : []),
    { key: MANUAL_TAB, label: 'Manuel', count: counts.manualCount ?? 0 },
  ]
  if (tabs.some(({ key }) => key === chosen)) return tabs
  return [...tabs, { label: 'Silinmiş bağlantı', ...lastKnown, key: chosen, count: 0, isOrphan: true }]
}

export function sourceTabFilter(tab: string, split: ChannelSplit): SourceFilter {
  const { PublicChannel: platform } = ExternalPlatform
  switch (tab) {
    case ALL_SOURCES_TAB:
      return {}
    case MANUAL_TAB:
      return { manualOnly: true }
    case QR_MENU_TAB:
      return split ? { platform, publicChannel: LORVIK_CHANNEL } : { platform }
    case DULMARO_TAB:
      return { platform, publicChannel: DULMARO_CHANNEL }
    default:
      return { connectionId: tab }
  }
}

/** Filters again here, because servers that don't know the two public channels send the orders of both. */
export function isOfChannel(order: CourierOrder, tab: string, split: ChannelSplit): boolean {
  if (tab === DULMARO_TAB) return isDulmaroOrder(order)
  if (tab !== QR_MENU_TAB || !split) return true
  return order.externalPlatform === ExternalPlatform.PublicChannel && !isDulmaroOrder(order)
}

/** Whether all orders in the tab come from one platform: the platform filter isn't needed there. */
export const isChannelTab = (tab: string) => tab !== ALL_SOURCES_TAB && tab !== MANUAL_TAB

/** Number of open orders that aren't in any account's tab. */
export function unmatchedActiveCount(counts: CourierActiveCounts | undefined): number {
  if (!counts) return 0
  if (typeof counts.unassignedCount === 'number') return Math.max(0, counts.unassignedCount)
  const known = (counts.connections ?? []).reduce((sum, { activeCount }) => sum + (activeCount ?? 0), 0)
  return Math.max(0, (counts.total ?? 0) - (counts.manualCount ?? 0) - (counts.qrMenuCount ?? 0) - known)
}

export function sourceTabTitle({ label, platformLabel, count, isOrphan, isPassive }: SourceTab) {
  const state = isOrphan ? ' (bağlantı silinmiş — geçmiş siparişler)' : isPassive ? ' (bağlantı pasif)' : ''
  return `${platformLabel ? `${label} · ${platformLabel}` : label}${state} — ${count} aktif sipariş`
}
