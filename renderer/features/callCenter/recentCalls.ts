import type { CallCenterTenantCard, CallRecord } from '@/services/api/callCenter'

interface Calls {
  items: CallRecord[]
}

/**
 * Changes one call of a list that a screen shows; a list without it stays the same object. A result stays: it may have
 * been saved after the exchange was asked for the change.
 */
export function patchPagedItem<List extends Calls>(list: List, change: CallRecord): List {
  if (!list.items.some(({ id }) => id === change.id)) return list
  const changed = (item: CallRecord) => ({ ...item, ...change, outcome: change.outcome || item.outcome })
  return { ...list, items: list.items.map(item => (item.id === change.id ? changed(item) : item)) }
}

/** Changes one of the latest calls on a business's card; a card without that call stays the same object. */
export function patchRecentCall(card: CallCenterTenantCard, change: CallRecord): CallCenterTenantCard {
  const recentCalls = patchPagedItem(card.recentCalls, change)
  return recentCalls === card.recentCalls ? card : { ...card, recentCalls }
}
