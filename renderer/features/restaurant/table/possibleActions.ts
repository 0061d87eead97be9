import { canActivateTable, canCloseEmptyTable } from '@/alerts/qr/pending'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'

interface TableState {
  status: number
  /** Undefined while nobody knows whether there is a bill: a table with one must not be freed. */
  checkCount: number | undefined
  cartLineCount: number
}

/** What a waiter can do with a table now. */
export function possibleActions({ status, checkCount, cartLineCount }: TableState) {
  const hasBill = checkCount !== undefined && checkCount > 0
  return {
    activate: checkCount !== undefined && canActivateTable(status, checkCount),
    close: checkCount !== undefined && canCloseEmptyTable(status, checkCount, cartLineCount),
    pay: hasBill,
    askForBill: hasBill && status !== RESTO_TABLE_STATUS.billRequested,
    markClean: status === RESTO_TABLE_STATUS.dirty,
  }
}
