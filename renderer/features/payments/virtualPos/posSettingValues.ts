import type { VirtualPosSetting, VirtualPosSettingsInput } from '@/services/api/virtualPos'
import { toSelectOptions } from '@/services/enums/options'
import { VIRTUAL_POS_PROVIDERS } from '@/services/enums/payments'

/** Secrets that the server never returns. If one is sent empty, the server keeps the stored one. */
const UNKNOWN = {
  apiUsername: '',
  apiPassword: '',
  apiKey: '',
  secretKey: '',
  storeKey3D: '',
  posnetId: '',
  callbackSuccessUrl: '',
  callbackFailUrl: '',
  installmentCommissionRates: '',
}

const DEFAULT_SUPPORTED_INSTALLMENTS = '2,3,4,5,6,7,8,9,10,11,12'
const DEFAULT_MIN_INSTALLMENT_AMOUNT = 100

/** A select control holds texts. */
export type PosSettingValues = Omit<VirtualPosSettingsInput, 'provider'> & { provider: string }

export const toPosSettingValues = (setting: Partial<VirtualPosSetting>): PosSettingValues => ({
  ...UNKNOWN,
  provider: setting.provider ? String(setting.provider) : '',
  isEnabled: setting.isEnabled ?? true,
  isTestMode: setting.isTestMode ?? true,
  use3DSecure: setting.use3DSecure ?? true,
  merchantId: setting.merchantId ?? '',
  terminalId: setting.terminalId ?? '',
  // A stored empty list or 0 is a decision: no installments, no limit.
  supportedInstallments: setting.supportedInstallments ?? DEFAULT_SUPPORTED_INSTALLMENTS,
  minInstallmentAmount: setting.minInstallmentAmount ?? DEFAULT_MIN_INSTALLMENT_AMOUNT,
})

/** Providers without a setting. A new setting for any other would overwrite the one that takes the payments. */
export const freeProviders = (settings: readonly VirtualPosSetting[]) =>
  toSelectOptions(VIRTUAL_POS_PROVIDERS).filter(
    ({ value }) => !settings.some(({ provider }) => String(provider) === value),
  )
