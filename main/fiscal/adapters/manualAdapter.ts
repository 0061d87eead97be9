/*
 * Answers each call at once with a fixed text and reaches no device. Online and successful here
 * mean only that nothing stands in the cashier's way.
 */
import type { IFiscalAdapter } from './fiscalAdapter'

const status = 'MANUAL_ONLY'

/** The cashier works the register by hand; the legal document is the e-invoice. */
export const manualAdapter: IFiscalAdapter = {
  status,
  testConnection: async () => ({
    online: true,
    adapterStatus: status,
    message: 'Manuel mod: cihaza bağlantı gerekmez. Kartı cihazda kendiniz okutursunuz.',
  }),
  // Reads neither the register setting nor the receipt, so it can't fail.
  issueSaleReceipt: async () => ({
    success: true,
    adapterStatus: status,
    message: 'Manuel mod: cihaza komut gönderilmedi. Yasal belge e-faturadır.',
  }),
  cancelReceipt: async () => ({
    success: true,
    adapterStatus: status,
    message: 'Manuel mod: iptal cihaza gönderilmedi (yazılım kaydı).',
  }),
}
