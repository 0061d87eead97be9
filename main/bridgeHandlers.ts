/*
 * Answers the page's requests to the main process, apart from those for printers and fiscal
 * registers. One table maps operation names to handlers, and `serveOperations` connects it to
 * `ipcMain` together with the check that the sender is the main window. Arguments come from the
 * page as foreign data, so handlers that act on them test their form first.
 */
import { normalizeRecordingUrl, TEL_URI_PATTERN } from '@bridge/callLinks'
import { isRecord } from '@bridge/foreignData'
import type { OperationName } from '@bridge/operations'
import { app, type IpcMainInvokeEvent, ipcMain, safeStorage } from 'electron'
import { getMainWindow } from './hostState'
import { setKeepAwake } from './keepAwake'
import { keyStoreHandlers } from './keyStore'
import { openExternal } from './openExternal'
import { closeOrderToast, showOrderToast } from './orderNotifications'
import { logPrint } from './printLog'
import { type Handlers, serveOperations } from './serveOperations'
import { waitingWritesHandlers } from './waitingWrites'
import { showMainWindow } from './window/mainWindow'
import { isWindowVisibleToUser, requestWindowAttention } from './window/windowAttention'
import { isMainWindowContents } from './window/windowGuards'
import { refocusMainWindow } from './window/windowRefocus'

export const isFromMainWindow = ({ sender }: IpcMainInvokeEvent) => isMainWindowContents(sender)

/** Printers and fiscal registers are served by `printerService` and `fiscalService`. */
type DeviceOperation = Extract<OperationName, `printer${string}` | `fiscal${string}`>

/**
 * Device operations are taken out of the key type by their prefix, so an operation named
 * `printer…` or `fiscal…` belongs in the other services' tables.
 */
const handlers: Handlers<Exclude<OperationName, DeviceOperation>> = {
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
  refocus: refocusMainWindow,
  flashAttention: options => {
    // Only a literal `true` asks for revealing; a missing or malformed `options` still requests
    // attention, without it.
    requestWindowAttention(isRecord(options) && options.reveal === true)
    return true
  },
  getWindowVisibility: () => {
    const window = getMainWindow()
    // Without a window the answer is `true`, the same as for a visible one.
    return !window || isWindowVisibleToUser(window)
  },
  showOrderToast,
  closeOrderToast,
  setKeepAwake: on => {
    // Anything but a boolean leaves the present setting untouched and is answered with `false`.
    if (typeof on !== 'boolean') return false
    setKeepAwake(on)
    return true
  },
  // A value that isn't a string or doesn't match the pattern gives `false`, and `openExternal`
  // isn't called.
  openTelUri: uri =>
    typeof uri === 'string' && TEL_URI_PATTERN.test(uri) && openExternal(uri, 'tel: bağlantısı açılamadı'),
  openRecordingUrl: address => {
    const url = normalizeRecordingUrl(address)
    // What is opened is the normalized address, not the text that the page sent.
    return url !== undefined && openExternal(url, 'Ses kaydı bağlantısı açılamadı')
  },
  logPrint: line => logPrint(app.getPath('userData'), line),
  ...keyStoreHandlers(safeStorage),
  ...waitingWritesHandlers,
}

export const registerBridgeHandlers = () => serveOperations(ipcMain, handlers, isFromMainWindow)
