import { lookup } from 'node:dns/promises'
import { connect } from 'node:net'
import { app, BrowserWindow, ipcMain } from 'electron'
import { type SenderTest, serveOperations } from '../serveOperations'
import { createNetworkPrinting } from './networkPrinting'
import { discoverNetworkPrinters } from './printerDiscovery'
import { createPrinterHandlers } from './printerHandlers'
import { CUPS_SPOOLER, createRawPrinting, WINDOWS_SPOOLER } from './rawPrinting'
import { createSilentPrinting } from './silentPrinting'
import { createSystemPrinters } from './systemPrinters'

/** Where routers put a shop's devices. A trial run names its own, so that it never searches a network. */
const DISCOVERY_SUBNETS = process.env.KORVANTA_PRINTER_SUBNETS?.split(',').filter(Boolean) ?? [
  '192.168.1',
  '192.168.0',
  '10.0.0',
]

/** Once, at start-up: gives the page its only road to the printers. */
export function registerPrinterHandlers({ isTrustedSender }: { isTrustedSender: SenderTest }) {
  const { listSystemPrinters, resolveSystemPrinterName } = createSystemPrinters(() => {
    const windows = BrowserWindow.getAllWindows().filter(window => !window.isDestroyed())
    return (windows.find(window => !isPrintWindow(window)) ?? windows[0])?.webContents
  })
  const { destroyPrintWindow, enqueueSilentHtmlPrint, isPrintWindow } = createSilentPrinting({
    openWindow: options => new BrowserWindow(options),
    allWindows: () => BrowserWindow.getAllWindows(),
    resolveSystemPrinterName,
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
