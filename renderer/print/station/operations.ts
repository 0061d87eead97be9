import type { PrinterSetting } from '@/services/api/printers'
import { stationPrintJobsApi } from '@/services/api/stationPrintJobs'
import { hasPrinterTarget, printerTarget } from '../choosePrinter'
import { dispatchStationPrint } from '../dispatch'
import { loadPrinterListAllowStale } from '../printerList'
import { logPaper, paperOf } from '../printLog'
import type { StationOperations } from './worker'

/** A USB port instead of a printer's name: only the device with that port can use the printer. */
const USB_PORT = /^usb:\d+:\d+$/i

function isStationUsablePrinter(printer: PrinterSetting): boolean {
  const { isSystemPrinter, config } = printerTarget(printer)
  const isForeignPort = isSystemPrinter && USB_PORT.test(config.systemPrinterName ?? '')
  return printer.isActive !== false && hasPrinterTarget(printer) && !isForeignPort
}

async function findStationPrinter(printerId: string) {
  const { printers } = await loadPrinterListAllowStale()
  return printers.find(printer => printer.id === printerId && isStationUsablePrinter(printer))
}

/** Rejects when the list of printers can't be loaded. */
async function hasStationUsablePrinter(): Promise<boolean> {
  const list = await loadPrinterListAllowStale()
  if (list.failed) throw list.error
  return list.printers.some(isStationUsablePrinter)
}

/** Connects a station with the real server and this computer's printers. */
export const stationOperations = (deviceId: string): StationOperations => ({
  hasUsablePrinter: hasStationUsablePrinter,
  canPrintPrinter: async printerId => (await findStationPrinter(printerId)) !== undefined,
  listPending: () => stationPrintJobsApi.pending(deviceId),
  claim: jobId => stationPrintJobsApi.claim(jobId, deviceId),
  print: async (printerId, document) => {
    const printer = await findStationPrinter(printerId)
    if (printer) return dispatchStationPrint(printer, document)
    logPaper(paperOf(document, { isFromElsewhere: true }), { outcome: 'no-printer' })
    return 'unreachable'
  },
  complete: stationPrintJobsApi.complete,
})
