import type { InternalAxiosRequestConfig } from 'axios'

/** As people know it, should the write have to be explained later. */
export interface WriteSubject {
  /** A table's name or a document's number. */
  place?: string
  /** In lira. */
  amount?: number
  /** The ids of the checks that a payment is for. */
  checks?: readonly string[]
  /** In lira: what these checks owed before the payment. Undefined where the server doesn't list it. */
  owed?: number
  /** The ids of the checks that go to another table. */
  moved?: readonly string[]
}

/** A session, as far as its requests name it. */
export interface Sender {
  token: string | null
  activeBranchId: string | null
}

declare module 'axios' {
  interface AxiosRequestConfig {
    /** The session in which a payment of several requests began. The user may have left since. */
    sender?: Sender
    /** The caller reports a failure itself. */
    skipGlobalErrorToast?: boolean
    /** What a write without a server is about: its request may name neither table nor amount. */
    about?: WriteSubject
    /** The server was known to be away: nobody expects that it was carried out. */
    sentWhileAway?: boolean
    /** The server refused it because its sender's session is over, and the sender isn't signed in any more. */
    senderLeft?: boolean
    /** Sent again after the access token was renewed. */
    _retry?: boolean
    /** Sent again with a token that the session had got meanwhile. */
    _bearerRetry?: boolean
  }
}

export const IDEMPOTENCY_HEADER = 'X-Idempotency-Key'

export function requestHeader({ headers }: InternalAxiosRequestConfig, name: string): string | null {
  const value = headers.get(name)
  return typeof value === 'string' && value ? value : null
}

export const requestBearerToken = (request: InternalAxiosRequestConfig): string | null =>
  requestHeader(request, 'Authorization')?.match(/^\s*bearer\s+(\S+)/i)?.[1] ?? null

/** The path alone, as the service objects write it. */
export const bareApiPath = (address = ''): string => address.split(/[?#]/)[0]?.replace(/(?<=.)\/+$/, '') ?? ''
