import { notifyPrintOutcome, type PrintOutcome } from '@/print/outcomeToasts'

/** Tells the user when a receipt wasn't printed, for callers that don't wait. A rejection counts as a failure. */
export const reportPrint = async (printing: Promise<PrintOutcome>) =>
  notifyPrintOutcome(await printing.catch(() => 'failed' as const), 'receipt')
