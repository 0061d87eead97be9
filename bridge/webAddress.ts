/** Checks addresses from pages and servers before anything opens them. */

const MAX_URL_LENGTH = 2000

const BLANK_OR_CONTROL = /[\s\x7f]|[^\x20-\uffff]/

export function parseUrl(value: unknown): URL | undefined {
  if (typeof value !== 'string' || value.length > MAX_URL_LENGTH || BLANK_OR_CONTROL.test(value)) return
  return URL.parse(value) ?? undefined
}

/** The address as the URL parser writes it, so that the tested address is also the one opened. */
export function normalizeExternalUrl(value: unknown): string | undefined {
  const url = parseUrl(value)
  if (!url || !['http:', 'https:'].includes(url.protocol)) return
  // The parser lets port 0 pass.
  if (url.username || url.password || url.port === '0') return
  return url.href.length <= MAX_URL_LENGTH ? url.href : undefined
}
