/*
 * Sends sales, cancellations and connection tests for one brand through a SidecarClient and turns
 * the answers into results for the cashier. A test asks for the health first, and for the device's
 * status only when the health reply names a mode. Sales and cancellations both end in mapReceipt,
 * which separates requests that were not sent or were refused from those with an unknown outcome,
 * since only the latter call for a look at the register. Reply bodies are foreign data, so their
 * fields are checked before use.
 */
import type { FiscalReceiptResult, FiscalRegisterSetting } from '@bridge/fiscal'
import { textOf, type Untrusted, untrusted } from '../../untrusted'
import { findBrand } from '../brandRegistry'
import type {
  SidecarBrand,
  SidecarHealthResponse,
  SidecarReceiptResponse,
  SidecarStatusResponse,
} from '../sidecar/contract'
import { type SidecarCallResult, SidecarClient, type SidecarClientOptions } from '../sidecar/sidecarClient'
import { CHECK_REGISTER, type IFiscalAdapter } from './fiscalAdapter'

/** Drives one maker's registers through the sidecar. PENDING_SDK until it has been tested with real devices. */
export function createSidecarAdapter(brand: SidecarBrand, options?: SidecarClientOptions): IFiscalAdapter {
  const client = new SidecarClient(options)
  // The register's own setting names the brand first. The adapter's brand steps in when that text
  // matches no row of the registry.
  const display = (register: FiscalRegisterSetting) =>
    (findBrand(register.brand) ?? findBrand(brand))?.displayName ?? ''

  return {
    status: 'PENDING_SDK',

    async testConnection(register) {
      const name = display(register)
      const health = await client.health()
      const { mode } = readBody<SidecarHealthResponse>(health)
      // A call without an answer has no body, so this one test covers both a sidecar that is down
      // and a reply that names no mode.
      if (mode === undefined) {
        const reason = reasonOf(health)
        return offline(`${name}: ${notRunning(reason)}`, reason ?? 'SIDECAR_UNREACHABLE')
      }
      const call = await client.status(brand)
      const status = readBody<SidecarStatusResponse>(call)
      // The health check has succeeded by now, so the text says that the sidecar is up and that
      // only the status query failed.
      if (typeof status.online !== 'boolean') {
        const reason = reasonOf(call)
        return offline(
          `${name}: sidecar ayakta (mode=${mode}) ancak durum sorgusu başarısız (token/erişim). (${reason ?? NO_REASON})`,
          reason ?? 'SIDECAR_STATUS_FAILED',
        )
      }
      // A reply of online: true that comes with HTTP 500 counts as offline.
      const online = status.online && isAccepted(call)
      const lead = isNotConfigured(status)
        ? 'sidecar real modda ancak cihaz/sürücü bağlı değil (NOT_CONFIGURED).'
        : `sidecar yanıt verdi${mode === 'mock' ? ' (MOCK — gerçek cihaz değil)' : ''}.`
      return {
        online,
        adapterStatus: 'PENDING_SDK',
        message: `${name}: ${lead} ${textOf(status.message) ?? ''}`.trim(),
        errorMessage: online ? undefined : (textOf(status.errorMessage) ?? textOf(status.statusCode)),
        deviceSerial: textOf(status.deviceSerial),
        firmware: textOf(status.firmware),
        rawResponse: textOf(status.rawResponse),
      }
    },

    // The brand sent is the adapter's, not the text in the setting. An item without a discount
    // goes out with 0.
    issueSaleReceipt: async (register, { amount, paymentMethod, items }) =>
      mapReceipt(
        display(register),
        await client.sale({
          amount,
          paymentMethod,
          brand,
          items: items.map(item => ({ ...item, discountAmount: item.discountAmount ?? 0 })),
        }),
      ),

    cancelReceipt: async (register, { receiptNumber, amount }) =>
      mapReceipt(display(register), await client.cancel({ receiptNumber, amount, brand })),
  }
}

function mapReceipt(name: string, call: SidecarCallResult): FiscalReceiptResult {
  // The request never left, so no receipt can exist and the cashier isn't told to check the
  // register.
  if (call.kind === 'notSent') return failed(`${name}: ${notRunning(call.error)}`, call.error)
  const reply = readBody<SidecarReceiptResponse>(call)
  // Comes before the test of success, so an unconfigured device gets its own text even when the
  // reply has no success field.
  if (isNotConfigured(reply))
    return failed(
      `${name}: gerçek entegrasyon hazır değil (DLL/sürücü/cihaz bağlı değil). ${textOf(reply.message) ?? ''}`.trim(),
      'NOT_CONFIGURED',
    )
  const { success } = reply
  // A reply that reports success with an HTTP error status can't be trusted.
  if (typeof success !== 'boolean' || (success && !isAccepted(call))) {
    const reason = reasonOf(call) ?? NO_REASON
    // After HTTP 401 nothing was carried out, so a repeat is harmless. After HTTP 500 or a timeout
    // the receipt may exist, and the advice is added against printing it twice.
    const advice = isTurnedAway(call) ? '' : ` ${CHECK_REGISTER}`
    return failed(`${name}: sidecar sonucu bildirmedi (${reason}).${advice}`, reason)
  }
  // From here on the reply itself states the outcome. A success of false is a clear refusal, which
  // needs no advice to check the register.
  return {
    success,
    adapterStatus: 'PENDING_SDK',
    message: `${textOf(reply.message) ?? ''}${reply.mode === 'mock' ? ' [MOCK — gerçek cihaz değil]' : ''}`.trim(),
    errorMessage: success ? undefined : (textOf(reply.errorMessage) ?? textOf(reply.statusCode)),
    receiptNumber: textOf(reply.receiptNumber),
    fiscalNo: textOf(reply.fiscalNo),
    rawResponse: textOf(reply.rawResponse),
  }
}

const NO_REASON = 'erişilemedi'
const notRunning = (reason = NO_REASON) => `sidecar servisi çalışmıyor / kurulu değil. (${reason})`

const refusal = (message: string, errorMessage: string) => ({
  adapterStatus: 'PENDING_SDK' as const,
  message,
  errorMessage,
})
const offline = (message: string, errorMessage: string) => ({ online: false, ...refusal(message, errorMessage) })
const failed = (message: string, errorMessage: string) => ({ success: false, ...refusal(message, errorMessage) })

const readBody = <Body>(call: SidecarCallResult): Untrusted<Body> =>
  untrusted(call.kind === 'answered' ? call.body : undefined)
const isNotConfigured = (reply: { readonly statusCode?: unknown }) => reply.statusCode === 'NOT_CONFIGURED'
const isAccepted = (call: SidecarCallResult) => call.kind === 'answered' && call.httpStatus < 400
/** HTTP status 4xx: the sidecar refused the request, for instance for an outdated token, and carried nothing out. */
const isTurnedAway = (call: SidecarCallResult) => call.kind === 'answered' && Math.floor(call.httpStatus / 100) === 4

/** The reason why a call has no usable reply. Undefined when the call doesn't tell. */
function reasonOf(call: SidecarCallResult) {
  // The call's own error goes before the HTTP status. An answer with HTTP 200 and no error gives
  // undefined, and the callers then fall back to NO_REASON or to a code such as
  // SIDECAR_STATUS_FAILED.
  if (call.error || call.kind !== 'answered') return call.error
  return call.httpStatus < 400 ? undefined : `HTTP ${call.httpStatus}`
}
