import { integrationPlatformLabel } from '@/features/courier/orderLabels'
import { IntegrationPlatform } from '@/services/enums/courier'
import { PlatformSyncStatus } from '@/services/enums/courierFinance'
import { type BadgeTone, statusPill, ToneBadge } from '@/ui/ToneBadge'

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
  return (
    <ToneBadge tone={TONES[platform ?? 0] ?? 'gray'} title={label}>
      {label}
    </ToneBadge>
  )
}

const NEVER = 'never'

const KnownSyncBadge = statusPill(
  {
    [NEVER]: ['gray', 'Senkronize edilmedi'],
    [PlatformSyncStatus.Success]: ['green', 'Başarılı'],
    [PlatformSyncStatus.Partial]: ['amber', 'Kısmi Başarı'],
    [PlatformSyncStatus.Error]: ['red', 'Hata'],
  },
  { unknownLabel: () => 'Bekliyor' },
)

export const SyncStatusBadge = ({ value }: { value?: PlatformSyncStatus | null }) => (
  <KnownSyncBadge value={value ?? NEVER} />
)
