import { fieldsOf } from '@bridge/foreignData'
import type { RefocusRequest } from '@bridge/operations'
import type { BrowserWindow, WebContents } from 'electron'
import { attempt } from '../attempt'
import { getMainWindow } from '../hostState'

/**
 * After a native dialog on Windows the window can be active while its page gets no keys, and focusing the page changes
 * nothing. Only giving up the window's activation and taking it back helps. A window that isn't active is left alone.
 */

const WINDOW_REPAIR_MIN_GAP_MS = 250
const POINTER_REPAIR_MIN_INTERVAL_MS = 1000
/** How long a dialog's repair request waits for the window to become active. */
const DIALOG_REPAIR_GRACE_MS = 1500

type RefocusableWindow = Pick<
  BrowserWindow,
  'isDestroyed' | 'isVisible' | 'isMinimized' | 'isFocused' | 'blur' | 'focus' | 'setAlwaysOnTop'
> & { webContents: Pick<WebContents, 'isDestroyed' | 'isFocused' | 'focus'> }

type RefocusOutcome =
  | 'no-window'
  | 'reentrant'
  | 'not-focused'
  | 'pending'
  | 'page-only'
  | 'healthy'
  | 'throttled'
  | 'deferred'
  | 'repaired'
  | 'error'

const HANDLED: RefocusOutcome[] = ['page-only', 'healthy', 'throttled', 'deferred', 'repaired']
export const isRefocusHandled = (outcome: RefocusOutcome) => HANDLED.includes(outcome)

function normalizeRefocusRequest(raw: unknown): Required<RefocusRequest> {
  const { reason, pageHasFocus } = fieldsOf(raw)
  return {
    reason: reason === 'pointer' ? 'pointer' : 'dialog',
    pageHasFocus: typeof pageHasFocus === 'boolean' ? pageHasFocus : null,
  }
}

export function createWindowRefocuser(platform: NodeJS.Platform) {
  let isRepairing = false
  let lastRepairAt = -Infinity
  let pendingUntil = -Infinity
  let deferred: { timer: NodeJS.Timeout; window: RefocusableWindow } | undefined

  // The wall clock may be set back.
  const now = () => performance.now()

  const refocus = (window: RefocusableWindow | undefined, request?: unknown, isGapOver = false): RefocusOutcome =>
    attempt('Pencere odağı onarılamadı', () => decide(window, request, isGapOver)) ?? 'error'

  function decide(window: RefocusableWindow | undefined, request: unknown, isGapOver: boolean): RefocusOutcome {
    if (isRepairing) return 'reentrant'
    if (!window || window.isDestroyed()) return 'no-window'
    const { reason, pageHasFocus } = normalizeRefocusRequest(request)
    if (!window.isVisible() || window.isMinimized()) return 'not-focused'
    if (!window.isFocused()) {
      if (reason === 'pointer') return 'not-focused'
      pendingUntil = now() + DIALOG_REPAIR_GRACE_MS
      return 'pending'
    }
    const page = window.webContents
    if (page.isDestroyed()) return 'no-window'
    pendingUntil = -Infinity
    if (platform !== 'win32') {
      page.focus()
      return 'page-only'
    }
    const sinceRepairMs = now() - lastRepairAt
    if (reason === 'pointer') {
      if (pageHasFocus && page.isFocused()) return 'healthy'
      if (sinceRepairMs < POINTER_REPAIR_MIN_INTERVAL_MS) {
        page.focus()
        return 'throttled'
      }
    } else if (!isGapOver && sinceRepairMs < WINDOW_REPAIR_MIN_GAP_MS) {
      page.focus()
      repairLater(window, WINDOW_REPAIR_MIN_GAP_MS - sinceRepairMs)
      return 'deferred'
    }
    repair(window)
    return 'repaired'
  }

  function repair(window: RefocusableWindow) {
    clearTimeout(deferred?.timer)
    deferred = undefined
    isRepairing = true
    try {
      window.blur()
      window.focus()
      if (window.isDestroyed()) return
      if (!window.isFocused()) focusFromTop(window)
      if (!window.webContents.isDestroyed()) window.webContents.focus()
    } finally {
      lastRepairAt = now()
      isRepairing = false
    }
  }

  /** Several dialogs that close in a row cause one repair, of the window that was requested last. */
  function repairLater(window: RefocusableWindow, delayMs: number) {
    if (deferred) {
      deferred.window = window
      return
    }
    const timer = setTimeout(() => {
      const target = deferred?.window
      deferred = undefined
      refocus(target, { reason: 'dialog' }, true)
    }, delayMs)
    deferred = { timer, window }
  }

  /** Runs the repair that a dialog requested while the window wasn't active. */
  function onWindowFocus(window: RefocusableWindow): RefocusOutcome | undefined {
    if (isRepairing) return
    const isAwaited = now() <= pendingUntil
    pendingUntil = -Infinity
    return isAwaited ? refocus(window) : undefined
  }

  return {
    refocus: (window: RefocusableWindow | undefined, request?: unknown) => refocus(window, request),
    onWindowFocus,
  }
}

/** Gets past the Windows protection against stolen focus; the window never stays on top. */
export function focusFromTop(window: Pick<BrowserWindow, 'focus' | 'setAlwaysOnTop'>) {
  try {
    window.setAlwaysOnTop(true)
    window.focus()
  } finally {
    window.setAlwaysOnTop(false)
  }
}

export const windowRefocuser = createWindowRefocuser(process.platform)

export const refocusMainWindow = (request?: unknown) =>
  isRefocusHandled(windowRefocuser.refocus(getMainWindow(), request))
