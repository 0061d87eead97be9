import type { PrinterResult } from '@bridge/printing'

/** The failure's own text where it has one. */
export const failedResult = (failure: unknown, fallback: string): PrinterResult => ({
  success: false,
  error: (failure instanceof Error && failure.message) || fallback,
})
