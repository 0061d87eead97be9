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
 * Hides everything particular to a maker or protocol. Operations never reject: errors come back as results. A receipt
 * that the register didn't issue is never reported as a success, except by `manualAdapter`: there the cashier works the
 * register by hand, and the program can't know the result.
 */
export interface IFiscalAdapter {
  readonly status: AdapterStatus
  testConnection: (register: FiscalRegisterSetting) => Promise<FiscalDeviceStatus>
  issueSaleReceipt: (register: FiscalRegisterSetting, receipt: FiscalReceiptRequest) => Promise<FiscalReceiptResult>
  cancelReceipt: (register: FiscalRegisterSetting, receipt: FiscalCancelRequest) => Promise<FiscalReceiptResult>
}

/** Added to an error when the register may have carried out the request: a retry could print a second receipt. */
export const CHECK_REGISTER = 'İşlem yapılmış olabilir: tekrar denemeden önce yazar kasayı kontrol edin.'
