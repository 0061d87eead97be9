import type { AxiosRequestConfig, AxiosResponse } from 'axios'
import { readApiError } from '@/utils/apiErrors'
import { wait } from '@/utils/wait'
import {
  type AnyList,
  type AnyRecord,
  normalizeListResponse,
  normalizePagedList,
  unwrapRecord,
  unwrapValue,
  type ValueEnvelope,
} from '../lists'
import { refetchPage } from '../queryCache'
import { apiClient, currentSender, LONG_WORK_MS } from './client'
import { IDEMPOTENCY_HEADER, type Sender } from './requests'

export type CallOptions = AxiosRequestConfig

const body = async <R>(answer: Promise<AxiosResponse<R>>): Promise<R> => (await answer).data

let isPrefetching = false

/** Requests that `read` sends before it returns report no failure: the user hasn't opened their screen yet. */
export function prefetch<R>(read: () => R): R {
  isPrefetching = true
  try {
    return read()
  } finally {
    isPrefetching = false
  }
}

/** Returns the whole answer, for callers that need its headers or `fromCache`. */
export const getAnswer = <R>(url: string, params?: object, options?: CallOptions): Promise<AxiosResponse<R>> =>
  apiClient.get(url, { params, ...(isPrefetching && quiet), ...options })

export const get = <R>(url: string, params?: object, options?: CallOptions) => body(getAnswer<R>(url, params, options))
export const post = <R = void>(url: string, data?: unknown, options?: CallOptions) =>
  body<R>(apiClient.post(url, data, options))
export const put = <R = void>(url: string, data?: unknown, options?: CallOptions) =>
  body<R>(apiClient.put(url, data, options))
export const patch = <R = void>(url: string, data?: unknown, options?: CallOptions) =>
  body<R>(apiClient.patch(url, data, options))
export const remove = <R = void>(url: string, options?: CallOptions) => body<R>(apiClient.delete(url, options))

/** A whole list, in whichever form the server sends it. */
export const getList = async <T>(url: string, params?: object, options?: CallOptions): Promise<T[]> =>
  normalizeListResponse<T>(await get(url, params, options)).items

/** The requested page size. It applies if the answer doesn't name its own. */
const askedPageSize = (params: object) =>
  'pageSize' in params && typeof params.pageSize === 'number' ? params.pageSize : undefined

/** One page of a list, with its place among the others. */
export const getPage = async <T>(url: string, params: object = {}, options?: CallOptions) =>
  normalizePagedList<T>(await get(url, params, options), askedPageSize(params))

/** One page of a list, with the sum of all matching records in lira. */
export async function getPageWithTotal<T>(url: string, params: object, options?: CallOptions) {
  const answer = unwrapValue<AnyList<T> & { totalAmount?: number }>(await get(url, params, options))
  return { ...normalizePagedList<T>(answer, askedPageSize(params)), totalAmount: answer.totalAmount ?? 0 }
}

/** Takes the payload out of the envelope that some endpoints put around it. */
export const unwrapped = async <T>(answer: Promise<T | ValueEnvelope<T>>): Promise<T> => unwrapValue(await answer)

/** Like `unwrapped`, for endpoints that may also name the envelope's field `data`. */
export const unwrappedRecord = async <T>(answer: Promise<AnyRecord<T>>): Promise<T> => unwrapRecord(await answer)

/**
 * Null if nothing is stored yet: the server then sends an empty response or 404. Any other failure is thrown, so that
 * it doesn't look like a missing record.
 */
export async function getIfStored<T extends object>(url: string): Promise<T | null> {
  try {
    return (await unwrapped(get<T | null>(url, undefined, quiet))) || null
  } catch (error) {
    if (readApiError(error).status === 404) return null
    throw error
  }
}

/** Replaces null by an empty list in the named fields: many servers send null for a list without entries. */
export async function withLists<Name extends string, T extends Record<Name, readonly unknown[]>>(
  answer: Promise<T>,
  ...names: Name[]
): Promise<T> {
  const record = await answer
  const lists: { [Key in Name]?: readonly unknown[] } = record
  for (const name of names) lists[name] ??= []
  return record
}

/** Turns a filter into query parameters: empty ones aren't sent. */
export const chosenOnly = (filter: object) =>
  Object.fromEntries(Object.entries(filter).filter(([, value]) => value !== ''))

/** The caller reports a failure itself. */
export const quiet = { skipGlobalErrorToast: true } as const
/** For requests that no user waits for. The timeout keeps a silent server from holding up the next one. */
export const inBackground = { ...quiet, timeout: 20_000 } as const
/** For work that must go on if another user signs in before the answer. The caller reports a failure itself. */
export const followedUp = () => ({ ...quiet, sender: currentSender() })
/** For requests that take minutes on a healthy server. Ended earlier, they would be sent again while they still run. */
export const takesLong = { timeout: LONG_WORK_MS } as const
/** The answer is a file. */
export const bytes = { responseType: 'blob' } as const

/**
 * Returns a file that the server makes from its current records, and refreshes the page, which may still show older
 * figures. The file doesn't wait for that.
 */
export async function thenRefreshPage<R>(file: Promise<R>): Promise<R> {
  const answer = await file
  refetchPage()
  return answer
}

const keyWatchers = new Map<string, () => void>()

/** Calls `note` when the first request with the idempotency key is made. Returns the function that ends this. */
export function watchKey(idempotencyKey: string, note: () => void) {
  keyWatchers.set(idempotencyKey, note)
  return () => void keyWatchers.delete(idempotencyKey)
}

/** The server carries out a write with this key once, however often it arrives. */
export function once(idempotencyKey: string): CallOptions {
  keyWatchers.get(idempotencyKey)?.()
  keyWatchers.delete(idempotencyKey)
  return { headers: { [IDEMPOTENCY_HEADER]: idempotencyKey } }
}

/**
 * The key of one of several requests that a write sends, by its place from 0. All keys are UUIDs. The first request
 * carries the write's own key.
 */
export const keyAt = (place: number, idempotencyKey: string) =>
  place === 0 ? idempotencyKey : idempotencyKey.slice(0, -12) + String(place).padStart(12, '0')

/** Options for a request in `untilAnswered`. The short timeout leaves time for a second try on a silent line. */
export const sentAgain = (idempotencyKey: string, sender: Sender): CallOptions => ({
  ...quiet,
  ...once(idempotencyKey),
  timeout: 30_000,
  sender,
})

const CLAIM_TIMEOUT_MS = 15_000
const CLAIM_RETRY_MS = 2000

/**
 * Asks the server for work that only one computer gets. If the answer gets lost, the server counts the work as taken and
 * offers it to nobody else, so the same request is sent once more. The caller reports a failure itself.
 */
export async function postClaim(url: string, data?: unknown) {
  const request = { ...followedUp(), ...once(crypto.randomUUID()), timeout: CLAIM_TIMEOUT_MS }
  const send = () => post<unknown>(url, data, request)
  try {
    return await send()
  } catch (error) {
    const { status = 500 } = readApiError(error)
    if (status < 500) throw error
    await wait(CLAIM_RETRY_MS)
    return send()
  }
}

/** A path with its parameters encoded: path`/customers/${id}`. */
export const path = (text: TemplateStringsArray, ...parameters: (string | number)[]) =>
  String.raw({ raw: text }, ...parameters.map(encodeURIComponent))

interface UploadOptions extends CallOptions {
  /** Gets the percentage of bytes sent. Not called while their total is unknown. */
  onProgress?: (percent: number) => void
}

/** Sends one file, or several in fields of the same name. */
export function upload<R>(
  url: string,
  field: string,
  files: Blob | readonly Blob[],
  { onProgress, ...options }: UploadOptions = {},
): Promise<R> {
  const form = new FormData()
  for (const file of [files].flat()) form.append(field, file)
  return post(url, form, {
    ...options,
    // With the client's usual type the form would be sent as JSON.
    headers: { ...options.headers, 'Content-Type': 'multipart/form-data' },
    onUploadProgress: ({ loaded, total }) => {
      if (total) onProgress?.((loaded / total) * 100)
    },
  })
}
