/*
 * Reports what a connection test reveals about a Hugin register and declines sales and
 * cancellations. `testConnection` translates each kind of result from `reach` into a text, and
 * `answer` wraps it in a status that is offline and pending unless told otherwise. Transactions
 * don't touch the network at all.
 */
import type { FiscalDeviceStatus, FiscalReceiptResult, FiscalRegisterSetting } from '@bridge/fiscal'
import { findBrand } from '../brandRegistry'
import { isSerialAvailable } from '../transport/serialTransport'
import type { IFiscalAdapter } from './fiscalAdapter'
import { reach } from './gmp3Reach'

/**
 * Speaks to a Hugin register directly, without the sidecar. Not chosen for any register yet: no request can be built
 * until the maker's checksum is known.
 */
export const huginAdapter: IFiscalAdapter = {
  status: 'PENDING_SDK',

  async testConnection(register) {
    const result = await reach(register)
    switch (result.kind) {
      case 'reached':
        // The sole outcome that counts as online. `errorMessage` is passed as an explicit
        // `undefined` because leaving it out would keep the default 'PENDING_SDK'.
        return answer(
          register,
          'Cihaza TCP erişimi var. Entegre fiş için CRC-16 doğrulaması ve RSA/3DES eşleme saha-testi bekleniyor.',
          { online: true, errorMessage: undefined },
        )
      case 'unreachable':
        return answer(register, 'Cihaza TCP erişimi sağlanamadı.')
      case 'noAddress':
        return answer(register, 'Ağ modu için IP ve port gerekli (Hugin FPU portu cihaz ayarından doğrulanmalı).')
      case 'serial':
        return answer(
          register,
          isSerialAvailable()
            ? 'Seri (RS232) erişimi var; GMP-3 CRC-16 + eşleme saha-testi bekleniyor.'
            : "Seri bağlantı için 'serialport' bağımlılığı kurulu değil.",
        )
      case 'usb':
        return answer(register, 'USB bağlantı için üretici sürücüsü/SDK bekleniyor.')
      case 'refused':
        // Still offline, but the probe's reason replaces the default error.
        return answer(register, `ağ testi başarısız (${result.reason}).`, { errorMessage: result.reason })
    }
  },

  issueSaleReceipt: async register => pendingTransaction(register),
  cancelReceipt: async register => pendingTransaction(register),
}

/**
 * These helpers stand below the adapter that uses them, which works because they are called only
 * when a method runs, after the module has loaded. A brand missing from the registry is shown as
 * 'Hugin'.
 */
const display = ({ brand }: FiscalRegisterSetting) => findBrand(brand)?.displayName ?? 'Hugin'

/**
 * `outcome` is spread last so that its fields win over the defaults; `{ online: true }` alone
 * would leave the error in place.
 */
const answer = (
  register: FiscalRegisterSetting,
  detail: string,
  outcome: Partial<FiscalDeviceStatus> = {},
): FiscalDeviceStatus => ({
  online: false,
  adapterStatus: 'PENDING_SDK',
  message: `${display(register)}: ${detail}`,
  errorMessage: 'PENDING_SDK',
  ...outcome,
})

/**
 * `errorMessage` differs from the 'PENDING_SDK' of a connection test, so a caller can tell a
 * declined transaction from a failed test.
 */
const pendingTransaction = (register: FiscalRegisterSetting): FiscalReceiptResult => ({
  success: false,
  adapterStatus: 'PENDING_SDK',
  message: `${display(register)}: GMP-3 protokol katmanı hazır, ancak REQUEST zarfı için CRC-16 (CalculateCRC) açık SDK'da yayınlanmadığından ve RSA/3DES eşleme saha-testi yapılmadığından entegre fiş kesilemez. Doğrulanmış CRC + cihaz testi sonrası etkinleşir.`,
  errorMessage: 'PENDING_SDK_CRC',
})
