import { isRecord } from '@bridge/foreignData'
import type { PrinterListResult, SystemPrinterInfo } from '@bridge/printing'
import { withinTime } from '../timeLimit'
import { textOf } from '../untrusted'
import { failedResult } from './printerResults'
import {
  createInstalledPrinterNameCache,
  INSTALLED_PRINTERS_REMOTE_PRINT_WAIT_MS,
  type SystemPrinterNameResult,
  validateSystemPrinterName,
} from './systemPrinterPolicy'

/** On Windows a network printer that is out of reach can keep the listing busy for a minute. */
const LIST_PRINTERS_TIMEOUT_MS = 8000

/** A window's `webContents`: the host can list printers only there. */
interface PrinterSource {
  getPrintersAsync(): Promise<unknown[]>
}

export function createSystemPrinters(findSource: () => PrinterSource | undefined) {
  async function enumerateSystemPrinters(): Promise<PrinterListResult<SystemPrinterInfo>> {
    try {
      const source = findSource()
      if (!source) throw new Error('Aktif pencere yok, yazici listesi alinamadi')
      const listed = await withinTime(source.getPrintersAsync(), LIST_PRINTERS_TIMEOUT_MS, 'Yazici listesi zaman asimi')
      return { success: true, printers: listed.flatMap(readPrinter) }
    } catch (error) {
      return { ...failedResult(error, 'Sistem yazicilari listelenemedi'), printers: [] }
    }
  }

  const installedPrinterNames = createInstalledPrinterNameCache({
    load: async () => {
      const { success, printers } = await enumerateSystemPrinters()
      return success ? printers.map(({ name }) => name) : undefined
    },
  })

  return {
    /** For the settings screen. Its result also updates the names that printing checks against. */
    async listSystemPrinters() {
      const list = await enumerateSystemPrinters()
      if (list.success) installedPrinterNames.remember(list.printers.map(({ name }) => name))
      else installedPrinterNames.noteFailure()
      return list
    },

    /** The name under which the printer is installed: only that one goes to the spooler. */
    async resolveSystemPrinterName(name: string): Promise<SystemPrinterNameResult> {
      const blind = validateSystemPrinterName(name)
      if (!blind.ok && blind.reason !== 'unverified-remote') return blind
      // A name that can't pass without the list waits longer for it.
      const waitMs = blind.ok ? undefined : INSTALLED_PRINTERS_REMOTE_PRINT_WAIT_MS
      const verdict = validateSystemPrinterName(name, await installedPrinterNames.namesForPrint(false, waitMs))
      if (verdict.ok || verdict.reason !== 'not-installed') return verdict
      // The printer may have been installed a moment ago.
      return validateSystemPrinterName(name, await installedPrinterNames.namesForPrint(true, waitMs))
    },
  }
}

/** Some versions of the platform return more fields than its typings declare. */
function readPrinter(printer: unknown): SystemPrinterInfo[] {
  if (!isRecord(printer) || typeof printer.name !== 'string' || !printer.name) return []
  const { name, displayName, description, isDefault, status } = printer
  return [
    {
      name,
      displayName: textOf(displayName) || textOf(description) || name,
      isDefault: isDefault === true,
      status: typeof status === 'number' ? status : 0,
    },
  ]
}
