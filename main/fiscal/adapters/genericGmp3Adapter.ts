/*
 * Turns the outcome of a connection test into a status that names the register's brand and says
 * that the protocol is still pending. Receipts and cancellations get a fixed answer without
 * contacting the register.
 */
import { brandName } from '../brandRegistry'
import { isSerialAvailable } from '../transport/serialTransport'
import type { IFiscalAdapter } from './fiscalAdapter'
import { reach } from './gmp3Reach'
import { pendingSdkResult, pendingSdkStatus } from './pendingAnswers'

/** For makers whose protocol isn't available yet: tests whether the register can be reached, but issues no receipts. */
export const genericGmp3Adapter: IFiscalAdapter = {
  status: 'PENDING_SDK',

  async testConnection(register) {
    const name = brandName(register)
    const result = await reach(register)
    switch (result.kind) {
      case 'reached':
      case 'unreachable':
        // Both outcomes share the standard wording; only the flag for reachability differs.
        return pendingSdkStatus(name, result.kind === 'reached')
      case 'noAddress':
        return pendingSdkStatus(name, false, 'Ağ modu için IP ve port gerekli.')
      case 'serial':
        return pendingSdkStatus(
          name,
          false,
          isSerialAvailable()
            ? 'Seri bağlantı için GMP-3 protokol implementasyonu bekleniyor.'
            : "Seri bağlantı için 'serialport' bağımlılığı kurulu değil.",
        )
      case 'usb':
        return pendingSdkStatus(name, false, 'USB bağlantı için üretici sürücüsü/SDK bekleniyor.')
      // Built by hand, since here the probe's own reason has to appear both in the message and in
      // `errorMessage`.
      case 'refused':
        return {
          online: false,
          adapterStatus: 'PENDING_SDK',
          message: `${name}: ağ testi başarısız (${result.reason}). Ayrıca entegre protokol henüz hazır değil — SDK bekleniyor.`,
          errorMessage: result.reason,
        }
    }
  },

  // Being `async`, it also turns an exception into a rejection, so `brandName` must cope with
  // whatever brand the settings hold.
  issueSaleReceipt: async register => pendingSdkResult(brandName(register)),
  cancelReceipt: async register => pendingSdkResult(brandName(register)),
}
