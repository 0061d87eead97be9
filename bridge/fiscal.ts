/** Types for the messages between the screens and the fiscal registers. */

export type ConnectionKind = 'network' | 'usb' | 'serial'

/** The index of a connection kind is its number on the server. */
export const CONNECTION_KINDS: readonly ConnectionKind[] = ['network', 'usb', 'serial']

/** How the program works with a register: anything but manual counts as integrated. */
export const INTEGRATION_MODE = { manual: 0, integrated: 1 }

export type AdapterStatus =
  /** Every operation works end to end with its register, which may be the virtual one. */
  | 'IMPLEMENTED'
  /** The maker's protocol isn't available yet: reachability may be tested, receipts are never issued. */
  | 'PENDING_SDK'
  /** The program sends nothing to the device. */
  | 'MANUAL_ONLY'

type ProtocolFamily = 'SIMULATOR' | 'MANUAL' | 'GMP3' | 'UNKNOWN'

export interface FiscalRegisterSetting {
  brand: string
  /** A place in `CONNECTION_KINDS`. */
  connectionType: number
  /** One of `INTEGRATION_MODE`. */
  integrationMode: number
  ipAddress?: string
  port?: number
  serialPort?: string
  baudRate?: number
  deviceSerial?: string
  appNo?: string
  useSimulator?: boolean
}

export interface FiscalSaleItem {
  name: string
  unitPrice: number
  quantity: number
  /** Percent. */
  vatRate: number
  discountAmount?: number
}

export interface FiscalReceiptRequest {
  amount: number
  paymentMethod?: string
  items: FiscalSaleItem[]
}

interface FiscalAnswer {
  adapterStatus: AdapterStatus
  /** Turkish, for the user. */
  message: string
  errorMessage?: string
  rawResponse?: string
}

export interface FiscalReceiptResult extends FiscalAnswer {
  success: boolean
  receiptNumber?: string
  fiscalNo?: string
}

export interface FiscalDeviceStatus extends FiscalAnswer {
  online: boolean
  deviceSerial?: string
  firmware?: string
}

export interface FiscalBrandDefinition {
  key: string
  displayName: string
  protocolFamily: ProtocolFamily
  supportedConnections: ConnectionKind[]
  /** Null where it isn't known for certain. */
  defaultPort: number | null
  adapterStatus: AdapterStatus
  notes: string
}

/** Describes a maker whose protocol isn't available yet. `details` replaces these defaults. */
export const fiscalBrand = (
  key: string,
  displayName: string,
  details: Partial<FiscalBrandDefinition> = {},
): FiscalBrandDefinition => ({
  key,
  displayName,
  protocolFamily: 'GMP3',
  supportedConnections: ['network', 'serial', 'usb'],
  defaultPort: null,
  adapterStatus: 'PENDING_SDK',
  notes: '',
  ...details,
})

export interface FiscalBrandListResult {
  success: boolean
  brands: FiscalBrandDefinition[]
  error?: string
}
