import { queryOptions } from '@tanstack/react-query'
import { alertGateRequestOptions } from '../alertQueries'
import { type CallOptions, get, put } from '../http/calls'

/** How a restaurant takes orders. The server may omit any field. */
export interface RestoOrderSettings {
  /** "customer" keeps orders and payments separate for each guest. Any other value is the standard mode. */
  mode?: string
  requireTableCleaning?: boolean
  /** Undefined counts as true, as in `printKitchenOrderOnCourierSend`. */
  printKitchenOrderOnSend?: boolean
  printKitchenOrderOnCourierSend?: boolean
  printReceiptOnSendToCashier?: boolean
  tableQrOrderingEnabled?: boolean
  /** "auto_kitchen" sends guests' orders to the kitchen at once. With any other value the staff approves them first. */
  tableQrOrderProcessing?: string
  multiBrandEnabled?: boolean
  orderNotificationSoundUrl?: string | null
  alarmRingSeconds?: number
  receiptFontFamily?: string
  receiptFontSizePx?: number
  receiptFontBold?: boolean
  receiptHeaderTitle?: string | null
  /** Only in responses: the title in force. `tenantId` is the business that it belongs to. */
  effectiveReceiptHeaderTitle?: string | null
  tenantId?: string
}

export const restoOrderSettingsApi = {
  get: (options?: CallOptions) => get<RestoOrderSettings>('/settings/resto-order', undefined, options),
  /** A setting that is left out keeps its value. */
  update: (data: RestoOrderSettings) => put<RestoOrderSettings>('/settings/resto-order', data),
  updateMode: (mode: string) => put('/settings/resto-order/mode', { mode }),
}

export const restoOrderSettingsQuery = () =>
  queryOptions({
    queryKey: ['resto-order-settings'],
    queryFn: context => restoOrderSettingsApi.get(alertGateRequestOptions(context)),
    meta: { shows: ['settings'] },
    // Any device of the business may change these settings during service.
    staleTime: 10_000,
  })
