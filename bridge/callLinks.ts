import { normalizeExternalUrl } from './webAddress'

/** The page builds and checks call links by these rules; the host checks them again before the system opens one. */

export const TEL_URI_PATTERN = /^tel:\+?\d{3,20}$/

/** Where the telephony provider serves its recordings, subdomains included. */
export const RECORDING_URL_DOMAIN: string = import.meta.env.VITE_RECORDING_URL_DOMAIN || 'netgsm.com.tr'

/** The address to open. Undefined when it isn't a recording of the provider. */
export function normalizeRecordingUrl(value: unknown): string | undefined {
  // No backslash: the URL parser reads it as a slash, so the text would seem to name another host than the one opened.
  if (typeof value !== 'string' || !/^https:\/\/[^\\]+$/i.test(value)) return
  const url = normalizeExternalUrl(value)
  return url && `.${new URL(url).hostname}`.endsWith(`.${RECORDING_URL_DOMAIN}`) ? url : undefined
}

export const isAllowedRecordingUrl = (value: unknown) => normalizeRecordingUrl(value) !== undefined
