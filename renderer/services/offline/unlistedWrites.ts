import { onSessionReset } from '../session'
import { offlineId, rememberIdMapping } from './idMap'
import { extractCreatedId } from './replay'
import { changedBillsOf, isOrder } from './requestRules'
import { type SentWrite, useOfflineStatus } from './status'
import type { NewWrite } from './writeQueue'

/** Writes about bills that the server has answered since it last listed the open checks. */
let unlisted: readonly SentWrite[] = []
onSessionReset(() => {
  unlisted = []
})

export function noteAnswered(write: NewWrite, answer: unknown) {
  if (!isOrder(write.url) && changedBillsOf(write).length === 0) return
  const createdId = write.method === 'POST' ? extractCreatedId(answer) : null
  const sent = { ...write, createdId, position: 0, enqueuedAt: Date.now(), attempts: 0, serverFailures: 0 }
  unlisted = [...unlisted, sent]
}

let areCurrent = false
/** Whether the last reading of the open checks reached the server. Otherwise the screens show an earlier list. */
export const areChecksCurrent = () => areCurrent

/**
 * Reads the open checks. If the line has broken since the last list, the screens go on with that one, and add the
 * writes that it lacks: otherwise a paid bill would be open again, and a new order would be missing.
 */
export async function listChecks<Answer extends { isEarlier: boolean }>(read: () => Promise<Answer>) {
  const contained = unlisted
  let isListed = false
  try {
    const answer = await read()
    isListed = !answer.isEarlier
    return answer
  } finally {
    areCurrent = isListed
    if (isListed) unlisted = unlisted.filter(write => !contained.includes(write))
    else await addUnlisted()
  }
}

async function addUnlisted() {
  const added = unlisted
  unlisted = []
  for (const { idempotencyKey, createdId } of added)
    if (createdId) await rememberIdMapping(offlineId(idempotencyKey), createdId).catch(() => {})
  if (added.length > 0) useOfflineStatus.setState(({ justSent }) => ({ justSent: [...justSent, ...added] }))
}
