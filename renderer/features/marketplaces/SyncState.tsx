/*
 * Shows when a marketplace account was last synchronised and how that went: the time, a coloured
 * status badge and, if there is one, the error text. The badge also works alone, for callers that
 * have just a status value.
 */
import type { SyncState as State } from '@/services/api/platformAccounts'
import { PlatformSyncStatus } from '@/services/enums/marketplaces'
import { statusPill } from '@/ui/ToneBadge'
import { toTrDateTimeString } from '@/utils/dates'

/**
 * Stands in for a missing status, so that an account without one gets its own grey badge and not
 * the `unknownLabel` text.
 */
const NEVER = 'never'
const KnownBadge = statusPill(
  {
    [NEVER]: ['gray', 'Senkronize edilmedi'],
    [PlatformSyncStatus.Succeeded]: ['green', 'Başarılı'],
    [PlatformSyncStatus.PartlySucceeded]: ['amber', 'Kısmi Başarı'],
    [PlatformSyncStatus.Failed]: ['red', 'Hata'],
  },
  { unknownLabel: () => 'Bekliyor', hasDot: true },
)
export const SyncStatusBadge = ({ value }: { value?: PlatformSyncStatus | null }) => (
  <KnownBadge value={value ?? NEVER} />
)

interface SyncStateProps {
  account: State
  /** Shown in place of the time before the first synchronisation. */
  never?: string
}

/** Time and result of an account's last synchronisation. */
export const SyncState = ({
  account: { lastSyncAt, lastSyncStatus, lastErrorMessage },
  never = '-',
}: SyncStateProps) => (
  <div className="space-y-1 text-muted text-sm">
    <p>
      Son senkron: <span className="text-ink">{lastSyncAt ? toTrDateTimeString(lastSyncAt) : never}</span>
    </p>
    <p className="flex items-center gap-1">
      Durum: <SyncStatusBadge value={lastSyncStatus} />
    </p>
    {lastErrorMessage && (
      <p title={lastErrorMessage} className="truncate text-red-ink">
        {lastErrorMessage}
      </p>
    )}
  </div>
)
