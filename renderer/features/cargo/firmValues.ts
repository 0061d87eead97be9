/*
 * Turns carrier settings into form values and back, and checks them before they are sent. Going
 * in, missing texts become '' and the provider becomes a text; going out, it becomes a number
 * again.
 */
import type { CargoSetting, CargoSettingInput } from '@/services/api/cargo'
import { toSelectOptions } from '@/services/enums/options'
import { CARGO_PROVIDER_LABELS } from '@/services/enums/shipping'

export interface FirmValues extends Omit<CargoSettingInput, 'providerType'> {
  /** As text, because select fields hold texts. */
  providerType: string
}

const PROVIDERS = toSelectOptions(CARGO_PROVIDER_LABELS)

/**
 * The carriers without a setting. A second setting for the same carrier would replace the first one with its access
 * data.
 */
export const freeProviders = (firms: readonly Pick<CargoSetting, 'providerType'>[]) =>
  PROVIDERS.filter(({ value }) => !firms.some(({ providerType }) => String(providerType) === value))

/**
 * The second argument counts only for a new firm. The password starts empty even for a stored one,
 * so the form doesn't show it. `??` keeps an isActive of false, and a new firm starts active.
 */
export const toFirmValues = (firm: CargoSetting | undefined, providerType: string): FirmValues => ({
  providerType: firm ? String(firm.providerType) : providerType,
  apiUrl: firm?.apiUrl ?? '',
  customerCode: firm?.customerCode ?? '',
  username: firm?.username ?? '',
  password: '',
  senderName: firm?.senderName ?? '',
  senderPhone: firm?.senderPhone ?? '',
  senderAddress: firm?.senderAddress ?? '',
  senderCity: firm?.senderCity ?? '',
  senderDistrict: firm?.senderDistrict ?? '',
  isActive: firm?.isActive ?? true,
})

/**
 * Gives the first refusal in the order name, phone, city, or undefined when all three are filled.
 */
export function refuseFirm({ senderName, senderPhone, senderCity }: FirmValues): string | undefined {
  if (!senderName.trim()) return 'Gönderici adı zorunludur'
  if (!senderPhone) return 'Gönderici telefonu zorunludur'
  if (!senderCity.trim()) return 'Gönderici ili zorunludur'
}

/**
 * The provider must come after the spread, so that the number 3 replaces the text '3'.
 */
export const toFirmRequest = (values: FirmValues): CargoSettingInput => ({
  ...values,
  providerType: Number(values.providerType),
})
