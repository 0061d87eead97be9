import { app, type IpcMainInvokeEvent, ipcMain } from 'electron'
import { getMainWindow } from './hostState'
import { setKeepAwake } from './keepAwake'
import { showMainWindow } from './mainWindow'
import { serveOperations } from './serveOperations'
import { isWindowVisibleToUser, requestWindowAttention } from './windowAttention'
import { isMainWindowContents } from './windowGuards'

export const isFromMainWindow = ({ sender }: IpcMainInvokeEvent) => isMainWindowContents(sender)

export function registerBridgeHandlers() {
  serveOperations(
    ipcMain,
    {
      getAppVersion: () => app.getVersion(),
      isPackaged: () => app.isPackaged,
      minimizeWindow: () => getMainWindow()?.minimize(),
      maximizeWindow: () => {
        const window = getMainWindow()
        if (window?.isMaximized()) window.unmaximize()
        else window?.maximize()
      },
      closeWindow: () => getMainWindow()?.close(),
      showAndFocus: () => {
        showMainWindow()
        return true
      },
      flashAttention: options => {
        requestWindowAttention(isRecord(options) && options.reveal === true)
        return true
      },
      getWindowVisibility: () => {
        const window = getMainWindow()
        return !window || isWindowVisibleToUser(window)
      },
      setKeepAwake: on => {
        if (typeof on !== 'boolean') return false
        setKeepAwake(on)
        return true
      },
    },
    isFromMainWindow,
  )
}

const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null
