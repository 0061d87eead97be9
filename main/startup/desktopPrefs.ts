import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fieldsOf, isRecord, parseJson } from '@bridge/foreignData'
import { attempt } from '../attempt'
import { writeAtomically } from '../writeAtomically'

/** Preferences of this computer, stored in one small file in the user data folder. The uninstaller deletes it. */
export interface DesktopPrefs {
  readonly openAtLogin: boolean
  /** The user was told once that the program goes on in the tray. */
  readonly trayHintShown: boolean
  /** The start-at-login entry was written once; from then on the system's own state rules. */
  readonly loginItemApplied: boolean
  /** Windows: the executable that the entry was written for. */
  readonly loginItemPath: string | null
}

export const DEFAULT_DESKTOP_PREFS: DesktopPrefs = {
  openAtLogin: true,
  trayHintShown: false,
  loginItemApplied: false,
  loginItemPath: null,
}

const DESKTOP_PREFS_FILE_NAME = 'desktop-prefs.json'
export const desktopPrefsPath = (userDataDir: string) => join(userDataDir, DESKTOP_PREFS_FILE_NAME)

export function parseDesktopPrefs(raw: string): DesktopPrefs {
  const json = parseJson(raw)
  const stored = fieldsOf(json)
  const flag = (name: 'openAtLogin' | 'trayHintShown' | 'loginItemApplied') => {
    const value = stored[name]
    return typeof value === 'boolean' ? value : DEFAULT_DESKTOP_PREFS[name]
  }
  const { loginItemPath } = stored
  return {
    openAtLogin: flag('openAtLogin'),
    trayHintShown: flag('trayHintShown'),
    loginItemApplied: flag('loginItemApplied'),
    loginItemPath: typeof loginItemPath === 'string' && loginItemPath.trim() ? loginItemPath : null,
  }
}

export function readDesktopPrefs(userDataDir: string): DesktopPrefs {
  const path = desktopPrefsPath(userDataDir)
  if (!existsSync(path)) return DEFAULT_DESKTOP_PREFS
  const raw = attempt('Masaüstü tercihleri okunamadı (varsayılanlar kullanılıyor)', () => readFileSync(path, 'utf8'))
  if (raw !== undefined && isRecord(parseJson(raw))) return parseDesktopPrefs(raw)
  // A damaged file isn't a first run, which would switch start-at-login back on for a user who had switched it off.
  return { ...DEFAULT_DESKTOP_PREFS, loginItemApplied: true }
}

export const writeDesktopPrefs = (userDataDir: string, prefs: DesktopPrefs) =>
  writeAtomically(desktopPrefsPath(userDataDir), `${JSON.stringify(prefs, null, 2)}\n`)
