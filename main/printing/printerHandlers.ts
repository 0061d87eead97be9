/*
 * Answers the page's printing requests by checking their untrusted arguments and passing the work
 * to the connection that the printer's record names. Printing, the test page and the character set
 * test each describe their work as a job with one form per connection kind; a shared function
 * picks the form, and a wrapper turns exceptions into failed results. Raw labels take a path of
 * their own, since they go to network printers only. Ready-made HTML goes straight to page
 * printing, and the connections themselves are handed in, so nothing here opens a socket or a
 * window.
 */
import { buildCharsetTestTicket, encodeEscPosText } from '@bridge/escposEncoding'
import type { OperationName } from '@bridge/operations'
import {
  CONNECTION_BLUETOOTH,
  CONNECTION_NETWORK,
  CONNECTION_SYSTEM,
  type DiscoveredPrinter,
  type PrintDocument,
  type PrinterConfig,
  type PrinterResult,
  type SilentPrintOptions,
} from '@bridge/printing'
import { safeText } from '@bridge/safeText'
import type { Handlers } from '../serveOperations'
import { textOf, type Untrusted, untrusted } from '../untrusted'
import { type createNetworkPrinting, NetworkPrintError } from './networkPrinting'
import { failedResult, refused } from './printerResults'
import { isRawPayloadTooLarge, MISSING_HOST_ERROR, PAYLOAD_ERROR } from './printerTargetPolicy'
import { buildOsPrinterHtml, buildTestPageHtml, formatDocument, formatTestPage } from './printLayouts'
import type { createRawPrinting } from './rawPrinting'
import type { createSilentPrinting } from './silentPrinting'
import { NO_SYSTEM_PRINTER_TEXT } from './systemPrinterPolicy'
import type { createSystemPrinters } from './systemPrinters'

/**
 * The types are taken from the factories that build these functions, so a changed signature there
 * shows up here as a type error.
 */
export interface PrinterConnections {
  network: ReturnType<typeof createNetworkPrinting>
  printRaw: ReturnType<typeof createRawPrinting>
  printPage: ReturnType<typeof createSilentPrinting>['enqueueSilentHtmlPrint']
  listSystemPrinters: ReturnType<typeof createSystemPrinters>['listSystemPrinters']
  discoverNetworkPrinters: () => Promise<DiscoveredPrinter[]>
}

/**
 * The fields may hold values of any type, whatever PrinterConfig says, so each must be checked
 * where it is used.
 */
type Config = Untrusted<PrinterConfig>

/** A job in the form that each kind of connection needs. No other kind is tried after a failure: paper may be out. */
interface Job {
  /**
   * The forms are functions so that only the one needed is laid out, and so that an exception in
   * the layout is raised inside answer.
   */
  network: () => Promise<void>
  /** ESC/POS bytes for the printer's queue. */
  raw: (deviceName: string) => Uint8Array
  /**
   * HTML to print, or a finished refusal when the job makes no sense as a page.
   */
  page: (deviceName: string) => string | PrinterResult
  bluetoothText: string
}

const utf8 = (text: string) => new TextEncoder().encode(text)
const encodeForPrinter = (config: Config, text: string) => encodeEscPosText(text, config, utf8)

function layOutForPrinter(config: Config, document: Untrusted<PrintDocument>) {
  // The encoder may add bytes to any text, even an empty one. Subtracting them leaves the text's
  // own length: Şalgam counts 6 in cp857 and 7 in UTF-8.
  const emptyLength = encodeForPrinter(config, '').length
  // Counts bytes instead of characters: an old printer prints each byte of a UTF-8 character as a character of its own.
  const lengthOf = (text: string) => encodeForPrinter(config, text).length - emptyLength
  // The layout measures with the same encoding that produces the final bytes; with another one,
  // the columns would shift.
  return encodeForPrinter(config, formatDocument(document, config.paperWidth, lengthOf))
}

const EMPTY_TEXT = 'Bos icerik'
const SETUP_TEXT = 'Yaziciyi isletim sistemine kurup "USB / Sistem Yazicisi" olarak tanimlayin.'
const NO_BLUETOOTH_TEST_TEXT = `Bluetooth yazicilar dogrudan test edilemez. ${SETUP_TEXT}`

/**
 * Reduces untrusted options to the expected types: a width that is no number becomes undefined,
 * and 1 or 'true' doesn't force the page size.
 */
const silentOptions = (options: Untrusted<SilentPrintOptions>): SilentPrintOptions => ({
  deviceName: textOf(options.deviceName),
  paperWidthMm: typeof options.paperWidthMm === 'number' ? options.paperWidthMm : undefined,
  forceThermalPageSize: options.forceThermalPageSize === true,
})

/** No failure crosses the bridge as an exception. */
async function answer(fallback: string, work: () => Promise<PrinterResult>): Promise<PrinterResult> {
  try {
    // The await matters: without it, a rejected promise would leave the function before the catch
    // could see it.
    return await work()
  } catch (error) {
    const result = failedResult(error, fallback)
    // Only network errors know whether the job timed out or was blocked by policy. The flags let
    // the caller tell a receipt that may already be on paper from one that was refused.
    if (!(error instanceof NetworkPrintError)) return result
    return { ...result, timedOut: error.timedOut, policyBlocked: error.policyBlocked }
  }
}

export function createPrinterHandlers(
  connections: PrinterConnections,
): Handlers<Extract<OperationName, `printer${string}`>> {
  const { sendBufferToNetworkPrinter, sendTestPage } = connections.network

  // Compares the connection type strictly, so the text '0' is an unsupported type. Exceptions are
  // left to answer, which wraps each call.
  async function print(config: Config, job: Job): Promise<PrinterResult> {
    switch (config.connectionType) {
      case CONNECTION_NETWORK:
        if (!config.ipAddress) return refused(MISSING_HOST_ERROR.error)
        // Failures arrive as exceptions, so reaching the next line means success.
        await job.network()
        return { success: true }
      case CONNECTION_SYSTEM:
        return printOnSystemPrinter(config, job)
      case CONNECTION_BLUETOOTH:
        return refused(job.bluetoothText)
      default:
        return refused('Desteklenmeyen baglanti turu')
    }
  }

  async function printOnSystemPrinter(config: Config, job: Job): Promise<PrinterResult> {
    // A name made of blanks becomes empty here and is refused like a missing one.
    const deviceName = textOf(config.systemPrinterName)?.trim()
    if (!deviceName) return refused(NO_SYSTEM_PRINTER_TEXT)
    // Raw and page printing exclude each other: whatever the raw job answers is final, and no page
    // follows.
    if (config.rawEscpos === true) return connections.printRaw(deviceName, job.raw(deviceName))
    const page = job.page(deviceName)
    if (typeof page !== 'string') return page
    const { paperWidth: paperWidthMm, forceThermalPageSize } = config
    // The width and the page size flag still come unchecked from the record; silentOptions brings
    // them into shape.
    return connections.printPage(page, silentOptions({ deviceName, paperWidthMm, forceThermalPageSize }))
  }

  return {
    printerPrint: (printer, printed) => {
      const config = untrusted<PrinterConfig>(printer)
      const document = untrusted<PrintDocument>(printed)
      // Laid out only on demand, inside answer: a malformed document then gives a failed result
      // instead of an exception.
      const bytes = () => layOutForPrinter(config, document)
      return answer('Yazdirma basarisiz', () =>
        print(config, {
          network: () => sendBufferToNetworkPrinter(config, bytes()),
          raw: bytes,
          page: () => buildOsPrinterHtml(document, config.paperWidth),
          bluetoothText: `Bluetooth yazicilara dogrudan yazdirilamaz. ${SETUP_TEXT}`,
        }),
      )
    },

    printerTest: printer => {
      const config = untrusted<PrinterConfig>(printer)
      return answer('Yazici testi basarisiz', () =>
        print(config, {
          // Test pages have their own way to the printer. After a broken connection the answer
          // doesn't warn of a timeout, because printing a second test page does no harm.
          network: () => sendTestPage(config, utf8(formatTestPage('Baglanti basarili!'))),
          raw: deviceName => utf8(formatTestPage('Ham ESC/POS testi', `Sistem yazicisi: ${safeText(deviceName)}`)),
          page: deviceName => buildTestPageHtml(config.paperWidth, deviceName),
          bluetoothText: NO_BLUETOOTH_TEST_TEXT,
        }),
      )
    },

    printerCharsetTest: printer => {
      const config = untrusted<PrinterConfig>(printer)
      const ticket = () => buildCharsetTestTicket(config.paperWidth, config, utf8)
      return answer('Turkce karakter testi basarisiz', () =>
        print(config, {
          network: () => sendBufferToNetworkPrinter(config, ticket()),
          raw: ticket,
          // A page printed through the driver doesn't use the character set, so there is nothing
          // to test; notApplicable sets this apart from a failed test.
          page: () => ({
            ...refused(
              'Bu yazici isletim sistemi surucusuyle (HTML) basiyor; Turkce karakterleri surucu dogru basar. Karakter Seti ayari yalniz ag yazicisi ve Ham ESC/POS icin gecerlidir.',
            ),
            notApplicable: true,
          }),
          bluetoothText: NO_BLUETOOTH_TEST_TEXT,
        }),
      )
    },

    printerPrintRaw: (printer, payload, isBase64) => {
      const config = untrusted<PrinterConfig>(printer)
      return answer('Yazdirma basarisiz', async () => {
        if (config.connectionType === CONNECTION_SYSTEM || config.connectionType === CONNECTION_BLUETOOTH) {
          return refused('Ham etiket yazdirma sadece ag yazicisi veya Print Agent ile desteklenir')
        }
        // An unknown connection type gets the same text as a missing address, even if an address
        // is given.
        if (config.connectionType !== CONNECTION_NETWORK || !config.ipAddress) return refused(MISSING_HOST_ERROR.error)
        // The size is judged on the encoded text, before the next step allocates memory for the
        // decoded bytes.
        if (typeof payload !== 'string' || isRawPayloadTooLarge(payload, isBase64 === true)) {
          return { ...refused(PAYLOAD_ERROR.error), policyBlocked: true }
        }
        const bytes = Buffer.from(payload, isBase64 === true ? 'base64' : 'utf8')
        // Checked after decoding, because base64 decoding skips invalid characters: a payload such
        // as '!!!' is not empty but yields no bytes.
        if (bytes.length === 0) return refused(EMPTY_TEXT)
        await sendBufferToNetworkPrinter(config, bytes)
        return { success: true }
      })
    },

    printerPrintHtmlSilent: async (html, options) =>
      typeof html === 'string' && html !== ''
        ? connections.printPage(html, silentOptions(untrusted<SilentPrintOptions>(options)))
        : refused(EMPTY_TEXT),

    printerListSystem: connections.listSystemPrinters,

    printerDiscover: async () => {
      try {
        return { success: true, printers: await connections.discoverNetworkPrinters() }
      } catch (error) {
        // The empty list keeps the answer's shape, so a caller can read printers after a failure
        // too.
        return { ...failedResult(error, 'Yaziciya baglanilamadi'), printers: [] }
      }
    },
  }
}
