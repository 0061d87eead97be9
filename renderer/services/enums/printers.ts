/**
 * Numbers a printer's purposes; `as const` keeps the literal types 0 to 3.
 */
export const PRINTER_PURPOSE = { kitchen: 0, cashDesk: 1, receipt: 2, kitchenAndReceipt: 3 } as const
