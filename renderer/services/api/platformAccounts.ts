import type { PlatformSyncStatus } from '../enums/marketplaces'

// The business has accounts on marketplaces, which sell its goods, and on food platforms, which bring its couriers
// orders. The server describes both in the same way.

/** A field of the access data that a platform requires. */
export interface CredentialField {
  key: string
  label: string
  required?: boolean
  /** "password" for secrets that must not be readable on the screen. */
  inputType?: string | null
  placeholder?: string | null
  helpText?: string | null
}

/** A platform that the server can talk to. */
export interface PlatformDescriptor {
  platform: number
  name: string
  description?: string | null
  fields: CredentialField[]
}

/** Access data by its field's key. */
export type Credentials = Partial<Record<string, string>>

/** Result of the last synchronisation of an account. */
export interface SyncState {
  lastSyncAt?: string | null
  lastSyncStatus?: PlatformSyncStatus | null
  lastErrorMessage?: string | null
}

export interface SyncLog {
  id: string
  /** Kind of data that was exchanged. Marketplaces and food platforms have separate numberings. */
  syncType: number
  status?: PlatformSyncStatus | null
  startedAt: string
  recordsProcessed?: number
  recordsFailed?: number
  message?: string | null
}

export interface ConnectionTestResult {
  success: boolean
  /** Name of the account on the platform. */
  accountInfo?: string | null
  message?: string | null
}
