import { create } from 'zustand'
import type { PosOrder } from '@/services/api/pos'
import { useOfflineStatus } from '@/services/offline/status'

/**
 * Checks with a change that still waits for the network, by the version that it was made on. Until the server knows of the
 * change, nobody may pay or edit them: it would happen twice, or to something else.
 */
const useQueuedChecks = create<{ versions: Readonly<Partial<Record<string, number>>> }>(() => ({ versions: {} }))

export const QUEUED_OFFLINE_TEXT = 'Bağlantı yok; işlem kuyruğa alındı.'

export const markQueued = ({ id, version = 0 }: PosOrder) =>
  useQueuedChecks.setState(({ versions }) => ({ versions: { ...versions, [id]: version } }))

// Nothing of this session is on its way any more.
useOfflineStatus.subscribe(({ pendingCount, heldCount }) => {
  if (pendingCount <= heldCount && Object.keys(useQueuedChecks.getState().versions).length > 0)
    useQueuedChecks.setState({ versions: {} })
})

/** Whether a check's change is still on its way. A newer version says that it has arrived. */
export function useIsQueued() {
  const { versions } = useQueuedChecks()
  return ({ id, version = 0 }: PosOrder) => {
    const queued = versions[id]
    return queued !== undefined && version <= queued
  }
}
