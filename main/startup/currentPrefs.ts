import { app } from 'electron'
import { host } from '../hostState'
import { type DesktopPrefs, writeDesktopPrefs } from './desktopPrefs'

/** Holds for this run also when the file can't be written. */
export function changeDesktopPrefs(changes: Partial<DesktopPrefs>) {
  host.desktopPrefs = { ...host.desktopPrefs, ...changes }
  writeDesktopPrefs(app.getPath('userData'), host.desktopPrefs)
}
