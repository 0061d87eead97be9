import type { CargoSetting, CargoSettingInput } from '@/services/api/cargo'
import { toSelectOptions } from '@/services/enums/options'
import { CARGO_PROVIDER_LABELS } from '@/services/enums/shipping'

export interface FirmValues extends Omit<CargoSettingInput, 'providerType'> {
  /** As lists hold it. */
  providerType: string
}

const PROVIDERS = toSelectOptions(CARGO_PROVIDER_LABELS)

/** The carrier names a setting: a second one for it would take the place of the first, with its access data. */
export const freeProviders = (firms: readonly Pick<CargoSetting, 'providerType'>[]) =>
  PROVIDERS.filter(({ value }) => !firms.some(({ providerType }) => String(providerType) === value))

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

export function refuseFirm({ senderName, senderPhone, senderCity }: FirmValues): string | undefined {
  if (!senderName.trim()) return 'Gönderici adı zorunludur'
  if (!senderPhone) return 'Gönderici telefonu zorunludur'
  if (!senderCity.trim()) return 'Gönderici ili zorunludur'
}

export const toFirmRequest = (values: FirmValues): CargoSettingInput => ({
  ...values,
  providerType: Number(values.providerType),
})
