import { type ErrorText, readApiError, serverErrorText } from '@/utils/apiErrors'
import { filledText } from '@/utils/foreignData'
import { bytes, get, getIfStored, once, path, post, quiet, takesLong } from '../http/calls'

/**
 * Settings for one integrator: a service that sends the business's invoices to the tax administration. There is one
 * record for each integrator.
 */
export interface EInvoiceSettings {
  integrator: number
  integratorName: string
  isEInvoiceEnabled: boolean
  isEArchiveEnabled: boolean
  isTestMode: boolean
  apiKey: string
  apiUsername: string
  apiPassword: string
  taxNumber: string
  senderAlias: string
  postboxAlias: string
  eArchiveSenderAlias: string
  invoiceSeriesPrefix: string
  eArchiveSeriesPrefix: string
  defaultScenario: number
  /** A code of UN/ECE 4461. */
  defaultPaymentMeans: number
  /** Days. */
  defaultPaymentDueDays: number | null
  defaultCurrencyCode: string
  autoSendOnApproval: boolean
  mersisNumber: string
  tradeRegistryOffice: string
  tradeRegistryNumber: string
  webSite: string
  city: string
  district: string
  postalCode: string
  countryCode: string
  isActive: boolean
  /** Set by the server, as are all fields below. */
  lastInvoiceNumber: number
  lastEArchiveNumber: number
  lastSuccessfulConnection?: string | null
  lastErrorDate?: string | null
  lastErrorMessage?: string | null
}

interface Outcome {
  isSuccess?: boolean
  errorMessage?: string | null
}

interface EInvoiceSendResult extends Outcome {
  /** True for an e-archive invoice, which private persons get. */
  isEArchive?: boolean
  eInvoiceNumber?: string | null
}

/**
 * The server may report a failure in a successful response. It is thrown with a status, as other failures are: without
 * a status it would count as a lost answer.
 */
async function checked<Answer extends Outcome>(answer: Promise<Answer>, unexplained?: string): Promise<Answer> {
  const outcome = await answer
  if (outcome.isSuccess !== false) return outcome
  throw Object.assign(new Error('The integrator refused'), {
    status: 422,
    serverMessage: outcome.errorMessage || unexplained,
  })
}

/** Prefers the integrator's own message, which only some refusals contain. */
export const eInvoiceErrorText: ErrorText = (error, fallback) => {
  return filledText(readApiError(error).body?.errorMessage) || serverErrorText(error, fallback)
}

export const eInvoiceApi = {
  getSettings: () => getIfStored<Partial<EInvoiceSettings>>('/einvoice/settings'),
  getSettingsByIntegrator: (integrator: number) =>
    getIfStored<Partial<EInvoiceSettings>>(path`/einvoice/settings/${integrator}`),
  saveSettings: (settings: EInvoiceSettings) => post('/einvoice/settings', settings),
  testConnection: () =>
    checked(post<Outcome & { serverVersion?: string }>('/einvoice/settings/test-connection', undefined, quiet)),
  /** The server decides whether the invoice is sent as an e-invoice or as an e-archive invoice. */
  sendInvoice: (invoiceId: string, idempotencyKey: string) =>
    checked(
      post<EInvoiceSendResult>(path`/einvoice/send/${invoiceId}`, undefined, {
        ...once(idempotencyKey),
        ...quiet,
        ...takesLong,
      }),
    ),
  downloadPdf: (invoiceId: string) =>
    get<Blob>(path`/einvoice/earchive/${invoiceId}/pdf`, undefined, { ...bytes, ...quiet }),
  /** Fetches the invoices that suppliers sent. */
  syncInbox: () =>
    checked(
      post<Outcome & { totalCount?: number }>('/einvoice/inbox/sync', undefined, { ...quiet, ...takesLong }),
      'Senkronizasyon başarısız',
    ),
}
