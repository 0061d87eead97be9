import { isAbsolute, relative, resolve } from 'node:path'

/** Argument of the start-at-login entry: the window loads but stays in the tray. */
export const HIDDEN_LAUNCH_ARG = '--hidden'

/** Current macOS never reports a start at login; there the window shows. */
export const isHiddenLaunch = (argv: string[], macLogin?: { wasOpenedAtLogin: boolean }) =>
  argv.includes(HIDDEN_LAUNCH_ARG) || macLogin?.wasOpenedAtLogin === true

/** In doubt the answer is production: no developer tools, no development server. */
export function isRunningFromSourceTree(program: { isPackaged: boolean; resourcesPath: string; appPath: string }) {
  if (program.isPackaged) return false
  const path = relative(resolve(program.resourcesPath), resolve(program.appPath))
  return path.startsWith('..') || isAbsolute(path)
}

/** Many Linux desktops show no tray icon, and a hidden window without one can't be reached again. */
export const isCloseToTraySupported = (platform: NodeJS.Platform) => platform === 'win32' || platform === 'darwin'

/** On macOS the Dock icon brings the window back even without a tray. */
export const canHideWindow = (platform: NodeJS.Platform, hasTray: boolean) =>
  isCloseToTraySupported(platform) && (hasTray || platform === 'darwin')
