import type {
  AdapterStatus,
  FiscalDeviceStatus,
  FiscalReceiptRequest,
  FiscalReceiptResult,
  FiscalRegisterSetting,
} from '@bridge/fiscal'

interface FiscalCancelRequest {
  receiptNumber: string
  /** The receipt's total. */
  amount: number
}

/**
 * Everything particular to a maker or a protocol stays behind this. No operation fails: each error is an answer, and a
 * receipt that no register issued is never a success.
 */
export interface IFiscalAdapter {
  readonly status: AdapterStatus
  testConnection: (register: FiscalRegisterSetting) => Promise<FiscalDeviceStatus>
  issueSaleReceipt: (register: FiscalRegisterSetting, receipt: FiscalReceiptRequest) => Promise<FiscalReceiptResult>
  cancelReceipt: (register: FiscalRegisterSetting, receipt: FiscalCancelRequest) => Promise<FiscalReceiptResult>
}

/** Added to the failure of a request that may have been carried out: a second try could be a second fiscal receipt. */
export const CHECK_REGISTER = 'İşlem yapılmış olabilir: tekrar denemeden önce yazar kasayı kontrol edin.'
