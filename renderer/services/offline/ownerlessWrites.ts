import { fieldsOf, parseJson } from '@/utils/foreignData'
import { useAuthStore } from '../session'
import { currentIdentity, type OfflineOwner, sameIdentity } from './identity'
import { announceQuarantine, type QuarantineTally, quarantineWhere } from './quarantine'
import { changeWrites, type QueuedWrite } from './writeQueue'

/** Notes for the next start, written when the store itself couldn't be changed. */
const ENDED_SESSION_NOTE = 'offline_legacy_session_ended_v1'
const SKIPPED_NOTE = 'offline_boot_migration_skipped_v1'

function leaveNote(key: string, identity: OfflineOwner | null) {
  try {
    localStorage.setItem(key, JSON.stringify({ identity, at: Date.now() }))
  } catch {
    // The next start then decides without the note.
  }
}

export const noteEndedSession = (identity: OfflineOwner) => leaveNote(ENDED_SESSION_NOTE, identity)

const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null)

/** Undefined without a note; null for a note that names neither a user nor a business. */
function readNote(key: string): OfflineOwner | null | undefined {
  const text = localStorage.getItem(key)
  if (!text) return
  const { tenantId, userId, tenantLinkId } = fieldsOf(fieldsOf(parseJson(text)).identity)
  const owner = { tenantId: textOrNull(tenantId), userId: textOrNull(userId), tenantLinkId: textOrNull(tenantLinkId) }
  return owner.tenantId || owner.userId ? owner : null
}

const isOwnerless = ({ owner }: QueuedWrite) => !owner

/**
 * Writes stored by a version without owners are assigned to the signed-in session if they can only be its own. All
 * others go into quarantine: money must not end up in another business's books.
 */
export async function settleOwnerlessWrites() {
  const identity = currentIdentity()
  const endedSession = readNote(ENDED_SESSION_NOTE)
  const skippedFor = readNote(SKIPPED_NOTE)
  const isVisiting = !identity?.tenantLinkId && useAuthStore.getState().originalTenant !== null
  const tally: QuarantineTally = new Map()
  try {
    if (endedSession) {
      const ended = (write: QueuedWrite) => isOwnerless(write) || sameIdentity(write.owner, endedSession)
      await quarantineWhere(ended, 'TENANT_SWITCH_NOT_ALLOWED', tally)
    }
    if (!identity || (skippedFor !== undefined && !sameIdentity(skippedFor, identity))) {
      await quarantineWhere(isOwnerless, 'OWNER_UNKNOWN', tally)
    } else if (isVisiting) {
      await quarantineWhere(isOwnerless, 'TENANT_SWITCH_NOT_ALLOWED', tally)
    } else {
      await changeWrites(writes => {
        const adopted = writes.filter(write => isOwnerless(write) && !write.quarantine)
        return { put: adopted.map(write => ({ ...write, owner: identity })), result: undefined }
      })
    }
    localStorage.removeItem(ENDED_SESSION_NOTE)
    localStorage.removeItem(SKIPPED_NOTE)
  } catch (error) {
    const isForCurrent = skippedFor === undefined || sameIdentity(skippedFor, identity)
    leaveNote(SKIPPED_NOTE, isForCurrent ? identity : null)
    throw error
  } finally {
    announceQuarantine(tally)
  }
}
