/*
 * Shows a side panel with the sync log of one courier connection. The connection's id selects the
 * query, and QueryView draws its loading, error and empty states or hands the loaded logs to the
 * list. Entries appear in the order in which the query returns them, as nothing here sorts. The
 * query hook is called inside a prop but still runs on every render, so it must not end up behind
 * a condition.
 */
import { useQuery } from '@tanstack/react-query'
import { type PlatformSyncLog, platformLogsQuery } from '@/services/api/courierIntegrations'
import { PlatformSyncType } from '@/services/enums/courierFinance'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SidePanel } from '@/ui/SidePanel'
import { toTrDateTimeString } from '@/utils/dates'
import { SyncStatusBadge } from './platformBadges'

interface SyncLogPanelProps {
  connectionId: string
  onClose: () => void
}

/** What was exchanged with the platform, newest first. */
export const SyncLogPanel = ({ connectionId, onClose }: SyncLogPanelProps) => (
  <SidePanel title="Senkronizasyon Geçmişi" onClose={onClose}>
    <QueryView
      query={useQuery(platformLogsQuery(connectionId))}
      loading={<LoadingState message="Yükleniyor..." />}
      errorText="Senkronizasyon geçmişi yüklenemedi."
      empty="Henüz kayıt yok."
    >
      {logs => (
        <ul className="space-y-3">
          {logs.map(log => (
            <Entry key={log.id} log={log} />
          ))}
        </ul>
      )}
    </QueryView>
  </SidePanel>
)

/**
 * Partial, because the server may send a type without a name here; Entry then falls back to the
 * general word for synchronisation.
 */
const KINDS: Partial<Record<number, string>> = {
  [PlatformSyncType.Test]: 'Bağlantı Testi',
  [PlatformSyncType.Order]: 'Sipariş',
}

function Entry({ log }: { log: PlatformSyncLog }) {
  // Missing counts become 0, and the line with counts is left out only when both are 0. With 0
  // processed and 3 failed it still appears, the 3 in red; with 12 and 0 it appears without red.
  const { recordsProcessed = 0, recordsFailed = 0 } = log
  return (
    <li className="rounded-lg border border-line bg-surface p-3">
      <p className="flex items-center justify-between gap-2 font-medium">
        {KINDS[log.syncType] ?? 'Senkronizasyon'} <SyncStatusBadge value={log.status} />
      </p>
      <p className="text-faint text-sm">{toTrDateTimeString(log.startedAt)}</p>
      {(recordsProcessed > 0 || recordsFailed > 0) && (
        <p className="text-sm">
          İşlenen: <strong>{recordsProcessed}</strong> · Hata:{' '}
          <strong className={recordsFailed > 0 ? 'text-red-ink' : ''}>{recordsFailed}</strong>
        </p>
      )}
      {log.message && <p className="mt-1 whitespace-pre-wrap text-muted text-sm wrap-anywhere">{log.message}</p>}
    </li>
  )
}
