import { discardQuarantinedOps } from './quarantine'
import { clearNotice, useOfflineStatus } from './status'
import { requeueQuarantinedOps, syncNow } from './sync'

const operations = { syncNow, clearNotice, discardQuarantinedOps, requeueQuarantinedOps }

/** The state of the offline layer, with the operations that a screen offers for it. */
export const useOfflineSyncStatus = () => ({ ...useOfflineStatus(), ...operations })
