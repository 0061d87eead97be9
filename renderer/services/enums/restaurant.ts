export const RESTO_TABLE_STATUS = { empty: 0, occupied: 1, reserved: 2, billRequested: 3, dirty: 4 } as const
