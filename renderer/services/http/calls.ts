import type { AxiosRequestConfig, AxiosResponse } from 'axios'
import { apiClient } from './client'
import { IDEMPOTENCY_HEADER } from './requests'

type Answer<R> = Promise<AxiosResponse<R>>
export type CallOptions = AxiosRequestConfig

export const get = <R>(url: string, params?: object, options?: CallOptions): Answer<R> =>
  apiClient.get(url, { params, ...options })
export const post = <R = void>(url: string, body?: unknown, options?: CallOptions): Answer<R> =>
  apiClient.post(url, body, options)
export const put = <R = void>(url: string, body?: unknown, options?: CallOptions): Answer<R> =>
  apiClient.put(url, body, options)
export const patch = <R = void>(url: string, body?: unknown, options?: CallOptions): Answer<R> =>
  apiClient.patch(url, body, options)
export const remove = <R = void>(url: string, options?: CallOptions): Answer<R> => apiClient.delete(url, options)

/** The caller reports a failure itself. */
export const quiet = { skipGlobalErrorToast: true } as const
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
): Answer<R> {
  const form = new FormData()
  for (const file of [files].flat()) form.append(field, file)
  return apiClient.post(url, form, {
    ...options,
    // With the client's usual type the form would be sent as JSON.
    headers: { 'Content-Type': 'multipart/form-data' },
    onUploadProgress: ({ loaded, total }) => {
      if (total) onProgress?.((loaded / total) * 100)
    },
  })
}
