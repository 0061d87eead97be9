import { escPosEncodingFields } from '@bridge/escposEncoding'
import type { DesktopBridge } from '@bridge/operations'
import { CONNECTION_NETWORK } from '@bridge/printing'
import { type PrinterSetting, printerSettingsApi } from '@/services/api/printers'
import type { StationPrintOutcome } from '@/services/api/stationPrintJobs'
import { readApiError, wasSentWhileAway } from '@/utils/apiErrors'
import { errorSummary } from '@/utils/errorSummary'
import { postPrintAgentJob } from './agent'
import { hasPrinterTarget, printerTarget } from './choosePrinter'
import { buildServerPrintBody, type PrintDocument } from './documents'
import { getPrintAgentUrl } from './localSettings'
import {
  type DispatchOutcome,
  type NextStep,
  nextPrintStep,
  nextStationStep,
  type PrintAttempts,
  type PrintWay,
  type WayResult,
} from './nextStep'
import { notifyPrintedElsewhere, notifyPrinterPolicyBlocked } from './outcomeToasts'
import { logPaper, type Paper, paperOf } from './printLog'
import { openReceiptPrintWindow, receiptPage } from './receiptLook'
import { recordLocalPrintSuccess } from './station/mode'

const warn = (text: string, ...details: unknown[]) => console.warn(`[autoPrint] ${text}`, ...details.map(errorSummary))

/** One document for one printer. */
interface PrintJob {
  printer: PrinterSetting
  document: PrintDocument
}

async function printByAgent(agentUrl: string, { printer, document }: PrintJob): Promise<WayResult> {
  const result = await postPrintAgentJob(agentUrl, printer, document)
  if (result === 'ok') recordLocalPrintSuccess()
  if (result === 'timeout') warn('Print Agent yanit vermedi; cift basim riski nedeniyle geri dusus YAPILMADI')
  return result
}

async function printByHost(
  print: DesktopBridge['printerPrint'],
  { printer, document }: PrintJob,
  logPrefix = '',
): Promise<WayResult> {
  const { config } = printerTarget(printer)
  const result = await print({ ...config, ...escPosEncodingFields(printer) }, document)
  if (result.success) {
    recordLocalPrintSuccess()
    return 'ok'
  }
  warn(`${logPrefix}yazici yazdiramadi:`, result.error)
  if (result.timedOut) return 'timeout'
  if (result.policyBlocked) {
    warn('Yazici hedefi guvenlik kuralina takildi; baska yaziciya geri dusus YAPILMADI')
    notifyPrinterPolicyBlocked(printer, result.error)
    return 'blocked'
  }
  return result.targetRejected || config.connectionType === CONNECTION_NETWORK ? 'unreachable' : 'failed'
}

/** Prints on the computer's default printer when the chosen one has no name in its operating system. */
async function printPage(
  print: DesktopBridge['printerPrintHtmlSilent'],
  { printer, document }: PrintJob,
): Promise<WayResult> {
  const { systemPrinterName: deviceName, paperWidth, forceThermalPageSize } = printerTarget(printer).config
  try {
    const options = { deviceName, paperWidthMm: paperWidth, forceThermalPageSize }
    const result = await print(receiptPage(document, paperWidth), options)
    if (result.success) {
      if (deviceName) {
        recordLocalPrintSuccess()
        return 'ok'
      }
      // Kitchen tickets are listed by the caller, until somebody has dealt with them.
      if (document.type !== 'kitchen') notifyPrintedElsewhere(printer)
      return 'elsewhere'
    }
    if (result.timedOut) {
      warn('sessiz yazdirma zaman asimi; geri dusus YAPILMADI')
      return 'timeout'
    }
    warn('sessiz yazdirma basarisiz:', result.error)
  } catch (error) {
    warn('sessiz yazdirma hatasi:', error)
  }
  return 'failed'
}

async function printByServer({ printer, document }: PrintJob): Promise<WayResult> {
  try {
    await printerSettingsApi.print(printer.id, buildServerPrintBody(document))
    return 'ok'
  } catch (error) {
    warn('backend yazdirma basarisiz:', error)
    // Without an answer the document may be on paper.
    const { status = 504 } = readApiError(error)
    return status === 504 && !wasSentWhileAway(error) ? 'timeout' : 'failed'
  }
}

export type Ways = Map<PrintWay, () => Promise<WayResult>>

/** The ways that reach the printer itself, not a substitute. */
function directWays(job: PrintJob, logPrefix?: string): Ways {
  const ways: Ways = new Map()
  if (!hasPrinterTarget(job.printer)) return ways
  const agentUrl = getPrintAgentUrl()
  const hostPrint = window.desktopBridge?.printerPrint
  if (agentUrl) ways.set('agent', () => printByAgent(agentUrl, job))
  if (hostPrint) ways.set('bridge', () => printByHost(hostPrint, job, logPrefix))
  return ways
}

interface WaysToTry<Outcome> {
  paper: Paper
  printer: PrinterSetting
  ways: Ways
  nextStep: (open: readonly PrintWay[], tried: PrintAttempts) => NextStep<Outcome>
}

/** Tries one way after another until the next step is an outcome, and logs the results. */
export async function tryWays<Outcome extends string>(waysToTry: WaysToTry<Outcome>): Promise<Outcome> {
  const { paper, printer, ways, nextStep } = waysToTry
  const open = [...ways.keys()]
  const tried: PrintAttempts = {}
  const log = (outcome: string) => {
    const results = Object.entries(tried).map(([way, result]) => `${way}:${result}`)
    logPaper(paper, { printer: printer.name, ways: results.join(' '), outcome })
  }
  try {
    for (;;) {
      const step = nextStep(open, tried)
      if ('outcome' in step) {
        log(step.outcome)
        return step.outcome
      }
      if (step.skip) warn(`Adim 3 atlandi: ${step.skip}`)
      tried[step.way] = step.skip ? 'skipped' : await ways.get(step.way)?.()
    }
  } catch (error) {
    log('broken-off')
    throw error
  }
}

export interface PrintOptions extends Pick<Paper, 'isFromElsewhere'> {
  /** Never opens a window. Otherwise the print dialog is the last way. */
  silent?: boolean
  /** The computer's default printer never takes the place of the chosen one. */
  withoutSubstitute?: boolean
  /** The cashier is already serving the next customer: a print window may only open at once. */
  isAfterSale?: boolean
  /** Time of the press that asked for the document, in milliseconds. Now, unless given. */
  askedAt?: number
}

/** Later the print window would open over other work. */
const LATEST_WINDOW_MS = 10_000
/** After a sale whose printer failed. Later the window would receive the next barcode. */
const LATEST_AFTER_SALE_MS = 2000

export async function dispatchPrint(
  printer: PrinterSetting,
  document: PrintDocument,
  options: PrintOptions = {},
): Promise<DispatchOutcome> {
  const { silent = false, withoutSubstitute = false, isAfterSale = false, askedAt = Date.now() } = options
  const job = { printer, document }
  const { isSystemPrinter, config } = printerTarget(printer)
  const ways = directWays(job)
  const printHtml = window.desktopBridge?.printerPrintHtmlSilent
  const isNetworkPrinter = !Number(printer.connectionType) && config.ipAddress !== undefined
  const hasPageWay = silent && (config.systemPrinterName !== undefined || !withoutSubstitute)
  if (hasPageWay && printHtml) ways.set('page', () => printPage(printHtml, job))
  if (silent && isNetworkPrinter) ways.set('server', () => printByServer(job))
  const latestMs = isAfterSale && ways.size > 0 ? LATEST_AFTER_SALE_MS : LATEST_WINDOW_MS
  const openWindow = async () => {
    if (Date.now() - askedAt > latestMs) return 'late'
    return openReceiptPrintWindow(document, config.paperWidth) ? 'ok' : 'failed'
  }
  if (!silent) ways.set('window', openWindow)
  try {
    return await tryWays({
      paper: paperOf(document, options),
      printer,
      ways,
      nextStep: (open, tried) => nextPrintStep(open, tried, isSystemPrinter),
    })
  } catch (error) {
    warn('yazdirma hatasi:', error)
    return 'failed'
  }
}

/** Prints for a device that can't. Rejects after an unexpected error: the document may be on paper. */
export const dispatchStationPrint = (printer: PrinterSetting, document: PrintDocument): Promise<StationPrintOutcome> =>
  tryWays({
    paper: paperOf(document, { isFromElsewhere: true }),
    printer,
    ways: directWays({ printer, document }, 'istasyon: '),
    nextStep: nextStationStep,
  })
