/*
 * Shows the call history of a business as a paged table. The fixed columns stand outside the
 * component, and the action column is added during render because it needs the parent's handler.
 * Entering a result is left to the parent, while syncing and playing a recording start from the
 * row itself.
 */
import { ClipboardPen, Play, RefreshCw } from 'lucide-react'
import type { CallRecord } from '@/services/api/callCenter'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { CompactPager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { formatIstanbulDateTime } from '@/utils/dates'
import { CallMethodBadge, CallOutcomeBadge, CallStatusBadge } from '../badges'
import { canSyncCall } from '../call/dialRules'
import { hasPlayableRecording, playRecording } from '../call/recording'
import { useCallSync } from '../call/useCallSync'
import { agentOf } from '../callTexts'
import { formatCallDuration } from '../duration'
import type { CardList } from './useCardList'

interface CallsTabProps {
  /**
   * Supplies both halves of the tab: the query holds the items of the current page, and the
   * pager's props are spread into CompactPager. The pager stands outside QueryView, so it is
   * rendered whatever state the query is in.
   */
  list: CardList<CallRecord>
  onEnterResult: (call: CallRecord) => void
}

/** All calls to the business, with buttons for missing results and for recordings. */
export const CallsTab = ({ list, onEnterResult }: CallsTabProps) => (
  <>
    <QueryView query={list.query} empty="Henüz arama yapılmamış.">
      {({ items }) => (
        <DataTable
          label="Arama Geçmişi"
          rows={items}
          columns={[
            ...COLUMNS,
            {
              header: 'İşlem',
              isActions: true,
              // Binds the call here, so the buttons can report a click without knowing which row
              // they are in.
              cell: call => <CallActions call={call} onEnterResult={() => onEnterResult(call)} />,
            },
          ]}
        />
      )}
    </QueryView>
    <CompactPager {...list.pager} />
  </>
)

/**
 * Declared below the component that uses it, which works because the component reads it only when
 * it renders, after the module has loaded.
 */
const COLUMNS: Column<CallRecord>[] = [
  { header: 'Tarih', className: 'whitespace-nowrap', cell: ({ startedAt }) => formatIstanbulDateTime(startedAt) },
  { header: 'Temsilci', from: 'lg', cell: agentOf },
  {
    header: 'Kişi / Numara',
    isMain: true,
    // A call without a contact name shows "-" above the number, so the rows keep two lines.
    cell: ({ contactName, phoneNumber }) => (
      <>
        <span className="block">{contactName || '-'}</span>
        <span className="whitespace-nowrap text-muted tabular-nums">{phoneNumber}</span>
      </>
    ),
  },
  { header: 'Yöntem', from: 'xl', cell: ({ method }) => <CallMethodBadge value={method} /> },
  { header: 'Durum', from: 'xl', cell: ({ status }) => <CallStatusBadge value={status} /> },
  { header: 'Sonuç', from: 'sm', cell: ({ outcome }) => <CallOutcomeBadge value={outcome} /> },
  { header: 'Süre', from: 'lg', cell: ({ durationSeconds }) => formatCallDuration(durationSeconds) },
]

/**
 * The three buttons have independent conditions, so a row can show none or several. The result
 * button needs both the permission in canSetOutcome and an empty outcome; once a result is stored,
 * it disappears from the row.
 */
function CallActions({ call, onEnterResult }: { call: CallRecord; onEnterResult: () => void }) {
  // A component of its own lets each row call this hook; React's rules for hooks would not allow
  // that inside the cell callback.
  const { isSyncing, sync } = useCallSync()
  return (
    <div className="flex flex-wrap gap-2">
      {call.canSetOutcome && !call.outcome && (
        <Button size="sm" icon={ClipboardPen} onClick={onEnterResult}>
          Sonuç gir
        </Button>
      )}
      {canSyncCall(call) && (
        <Button
          size="sm"
          look="secondary"
          icon={RefreshCw}
          busy={isSyncing && 'Senkronize et'}
          onClick={() => sync(call.id)}
        >
          Senkronize et
        </Button>
      )}
      {hasPlayableRecording(call) && (
        <Button size="sm" look="secondary" icon={Play} onClick={() => playRecording(call)}>
          Kaydı dinle
        </Button>
      )}
    </div>
  )
}
