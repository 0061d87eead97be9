import { isAxiosError } from 'axios'

/** For the log. Leaves out the request, which carries tokens and passwords. */
export function errorSummary(error: unknown): unknown {
  if (isAxiosError(error)) return { message: error.message, status: error.response?.status }
  if (error instanceof Error && error.cause) return { message: error.message, cause: errorSummary(error.cause) }
  return error
}
