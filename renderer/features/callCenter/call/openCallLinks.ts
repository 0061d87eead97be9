import { normalizeRecordingUrl, TEL_URI_PATTERN } from '@bridge/callLinks'
import { askHost } from '@/services/desktopAttention'

/** Whether the system's telephone program took the link. */
export async function openTelLink(uri: string | undefined): Promise<boolean> {
  if (!uri || !TEL_URI_PATTERN.test(uri)) return false
  if (window.desktopBridge) return (await askHost(host => host.openTelUri?.(uri))) === true
  const link = Object.assign(document.createElement('a'), { href: uri, hidden: true })
  document.body.append(link)
  link.click()
  link.remove()
  return true
}

/** Whether the browser took the recording's address. */
export async function openCallRecording(address: string | null | undefined): Promise<boolean> {
  const url = normalizeRecordingUrl(address)
  if (!url) return false
  if (window.desktopBridge) return (await askHost(host => host.openRecordingUrl?.(url))) === true
  window.open(url, '_blank', 'noopener,noreferrer')
  return true
}
