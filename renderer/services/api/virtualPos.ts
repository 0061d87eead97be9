import { queryOptions } from '@tanstack/react-query'
import type { VirtualPosTransactionStatus } from '../enums/payments'
import { getList, getPage, path, post, put, remove } from '../http/calls'

/** A card payment that went through one of the business's virtual POS. */
export interface VirtualPosTransaction {
  id: string
  orderNumber: string
  customerName?: string | null
  providerName: string
  maskedCardNumber?: string | null
  cardHolderName?: string | null
  amount: number
  currency: string
  installmentCount: number
  transactionDate: string
  status: VirtualPosTransactionStatus
}

/** A business's settings for one provider. The server never returns access data. */
export interface VirtualPosSetting {
  id: string
  provider: number
  providerName: string
  merchantId: string
  terminalId?: string | null
  use3DSecure: boolean
  isTestMode: boolean
  isEnabled: boolean
  isDefault: boolean
  /** Numbers of installments, separated by commas: "2,3,6". */
  supportedInstallments?: string | null
  /** In lira. */
  minInstallmentAmount?: number | null
}

/**
 * The server finds the stored setting by `provider`. Fields that the server never returns keep their stored value if
 * they are sent empty.
 */
export interface VirtualPosSettingsInput {
  provider: number
  isEnabled: boolean
  isTestMode: boolean
  merchantId: string
  terminalId: string
  apiUsername: string
  apiPassword: string
  apiKey: string
  secretKey: string
  storeKey3D: string
  posnetId: string
  use3DSecure: boolean
  callbackSuccessUrl: string
  callbackFailUrl: string
  supportedInstallments: string
  installmentCommissionRates: string
  minInstallmentAmount: number
}

interface TransactionFilter {
  page: number
  pageSize: number
  status?: string
}

const SETTINGS = '/virtualpos/settings'

export const virtualPosApi = {
  getSettings: () => getList<VirtualPosSetting>(SETTINGS),
  /** Creates or changes the settings of one provider. */
  saveSettings: (data: VirtualPosSettingsInput) => post(SETTINGS, data),
  setDefault: (id: string) => put(`${SETTINGS}${path`/${id}`}/set-default`),
  deleteSettings: (id: string) => remove(SETTINGS + path`/${id}`),
  getTransactions: (filter: TransactionFilter) => getPage<VirtualPosTransaction>('/virtualpos/transactions', filter),
}

export const virtualPosSettingsQuery = () =>
  queryOptions({
    queryKey: ['virtualPosSettings'],
    queryFn: () => virtualPosApi.getSettings(),
    meta: { shows: ['settings'] },
  })
