import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import type { SyncLog } from '@/services/api/platformAccounts'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SidePanel } from '@/ui/SidePanel'
import { toTrDateTimeString } from '@/utils/dates'
import { SyncStatusBadge } from './SyncState'

interface SyncHistoryProps<Key extends QueryKey> {
  query: UseQueryOptions<SyncLog[], Error, SyncLog[], Key>
  typeLabel: (syncType: number) => string
  onClose: () => void
}

/** Latest synchronisations with a platform, newest first. */
export const SyncHistory = <Key extends QueryKey>({ query, typeLabel, onClose }: SyncHistoryProps<Key>) => (
  <SidePanel title="Senkronizasyon Geçmişi" onClose={onClose}>
    <QueryView
      query={useQuery(query)}
      loading={<LoadingState message="Yükleniyor..." />}
      errorText="Senkronizasyon geçmişi yüklenemedi."
      empty="Henüz kayıt yok."
    >
      {logs => (
        <ul className="space-y-3">
          {logs.map(log => (
            <Entry key={log.id} log={log} label={typeLabel(log.syncType)} />
          ))}
        </ul>
      )}
    </QueryView>
  </SidePanel>
)

function Entry({ log, label }: { log: SyncLog; label: string }) {
  const { status, startedAt, recordsProcessed = 0, recordsFailed = 0, message } = log
  return (
    <li className="space-y-1 rounded-lg border border-line bg-surface p-3">
      <p className="flex items-center justify-between gap-2 font-medium">
        {label} <SyncStatusBadge value={status} />
      </p>
      <p className="text-faint text-sm">{toTrDateTimeString(startedAt)}</p>
      {(recordsProcessed > 0 || recordsFailed > 0) && (
        <p className="text-sm tabular-nums">
          İşlenen: <strong>{recordsProcessed}</strong> · Hata:{' '}
          <strong className={recordsFailed > 0 ? 'text-red-ink' : ''}>{recordsFailed}</strong>
        </p>
      )}
      {message && (
        <p className="whitespace-pre-wrap rounded-md bg-sunken px-3 py-2 text-muted text-sm wrap-anywhere">{message}</p>
      )}
    </li>
  )
}
