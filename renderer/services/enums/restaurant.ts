export const RESTO_TABLE_STATUS = { empty: 0, occupied: 1, reserved: 2, billRequested: 3, dirty: 4 } as const

/** A guest's call for the waiter. */
export enum WaiterCallStatus {
  New = 0,
  Seen = 1,
}

/** The `statusCode` of an order placed with a table's QR code while an employee is approving it. */
export const QR_ORDER_APPROVAL_RUNS = 4
