import type {
  FiscalBrandDefinition,
  FiscalDeviceStatus,
  FiscalReceiptRequest,
  FiscalReceiptResult,
  FiscalRegisterSetting,
} from '@bridge/fiscal'
import { errorMessageOf } from '@/utils/apiErrors'

const FISCAL_BRIDGE_MISSING_TEXT = 'Yazar kasa köprüsü yalnızca masaüstü uygulamasında kullanılabilir.'

const failure = (message: string, errorMessage = message) => ({
  adapterStatus: 'PENDING_SDK' as const,
  message,
  errorMessage,
})

/**
 * Access to the fiscal registers through the host. No function here throws: without the host, each answer says that it
 * is missing.
 */
export const fiscalBridge = {
  isAvailable: () => window.desktopBridge?.fiscalTestConnection !== undefined,

  /** Empty if the host can't list them. */
  async listBrands(): Promise<FiscalBrandDefinition[]> {
    try {
      const answer = await window.desktopBridge?.fiscalListBrands?.()
      return answer?.success ? answer.brands : []
    } catch {
      return []
    }
  },

  async testConnection(register: FiscalRegisterSetting): Promise<FiscalDeviceStatus> {
    const test = window.desktopBridge?.fiscalTestConnection
    if (!test) return { online: false, ...failure(FISCAL_BRIDGE_MISSING_TEXT) }
    try {
      return await test(register)
    } catch (error) {
      return {
        online: false,
        ...failure(`Bağlantı testi köprü hatası: ${errorMessageOf(error)}`, errorMessageOf(error)),
      }
    }
  },

  async issueReceipt(register: FiscalRegisterSetting, receipt: FiscalReceiptRequest): Promise<FiscalReceiptResult> {
    const issue = window.desktopBridge?.fiscalIssueReceipt
    if (!issue) return { success: false, ...failure(FISCAL_BRIDGE_MISSING_TEXT) }
    try {
      return await issue(register, receipt)
    } catch (error) {
      return { success: false, ...failure(`Fiş kesme köprü hatası: ${errorMessageOf(error)}`, errorMessageOf(error)) }
    }
  },
}
