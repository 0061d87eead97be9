/*
 * Lists stock documents with filters, paging, a detail view and the dialogs for cancelling,
 * rejecting and returning. The hook holds the filters and the query; the caller runs it and passes
 * the result in as the list. Buttons in a row or in the detail view don't write by themselves when
 * a question is due: they set which dialog is open and for which document, and the dialog's
 * confirmation starts the write. The badges are exported so that a document's type and status can
 * look the same elsewhere.
 */
import { useState } from 'react'
import { DOCUMENT_NOTES, isPendingBuyerReturn, returnDecisionLabel } from '@/common/documents/rules'
import { type StockDocument, stockDocumentsApi } from '@/services/api/stock'
import { toSelectOptions } from '@/services/enums/options'
import {
  STOCK_DOCUMENT_STATUS_LABELS,
  STOCK_DOCUMENT_TYPE_LABELS,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { type Column, DataTable } from '@/ui/DataTable'
import { DateInput } from '@/ui/DateInput'
import { LoadingState } from '@/ui/loading'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { formatStock } from '../stockTexts'
import { DocumentActionButtons } from './DocumentActionButtons'
import { partyOf, type ReturnKind, sourceOf, statusTone, typeTone } from './documentRules'
import { StockDocumentDetail } from './StockDocumentDetail'
import { StockReturnDialog } from './StockReturnDialog'
import { useDocumentWrites } from './useDocumentWrites'

/**
 * Every filter is a string because that is what the inputs hold; an empty one means no
 * restriction. The type of the filters is derived from this object, so a new filter starts here.
 */
const NO_FILTERS = { documentType: '', status: '', startDate: '', endDate: '' }

/**
 * The empty choice needs its own case because Number('') is 0, which would be sent as a real type
 * or status. So '' gives undefined, while '3' gives 3.
 */
const numberOrNothing = (chosen: string) => (chosen === '' ? undefined : Number(chosen))

/**
 * Called by the component that renders the list, not by the list itself, so the filters and the
 * page outlive a remount of the table.
 */
export const useStockDocumentList = () =>
  usePagedList<StockDocument, typeof NO_FILTERS>({
    queryKey: ['stockDocuments'],
    // Turns the filter strings into request parameters: the select values become numbers, and
    // empty dates become undefined instead of being sent as empty strings.
    load: ({ pageNumber, pageSize, documentType, status, startDate, endDate }) =>
      stockDocumentsApi.getAll({
        page: pageNumber,
        pageSize,
        documentType: numberOrNothing(documentType),
        status: numberOrNothing(status),
        startDate: startDate || undefined,
        endDate: endDate || undefined,
      }),
    initialFilters: NO_FILTERS,
    staleTime: 0,
  })

/** What is open above the list, each for one document. */
type Open =
  { what: 'cancel' | 'reject'; document: StockDocument } | { what: 'return'; document: StockDocument; kind: ReturnKind }

export function StockDocumentList({ list }: { list: ReturnType<typeof useStockDocumentList> }) {
  // Kept apart from the open dialog, so the rejection can be asked on top of the detail view and
  // the view is still there afterwards. Only the id is held; the detail view is given no row data.
  const [shownId, setShownId] = useState<string | null>(null)
  // One value for all three dialogs, so at most one is open at a time, and its document can't get
  // out of step with it.
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  // One set of writes serves every row, the detail view and the dialogs. Its pending flags are
  // therefore shared as well: while one document is being cancelled, the cancel button is disabled
  // in every row that shows one.
  const writes = useDocumentWrites()
  return (
    <>
      <Filters list={list} />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Stok fişleri yüklenemedi"
        empty="Stok fişi bulunamadı"
      >
        {({ items }) => (
          <DataTable
            label="Stok Fişleri"
            rows={items}
            columns={[
              ...COLUMNS,
              {
                header: 'İşlemler',
                // The row hands over the whole document, which the dialogs keep in their state. A
                // return also carries its kind, because the dialog gets both as props from the
                // spread state.
                cell: document => (
                  <DocumentActionButtons
                    document={document}
                    writes={writes}
                    onCancel={() => setOpen({ what: 'cancel', document })}
                    onReject={() => setOpen({ what: 'reject', document })}
                    onReturn={kind => setOpen({ what: 'return', document, kind })}
                  />
                ),
              },
            ]}
            onRowClick={({ id }) => setShownId(id)}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {shownId && (
        <StockDocumentDetail
          documentId={shownId}
          writes={writes}
          onReject={document => setOpen({ what: 'reject', document })}
          onClose={() => setShownId(null)}
        />
      )}
      {open?.what === 'return' && <StockReturnDialog {...open} onClose={close} />}
      <ConfirmDialog
        isOpen={open?.what === 'cancel'}
        title="Belgeyi İptal Et"
        message="Bu belgeyi iptal etmek istediğinize emin misiniz? Stok değişiklikleri geri alınacaktır. Bu işlem geri alınamaz."
        confirmText="İptal Et"
        onConfirm={() => {
          // This dialog stays mounted while closed, so the state may be null here and has to be
          // checked. The dialog closes without waiting for the result; until the write ends, the
          // disabled buttons are what shows that it is running.
          if (open) writes.cancel.run(open.document.id)
          close()
        }}
        onClose={close}
      />
      <ConfirmDialog
        isOpen={open?.what === 'reject'}
        title="Alıcının İadesini Reddet"
        message="Alıcının iade talebi reddedilecek; stoğunuz ve müşteri carisi değişmez. Emin misiniz?"
        confirmText="Reddet"
        onConfirm={() => {
          // The id must be read before close clears the state for the next render. Rejections
          // asked from a row and from the detail view both end up here.
          if (open) writes.rejectReturn.run(open.document.id)
          close()
        }}
        onClose={close}
      />
    </>
  )
}

/**
 * Each input passes only the field it changes. The values stay strings up to the request, where
 * the hook converts them.
 */
const Filters = ({ list: { filters, setFilters } }: { list: ReturnType<typeof useStockDocumentList> }) => (
  <div className="mb-4 grid gap-3 cw-xs:grid-cols-2 cw-sm:grid-cols-4">
    <SelectInput
      aria-label="Fiş tipi"
      placeholder="Tüm Tipler"
      options={TYPE_OPTIONS}
      value={filters.documentType}
      onChange={event => setFilters({ documentType: event.target.value })}
    />
    <SelectInput
      aria-label="Durum"
      placeholder="Tüm Durumlar"
      options={STATUS_OPTIONS}
      value={filters.status}
      onChange={event => setFilters({ status: event.target.value })}
    />
    <DateInput
      aria-label="Başlangıç tarihi"
      value={filters.startDate}
      onValueChange={startDate => setFilters({ startDate })}
    />
    <DateInput aria-label="Bitiş tarihi" value={filters.endDate} onValueChange={endDate => setFilters({ endDate })} />
  </div>
)

/** What is looked for most comes first. */
const TYPE_OPTIONS = [
  Type.Purchase,
  Type.Sale,
  Type.CustomerReturn,
  Type.SupplierReturn,
  Type.Waste,
  Type.InternalUse,
  Type.AdjustmentIn,
  Type.AdjustmentOut,
].map(type => ({ value: String(type), label: STOCK_DOCUMENT_TYPE_LABELS[type] ?? '' }))
const STATUS_OPTIONS = toSelectOptions(STOCK_DOCUMENT_STATUS_LABELS)

export const DocumentTypeBadge = ({ document }: { document: StockDocument }) => (
  <ToneBadge tone={typeTone(document.documentType)}>{document.documentTypeName}</ToneBadge>
)

/** The status, and how a return between linked businesses stands. */
export function DocumentStatusBadges({ document }: { document: StockDocument }) {
  // Decided separately from the pending note below, and no badge appears when there is no label.
  // The status badge is shown in either case.
  const decision = returnDecisionLabel(document)
  return (
    <span className="inline-flex flex-wrap gap-1">
      <ToneBadge tone={statusTone(document.status)}>{document.statusName}</ToneBadge>
      {isPendingBuyerReturn(document) && (
        <ToneBadge tone="amber" wrap>
          {DOCUMENT_NOTES.buyerReturnPending}
        </ToneBadge>
      )}
      {decision && (
        <ToneBadge tone="indigo" wrap>
          {decision}
        </ToneBadge>
      )}
    </span>
  )
}

/**
 * The columns that depend only on the document. They can live outside the component, unlike the
 * column of actions, which needs the writes and the dialog state and is appended during rendering.
 */
const COLUMNS: Column<StockDocument>[] = [
  { header: 'Fiş No', className: 'whitespace-nowrap', cell: ({ documentNo }) => documentNo },
  { header: 'Tarih', from: 'md', cell: ({ documentDate }) => formatIsoDateDotted(documentDate) },
  { header: 'Tip', from: 'lg', cell: document => <DocumentTypeBadge document={document} /> },
  {
    header: 'Kaynak',
    from: 'xl',
    cell(document) {
      const { tone, label } = sourceOf(document)
      return <ToneBadge tone={tone}>{label}</ToneBadge>
    },
  },
  { header: 'Tedarikçi/Müşteri', from: 'sm', cell: partyOf },
  {
    header: 'Miktar',
    from: 'xl',
    className: 'money',
    // Puts the number of lines after the total quantity, so a document with three lines ends in
    // "(3 kalem)".
    cell: ({ totalQuantity, lineCount }) => `${formatStock(totalQuantity)} (${lineCount} kalem)`,
  },
  { header: 'Toplam', className: 'money', cell: ({ totalAmount }) => formatMoney(totalAmount) },
  { header: 'Durum', cell: document => <DocumentStatusBadges document={document} /> },
]
