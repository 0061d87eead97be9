import type { ReceiptFont } from './receiptPage'

/** Types of the print requests and their results. The UI builds these records; the host trusts none of them. */

export const CONNECTION_NETWORK = 0
export const CONNECTION_SYSTEM = 1
export const CONNECTION_BLUETOOTH = 2

/** Begins every refusal of the target policy; the UI removes it from its warning. */
export const POLICY_BLOCKED_PREFIX = 'Yazici ayari guvenlik kuralina takildi: '

/** A printer's record reduced to what the host needs, with this computer's own flags. */
export interface PrinterConfig {
  connectionType: number
  ipAddress?: string
  port?: number
  systemPrinterName?: string
  paperWidth?: number
  /** Measure the page and give the operating system an explicit page size. */
  forceThermalPageSize?: boolean
  /** Send ESC/POS bytes to the operating system's queue instead of a page. */
  rawEscpos?: boolean
  characterEncoding?: string
  escPosCodePage?: number
}

export interface PrintDocumentItem {
  name: string
  quantity: number
  total?: number
  note?: string
  ingredients?: { name: string; isRemoved?: boolean }[]
  /** The item is a dish of the set menu above it, which has the price. */
  isPart?: boolean
}

export interface LabelledAmount {
  label: string
  /** In lira. */
  amount: number
}

/** One receipt or kitchen order. */
export interface PrintDocument {
  /** "kitchen" selects the kitchen order; everything else prints as a receipt. */
  type: string
  documentNo?: string | number
  date?: string
  tableNo?: string | number
  storeName?: string
  staffName?: string
  items: PrintDocumentItem[]
  /** Amounts between the lines and the total, such as a discount. */
  sums?: LabelledAmount[]
  /** A note on the whole receipt, for example that it was reversed. */
  notice?: string
  totalAmount?: number
  paymentMethod?: string
  payments?: LabelledAmount[]
  /** For pages only: ESC/POS text is printed in the printer's own font. */
  font?: ReceiptFont
}

/** An absent flag means false; callers test for exactly true. */
export interface PrinterResult {
  success: boolean
  error?: string
  /** The job may have been printed: never print the same document again in another way. */
  timedOut?: boolean
  /** The target policy refused the address, the port or the size: warn, and don't fall back silently. */
  policyBlocked?: boolean
  /** The configured printer name isn't installed here, is invalid or couldn't be checked. */
  targetRejected?: boolean
  /** The test doesn't apply to this printer, so nothing was printed. */
  notApplicable?: boolean
}

export interface SystemPrinterInfo {
  name: string
  displayName: string
  isDefault: boolean
  status: number
}

export interface DiscoveredPrinter {
  ip: string
  port: number
  name: string
}

export interface PrinterListResult<Printer> extends PrinterResult {
  printers: Printer[]
}

/** The result of one print, or the reason why there was none. Must not hold names of people, addresses or amounts. */
export interface PrintLogLine {
  kind: string
  /** The number by which staff know the order. */
  order: string
  /** "own": requested at this computer. "elsewhere": brought by the server. */
  step: string
  printer?: string
  /** The ways of printing that were tried, each with its result. */
  ways?: string
  outcome: string
}

export interface SilentPrintOptions {
  deviceName?: string
  paperWidthMm?: number
  forceThermalPageSize?: boolean
}
