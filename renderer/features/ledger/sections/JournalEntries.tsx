import { useQuery } from '@tanstack/react-query'
import { Check, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { type JournalEntry, type JournalEntryDetail, journalEntriesApi, journalEntryQuery } from '@/services/api/ledger'
import {
  JOURNAL_ENTRY_SOURCE_TYPE_LABELS,
  JOURNAL_ENTRY_STATUS_LABELS as LABELS,
  JournalEntryStatus as Status,
} from '@/services/enums/finance'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { Pagination } from '@/ui/Pagination'
import { Panel } from '@/ui/Panel'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { statusPill } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { useToday } from '@/ui/useToday'
import { useWrite } from '@/ui/useWrite'
import { formatDay, monthRange } from '@/utils/days'
import { formatReportAmount, formatSideAmount } from '../amounts'

const STATUS_OPTIONS = [
  { value: String(Status.Draft), label: 'Taslak' },
  { value: String(Status.Posted), label: 'Onaylı' },
  { value: String(Status.Cancelled), label: 'İptal' },
]

const StatusBadge = statusPill({
  [Status.Draft]: ['amber', LABELS[Status.Draft]],
  [Status.Posted]: ['green', LABELS[Status.Posted]],
  [Status.Cancelled]: ['red', LABELS[Status.Cancelled]],
  [Status.Reversed]: ['gray', LABELS[Status.Reversed]],
})

const monthOfDay = (day: Date) => ({ ...monthRange(day.getFullYear(), day.getMonth()), status: '' })

export function JournalEntriesSection({ readOnly = false }: { readOnly?: boolean }) {
  const [selectedId, setSelectedId] = useState<string | null>(null)
  const initialFilters = monthOfDay(useToday())
  const list = usePagedList<JournalEntry, typeof initialFilters>({
    queryKey: ['journalEntries'],
    shows: ['money'],
    load: ({ startDate, endDate, status, pageNumber: page, pageSize }) =>
      journalEntriesApi.getAll({ startDate, endDate, status: status ? Number(status) : undefined, page, pageSize }),
    initialFilters,
    initialPageSize: 100,
  })
  return (
    <>
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <PeriodFilter
          list={list}
          between="-"
          type={{
            label: 'Durum',
            all: 'Tüm Durumlar',
            options: STATUS_OPTIONS,
            value: list.filters.status,
            onChange: status => list.setFilters({ status }),
          }}
        />
      </div>
      <div className="grid items-start gap-4 cw-lg:grid-cols-5">
        <Panel title="Yevmiye Kayıtları" className="cw-lg:col-span-2">
          <QueryView
            query={list.query}
            loading={<LoadingState message="Yükleniyor..." />}
            errorText="Yevmiye kayıtları yüklenemedi"
            empty="Kayıt bulunamadı"
          >
            {({ items }) => (
              <ul className="-mx-4 max-h-[500px] divide-y divide-line overflow-y-auto">
                {items.map(entry => (
                  <EntryRow
                    key={entry.id}
                    entry={entry}
                    isSelected={entry.id === selectedId}
                    onSelect={() => setSelectedId(entry.id)}
                  />
                ))}
              </ul>
            )}
          </QueryView>
          <Pagination {...list.pager} />
        </Panel>
        <div className="cw-lg:col-span-3">
          {selectedId ? (
            <EntryDetail key={selectedId} id={selectedId} readOnly={readOnly} onPosted={() => setSelectedId(null)} />
          ) : (
            <Panel title="Kayıt Detayı" empty="Kayıt seçiniz" />
          )}
        </div>
      </div>
    </>
  )
}

interface EntryRowProps {
  entry: JournalEntry
  isSelected: boolean
  onSelect: () => void
}

const EntryRow = ({ entry, isSelected, onSelect }: EntryRowProps) => (
  <li>
    <button
      type="button"
      aria-pressed={isSelected}
      className={`block w-full border-l-4 px-4 py-3 text-left hover:bg-sunken ${isSelected ? 'border-accent bg-accent-soft' : 'border-transparent'}`}
      onClick={onSelect}
    >
      <span className="flex items-center justify-between gap-2">
        <span className="font-mono text-sm">{entry.entryNo}</span>
        <StatusBadge value={entry.status} />
      </span>
      <span className="mt-1 block truncate">{entry.description || 'Açıklama yok'}</span>
      <span className="flex justify-between text-muted text-sm">
        <span>{formatDay(entry.entryDate ?? '', 'd MMM yyyy')}</span>
        <span className="font-medium text-ink tabular-nums">{formatReportAmount(entry.totalDebit)}</span>
      </span>
    </button>
  </li>
)

interface EntryDetailProps {
  id: string
  readOnly: boolean
  onPosted: () => void
}

function EntryDetail({ id, readOnly, onPosted }: EntryDetailProps) {
  const entry = useQuery(journalEntryQuery(id))
  const post = useWrite({
    send: journalEntriesApi.post,
    changes: ['money'],
    failed: 'Kayıt onaylanamadı',
    onClose: onPosted,
  })
  const isDraft = entry.data?.status === Status.Draft
  return (
    <Panel
      title="Kayıt Detayı"
      actions={
        isDraft &&
        !readOnly && (
          <Button icon={Check} busy={post.isPending && 'Onayla'} onClick={() => post.run(id)}>
            Onayla
          </Button>
        )
      }
    >
      <QueryView query={entry} loading={<LoadingState message="Yükleniyor..." />} errorText="Yevmiye kaydı yüklenemedi">
        {data => <EntryContent entry={data} />}
      </QueryView>
    </Panel>
  )
}

const SOURCE_LABELS: Partial<Record<number, string>> = JOURNAL_ENTRY_SOURCE_TYPE_LABELS

function EntryContent({ entry }: { entry: JournalEntryDetail }) {
  const { entryNo, entryDate, entryType, year, period, description, lines = [], isBalanced } = entry
  const facts = [
    ['Fiş No', entryNo],
    ['Tarih', formatDay(entryDate ?? '', 'd MMMM yyyy')],
    ['Tür', SOURCE_LABELS[entryType]],
    ['Dönem', `${year}/${String(period).padStart(2, '0')}`],
    ...(description ? [['Açıklama', description]] : []),
  ]
  return (
    <>
      <dl className="mb-4 grid grid-cols-2 gap-3">
        {facts.map(([label, value]) => (
          <div key={label}>
            <dt className="text-faint text-sm">{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      <DataTable label="Hesaplar" rows={lines} rowKey={(_, index) => index} columns={lineColumns(entry)} />
      {!isBalanced && (
        <Notice tone="red" role="alert" className="mt-3 flex items-center gap-2">
          <TriangleAlert size={16} aria-hidden />
          Borç ve Alacak tutarları eşit değil!
        </Notice>
      )}
    </>
  )
}

type Line = NonNullable<JournalEntryDetail['lines']>[number]

const lineColumns = ({ totalDebit, totalCredit }: JournalEntryDetail): Column<Line>[] => [
  {
    header: 'Hesap',
    total: 'Toplam',
    cell: ({ accountCode, accountName }) => (
      <>
        <span className="mr-2 font-mono text-sm">{accountCode}</span>
        {accountName}
      </>
    ),
  },
  {
    header: 'Borç',
    className: 'money',
    total: formatReportAmount(totalDebit),
    cell: ({ debitAmount }) => <span className="text-green-ink">{formatSideAmount(debitAmount)}</span>,
  },
  {
    header: 'Alacak',
    className: 'money',
    total: formatReportAmount(totalCredit),
    cell: ({ creditAmount }) => <span className="text-red-ink">{formatSideAmount(creditAmount)}</span>,
  },
]
