/*
 * Builds the answers for registers that can't be driven yet, one for a receipt and one for a
 * connection test. Both carry PENDING_SDK as adapter status and as error.
 */
import type { FiscalDeviceStatus, FiscalReceiptResult } from '@bridge/fiscal'

/** Answers of the adapters whose maker's protocol isn't available yet. */

const PENDING = { adapterStatus: 'PENDING_SDK', errorMessage: 'PENDING_SDK' } as const

export const pendingSdkResult = (brandName: string): FiscalReceiptResult => ({
  success: false,
  ...PENDING,
  message: `${brandName} için entegre fiş kesme henüz hazır değil (üretici GMP-3 SDK bekleniyor).`,
})

export function pendingSdkStatus(brandName: string, isReached: boolean, detail = ''): FiscalDeviceStatus {
  const outcome = isReached
    ? 'cihaza ağ üzerinden ulaşıldı, ancak entegre protokol (GMP-3) henüz hazır değil — SDK bekleniyor.'
    : 'cihaza ulaşılamadı ve entegre protokol henüz hazır değil — SDK bekleniyor.'
  // Even a reached register keeps the PENDING_SDK error, so online alone doesn't mean that it can
  // issue receipts.
  return { online: isReached, ...PENDING, message: `${brandName}: ${outcome} ${detail}`.trim() }
}
