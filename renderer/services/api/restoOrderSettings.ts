import { queryOptions } from '@tanstack/react-query'
import { alertGateRequestOptions } from '../alertQueries'
import { type CallOptions, get, put } from '../http/calls'

/** How a restaurant takes orders. What the server leaves out has the meaning told here. */
export interface RestoOrderSettings {
  /** "customer" keeps orders and payments apart for each guest; anything else is the standard. */
  mode?: string
  requireTableCleaning?: boolean
  /** These two print unless they are false. */
  printKitchenOrderOnSend?: boolean
  printKitchenOrderOnCourierSend?: boolean
  printReceiptOnSendToCashier?: boolean
  tableQrOrderingEnabled?: boolean
  /** "auto_kitchen" sends guests' orders to the kitchen at once; anything else waits for the staff's approval. */
  tableQrOrderProcessing?: string
  multiBrandEnabled?: boolean
  orderNotificationSoundUrl?: string | null
  alarmRingSeconds?: number
  receiptFontFamily?: string
  receiptFontSizePx?: number
  receiptFontBold?: boolean
  receiptHeaderTitle?: string | null
  /** Only in answers: the title in force, and the business that it belongs to. */
  effectiveReceiptHeaderTitle?: string | null
  tenantId?: string
}

export const restoOrderSettingsApi = {
  get: (options?: CallOptions) => get<RestoOrderSettings>('/settings/resto-order', undefined, options),
  /** What is left out keeps its value. */
  update: (data: RestoOrderSettings) => put<RestoOrderSettings>('/settings/resto-order', data),
  updateMode: (mode: string) => put('/settings/resto-order/mode', { mode }),
}

export const restoOrderSettingsQuery = () =>
  queryOptions({
    queryKey: ['resto-order-settings'],
    queryFn: context => restoOrderSettingsApi.get(alertGateRequestOptions(context)),
    meta: { shows: ['settings'] },
    // Any device of the business may change them during service.
    staleTime: 10_000,
  })
