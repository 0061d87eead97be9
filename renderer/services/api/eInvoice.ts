import { type ErrorText, readApiError, serverErrorText } from '@/utils/apiErrors'
import { filledText } from '@/utils/foreignData'
import { bytes, get, once, path, post, quiet, takesLong } from '../http/calls'

/** What a business agreed with the service that carries its invoices to the tax administration: one record for each. */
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
  /** The server keeps these. */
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
  /** An e-archive invoice, for a person. */
  isEArchive?: boolean
  eInvoiceNumber?: string | null
}

/**
 * A failure also comes as a success that says it is none. It is thrown like any other, with its status: without one it
 * would count as an answer that got lost.
 */
async function checked<Answer extends Outcome>(answer: Promise<Answer>, unexplained?: string): Promise<Answer> {
  const outcome = await answer
  if (outcome.isSuccess !== false) return outcome
  throw Object.assign(new Error('The integrator refused'), {
    status: 422,
    serverMessage: outcome.errorMessage || unexplained,
  })
}

/** The integrator's own words, which some refusals hold. */
export const eInvoiceErrorText: ErrorText = (error, fallback) => {
  return filledText(readApiError(error).body?.errorMessage) || serverErrorText(error, fallback)
}

/** Null where nothing was saved yet: an empty answer or "not found". Any other failure must not look like that. */
async function readSettings(address: string) {
  try {
    return (await get<Partial<EInvoiceSettings> | ''>(address, undefined, quiet)) || null
  } catch (error) {
    if (readApiError(error).status === 404) return null
    throw error
  }
}

export const eInvoiceApi = {
  getSettings: () => readSettings('/einvoice/settings'),
  getSettingsByIntegrator: (integrator: number) => readSettings(path`/einvoice/settings/${integrator}`),
  saveSettings: (settings: EInvoiceSettings) => post('/einvoice/settings', settings),
  testConnection: () =>
    checked(post<Outcome & { serverVersion?: string }>('/einvoice/settings/test-connection', undefined, quiet)),
  /** The server decides whether it goes as e-invoice or as e-archive. */
  sendInvoice: (invoiceId: string, idempotencyKey?: string) =>
    checked(
      post<EInvoiceSendResult>(path`/einvoice/send/${invoiceId}`, undefined, { ...once(idempotencyKey), ...quiet }),
    ),
  downloadPdf: (invoiceId: string) =>
    get<Blob>(path`/einvoice/earchive/${invoiceId}/pdf`, undefined, { ...bytes, ...quiet }),
  /** Fetches what suppliers sent. */
  syncInbox: () =>
    checked(
      post<Outcome & { totalCount?: number }>('/einvoice/inbox/sync', undefined, { ...quiet, ...takesLong }),
      'Senkronizasyon başarısız',
    ),
}
