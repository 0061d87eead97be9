import { askHost, isWindowHidden } from '@/services/desktopAttention'

const MIN_INTERVAL_MS = 1000

let pending: { reveal: boolean } | undefined
let lastSentAt = Number.NEGATIVE_INFINITY

function send() {
  const request = pending
  pending = undefined
  lastSentAt = performance.now()
  void askHost(host => host.flashAttention?.(request))
}

/**
 * Makes the taskbar flash, unless the user is working in the window. `reveal` also shows a hidden window, without
 * taking the keyboard from another program. Several alerts at the same time cause one request.
 */
export function requestAttentionFlash(reveal: boolean) {
  if (!isWindowHidden() && document.hasFocus()) return
  if (pending) {
    pending.reveal ||= reveal
    return
  }
  pending = { reveal }
  setTimeout(send, Math.max(0, lastSentAt + MIN_INTERVAL_MS - performance.now()))
}

export async function showAndFocusWindow() {
  // Without a host the page can only focus itself.
  if ((await askHost(host => host.showAndFocus?.())) === undefined) window.focus()
}

/** A computer that sleeps doesn't ring. */
export const requestKeepAwake = (isOn: boolean) => void askHost(host => host.setKeepAwake?.(isOn))
