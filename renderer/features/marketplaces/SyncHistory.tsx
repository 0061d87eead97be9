import { useQuery } from '@tanstack/react-query'
import { type MarketplaceSyncLog, syncLogsQuery } from '@/services/api/marketplace'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SidePanel } from '@/ui/SidePanel'
import { toTrDateTimeString } from '@/utils/dates'
import { SyncStatusBadge, syncTypeLabel } from './platforms'

/** What was done with an account last. */
export function SyncHistory({ connectionId, onClose }: { connectionId: string; onClose: () => void }) {
  const logs = useQuery(syncLogsQuery(connectionId))
  return (
    <SidePanel title="Senkronizasyon Geçmişi" onClose={onClose}>
      <QueryView
        query={logs}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Senkronizasyon geçmişi yüklenemedi."
        empty="Henüz kayıt yok."
      >
        {entries => (
          <ul className="divide-y divide-line">
            {entries.map(entry => (
              <LogEntry key={entry.id} entry={entry} />
            ))}
          </ul>
        )}
      </QueryView>
    </SidePanel>
  )
}

const LogEntry = ({ entry }: { entry: MarketplaceSyncLog }) => {
  const { syncType, status, startedAt, recordsProcessed, recordsFailed, message } = entry
  return (
    <li className="space-y-1 py-3">
      <div className="flex items-center justify-between gap-2">
        <strong>{syncTypeLabel(syncType)}</strong>
        <SyncStatusBadge status={status} />
      </div>
      <p className="text-faint text-sm">{toTrDateTimeString(startedAt)}</p>
      {(recordsProcessed > 0 || recordsFailed > 0) && (
        <p className="text-sm tabular-nums">
          İşlenen: {recordsProcessed} · Hata:{' '}
          <span className={recordsFailed > 0 ? 'text-red-ink' : ''}>{recordsFailed}</span>
        </p>
      )}
      {message && (
        <p className="whitespace-pre-line rounded-md bg-sunken px-3 py-2 text-muted text-sm wrap-anywhere">{message}</p>
      )}
    </li>
  )
}
