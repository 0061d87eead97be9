import { CONNECTION_NETWORK, CONNECTION_SYSTEM, type PrinterConfig } from '@bridge/printing'
import type { PrinterSetting } from '@/services/api/printers'
import { PRINTER_PURPOSE } from '@/services/enums/printers'
import { getPrinterForcePageSize, getPrinterRawEscpos, resolveSystemPrinterName } from './localSettings'

const DEFAULT_PORT = 9100
const DEFAULT_PAPER_WIDTH_MM = 80

/** How this computer reaches a printer. */
export function printerTarget(printer: PrinterSetting) {
  const recordType = Number(printer.connectionType) || CONNECTION_NETWORK
  const systemPrinterName = resolveSystemPrinterName(printer) ?? undefined
  const ipAddress = printer.ipAddress?.trim() || undefined
  const isSystemPrinter = recordType === CONNECTION_SYSTEM && systemPrinterName !== undefined
  const config = {
    /** A printer with an address is reached over the network, whatever type its record names. */
    connectionType: isSystemPrinter ? CONNECTION_SYSTEM : ipAddress ? CONNECTION_NETWORK : recordType,
    ipAddress,
    port: printer.port || DEFAULT_PORT,
    systemPrinterName,
    paperWidth: printer.paperWidth || DEFAULT_PAPER_WIDTH_MM,
    forceThermalPageSize: getPrinterForcePageSize(printer.id),
    rawEscpos: getPrinterRawEscpos(printer.id),
  } satisfies PrinterConfig
  return { isSystemPrinter, isWithinReach: isSystemPrinter || ipAddress !== undefined, config }
}

export const hasPrinterTarget = (printer: PrinterSetting) => printerTarget(printer).isWithinReach

/** Switched on and within reach. */
const isUsable = (printer: PrinterSetting) => printer.isActive !== false && hasPrinterTarget(printer)

interface PrinterWish {
  /** The best first. */
  purposes: readonly number[]
  /** A kitchen printer may be the substitute when no printer has one of the purposes. */
  allowKitchenFallback?: boolean
  /** Any printer may be the substitute, not only a default one. */
  lastResortAny?: boolean
}

const { kitchen, cashDesk, receipt, kitchenAndReceipt } = PRINTER_PURPOSE
const ANY = { allowKitchenFallback: true, lastResortAny: true }

export const KITCHEN_PRINTER: PrinterWish = { purposes: [kitchen, kitchenAndReceipt], ...ANY }
export const RECEIPT_PRINTER: PrinterWish = { purposes: [receipt, cashDesk, kitchenAndReceipt] }
export const COURIER_RECEIPT_PRINTER: PrinterWish = {
  purposes: [receipt, cashDesk, kitchenAndReceipt, kitchen],
  ...ANY,
}

/**
 * The first purpose that has printers decides: its default printer, or else its first. If none has any, a default
 * printer of another purpose is taken.
 */
export function selectPrinterByPurpose(
  printers: readonly PrinterSetting[],
  { purposes, allowKitchenFallback, lastResortAny }: PrinterWish,
): PrinterSetting | undefined {
  const usable = printers.filter(isUsable)
  const preferred = (candidates: readonly PrinterSetting[]) => candidates.find(({ isDefault }) => isDefault)
  for (const purpose of purposes) {
    const fitting = usable.filter(printer => printer.purpose === purpose)
    if (fitting.length > 0) return preferred(fitting) ?? fitting[0]
  }
  const others = usable.filter(({ purpose }) => allowKitchenFallback || purpose !== kitchen)
  return preferred(others) ?? (lastResortAny ? others[0] : undefined)
}

/** Whether a printer is meant for the kitchen, not only one that could replace it. */
export const includesKitchenPrinter = (printers: readonly PrinterSetting[]) =>
  printers.some(printer => isUsable(printer) && KITCHEN_PRINTER.purposes.includes(Number(printer.purpose)))
