import type { PrinterResult } from '@bridge/printing'

export const refused = (error: string): PrinterResult => ({ success: false, error })

/** Uses the error's own message, if it has one. */
export const failedResult = (failure: unknown, fallback: string) =>
  refused((failure instanceof Error && failure.message) || fallback)
