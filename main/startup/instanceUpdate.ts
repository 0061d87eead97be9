import { isRecord } from '@bridge/foreignData'
import type { MessageBoxOptions } from 'electron'

/**
 * A newer version can't start while an older one runs. It passes its version along when it requests the lock, and the
 * running program offers to close. The data comes from another process: only checked parts reach the dialog and the
 * log.
 */

const MAX_VERSION_LENGTH = 64
const MAX_EXEC_PATH_LENGTH = 1024

export const buildSingleInstanceData = (version: string, execPath: string) => ({
  ...(version.length <= MAX_VERSION_LENGTH && { version }),
  ...(execPath.length <= MAX_EXEC_PATH_LENGTH && { execPath }),
})

/** "v1.2.3-beta" is 1, 2, 3. */
function parseVersion(value: unknown): number[] | undefined {
  if (typeof value !== 'string' || value.length > MAX_VERSION_LENGTH) return
  const numbers = /^v?(\d{1,9}(\.\d{1,9}){0,3})([-+].*)?$/is.exec(value.trim())?.[1]
  return numbers?.split('.').map(Number)
}

const displayVersion = (value: unknown) => parseVersion(value)?.join('.') ?? '?'

function isNewerVersion(incoming: unknown, current: unknown) {
  const [newer, older] = [parseVersion(incoming), parseVersion(current)]
  if (!newer || !older) return false
  const differences = [0, 1, 2, 3].map(part => (newer[part] ?? 0) - (older[part] ?? 0))
  return (differences.find(difference => difference !== 0) ?? 0) > 0
}

interface SecondInstanceUpdate {
  newVersion: string
  execPath?: string
}

export function decideSecondInstanceUpdate(data: unknown, currentVersion: string): SecondInstanceUpdate | undefined {
  if (!isRecord(data) || !isNewerVersion(data.version, currentVersion)) return
  const { execPath } = data
  const isPrintable = typeof execPath === 'string' && /^[\x20-\x7e\x80-\uffff]{1,1024}$/.test(execPath)
  return { newVersion: displayVersion(data.version), execPath: isPrintable ? execPath : undefined }
}

const UPDATE_READY_BUTTON_QUIT = 0
const UPDATE_READY_BUTTON_LATER = 1

export const updateReadyDialogOptions = (newVersion: string, oldVersion: string): MessageBoxOptions => ({
  type: 'info',
  title: 'Güncelleme hazır',
  message:
    `Korvanta'nın yeni sürümü (${displayVersion(newVersion)}) yüklendi; şu an eski sürüm ` +
    `(${displayVersion(oldVersion)}) açık. Yeni sürüme geçmek için uygulamayı kapatıp yeniden açın.`,
  buttons: ['Şimdi kapat', 'Sonra'],
  // Quitting is the default: the user has just tried to open the new version.
  defaultId: UPDATE_READY_BUTTON_QUIT,
  cancelId: UPDATE_READY_BUTTON_LATER,
  noLink: true,
})

export const shouldQuitForUpdate = (response: number) => response === UPDATE_READY_BUTTON_QUIT
