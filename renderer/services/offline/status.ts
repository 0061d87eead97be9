import { create } from 'zustand'
import type { QueuedWrite } from './writeQueue'

export interface SentWrite extends QueuedWrite {
  /** The server's id of the record that the write created. Null if it created none. */
  createdId: string | null
}

/** State of the offline layer, as screens show it. */
export interface OfflineSyncStatus {
  /** Whether the server answers, as far as is known. */
  online: boolean
  /** Writes that wait to be sent, those of other sessions included. */
  pendingCount: number
  /** The writes of this business that wait to be sent, by all users, in the order in which they were accepted. */
  waiting: readonly QueuedWrite[]
  /** Sent writes that the cached list of open checks may lack. */
  justSent: readonly SentWrite[]
  /** The quarantined writes of this business: they can't be sent as they are. */
  failed: readonly QueuedWrite[]
  /** Accepted writes that the store has lost. */
  lostCount: number
  /** Accepted writes that the store holds but can't read, without those that the user has confirmed. */
  unreadableCount: number
  syncing: boolean
  /** Milliseconds since 1970. */
  lastSyncAt: number | null
  lastError: string | null
  /** Message for the user. Null once it was read. */
  notice: string | null
  /** Increases when sent writes have changed lists on the server. */
  dataVersion: number
  /** Waiting writes that only another session may send. */
  heldCount: number
  quarantinedCount: number
  quarantinedOwnCount: number
}

export const useOfflineStatus = create<OfflineSyncStatus>(() => ({
  online: navigator.onLine,
  pendingCount: 0,
  waiting: [],
  justSent: [],
  failed: [],
  lostCount: 0,
  unreadableCount: 0,
  syncing: false,
  lastSyncAt: null,
  lastError: null,
  notice: null,
  dataVersion: 0,
  heldCount: 0,
  quarantinedCount: 0,
  quarantinedOwnCount: 0,
}))

/** Tells that a write was queued: it has neither succeeded nor failed yet. */
export const QUEUED_OFFLINE_TEXT = 'Bağlantı yok; işlem kuyruğa alındı.'
/** Tells that a write was queued although the server answers: earlier ones are still being sent. */
const QUEUED_BEHIND_TEXT = 'İşlem sıraya alındı; bekleyenlerin ardından gönderilecek.'
export const queuedText = ({ online }: OfflineSyncStatus) => (online ? QUEUED_BEHIND_TEXT : QUEUED_OFFLINE_TEXT)

/** For writes that the cached list of open checks contains. */
export const forgetSent = (listed: readonly SentWrite[]) =>
  useOfflineStatus.setState(({ justSent }) => ({ justSent: justSent.filter(write => !listed.includes(write)) }))

export const getOfflineSyncStatus = useOfflineStatus.getState
export const isOnline = () => getOfflineSyncStatus().online

export function clearNotice() {
  if (getOfflineSyncStatus().notice !== null) useOfflineStatus.setState({ notice: null })
}
