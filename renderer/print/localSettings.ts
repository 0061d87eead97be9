import type { PrinterSetting } from '@/services/api/printers'
import { readLocal, readSession, writeLocal, writeSession } from '@/utils/localStore'

// How this computer reaches the printers of the business. None of it goes to the server.

const PRINT_AGENT_TOKEN_KEY = 'printAgentToken'

/** Local storage may be cleared while the page runs: copies in memory and in session storage keep printing possible. */
function keptInThreePlaces(key: string) {
  let held = readLocal(key)
  if (held) writeSession(key, held)
  return {
    read: () => [readLocal(key), held, readSession(key)].map(text => text?.trim()).find(Boolean) ?? null,
    write(text: string | null) {
      held = text
      writeLocal(key, text)
      writeSession(key, text)
    },
  }
}

const agentUrl = keptInThreePlaces('printAgentUrl')
const agentToken = keptInThreePlaces(PRINT_AGENT_TOKEN_KEY)

/** "192.168.1.100:9632/" as an address that paths can be added to. */
export function normalizePrintAgentUrl(text: string | null): string | null {
  const address = text?.trim().replace(/\/+$/, '')
  if (!address) return null
  return /^https?:\/\//i.test(address) ? address : `http://${address}`
}

export const getPrintAgentUrl = () => normalizePrintAgentUrl(agentUrl.read())
export const getPrintAgentToken = agentToken.read
export const setPrintAgentUrl = (text: string) => agentUrl.write(normalizePrintAgentUrl(text))
export const setPrintAgentToken = (text: string) => agentToken.write(text.trim() || null)

const OVERRIDE = 'printerDeviceOverride:'
const FORCE_PAGE_SIZE = 'printerForcePageSize:'
const RAW_ESCPOS = 'printerRawEscpos:'

const writeFlag = (key: string, isOn: boolean) => writeLocal(key, isOn ? '1' : null)

/** The operating system may know a shared printer under another name here. */
export const getPrinterDeviceOverride = (printerId: string) => readLocal(OVERRIDE + printerId)?.trim() || null
export const setPrinterDeviceOverride = (printerId: string, name: string | null) =>
  writeLocal(OVERRIDE + printerId, name?.trim() || null)

export const getPrinterForcePageSize = (printerId: string) => readLocal(FORCE_PAGE_SIZE + printerId) === '1'
export const setPrinterForcePageSize = (printerId: string, isOn: boolean) =>
  writeFlag(FORCE_PAGE_SIZE + printerId, isOn)

export const getPrinterRawEscpos = (printerId: string) => readLocal(RAW_ESCPOS + printerId) === '1'
export const setPrinterRawEscpos = (printerId: string, isOn: boolean) => writeFlag(RAW_ESCPOS + printerId, isOn)

/** The printer's name in this computer's operating system. Null when none is set. */
export const resolveSystemPrinterName = ({ id, systemPrinterName }: PrinterSetting) =>
  getPrinterDeviceOverride(id) ?? (systemPrinterName?.trim() || null)
