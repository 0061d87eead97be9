/*
 * Runs the launch sync and the user's switch on a simulated Windows, where a map plays the
 * registry and the preferences live in a temporary folder. Each simulated start reads the
 * preferences from disk again, so a choice must have been stored to survive.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { host } from '../hostState'
import { readDesktopPrefs } from './desktopPrefs'
import { setOpenAtLoginFromUser, syncLoginItemOnLaunch } from './loginItem'

/** The registry's Run key: the command line of each entry. */
const runKey = new Map<string, string>()
/**
 * Read by the mocked `getPath` at call time, so each test gets the folder that `beforeEach` made.
 */
let userData = ''

/**
 * Spaces inside quotes don't split: `"C:\Kasa 1\a.exe" --hidden` gives the two words `C:\Kasa
 * 1\a.exe` and `--hidden`.
 */
const wordsOf = (commandLine: string) => commandLine.match(/"[^"]*"|\S+/g)?.map(word => word.replaceAll('"', '')) ?? []

vi.mock('electron', () => ({
  app: {
    isPackaged: true,
    getPath: () => userData,
    setLoginItemSettings({ openAtLogin, name = '', path, args = [] }: Electron.Settings) {
      if (openAtLogin) runKey.set(name, [`"${path}"`, ...args].join(' '))
      else runKey.delete(name)
    },
    /** Like Electron, reads the `path` option as a command line, whose first word is the program. */
    getLoginItemSettings({ path: wanted = '' }) {
      const items = [...runKey].map(([name, command]) => {
        const [path, ...args] = wordsOf(command)
        return { name, path, args, enabled: true }
      })
      // An unquoted path would be cut to `C:\Users\Kasa` here and match no entry.
      return { launchItems: items.filter(({ path }) => path === wordsOf(wanted)[0]) }
    },
  },
}))

beforeEach(() => {
  userData = mkdtempSync(join(tmpdir(), 'login-'))
  vi.stubGlobal('process', {
    ...process,
    platform: 'win32',
    execPath: 'C:\\Users\\Kasa 1\\AppData\\Local\\Programs\\Korvanta\\Korvanta.exe',
  })
})
afterEach(() => {
  vi.unstubAllGlobals()
  rmSync(userData, { recursive: true })
})

function isOnAfterStart() {
  host.desktopPrefs = readDesktopPrefs(userData)
  syncLoginItemOnLaunch(undefined)
  return host.desktopPrefs.openAtLogin
}

test('for a user with a space in the name, start at login stays on, and can be switched off and on', () => {
  // The first start writes the entry. The second must find it, or it would take the entry for
  // removed and switch the preference off.
  expect([isOnAfterStart(), isOnAfterStart()]).toEqual([true, true])
  for (const isOn of [false, true]) {
    setOpenAtLoginFromUser(isOn)
    expect([host.desktopPrefs.openAtLogin, isOnAfterStart(), runKey.size === 1]).toEqual([isOn, isOn, isOn])
  }
})
