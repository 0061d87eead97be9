import type { TenantModuleSetting } from '@/services/api/modules'
import type { BadgeTone } from '@/ui/ToneBadge'
import { ALWAYS_VISIBLE_MODULE_KEYS } from '@/utils/modules'

/** Core modules can't be switched off, whatever the server sends about them. */
export const isCoreTenantModule = ({ moduleKey, isAlwaysVisible }: { moduleKey: string; isAlwaysVisible?: boolean }) =>
  isAlwaysVisible === true || ALWAYS_VISIBLE_MODULE_KEYS.has(moduleKey)

/** A switch for each module, by its key. */
export type ModuleFlags = Record<string, boolean>

export type ModuleState = 'core' | 'openedHere' | 'closedEverywhere' | 'restricted' | 'active'

/** A module's state for one business, by the switches on the screen. */
export function moduleState(setting: TenantModuleSetting, restricted: ModuleFlags): ModuleState {
  if (isCoreTenantModule(setting)) return 'core'
  const isRestricted = restricted[setting.moduleKey] ?? false
  if (setting.isGloballyHidden) return isRestricted ? 'closedEverywhere' : 'openedHere'
  return isRestricted ? 'restricted' : 'active'
}

export const MODULE_STATE_LOOKS: Record<ModuleState, { tone?: BadgeTone; note?: string; hint: string }> = {
  core: {
    note: '(Çekirdek modül - kısıtlanamaz)',
    hint: 'Çekirdek modül: her işletmede daima görünür, kısıtlanamaz',
  },
  openedHere: {
    tone: 'blue',
    note: '(Bu tenant icin ozel olarak acildi)',
    hint: 'Bu tenant icin acik - tikla kapatmak icin',
  },
  closedEverywhere: {
    tone: 'gray',
    note: '(Global kapali - tiklayarak bu tenant icin acabilirsiniz)',
    hint: 'Global kapali - tikla bu tenant icin acmak icin',
  },
  restricted: { tone: 'red', hint: 'Kisitli - tikla kaldirmak icin' },
  active: { hint: 'Aktif - tikla kisitlamak icin' },
}

/** The request holds the whole list, except the core modules. */
export const restrictionsToSend = (settings: readonly TenantModuleSetting[], restricted: ModuleFlags) =>
  settings
    .filter(setting => !isCoreTenantModule(setting))
    .map(({ moduleKey }) => ({ moduleKey, isRestricted: restricted[moduleKey] ?? false }))
