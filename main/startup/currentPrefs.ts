import { app } from 'electron'
import { host } from '../hostState'
import { type DesktopPrefs, writeDesktopPrefs } from './desktopPrefs'

/** If the file can't be written, the changes still apply until the program ends. */
export function changeDesktopPrefs(changes: Partial<DesktopPrefs>) {
  host.desktopPrefs = { ...host.desktopPrefs, ...changes }
  writeDesktopPrefs(app.getPath('userData'), host.desktopPrefs)
}
