import { canActivateTable, canCloseEmptyTable } from '@/alerts'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'

interface TableState {
  status: number
  /** Missing until the checks are known: a table with a bill must not be freed. */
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
