import { queryOptions } from '@tanstack/react-query'
import { get, put } from '../http/calls'

/** Layout of the restaurant's sale screen, for all users of the business. */
export interface PosLayoutSettings {
  showCustomer: boolean
  showWarehouse: boolean
  showTableNo: boolean
  showTotal: boolean
  showPaymentMethod: boolean
  showSendToKitchen: boolean
  showSendToCashier: boolean
  showQuickSale: boolean
  /** Whether printing a receipt after each sale is switched on when the screen opens. */
  receiptOpenDefault: boolean
  productSort: 'alphabetical' | 'price_asc' | 'price_desc'
}

export const restoPosSettingsApi = {
  get: () => get<PosLayoutSettings>('/settings/resto-pos'),
  update: (data: PosLayoutSettings) => put('/settings/resto-pos', data),
}

export const posLayoutQuery = () =>
  queryOptions({
    queryKey: ['resto-pos-layout-settings'],
    queryFn: () => restoPosSettingsApi.get(),
    meta: { shows: ['settings'] },
  })
