/*
 * Connects the printing code to Electron, Node's network functions and the operating system's
 * spooler, then offers the finished handlers to the page. System printer lookup and silent
 * printing need each other: the first must recognise print windows, the second must resolve
 * printer names. The lookup therefore gets a callback that runs later.
 */
import { execFile } from 'node:child_process'
import { lookup } from 'node:dns/promises'
import { connect } from 'node:net'
import { promisify } from 'node:util'
import { app, BrowserWindow, ipcMain } from 'electron'
import { type SenderTest, serveOperations } from '../serveOperations'
import { createNetworkPrinting } from './networkPrinting'
import { discoverNetworkPrinters } from './printerDiscovery'
import { createPrinterHandlers } from './printerHandlers'
import { CUPS_SPOOLER, createRawPrinting, WINDOWS_SPOOLER, windowsProgram } from './rawPrinting'
import { createSilentPrinting } from './silentPrinting'
import { createSystemPrinters } from './systemPrinters'

/** Subnets that common routers use. Tests and trial runs set their own, so that they never search a real network. */
const DISCOVERY_SUBNETS = process.env.KORVANTA_PRINTER_SUBNETS?.split(',').filter(Boolean) ?? [
  '192.168.1',
  '192.168.0',
  '10.0.0',
]

const DEFAULT_PRINTER_KEY = 'HKCU\\Software\\Microsoft\\Windows NT\\CurrentVersion\\Windows'

/** Electron doesn't tell which printer is the default. */
async function readDefaultPrinter() {
  // An empty text means that no default is known, on other systems as well as after a failed
  // query.
  if (process.platform !== 'win32') return ''
  const query = ['query', DEFAULT_PRINTER_KEY, '/v', 'Device']
  // The time limit of three seconds keeps a hanging query from holding up a print job.
  const read = promisify(execFile)(windowsProgram('reg.exe'), query, { windowsHide: true, timeout: 3000 })
  const { stdout } = await read.catch(() => ({ stdout: '' }))
  return stdout
}

/** Called once, at start-up. The page reaches the printers only through these handlers. */
export function registerPrinterHandlers({ isTrustedSender }: { isTrustedSender: SenderTest }) {
  // isPrintWindow is declared further down, so this callback must not run before
  // createSilentPrinting has returned; it would throw.
  const { listSystemPrinters, resolveSystemPrinterName } = createSystemPrinters(() => {
    const windows = BrowserWindow.getAllWindows().filter(window => !window.isDestroyed())
    // Prefers an ordinary window. A print window serves only if no other is open, and without
    // windows the result is undefined.
    return (windows.find(window => !isPrintWindow(window)) ?? windows[0])?.webContents
  })
  const { destroyPrintWindow, enqueueSilentHtmlPrint, isPrintWindow } = createSilentPrinting({
    openWindow: options => new BrowserWindow(options),
    allWindows: () => BrowserWindow.getAllWindows(),
    resolveSystemPrinterName,
    readDefaultPrinter,
  })
  const handlers = createPrinterHandlers({
    network: createNetworkPrinting({ connect, lookup: host => lookup(host, { all: true, order: 'verbatim' }) }),
    printRaw: createRawPrinting(
      resolveSystemPrinterName,
      process.platform === 'win32' ? WINDOWS_SPOOLER : CUPS_SPOOLER,
    ),
    printPage: enqueueSilentHtmlPrint,
    listSystemPrinters,
    discoverNetworkPrinters: () => discoverNetworkPrinters(DISCOVERY_SUBNETS, connect),
  })
  serveOperations(ipcMain, handlers, isTrustedSender)
  app.on('before-quit', destroyPrintWindow)
}
