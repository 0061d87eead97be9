import type { FiscalSaleItem } from '@bridge/fiscal'

/** Messages between the host and the fiscal sidecar, a service on this computer that wraps the makers' drivers. */

export const SIDECAR_HOST = '127.0.0.1'
export const SIDECAR_DEFAULT_PORT = 7777

export type SidecarBrand = 'hugin' | 'beko'

export interface SidecarSaleRequest {
  amount: number
  paymentMethod?: string
  brand: SidecarBrand
  items: Required<FiscalSaleItem>[]
}

export interface SidecarCancelRequest {
  receiptNumber: string
  amount: number
  brand: SidecarBrand
}

export interface SidecarHealthResponse {
  /** "mock": the sidecar answers from a simulated device. */
  mode: string
}

interface SidecarAnswer {
  /** "NOT_CONFIGURED": the driver, its activation or the device is missing. */
  statusCode: string
  message: string
  rawResponse?: string
  errorMessage?: string
}

export interface SidecarStatusResponse extends SidecarAnswer {
  online: boolean
  deviceSerial?: string
  firmware?: string
}

export interface SidecarReceiptResponse extends SidecarAnswer {
  success: boolean
  mode: string
  receiptNumber?: string
  fiscalNo?: string
}
