import { create } from 'zustand'
import type { QueuedWrite } from './writeQueue'

export interface SentWrite extends QueuedWrite {
  /** The record that it made, as the server calls it. */
  createdId: string | null
}

/** What the user sees of the offline layer. */
export interface OfflineSyncStatus {
  /** Whether the server answers, as far as is known. */
  online: boolean
  /** Writes that wait to be sent, those of other sessions included. */
  pendingCount: number
  /** The writes of this business themselves, whoever made them, in their order. */
  waiting: readonly QueuedWrite[]
  /** Sent a moment ago, while screens may still show the lists from before. */
  justSent: readonly SentWrite[]
  /** Those of them that can't be sent as they are. */
  failed: readonly QueuedWrite[]
  /** Accepted writes that the store has lost. */
  lostCount: number
  /** Those that it holds but can't be read. */
  unreadableCount: number
  syncing: boolean
  /** Milliseconds since 1970. */
  lastSyncAt: number | null
  lastError: string | null
  /** News for the user, until they have been read. */
  notice: string | null
  /** Grows when sending has changed what the server lists. */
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

/** Without a network some writes wait in this computer: no success yet, and no failure. */
export const QUEUED_OFFLINE_TEXT = 'Bağlantı yok; işlem kuyruğa alındı.'

export const getOfflineSyncStatus = useOfflineStatus.getState
export const isOnline = () => getOfflineSyncStatus().online

export function clearNotice() {
  if (getOfflineSyncStatus().notice !== null) useOfflineStatus.setState({ notice: null })
}
