import type { AxiosRequestConfig, AxiosResponse } from 'axios'
import { type AnyList, normalizeListResponse, normalizePagedList, unwrapValue, type ValueEnvelope } from '../lists'
import { apiClient } from './client'
import { IDEMPOTENCY_HEADER } from './requests'

export type CallOptions = AxiosRequestConfig

const body = async <R>(answer: Promise<AxiosResponse<R>>): Promise<R> => (await answer).data

let isReadingAhead = false

/** Whatever `read` asks for at once fails without a word: nobody has opened the screen that needs it. */
export function readAhead<R>(read: () => R): R {
  isReadingAhead = true
  try {
    return read()
  } finally {
    isReadingAhead = false
  }
}

/** The whole answer, for the few who read its headers or `fromCache`. */
export const getAnswer = <R>(url: string, params?: object, options?: CallOptions): Promise<AxiosResponse<R>> =>
  apiClient.get(url, { params, ...(isReadingAhead && quiet), ...options })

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

/** An answer that doesn't say how long its pages are has them as they were asked for. */
const askedPageSize = (params: object) =>
  'pageSize' in params && typeof params.pageSize === 'number' ? params.pageSize : undefined

/** One page of a list, with its place among the others. */
export const getPage = async <T>(url: string, params: object = {}, options?: CallOptions) =>
  normalizePagedList<T>(await get(url, params, options), askedPageSize(params))

/** The same of a list whose answer also says what all matching records are worth together, in lira. */
export async function getPageWithTotal<T>(url: string, params: object) {
  const answer = unwrapValue<AnyList<T> & { totalAmount?: number }>(await get(url, params))
  return { ...normalizePagedList<T>(answer, askedPageSize(params)), totalAmount: answer.totalAmount ?? 0 }
}

/** What some endpoints wrap and others send bare. */
export const unwrapped = async <T>(answer: Promise<T | ValueEnvelope<T>>): Promise<T> => unwrapValue(await answer)

/** A filter as a query: what nobody chose isn't sent. */
export const chosenOnly = (filter: object) =>
  Object.fromEntries(Object.entries(filter).filter(([, value]) => value !== ''))

/** The caller reports a failure itself. */
export const quiet = { skipGlobalErrorToast: true } as const
/** Nobody waits for it, and the next one isn't held up by a server that says nothing. */
export const inBackground = { ...quiet, timeout: 20_000 } as const
/** For writes that take minutes on a healthy server: ended earlier, they would be sent again while they still run. */
export const takesLong = { timeout: 10 * 60_000 } as const
/** The answer is a file. */
export const bytes = { responseType: 'blob' } as const

/** The server carries out a write with this key once, however often it arrives. */
export const once = (idempotencyKey: string | undefined): CallOptions =>
  idempotencyKey ? { headers: { [IDEMPOTENCY_HEADER]: idempotencyKey } } : {}

/** A path with its parameters encoded: path`/customers/${id}`. */
export const path = (text: TemplateStringsArray, ...parameters: (string | number)[]) =>
  String.raw({ raw: text }, ...parameters.map(encodeURIComponent))

interface UploadOptions extends CallOptions {
  /** Percent of the bytes sent, told only while their total is known. */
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
