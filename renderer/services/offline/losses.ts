import { useOfflineStatus } from './status'
import { confirmLostWrites, lostWrites, unreadableWrites } from './writeQueue'

const SEEN_UNREADABLE = 'offline_unreadable_told_v1'

/**
 * Updates the counts of accepted writes that a damaged store has lost or can't read. Payments may be among them, and
 * the cashier must not find out only when counting the day's money. The program may start unseen, so the counts are
 * shown until the user confirms them.
 */
export async function refreshLosses() {
  const seen = localStorage.getItem(SEEN_UNREADABLE)?.split(' ') ?? []
  const unreadable = (await unreadableWrites()).filter(key => !seen.includes(key))
  useOfflineStatus.setState({ lostCount: await lostWrites(), unreadableCount: unreadable.length })
}

export async function confirmLosses() {
  // Unreadable records stay in the store, and every start tries them again.
  localStorage.setItem(SEEN_UNREADABLE, (await unreadableWrites()).join(' '))
  await confirmLostWrites()
  await refreshLosses()
}
