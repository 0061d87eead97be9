/*
 * Supplies the loyalty card for owners whose customer module is on, and no card otherwise. The
 * page also opens the programme's panel only while this card exists.
 */
import { useQuery } from '@tanstack/react-query'
import { Gift } from 'lucide-react'
import { loyaltySettingsSummary } from '@/features/loyalty/ruleTexts'
import { loyaltySettingsQuery } from '@/services/api/loyalty'
import { moduleSettingsQuery } from '@/services/api/modules'
import { useIsOwner } from '@/services/session'
import { isModuleEnabled } from '@/shell/app/menuVisibility'
import { type SettingsCard, stateOf } from './card'

export function useLoyaltyCards(): SettingsCard[] {
  const { data: modules = [] } = useQuery(moduleSettingsQuery())
  // `useIsOwner` has to stay on the left: behind the `&&` it would be a hook that some renders
  // skip.
  const isAvailable = useIsOwner() && isModuleEnabled(modules, 'customers')
  // The programme is read only if its card will be shown.
  const programme = useQuery({ ...loyaltySettingsQuery(), enabled: isAvailable })
  if (!isAvailable) return []
  return [
    {
      icon: Gift,
      tone: 'pink',
      label: 'Müşteri Sadakat Programı',
      description: stateOf(programme, settings => loyaltySettingsSummary(settings, false)),
      keywords: 'sadakat puan müşteri puanı ödül hediye bonus kural loyalty',
      opens: { panel: 'loyalty' },
    },
  ]
}
