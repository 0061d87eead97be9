import type { PrinterResult } from '@bridge/printing'

export const refused = (error: string): PrinterResult => ({ success: false, error })

/** The failure's own text where it has one. */
export const failedResult = (failure: unknown, fallback: string) =>
  refused((failure instanceof Error && failure.message) || fallback)
