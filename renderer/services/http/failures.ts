import { type AxiosError, isAxiosError } from 'axios'

/** What the server tells about a failed request. */
export interface ApiErrorBody {
  /** Turkish, for the user. */
  error?: string
  errorCode?: string
  /** Sent with status 429. */
  retryAfterSeconds?: number
}

/** An answer that is no record (a proxy's page, nothing at all) tells nothing. */
export const errorBody = ({ response }: AxiosError): ApiErrorBody =>
  typeof response?.data === 'object' && response.data !== null ? response.data : {}

/** For the log: the request itself stays out, it carries tokens and passwords. */
export const errorSummary = (error: unknown) =>
  isAxiosError(error) ? { message: error.message, status: error.response?.status } : error
