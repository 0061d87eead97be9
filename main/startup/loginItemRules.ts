import type { DesktopPrefs } from './desktopPrefs'
import { HIDDEN_LAUNCH_ARG } from './launchRules'

/**
 * The first run writes the start-at-login entry. After that the system's own state prevails: a disabled or removed
 * entry stays as it is. Only an enabled entry that starts the wrong program is repaired, because writing an entry also
 * enables it.
 */

interface LoginItemEntry {
  path: string
  args: string[]
  enabled: boolean
}

export type LoginItemReading = LoginItemEntry | 'none' | 'unreadable'

interface LoginItemDecision {
  /** Write the entry now, on or off as `prefs.openAtLogin` says. */
  apply: boolean
  reason: 'first-run' | 'in-sync' | 'repair-args' | 'path-moved' | 'os-disabled' | 'os-removed' | 'unreadable'
  prefs: DesktopPrefs
}

export function sameWindowsExePath(a: string, b: string) {
  const normalize = (path: string) =>
    path
      .trim()
      .replace(/^"(.*)"$/, '$1')
      .replaceAll('/', '\\')
      .toLowerCase()
  return normalize(a) !== '' && normalize(a) === normalize(b)
}

/** `readEntry` looks up the entry that starts one executable. */
export function decideWindowsLoginItem(
  prefs: DesktopPrefs,
  execPath: string,
  readEntry: (execPath: string) => LoginItemReading,
): LoginItemDecision {
  const here = { ...prefs, loginItemPath: execPath }
  const current = readEntry(execPath)
  if (typeof current === 'object' && !current.enabled) {
    return { apply: false, reason: 'os-disabled', prefs: { ...here, openAtLogin: false, loginItemApplied: true } }
  }
  if (!prefs.loginItemApplied) return { apply: true, reason: 'first-run', prefs: { ...here, loginItemApplied: true } }
  if (current === 'unreadable') return { apply: false, reason: 'unreadable', prefs }
  if (current !== 'none') {
    const isRight = current.args.includes(HIDDEN_LAUNCH_ARG) && sameWindowsExePath(current.path, execPath)
    return { apply: !isRight, reason: isRight ? 'in-sync' : 'repair-args', prefs: { ...here, openAtLogin: true } }
  }

  const { loginItemPath, openAtLogin } = prefs
  const hasMoved = loginItemPath !== null && !sameWindowsExePath(loginItemPath, execPath)
  const previous = hasMoved ? readEntry(loginItemPath) : 'none'
  if (previous === 'unreadable') return { apply: false, reason: 'unreadable', prefs }
  if (previous !== 'none' && previous.enabled) {
    return { apply: true, reason: 'path-moved', prefs: { ...here, openAtLogin: true } }
  }
  const off = { ...prefs, openAtLogin: false }
  if (previous !== 'none') return { apply: false, reason: 'os-disabled', prefs: off }
  return { apply: false, reason: openAtLogin ? 'os-removed' : 'in-sync', prefs: off }
}

/** Never rewritten after the first run: on macOS that would add back what the user removed. */
export function decideMacLoginItem(prefs: DesktopPrefs, isOn: boolean | undefined): LoginItemDecision {
  if (!prefs.loginItemApplied) return { apply: true, reason: 'first-run', prefs: { ...prefs, loginItemApplied: true } }
  if (isOn === undefined) return { apply: false, reason: 'unreadable', prefs }
  if (isOn === prefs.openAtLogin) return { apply: false, reason: 'in-sync', prefs }
  return { apply: false, reason: 'os-removed', prefs: { ...prefs, openAtLogin: isOn } }
}

/** The system often refuses a write without an error. An entry that can't be read back counts as written. */
export function windowsReadBackMatches(requested: boolean, entry: LoginItemReading) {
  if (entry === 'unreadable') return true
  return entry === 'none' ? !requested : entry.enabled === requested
}

export function macReadBackMatches(requested: boolean, settings: { openAtLogin: boolean; status: string } | undefined) {
  if (!settings || (requested && settings.status === 'requires-approval')) return true
  return settings.openAtLogin === requested
}
