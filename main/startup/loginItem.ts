import { isDeepStrictEqual } from 'node:util'
import { app, type LoginItemSettings } from 'electron'
import { attempt } from '../attempt'
import { host } from '../hostState'
import { changeDesktopPrefs } from './currentPrefs'
import { HIDDEN_LAUNCH_ARG, isCloseToTraySupported } from './launchRules'
import {
  decideMacLoginItem,
  decideWindowsLoginItem,
  type LoginItemReading,
  macReadBackMatches,
  windowsReadBackMatches,
} from './loginItemRules'

/** The name of the Windows Run value, which the uninstaller removes. */
const LOGIN_ITEM_NAME = 'Korvanta'

/** A development build would register the development runtime; Linux has no entry. */
export const isLoginItemSupported = () => app.isPackaged && isCloseToTraySupported(process.platform)

function readWindowsLoginItem(execPath: string): LoginItemReading {
  const entry = attempt('Oturum açılışı kaydı okunamadı', () => {
    // Electron reads `path` as a command line: without quotes the program's name would end at its first space.
    const { launchItems } = app.getLoginItemSettings({ path: `"${execPath}"`, args: [HIDDEN_LAUNCH_ARG] })
    return launchItems.find(item => item.name === LOGIN_ITEM_NAME) ?? 'none'
  })
  return entry ?? 'unreadable'
}

const readMacLoginItem = () => attempt('Oturum açılışı kaydı okunamadı', () => app.getLoginItemSettings())

function writeLoginItem(openAtLogin: boolean) {
  const isWritten = attempt('Oturum açılışında başlatma ayarlanamadı', () => {
    app.setLoginItemSettings({
      openAtLogin,
      ...(process.platform === 'win32' && {
        path: process.execPath,
        args: [HIDDEN_LAUNCH_ARG],
        name: LOGIN_ITEM_NAME,
        ...(openAtLogin && { enabled: true }),
      }),
    })
    return true
  })
  return isWritten === true
}

/** Must run before the tray is created, whose checkbox shows the system's real state. */
export function syncLoginItemOnLaunch(macSettings: LoginItemSettings | undefined) {
  if (!isLoginItemSupported()) return
  attempt('Oturum açılışı kaydı uzlaştırılamadı (devam ediliyor)', () => {
    const before = host.desktopPrefs
    const { apply, reason, prefs } =
      process.platform === 'win32'
        ? decideWindowsLoginItem(before, process.execPath, readWindowsLoginItem)
        : decideMacLoginItem(before, (macSettings ?? readMacLoginItem())?.openAtLogin)
    // A first run whose entry wasn't written tries again at the next launch.
    const loginItemApplied =
      apply && !writeLoginItem(prefs.openAtLogin) ? before.loginItemApplied : prefs.loginItemApplied
    const after = { ...prefs, loginItemApplied }
    if (!isDeepStrictEqual(after, before)) changeDesktopPrefs(after)
    if (reason !== 'in-sync') console.log(`[Main] Oturum açılışı kaydı: ${reason} (açık=${after.openAtLogin})`)
  })
}

const loginItemWriteVerified = (openAtLogin: boolean) =>
  process.platform === 'win32'
    ? windowsReadBackMatches(openAtLogin, readWindowsLoginItem(process.execPath))
    : macReadBackMatches(openAtLogin, readMacLoginItem())

export function setOpenAtLoginFromUser(openAtLogin: boolean) {
  if (!writeLoginItem(openAtLogin) || !loginItemWriteVerified(openAtLogin)) {
    console.warn(
      '[Main] Oturum açılışı tercihi değiştirilemedi ya da OS kaydı isteneni yansıtmıyor ' +
        `(istenen=${openAtLogin}); mevcut durum korunuyor.`,
    )
    return
  }
  changeDesktopPrefs({
    openAtLogin,
    loginItemApplied: true,
    ...(process.platform === 'win32' && { loginItemPath: process.execPath }),
  })
}
