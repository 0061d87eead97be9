import { discardQuarantinedOps } from './quarantine'
import { clearNotice, useOfflineStatus } from './status'
import { requeueQuarantinedOps, syncNow } from './sync'

const operations = { syncNow, clearNotice, discardQuarantinedOps, requeueQuarantinedOps }

/** The one road by which a screen watches the waiting writes and acts on them. */
export const useOfflineSyncStatus = () => ({ ...useOfflineStatus(), ...operations })
