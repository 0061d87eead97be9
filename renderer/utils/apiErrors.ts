import { toast } from 'react-hot-toast'
import { fieldsOf, filledText, isRecord } from './foreignData'

/** The details of a failed request. All are undefined after a network failure. */
interface ApiFailure {
  status?: number
  /** The server's name for the failure. */
  code?: string
  /** The server's text for the user. */
  text?: string
  body?: Record<string, unknown>
}

/** Reads the HTTP client's error, and errors that a caller made from one (`status`, `errorCode`, `serverMessage`). */
export function readApiError(error: unknown): ApiFailure {
  const failure = fieldsOf(error)
  const response = fieldsOf(failure.response)
  const body = [response.data, failure.data].find(isRecord)
  const status = response.status ?? failure.status
  return {
    status: typeof status === 'number' && status > 0 ? status : undefined,
    code: filledText(body?.errorCode ?? failure.errorCode),
    text: filledText(body?.error ?? failure.serverMessage),
    body,
  }
}

/** Copies a failure with another text for the user, such as one that names the record. */
export function failureWithText(error: unknown, serverMessage: string) {
  const { status, code: errorCode } = readApiError(error)
  return Object.assign(new Error(serverMessage, { cause: error }), { status, errorCode, serverMessage })
}

/** Whether the server is too old to know the endpoint. A 404 for a missing record has an error code. */
export function isEndpointMissing(error: unknown): boolean {
  const { status, code } = readApiError(error)
  return status === 404 && !code
}

/** For reads: a 4xx would only be refused again, any other failure is tried three times in all. */
export function retryUnlessRefused(failures: number, error: unknown): boolean {
  const { status = 0 } = readApiError(error)
  return failures < 2 && !(status >= 400 && status < 500)
}

/** A failed download has its error body in a `Blob`. Returns the error with that body parsed, if it can be parsed. */
export async function parseBlobErrorBody(error: unknown): Promise<unknown> {
  const response = isRecord(error) ? error.response : undefined
  if (!isRecord(error) || !isRecord(response) || !(response.data instanceof Blob)) return error
  try {
    const data: unknown = JSON.parse(await response.data.text())
    if (!isRecord(data)) return error
    // Spreading an `Error` would lose its message.
    const copy = Object.create(Object.getPrototypeOf(error), Object.getOwnPropertyDescriptors(error))
    return Object.assign(copy, { response: { ...response, data } })
  } catch {
    return error
  }
}

/** The error's own message, for logs and where there is no better text for the user. */
export const errorMessageOf = (error: unknown) => (error instanceof Error ? error.message : String(error))

export const readResponseErrorCode = (error: unknown) => readApiError(error).code

type ErrorTextTable = Partial<Record<string, string>>

const textOfCode = (table: ErrorTextTable, code = '') => (Object.hasOwn(table, code) ? table[code] : undefined)

/** Which text wins when the table knows the code and the server sent a text of its own. */
type ErrorTextOrder = 'table' | 'server'

export interface ErrorText {
  (error: unknown, fallback: string): string
  /** Shows the failure instead of the usual red toast, such as in a warning. Equal failures have equal toast ids. */
  show?: (error: unknown, text: string, id: string) => void
}

/** For a write that may have been carried out: the user must not read that it failed, and repeat it. */
export const OUTCOME_UNKNOWN_TEXT = 'Sunucudan yanıt alınamadı; işlem yapılmış olabilir.'

/** Whether a request without an answer was sent while the server was already known to be unreachable. */
export const wasSentWhileAway = (error: unknown) =>
  fieldsOf(fieldsOf(error).config).sentWhileAway === true && readApiError(error).status === undefined

export const UNREACHABLE_TEXT = 'Sunucuya ulaşılamadı. İnternet bağlantınızı kontrol edin.'

/** The text for a failed write without a message from the server. Undefined for reads and for refused writes. */
function writeText(error: unknown): string | undefined {
  const { method } = fieldsOf(fieldsOf(error).config)
  if (typeof method !== 'string' || method.toLowerCase() === 'get') return
  if (wasSentWhileAway(error)) return UNREACHABLE_TEXT
  const { status = 500 } = readApiError(error)
  return status >= 500 ? OUTCOME_UNKNOWN_TEXT : undefined
}

/** A feature's texts for failed requests, from its table of codes. The order may differ from code to code. */
export function createErrorText(
  table: ErrorTextTable,
  order: ErrorTextOrder | ((code: string) => ErrorTextOrder) = 'table',
): ErrorText {
  return (error, fallback) => {
    const { code = '', text } = readApiError(error)
    const known = textOfCode(table, code)
    const first = typeof order === 'string' ? order : order(code)
    const said = first === 'table' ? (known ?? text) : (text ?? known)
    return said ?? writeText(error) ?? fallback
  }
}

/** The server's own text, for failures without a table of codes. */
export const serverErrorText = createErrorText({})

/** If no answer came and surely nothing was changed, names the lost connection: `fallback` would give no reason. */
export const orUnreachable =
  (errorText: ErrorText): ErrorText =>
  (error, fallback) =>
    errorText(error, readApiError(error).status ? fallback : UNREACHABLE_TEXT)

const usualDuration = (_: unknown) => 6000

/**
 * For writes of the platform's administrators, whose endpoints an older server may lack. The texts say what to do next,
 * and the toast stays long enough to read them.
 */
export function forAdministrators(errorText: ErrorText, durationOf = usualDuration): ErrorText {
  const known = orUnreachable(errorText)
  const textOf: ErrorText = (error, fallback) =>
    isEndpointMissing(error) ? 'İşlem ucu bulunamadı (404) — sunucu sürümünü kontrol edin.' : known(error, fallback)
  return Object.assign(textOf, {
    show: (error: unknown, text: string, id: string) => toast.error(text, { id, duration: durationOf(error) }),
  })
}

/** Equal failures share one toast; a screen's own text takes the place of the HTTP client's. */
export function apiErrorToastId(error: unknown): string {
  const { status, code } = readApiError(error)
  return `api-error-${status ?? 'network'}-${code ?? ''}`
}

/** Returns the toast's id. */
export function showApiErrorToast(
  error: unknown,
  fallback: string,
  {
    errorText = serverErrorText,
    duration,
    id = apiErrorToastId(error),
  }: { errorText?: ErrorText; duration?: number; id?: string } = {},
): string {
  const text = errorText(error, fallback)
  // No toast: the user already knows that the session is over.
  if (fieldsOf(fieldsOf(error).config).senderLeft === true) return id
  if (errorText.show) errorText.show(error, text, id)
  else toast.error(text, { id, duration })
  return id
}
