import { queryOptions } from '@tanstack/react-query'
import { get, put } from '../http/calls'

/** What the restaurant's sale screen shows to everybody of the business. */
export interface PosLayoutSettings {
  showCustomer: boolean
  showWarehouse: boolean
  showTableNo: boolean
  showTotal: boolean
  showPaymentMethod: boolean
  showSendToKitchen: boolean
  showSendToCashier: boolean
  showQuickSale: boolean
  /** Whether a receipt comes out after each sale when the screen opens. */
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
