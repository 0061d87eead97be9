/*
 * Lists quote requests page by page and opens the dialogs that work on them. Filters feed
 * `usePagedList`, whose rows fill the table; a row's buttons put a dialog name and a request id
 * into `open`, and `OpenDialog` turns that pair into a component. Collecting offers is the one
 * write that starts straight from a row. The list is registered under `documents`, the same name
 * that the writes here give as changed, which ties them to it.
 */
import type { QueryKey } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type QuoteRequest, quoteRequestsApi } from '@/services/api/quoteRequests'
import { toSelectOptions } from '@/services/enums/options'
import { QUOTE_REQUEST_STATUS_LABELS, QuoteRequestStatus } from '@/services/enums/purchasing'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { FormField } from '@/ui/FormField'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { rowFacts } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { toTrDateString } from '@/utils/dates'
import { formatNumber } from '@/utils/numbers'
import { OfferComparisonModal } from '../comparison/OfferComparisonModal'
import { SupplierOfferPoolModal } from '../offers/SupplierOfferPoolModal'
import { QuoteRequestDetailModal } from './QuoteRequestDetailModal'
import { EditRequest, QuoteRequestFormModal } from './QuoteRequestFormModal'
import { type RequestDialog, RequestStatusBadge, rowActions } from './statuses'

/**
 * An empty string means that the filter is off. The object also gives the list its filter type, so
 * a new filter starts here.
 */
const NO_FILTERS = { status: '', startDate: '', endDate: '' }

export default function QuoteRequestsPage() {
  const [isCreating, setCreating] = useState(false)
  // One state for all row dialogs, so two of them can't be open together. Creating has its own
  // flag, as it has no request id.
  const [open, setOpen] = useState<{ dialog: RequestDialog; requestId: string } | null>(null)
  const close = () => setOpen(null)
  // With a `staleTime` of 0, React Query counts a loaded page as outdated at once, so returning to
  // the screen reads it again.
  const list = usePagedList<QuoteRequest, typeof NO_FILTERS>({
    queryKey: ['quoteRequests'],
    shows: ['documents'],
    // Translates the list's names into those of the API and leaves out filters that are off. The
    // status is tested as text, so '0' passes and is sent as the number 0.
    load: ({ pageNumber: page, pageSize, search: searchTerm, status, startDate, endDate }) =>
      quoteRequestsApi.getAll({
        page,
        pageSize,
        searchTerm,
        status: status ? Number(status) : undefined,
        fromDate: startDate || undefined,
        toDate: endDate || undefined,
      }),
    initialFilters: NO_FILTERS,
    staleTime: 0,
  })
  // Shared by all rows: while one request is being sent, the collect buttons of the other drafts
  // are disabled too.
  const collect = useWrite({
    send: (id: string, { idempotencyKey }) => quoteRequestsApi.collectOffers(id, idempotencyKey),
    changes: ['documents'],
    done: 'Teklif toplama başlatıldı',
    failed: 'Teklif toplama başarısız',
  })
  const actions: Column<QuoteRequest> = {
    header: 'İşlemler',
    isActions: true,
    // Which dialogs a row offers depends on its status through `rowActions`. Collecting is added
    // only for drafts, since it is a write and not a dialog.
    cell: ({ id, status }) => (
      <span className="flex flex-wrap gap-2">
        {rowActions(status).map(({ label, opens }) => (
          <Button key={label} look="secondary" size="sm" onClick={() => setOpen({ dialog: opens, requestId: id })}>
            {label}
          </Button>
        ))}
        {status === QuoteRequestStatus.Draft && (
          <Button size="sm" disabled={collect.isPending} onClick={() => collect.run(id)}>
            Teklif Topla
          </Button>
        )}
      </span>
    ),
  }
  const number: Column<QuoteRequest> = {
    header: 'Talep No',
    // A real button, so the details can be reached by keyboard, and in any status.
    cell: ({ id, requestNo }) => (
      <button
        type="button"
        className="whitespace-nowrap font-medium text-accent-ink hover:underline"
        onClick={() => setOpen({ dialog: 'detail', requestId: id })}
      >
        {requestNo}
      </button>
    ),
  }
  return (
    <>
      <PageHeader title="Teklif Talepleri">
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Talep
        </Button>
      </PageHeader>
      <Filters list={list} />
      <QueryView query={list.query} errorText="Teklif talepleri yüklenemedi" empty="Teklif talebi bulunamadı">
        {({ items }) => <DataTable label="Teklif Talepleri" rows={items} columns={[number, ...COLUMNS, actions]} />}
      </QueryView>
      <Pagination {...list.pager} />
      {isCreating && <QuoteRequestFormModal onClose={() => setCreating(false)} />}
      {open && <OpenDialog key={open.requestId} {...open} listKey={list.queryKey} onClose={close} />}
    </>
  )
}

/**
 * The id also serves as the `key` of the dialog, so another request gets a fresh component and no
 * state from the previous one.
 */
interface OpenDialogProps {
  listKey: QueryKey
  dialog: RequestDialog
  requestId: string
  onClose: () => void
}

/**
 * Takes `dialog` and `listKey` out, so the spread props are just the id and `onClose`, which the
 * four larger dialogs share.
 */
function OpenDialog({ dialog, listKey, ...props }: OpenDialogProps) {
  switch (dialog) {
    case 'edit':
      return <EditRequest {...props} />
    case 'detail':
      return <QuoteRequestDetailModal {...props} />
    case 'offers':
      return <SupplierOfferPoolModal {...props} />
    case 'comparison':
      return <OfferComparisonModal {...props} />
    case 'delete':
      // Deleting needs no dialog of its own. It is the only case that uses `listKey`: `rowFacts`
      // finds the row by id in the list that the user was looking at.
      return (
        <ConfirmWrite
          title="Teklif Talebi Sil"
          message="Bu teklif talebini silmek istediğinize emin misiniz?"
          confirmText="Sil"
          cancelText="İptal"
          send={() => quoteRequestsApi.delete(props.requestId)}
          seen={rowFacts(listKey, { id: props.requestId }, now => now)}
          changes={['documents']}
          done="Teklif talebi silindi"
          failed="Silme başarısız"
          onClose={props.onClose}
        />
      )
  }
}

const STATUS_OPTIONS = toSelectOptions(QUOTE_REQUEST_STATUS_LABELS)

/**
 * Names the exact result of the generic hook for these rows and filters, so `Filters` follows any
 * change to `NO_FILTERS`.
 */
type List = ReturnType<typeof usePagedList<QuoteRequest, typeof NO_FILTERS>>

/**
 * Holds no state: each input reads from the list and writes back to it, so clearing the list's
 * filters also empties the inputs.
 */
const Filters = ({ list }: { list: List }) => (
  <div className="mb-4 flex flex-wrap items-end gap-3">
    <FormField label="Ara">
      <TextInput
        type="search"
        placeholder="Talep no, müşteri..."
        value={list.search}
        onChange={event => list.setSearch(event.target.value)}
      />
    </FormField>
    <PeriodFilter
      list={list}
      type={{
        label: 'Durum',
        options: STATUS_OPTIONS,
        value: list.filters.status,
        // Passes the changed filter alone; the dates are handled by `PeriodFilter` through `list`.
        onChange: status => list.setFilters({ status }),
      }}
      onClear={list.clear}
    />
  </div>
)

/**
 * These columns depend on the row alone and are built once. The number and action columns open
 * dialogs, so they are made inside the page and placed around these.
 */
const COLUMNS: Column<QuoteRequest>[] = [
  { header: 'Tarih', from: 'md', cell: ({ requestDate }) => toTrDateString(requestDate) },
  { header: 'Müşteri', from: 'xs', cell: ({ customerName }) => customerName || '-' },
  { header: 'Durum', cell: ({ status }) => <RequestStatusBadge value={status} /> },
  {
    header: 'Toplam Miktar',
    from: 'lg',
    className: 'money',
    // A request without a total shows 0, as in its detail dialog.
    cell: ({ totalQuantity = 0 }) => formatNumber(totalQuantity, [0, 3]),
  },
]
