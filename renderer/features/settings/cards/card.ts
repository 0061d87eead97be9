import type { UseQueryResult } from '@tanstack/react-query'
import type { LucideIcon } from 'lucide-react'
import type { BadgeTone } from '@/ui/ToneBadge'

/** Panels that open over the settings page. */
export type SettingsPanel =
  | 'password'
  | 'modules'
  | 'loyalty'
  | 'onlineBooking'
  | 'onlineSales'
  | 'digitalMenu'
  | 'checkout'
  | 'payout'
  | 'orderAutomation'
  | 'orderSound'
  | 'restoPrint'
  | 'demoData'

export interface SettingsCard {
  icon: LucideIcon
  tone: BadgeTone
  label: string
  /** For most settings, their current state. */
  description: string
  /** Further words by which the search finds the card. */
  keywords?: string
  /** Another page, or a panel of this one. */
  opens: { to: string } | { panel: SettingsPanel }
}

export interface SettingsGroup {
  title: string
  cards: readonly SettingsCard[]
}

/** Describes a setting's state. Without an answer of the server, it says so: a failed read is neither "off" nor 0. */
export function stateOf<T>(
  { data, isError }: Pick<UseQueryResult<T>, 'data' | 'isError'>,
  describe: (data: T) => string,
) {
  if (data !== undefined) return describe(data)
  return isError ? 'Ayarlar yüklenemedi.' : 'Yükleniyor...'
}
