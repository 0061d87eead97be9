import { queryOptions } from '@tanstack/react-query'
import { modeThemeSettingsApi } from '@/services/api/modeThemeSettings'
import { quiet } from '@/services/http/calls'
import { useAuthStore } from '@/services/session'
import { isRecord } from '@/utils/foreignData'
import {
  checkModeContrast,
  defaultModeBackground,
  type ModeTheme,
  normalizeModeColor,
  normalizeThemeAppearance,
} from './theme'

/** Keeps the business's theme in this computer's session up to date. The server stores it for all devices. */

const FETCH_TIMEOUT_MS = 10_000
const FRESH_MS = 60_000

const currentTenantId = () => useAuthStore.getState().tenant?.id

/** Copies a business's theme into the session, unless the session works in another business by now. */
function copyToSession(theme: Record<string, unknown>, tenantId = currentTenantId()) {
  const { modeBackgroundColor, modeThemeAppearance, modeThemeHintDismissed: dismissed } = theme
  const color = normalizeModeColor(modeBackgroundColor)
  const appearance = normalizeThemeAppearance(modeThemeAppearance)
  const hint = typeof dismissed === 'boolean' ? dismissed : undefined
  if (tenantId) useAuthStore.getState().syncTenantModeTheme(tenantId, color, appearance, hint)
}

/** Brings the session's theme up to date, at most once a minute for all mode screens. A failure keeps the old one. */
export const modeThemeRefresh = (tenantId: string | undefined) =>
  queryOptions({
    queryKey: ['mode-theme', tenantId],
    meta: { shows: [] },
    enabled: tenantId !== undefined,
    staleTime: FRESH_MS,
    queryFn: async ({ signal }) => {
      try {
        const limited = AbortSignal.any([signal, AbortSignal.timeout(FETCH_TIMEOUT_MS)])
        const data = await modeThemeSettingsApi.get({ ...quiet, signal: limited })
        if (isRecord(data)) copyToSession(data, tenantId)
      } catch {}
      return null
    },
  })

/** Saves a theme for all devices; null restores the default one. Returns an error text if that failed. */
export async function saveModeTheme(theme: ModeTheme | null): Promise<string | undefined> {
  const check = theme && checkModeContrast(theme.background, theme.appearance)
  if (check?.blocked) return check.warning ?? undefined
  const isDefault = !theme || theme.background === defaultModeBackground(theme.appearance)
  const wish = {
    modeBackgroundColor: isDefault ? null : theme.background,
    modeThemeAppearance: theme?.appearance ?? '',
  }
  try {
    const data = await modeThemeSettingsApi.update(wish)
    copyToSession(isRecord(data) ? data : wish)
  } catch {
    return 'Tema ayarı kaydedilemedi. Lütfen tekrar deneyin.'
  }
}

/** Ends the hint about the light theme for good, on every device. Returns whether the server confirmed that. */
export async function dismissModeThemeHint(): Promise<boolean> {
  try {
    const data = await modeThemeSettingsApi.dismissHint()
    if (isRecord(data)) copyToSession(data)
    return isRecord(data) && data.modeThemeHintDismissed === true
  } catch {
    return false
  }
}
