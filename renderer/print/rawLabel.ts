import { CONNECTION_NETWORK } from '@bridge/printing'
import type { PrinterSetting } from '@/services/api/printers'
import { PRINTER_PURPOSE } from '@/services/enums/printers'
import { postRawPrint, type RawPrint } from './agent'
import { printerTarget } from './choosePrinter'
import { tryWays, type Ways } from './dispatch'
import { getPrintAgentUrl } from './localSettings'
import { nextPrintStep } from './nextStep'
import { loadPrinterList } from './printerList'
import { logPaper } from './printLog'
import { recordLocalPrintSuccess } from './station/mode'

// Shipping labels go to the printer as the server drew them, byte by byte. Only network printers take them.

const warn = (text: string, ...details: unknown[]) => console.warn(`[labelPrint] ${text}`, ...details)

/** Label printers are registered as receipt printers. Without one, any other printer is taken. */
export function pickLabelPrinter(printers: readonly PrinterSetting[]): PrinterSetting | undefined {
  const active = printers.filter(({ isActive }) => isActive !== false)
  const within = active.filter(({ ipAddress }) => ipAddress?.trim())
  const usable = within.length > 0 ? within : active
  const { receipt, kitchenAndReceipt } = PRINTER_PURPOSE
  const forReceipts = usable.filter(({ purpose }) => purpose === receipt || purpose === kitchenAndReceipt)
  const preferred = (candidates: readonly PrinterSetting[]) => candidates.find(({ isDefault }) => isDefault)
  return preferred(forReceipts) ?? forReceipts[0] ?? preferred(usable) ?? usable[0]
}

export type RawLabelOutcome =
  | { kind: 'printed' }
  /** The label may be on paper. */
  | { kind: 'timeout' }
  /** `refusal`: why the host's policy forbids the printer's address. */
  | { kind: 'failed'; refusal?: string }
  | { kind: 'no-printer' }
  | { kind: 'printer-error'; error: unknown }

const POLICY_REFUSAL = 'Yazici ayari guvenlik kuralina takildi.'

/** `order` names the parcel in the log. */
export async function sendRawLabel(printer: PrinterSetting, raw: RawPrint, order: string): Promise<RawLabelOutcome> {
  const { ipAddress, port, paperWidth } = printerTarget(printer).config
  let refusal: string | undefined
  const ways: Ways = new Map()
  const agentUrl = getPrintAgentUrl()
  const hostPrint = window.desktopBridge?.printerPrintRaw
  if (ipAddress && agentUrl) ways.set('agent', () => postRawPrint(agentUrl, printer, raw))
  if (ipAddress && hostPrint)
    ways.set('bridge', async () => {
      const config = { connectionType: CONNECTION_NETWORK, ipAddress, port, paperWidth }
      const result = await hostPrint(config, raw.payload, raw.isBase64)
      if (result.success) return 'ok'
      warn('yazici yazdiramadi:', result.error)
      if (result.timedOut) return 'timeout'
      if (result.policyBlocked) refusal = result.error || POLICY_REFUSAL
      return result.policyBlocked ? 'blocked' : 'failed'
    })
  const outcome = await tryWays({
    paper: { kind: 'label', order },
    printer,
    ways,
    nextStep: (open, tried) => nextPrintStep(open, tried, false),
  })
  if (outcome === 'printed') recordLocalPrintSuccess()
  if (outcome === 'timeout') warn('yazici yanit vermedi; cift basim riski nedeniyle geri dusus YAPILMADI')
  return outcome === 'printed' || outcome === 'timeout' ? { kind: outcome } : { kind: 'failed', refusal }
}

/** On the business's label printer. */
export async function printRawLabel(raw: RawPrint, order: string): Promise<RawLabelOutcome> {
  const list = await loadPrinterList()
  const printer = pickLabelPrinter(list.printers)
  if (printer) return sendRawLabel(printer, raw, order)
  const outcome = list.failed ? { kind: 'printer-error' as const, error: list.error } : { kind: 'no-printer' as const }
  logPaper({ kind: 'label', order }, { outcome: outcome.kind })
  return outcome
}
