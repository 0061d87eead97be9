/*
 * Lists the requests to cancel or return invoices and lets the user answer the incoming ones. The
 * page holds the filters and hands the loaded items to RequestTable, which remembers the one
 * request being answered. For that row AnswerForm takes the place of Outcome. The note is kept in
 * a draft per request outside the components, and an answer goes out through useRequestAnswer.
 */
import { useState } from 'react'
import { useStore } from 'zustand'
import { CANCELLATION_REQUEST, type InvoiceCancellationRequest, invoicesApi } from '@/services/api/invoices'
import { CANCELLATION_STATUS_LABELS, CancellationStatus } from '@/services/enums/documents'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { Chip } from '@/ui/Chip'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { keptTextDrafts } from '@/ui/textDraft'
import { usePagedList } from '@/ui/usePagedList'
import { formatTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { RequestStatusBadge } from './badges'
import { useRequestAnswer } from './useInvoiceWrites'

/**
 * `undefined` means no filter on the direction. Since it is no usable key, the chips are keyed by
 * their label.
 */
const DIRECTIONS = [
  { value: 'incoming', label: '📥 Gelen Talepler' },
  { value: 'outgoing', label: '📤 Gönderilen Talepler' },
  { value: undefined, label: 'Tümü' },
] as const
/**
 * Follows from the list above: 'incoming', 'outgoing' or undefined. It needs the `as const`,
 * without which the texts would widen to string.
 */
type Direction = (typeof DIRECTIONS)[number]['value']

export default function InvoiceCancellationRequestsPage() {
  // Starts with incoming requests, the ones that can get an answer here, in any status.
  const list = usePagedList<InvoiceCancellationRequest, { direction: Direction; status: string }>({
    queryKey: ['cancellation-requests'],
    shows: ['documents'],
    // An empty status means no filter and is sent as undefined. The status is text, so a code of
    // "0" counts as set and isn't lost in the `||`.
    load: ({ pageNumber: page, pageSize, direction, status }) =>
      invoicesApi.getCancellationRequests({ direction, status: status || undefined, page, pageSize }),
    initialFilters: { direction: 'incoming', status: '' },
    staleTime: 0,
  })
  // A chip sets the direction and the select the status; each passes its own filter and relies on
  // setFilters to keep the other.
  const { filters, setFilters } = list
  return (
    <>
      <PageHeader title="İptal/İade Talepleri">
        <p className="text-muted">Toplam: {list.pager.totalCount} talep</p>
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-center gap-2">
        {DIRECTIONS.map(({ value, label }) => (
          <Chip key={label} isChosen={filters.direction === value} onClick={() => setFilters({ direction: value })}>
            {label}
          </Chip>
        ))}
        <SelectInput
          aria-label="Durum"
          className="ml-auto w-44!"
          placeholder="Tümü"
          options={toSelectOptions(CANCELLATION_STATUS_LABELS)}
          value={filters.status}
          onChange={event => setFilters({ status: event.target.value })}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="İptal/iade talepleri yüklenemedi"
        empty="Henüz iptal/iade talebi bulunmuyor"
      >
        {({ items }) => <RequestTable requests={items} />}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * These columns depend on the row alone, so they are built once. The action column needs the
 * table's state and is added in RequestTable.
 */
const COLUMNS: Column<InvoiceCancellationRequest>[] = [
  { header: 'Fatura', className: 'whitespace-nowrap', cell: ({ invoiceNo }) => invoiceNo || '-' },
  {
    header: 'Talep Türü',
    from: 'lg',
    // The tone goes by the code, while the text is shown as it comes with the request.
    cell: ({ requestType, requestTypeValue }) => (
      <ToneBadge tone={requestTypeValue === CANCELLATION_REQUEST ? 'red' : 'orange'}>{requestType}</ToneBadge>
    ),
  },
  {
    header: 'Talep Eden',
    // A long note is cut by its width, with the whole text in the tooltip.
    cell: ({ requesterTenantName, requesterNote }) => (
      <>
        {requesterTenantName || '-'}
        {requesterNote && (
          <span className="block max-w-40 truncate text-faint text-xs cw-md:max-w-60" title={requesterNote}>
            Not: {requesterNote}
          </span>
        )}
      </>
    ),
  },
  { header: 'Tutar', className: 'money', cell: ({ invoiceAmount }) => formatMoney(invoiceAmount, { missing: '-' }) },
  {
    header: 'Tarih',
    from: 'md',
    className: 'whitespace-nowrap',
    cell: ({ requestDate }) => formatTime(requestDate, 'dd.MM.yyyy HH:mm'),
  },
  {
    header: 'Durum',
    from: 'md',
    cell: ({ status, statusValue }) => <RequestStatusBadge value={statusValue} label={status} />,
  },
  {
    header: 'Yön',
    from: 'xl',
    cell: ({ isIncoming, hasRemote }) => (
      <span className="inline-flex gap-1">
        <ToneBadge tone={isIncoming ? 'blue' : 'gray'}>{isIncoming ? '📥 Gelen' : '📤 Giden'}</ToneBadge>
        {hasRemote && <ToneBadge tone="purple">🔗</ToneBadge>}
      </span>
    ),
  },
]

function RequestTable({ requests }: { requests: readonly InvoiceCancellationRequest[] }) {
  // One id for the whole table: opening a second form closes the first. It is an id and not a
  // position, so a changed order of rows doesn't move the form to another request.
  const [answeredId, setAnsweredId] = useState<string | null>(null)
  return (
    <DataTable
      label="İptal/iade talepleri"
      rows={requests}
      columns={[
        ...COLUMNS,
        {
          header: 'İşlem',
          // Both contents of the cell work on the same state: the button in Outcome sets the id,
          // closing AnswerForm clears it.
          cell: request =>
            request.id === answeredId ? (
              <AnswerForm requestId={request.id} onClose={() => setAnsweredId(null)} />
            ) : (
              <Outcome request={request} onAnswer={() => setAnsweredId(request.id)} />
            ),
        },
      ]}
    />
  )
}

/**
 * In characters. A note of 30 is shown whole, one of 31 as its first 30 and "...".
 */
const SHOWN_NOTE = 30

interface OutcomeProps {
  request: InvoiceCancellationRequest
  onAnswer: () => void
}

/**
 * Shows what became of a request, or the button to answer it. The order of the checks matters, as
 * later ones rely on what the earlier ones ruled out.
 */
function Outcome({ request: { statusValue, isIncoming, approverNote }, onAnswer }: OutcomeProps) {
  if (statusValue === CancellationStatus.Pending && isIncoming)
    return (
      <Button size="sm" onClick={onAnswer}>
        Yanıtla
      </Button>
    )
  // Reached for outgoing requests only: those wait for the other side, so there is no button.
  if (statusValue === CancellationStatus.Pending) return 'Onay bekleniyor...'
  if (statusValue === CancellationStatus.Approved) return <span className="text-green-ink">✓ Onaylandı</span>
  // A status without a case of its own ends here, so the lines below deal with a rejection.
  if (statusValue !== CancellationStatus.Rejected) return '-'
  return (
    <span className="text-red-ink">
      ✗ Reddedildi
      {approverNote && (
        <span className="block text-muted text-xs" title={approverNote}>
          {approverNote.length > SHOWN_NOTE ? `${approverNote.slice(0, SHOWN_NOTE)}...` : approverNote}
        </span>
      )}
    </span>
  )
}

/** Each request keeps its own note, also while another one is answered: no note may go to another business. */
const noteOf = keptTextDrafts({ title: 'İptal/İade Talepleri', page: '/invoices/cancellation-requests' })

/**
 * Collects an optional note and sends a yes or no. The typed text lives in the draft store, not in
 * this component, so it survives when another row's form replaces this one.
 */
function AnswerForm({ requestId, onClose }: { requestId: string; onClose: () => void }) {
  const draft = noteOf(requestId)
  // Subscribes to the store, so a text written by setNote is drawn again.
  const { text: note } = useStore(draft)
  const setNote = (text: string) => draft.setState({ text })
  // Hands over what has to follow an answer: emptying the note and closing the form. `send` does
  // neither itself, so the text isn't dropped at the click.
  const answer = useRequestAnswer({ onDone: () => setNote(''), onClose })
  // An empty note is sent as undefined, so send(true) without a text carries no note.
  const send = (isApproved: boolean) => answer.run({ requestId, isApproved, note: note || undefined })
  return (
    <div className="w-52 space-y-2">
      <TextArea
        aria-label="Yanıt notu"
        rows={2}
        placeholder="Yanıt notu (opsiyonel)..."
        value={note}
        onChange={event => setNote(event.target.value)}
      />
      <div className="flex flex-wrap gap-2">
        <Button size="sm" disabled={answer.isPending} onClick={() => send(true)}>
          ✓ Onayla
        </Button>
        <Button size="sm" look="secondary" disabled={answer.isPending} onClick={() => send(false)}>
          ✗ Reddet
        </Button>
        <Button
          size="sm"
          look="quiet"
          onClick={() => {
            // Leaving by this button discards the draft. Without this line the old text would be
            // back when the form is opened again.
            setNote('')
            onClose()
          }}
        >
          İptal
        </Button>
      </div>
    </div>
  )
}
