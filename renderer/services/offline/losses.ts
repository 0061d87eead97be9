import { useOfflineStatus } from './status'
import { confirmLostWrites, lostWrites, unreadableWrites } from './writeQueue'

const SEEN_UNREADABLE = 'offline_unreadable_told_v1'

/**
 * Tells of accepted writes that a damaged store can't give back, payments among them: nobody may find out only when the
 * day's money is counted. The program may start unseen, so they are told until somebody confirms it.
 */
export async function refreshLosses() {
  const seen = localStorage.getItem(SEEN_UNREADABLE)?.split(' ') ?? []
  const unreadable = (await unreadableWrites()).filter(key => !seen.includes(key))
  useOfflineStatus.setState({ lostCount: await lostWrites(), unreadableCount: unreadable.length })
}

export async function confirmLosses() {
  // They stay where they are, and every start tries them again.
  localStorage.setItem(SEEN_UNREADABLE, (await unreadableWrites()).join(' '))
  await confirmLostWrites()
  await refreshLosses()
}
