/*
 * Gives food platforms a coloured badge and sync types a Turkish label. Both use partial lookup
 * tables, so a value that the server adds later still gets a neutral result instead of failing.
 */
import { integrationPlatformLabel } from '@/features/courier/orderLabels'
import { IntegrationPlatform } from '@/services/enums/courier'
import { PlatformSyncType } from '@/services/enums/courierFinance'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'

const TONES: Partial<Record<number, BadgeTone>> = {
  [IntegrationPlatform.TrendyolYemek]: 'orange',
  [IntegrationPlatform.GetirYemek]: 'purple',
  [IntegrationPlatform.Yemeksepeti]: 'red',
  [IntegrationPlatform.MigrosYemek]: 'amber',
}

interface PlatformBadgeProps {
  platform?: IntegrationPlatform | null
  name?: string | null
}

export const PlatformBadge = ({ platform, name }: PlatformBadgeProps) => {
  const label = integrationPlatformLabel(platform, name)
  // The label also serves as tooltip. A platform without a tone of its own gets a gray badge.
  return (
    <ToneBadge tone={TONES[platform ?? 0] ?? 'gray'} title={label}>
      {label}
    </ToneBadge>
  )
}

const SYNC_TYPE_LABELS: Partial<Record<number, string>> = {
  [PlatformSyncType.Test]: 'Bağlantı Testi',
  [PlatformSyncType.Order]: 'Sipariş',
}
/**
 * Types not in the table get the general word for synchronisation.
 */
export const syncTypeLabel = (type: number) => SYNC_TYPE_LABELS[type] ?? 'Senkronizasyon'
