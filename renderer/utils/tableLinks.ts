/** Names the restaurant table that a screen opens when it starts. */
export const TABLE_QUERY_PARAM = 'masa'
/** Names the table to which the link back leads. */
export const BACK_TABLE_QUERY_PARAM = 'geri'

const opens = (tableId: string) => `${TABLE_QUERY_PARAM}=${encodeURIComponent(tableId)}`
const returnsTo = (tableId: string) => `${BACK_TABLE_QUERY_PARAM}=${encodeURIComponent(tableId)}`

export const restoOrdersTableUrl = (tableId: string) => `/resto-orders?${opens(tableId)}`
export const cashierTableUrl = (tableId: string) => `/cashier?${opens(tableId)}&${returnsTo(tableId)}`
export const kitchenBackUrl = (tableId: string) => `/kitchen?${returnsTo(tableId)}`

interface TableRequest {
  requestedTableId: string | null
  alreadyConsumed: boolean
  isLoading: boolean
  tableExists: boolean
  hasOpenDocuments: boolean
}

/** A link opens its table only once, so that a reload or a step back doesn't open the table again. */
export function decideTableDeepLink(request: TableRequest) {
  const consume = Boolean(request.requestedTableId) && !request.alreadyConsumed && !request.isLoading
  return { consume, openTable: consume && request.tableExists && request.hasOpenDocuments }
}
