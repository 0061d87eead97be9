export const RESTO_TABLE_STATUS = { empty: 0, occupied: 1, reserved: 2, billRequested: 3 } as const
