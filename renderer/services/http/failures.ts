import { isAxiosError } from 'axios'

/** For the log: the request itself stays out, it carries tokens and passwords. */
export const errorSummary = (error: unknown) =>
  isAxiosError(error) ? { message: error.message, status: error.response?.status } : error
