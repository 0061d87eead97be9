import type { DesktopBridge } from '@bridge/operations'
import { createListeners } from '@/utils/listeners'

/** Undefined without a host, if the host is too old to know the call, or if the call fails. */
export async function askHost<Answer>(ask: (host: Partial<DesktopBridge>) => Promise<Answer> | undefined) {
  try {
    return window.desktopBridge && (await ask(window.desktopBridge))
  } catch {
    return undefined
  }
}

// In the tray the page runs on at full speed, and the browser calls it visible. Only the host knows that it is hidden.

const changes = createListeners<boolean>('[windowVisibility] dinleyici hatası:')

/** Calls the listener with true when the window hides, and with false when it shows again. */
export const subscribeWindowVisibility = changes.add

let isHiddenByHost = false
let stopFollowing = () => {}

/** Minimised, in the tray, or behind another browser tab. */
export const isWindowHidden = () => isHiddenByHost || document.hidden

interface FocusManager {
  /** Undefined: the library reads the page's own visibility. */
  setFocused: (isFocused?: boolean) => void
}

/** Pauses queries that don't poll in the background while the window is hidden. Returns a function to stop this. */
export function startWindowVisibilityBridge(focusManager: FocusManager): () => void {
  stopFollowing()
  let isRunning = true
  let hasHeard = false

  const apply = (isVisible: boolean) => {
    if (isHiddenByHost === !isVisible) return
    isHiddenByHost = !isVisible
    focusManager.setFocused(isVisible ? undefined : false)
    changes.call(isHiddenByHost)
  }
  const unsubscribe = window.desktopBridge?.onWindowVisibilityChange?.(isVisible => {
    hasHeard = true
    if (isRunning) apply(isVisible)
  })
  // A change that comes before the answer is newer than the answer.
  askHost(host => host.getWindowVisibility?.()).then(isVisible => {
    if (isRunning && !hasHeard && isVisible !== undefined) apply(isVisible)
  })
  stopFollowing = () => {
    if (!isRunning) return
    isRunning = false
    unsubscribe?.()
    apply(true)
  }
  return stopFollowing
}
