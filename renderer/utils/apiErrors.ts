import { toast } from 'react-hot-toast'
import { fieldsOf, filledText, isRecord } from './foreignData'

/** What a failed request tells; a network failure tells nothing. */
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

/** The same failure with another text, such as one that names the record. */
export function retoldFailure(error: unknown, serverMessage: string) {
  const { status, code: errorCode } = readApiError(error)
  return Object.assign(new Error(serverMessage, { cause: error }), { status, errorCode, serverMessage })
}

/** A server older than this program doesn't know the address. A missing record has a code. */
export function isEndpointMissing(error: unknown): boolean {
  const { status, code } = readApiError(error)
  return status === 404 && !code
}

/** For reads: what the server refuses it refuses again, anything else is tried three times in all. */
export function retryUnlessRefused(failures: number, error: unknown): boolean {
  const { status = 0 } = readApiError(error)
  return failures < 2 && !(status >= 400 && status < 500)
}

/** A failed download's error comes as a file: the same error with its body read, when there is one to read. */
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

/** What a failure of the program itself says, for logs and for those who can't be told better. */
export const thrownText = (error: unknown) => (error instanceof Error ? error.message : String(error))

export const readResponseErrorCode = (error: unknown) => readApiError(error).code

type ErrorTextTable = Partial<Record<string, string>>

const textOfCode = (table: ErrorTextTable, code = '') => (Object.hasOwn(table, code) ? table[code] : undefined)

/** Which text wins when the table knows the code and the server sent a text of its own. */
type ErrorTextOrder = 'table' | 'server'

export interface ErrorText {
  (error: unknown, fallback: string): string
  /** Where not every failure is a red toast. The toast's id keeps equal failures together. */
  show?: (error: unknown, text: string, id: string) => void
}

/** "Failed" is said only of what surely failed. */
export const OUTCOME_UNKNOWN_TEXT = 'Sunucudan yanıt alınamadı; işlem yapılmış olabilir.'

/** It got no answer, and could hardly have got one: the server was known to be away. */
export const wasSentWhileAway = (error: unknown) =>
  fieldsOf(fieldsOf(error).config).sentWhileAway === true && readApiError(error).status === undefined

export const UNREACHABLE_TEXT = 'Sunucuya ulaşılamadı. İnternet bağlantınızı kontrol edin.'

/** What can be said of a request that changes something, and of which the server says nothing. */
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

/** The server's own words. */
export const serverErrorText = createErrorText({})

/** For failures without an answer that surely changed nothing: the fallback would name no reason. */
export const orUnreachable =
  (errorText: ErrorText): ErrorText =>
  (error, fallback) =>
    errorText(error, readApiError(error).status ? fallback : UNREACHABLE_TEXT)

const usualDuration = (_: unknown) => 6000

/**
 * For what the platform's administrators write, which an older server may not know yet. The texts say what to do next, and
 * stay long enough to be read.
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

/** Answers the toast's id. */
export function showApiErrorToast(
  error: unknown,
  fallback: string,
  { errorText = serverErrorText, duration }: { errorText?: ErrorText; duration?: number } = {},
): string {
  const [text, id] = [errorText(error, fallback), apiErrorToastId(error)]
  // The user was told that the session is over.
  if (fieldsOf(fieldsOf(error).config).senderLeft === true) return id
  if (errorText.show) errorText.show(error, text, id)
  else toast.error(text, { id, duration })
  return id
}
