/*
 * Takes the settings of the exchange from the stored configuration into a form, checks them and
 * prepares them for saving. `validateNetsantralForm` has to pass before `netsantralSettings` is
 * used, since the latter turns texts into numbers without a check.
 */
import type { NetsantralConfig, NetsantralSettings } from '@/services/api/platformConfig'
import { KEEP_PASSWORD_MASK } from '@/services/api/providers'
import { DialOrder } from '@/services/enums/calls'

/** Numbers stay texts, so that an emptied field is refused and not read as 0. */
export const netsantralConfigToForm = (config: NetsantralConfig) => ({
  isEnabled: config.isEnabled ?? false,
  useSmsCredentials: config.useSmsCredentials ?? false,
  cdrSyncEnabled: config.cdrSyncEnabled ?? false,
  username: config.username ?? '',
  password: config.password ?? '',
  trunk: config.trunk ?? '',
  originateBaseUrl: config.originateBaseUrl ?? '',
  reportBaseUrl: config.reportBaseUrl ?? '',
  ringTimeoutSeconds: String(config.ringTimeoutSeconds ?? 20),
  timeoutSeconds: String(config.timeoutSeconds ?? 15),
  originateOrder: config.originateOrder ?? DialOrder.Agent,
})
export type NetsantralForm = ReturnType<typeof netsantralConfigToForm>

/**
 * An emptied field reads as 0, which is a whole number, so only the lower limit refuses it.
 * `least` must therefore stay above 0. "20.5" fails as a fraction.
 */
const isWholeWithin = (text: string, least: number, most: number) =>
  Number.isInteger(Number(text)) && Number(text) >= least && Number(text) <= most

/** The reason why the settings can't be saved. Undefined if they can. */
export function validateNetsantralForm(form: NetsantralForm): string | undefined {
  const trunk = form.trunk.trim()
  if (!/^\d{0,20}$/.test(trunk)) return 'Santral numarası (trunk) yalnızca rakamlardan oluşmalı (en fazla 20).'
  if (!isWholeWithin(form.ringTimeoutSeconds, 5, 120)) return 'Çalma süresi 5-120 saniye arasında olmalı.'
  if (!isWholeWithin(form.timeoutSeconds, 5, 60)) return 'Zaman aşımı 5-60 saniye arasında olmalı.'
  // The checks above apply even while the exchange is off. Those below wait until it is on, so an
  // incomplete setup can be saved switched off.
  if (!form.isEnabled) return
  if (!trunk) return 'Netsantral açıkken santral numarası (trunk) zorunludur.'
  if (!form.useSmsCredentials && !form.username.trim())
    return 'Netsantral açıkken kullanıcı adı zorunludur (veya SMS hesabını kullanın).'
}

/**
 * The spread comes first, so that the cleaned values replace the raw ones. An empty password
 * stands for "unchanged" and is sent as the mask; a typed one isn't trimmed, as spaces may belong
 * to it.
 */
export const netsantralSettings = (form: NetsantralForm): NetsantralSettings => ({
  ...form,
  username: form.username.trim(),
  password: form.password || KEEP_PASSWORD_MASK,
  trunk: form.trunk.trim(),
  originateBaseUrl: form.originateBaseUrl.trim() || null,
  reportBaseUrl: form.reportBaseUrl.trim() || null,
  ringTimeoutSeconds: Number(form.ringTimeoutSeconds),
  timeoutSeconds: Number(form.timeoutSeconds),
})
