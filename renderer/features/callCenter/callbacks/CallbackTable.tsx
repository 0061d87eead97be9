/*
 * Lays out scheduled callbacks as a table of business, due time, reason, assignee and actions. It
 * keeps no state and fetches nothing: the rows, the key of their query, the viewer and the dialer
 * come in as props, and the last three go on to the actions of each row. A wish to reschedule
 * travels back to the parent together with the row's callback.
 */
import type { QueryKey } from '@tanstack/react-query'
import type { ScheduledCallback } from '@/services/api/callCenter'
import { DataTable } from '@/ui/DataTable'
import { rowFacts } from '@/ui/seenFacts'
import { formatIstanbulDateTime } from '@/utils/dates'
import { CallbackDueBadge } from '../badges'
import type { CallDialer } from '../call/useCallDialer'
import { TenantLink } from '../TenantLink'
import type { Viewer } from '../useViewer'
import { CallbackActions } from './CallbackActions'

interface CallbackTableProps {
  callbacks: readonly ScheduledCallback[]
  /** The key of the query that fetched the rows. */
  queryKey: QueryKey
  viewer: Viewer
  dialer: CallDialer
  onReschedule: (callback: ScheduledCallback) => void
}

export const CallbackTable = ({ callbacks, queryKey, viewer, dialer, onReschedule }: CallbackTableProps) => (
  <DataTable
    label="Tekrar Aramalar"
    rows={callbacks}
    columns={[
      {
        header: 'İşletme',
        cell: ({ tenantId, tenantName, requestedByName }) => (
          <>
            <TenantLink tenantId={tenantId} tenantName={tenantName} />
            <span className="block text-faint text-sm">Talep eden: {requestedByName || '-'}</span>
          </>
        ),
      },
      {
        header: 'Vade',
        // Takes the whole callback, since the badge needs it besides the due time and the overdue
        // flag.
        cell: callback => (
          <span
            className={`flex flex-wrap items-center gap-2 tabular-nums ${callback.isOverdue ? 'font-semibold text-red-ink' : ''}`}
          >
            {formatIstanbulDateTime(callback.dueAt)}
            <CallbackDueBadge callback={callback} />
          </span>
        ),
      },
      {
        header: 'Sebep',
        from: 'xl',
        // The text is cut to one line, so the title carries it in full. `||` shows "-" for an
        // empty reason as well as for null.
        cell: ({ reason }) => (
          <span className="block max-w-64 truncate" title={reason ?? undefined}>
            {reason || '-'}
          </span>
        ),
        // Hands over the bare reason, without the "-" that the cell puts in for a missing one.
        note: ({ reason }) => reason,
      },
      { header: 'Atanan', from: 'lg', cell: ({ assignedAgentName }) => assignedAgentName || 'Sahipsiz' },
      {
        header: 'İşlem',
        isActions: true,
        // The due time is the one value picked from the row for `seen`. `onReschedule` is bound to
        // the row here, so the actions call it without arguments.
        cell: callback => (
          <CallbackActions
            folds
            callback={callback}
            seen={rowFacts(queryKey, callback, ({ dueAt }) => dueAt)}
            tenantName={callback.tenantName}
            cancelQuestion={`${callback.tenantName || 'İşletme'} için planlanan tekrar arama iptal edilsin mi?`}
            viewer={viewer}
            dialer={dialer}
            onReschedule={() => onReschedule(callback)}
          />
        ),
      },
    ]}
  />
)
