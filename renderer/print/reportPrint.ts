import { notifyPrintOutcome, type PrintOutcome } from '@/print/outcomeToasts'

/** Tells the user when a receipt that nobody waits for wasn't printed. One that breaks off counts as failed. */
export const reportPrint = async (printing: Promise<PrintOutcome>) =>
  notifyPrintOutcome(await printing.catch(() => 'failed' as const), 'receipt')
