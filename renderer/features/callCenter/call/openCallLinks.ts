import { normalizeRecordingUrl, TEL_URI_PATTERN } from '@bridge/callLinks'
import { askHost } from '@/services/desktopAttention'

/** Opens a link in the system's telephone program. Returns whether that worked. */
export async function openTelLink(uri: string | undefined): Promise<boolean> {
  if (!uri || !TEL_URI_PATTERN.test(uri)) return false
  if (window.desktopBridge) return (await askHost(host => host.openTelUri?.(uri))) === true
  const link = Object.assign(document.createElement('a'), { href: uri, hidden: true })
  document.body.append(link)
  link.click()
  link.remove()
  return true
}

/** Opens a recording in the browser. Returns whether that worked. */
export async function openCallRecording(address: string | null | undefined): Promise<boolean> {
  const url = normalizeRecordingUrl(address)
  if (!url) return false
  if (window.desktopBridge) return (await askHost(host => host.openRecordingUrl?.(url))) === true
  window.open(url, '_blank', 'noopener,noreferrer')
  return true
}
