import { notifyPrintOutcome, type PrintOutcome } from '@/print/outcomeToasts'

/** Tells the user when a print that nobody waits for went wrong. One that breaks off counts as failed. */
export const reportPrint = async (printing: Promise<PrintOutcome>, kind: 'kitchen' | 'receipt') =>
  notifyPrintOutcome(await printing.catch(() => 'failed' as const), kind)
