import type { InternalAxiosRequestConfig } from 'axios'

/** Describes a write in the user's terms, in case its failure must be explained later. */
export interface WriteSubject {
  /** A table's name or a document's number. */
  place?: string
  /** In lira. */
  amount?: number
  /** The ids of the checks that a payment is for. */
  checks?: readonly string[]
  /** In lira: the amount that these checks owed before the payment. Undefined where the server doesn't list it. */
  owed?: number
  /** True if the server hasn't told in time whether they still owe that: the queue asks again before it pays them. */
  isUnread?: boolean
  /** The ids of the checks that go to another table. */
  moved?: readonly string[]
}

/** The parts of a session that go into the headers of its requests. */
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
    /** The file may be a web page itself. Otherwise such a page counts as no answer. */
    mayBeWebPage?: boolean
    /** Describes the write if it is queued: the request itself may name neither table nor amount. */
    about?: WriteSubject
    /** The server was known to be away when the request was sent, so it was most likely not carried out. */
    sentWhileAway?: boolean
    /** The request failed because its user isn't signed in any more. No message about it is shown. */
    senderLeft?: boolean
    /** The server refused the request only because the access token couldn't be renewed at that moment. */
    awaitsRenewal?: boolean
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

/** The path without query, fragment and final slashes, as the files in `services/api` write it. */
export const bareApiPath = (address = ''): string => address.split(/[?#]/)[0]?.replace(/(?<=.)\/+$/, '') ?? ''
