import { canActivateTable, canCloseEmptyTable } from '@/alerts/qr/pending'
import { RESTO_TABLE_STATUS } from '@/services/enums/restaurant'

interface TableState {
  status: number
  /** Undefined until the checks are loaded: a table with an open bill must not be freed. */
  checkCount: number | undefined
  cartLineCount: number
}

/** The actions that a table's state allows. */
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
