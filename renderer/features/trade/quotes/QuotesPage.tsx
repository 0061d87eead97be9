/*
 * The page for either sales or purchase quotes, with filters, a paged list and the dialogs that
 * open from it. The quote type selects the title, the approval entity, the cache key and the
 * filter offered for quote requests. Each dialog is driven by its own state, an id or a quote,
 * where null means closed. Rows and the detail view share one set of actions, which either set
 * that state or run a write. What the user last saw of a quote is looked up at the place where it
 * is shown: the detail if open, otherwise the list.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type Quote, quoteQuery, quotesApi } from '@/services/api/quotes'
import { QUOTE_STATUS_LABELS, QuoteType } from '@/services/enums/documents'
import { toSelectOptions } from '@/services/enums/options'
import type { ListPage } from '@/services/lists'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { DocumentPdfDialog } from '@/ui/DocumentPdfDialog'
import { FilterSelect } from '@/ui/FilterSelect'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { usePagedList } from '@/ui/usePagedList'
import { QUOTE_FIELDS } from '../approval/fields'
import { useApproval } from '../approval/useApproval'
import { ConvertPreview } from './ConvertPreview'
import { QuoteDetail } from './QuoteDetail'
import { EditQuote, QuoteForm } from './QuoteForm'
import { QuoteRequestFilter } from './QuoteRequestFilter'
import { QuoteTable } from './QuoteTable'
import { QUOTE_KINDS, quoteErrorText } from './quoteRules'
import { useQuoteWrites } from './useQuoteWrites'

/**
 * The blank filters, also the source of the filter type of the list. A new filter is added here
 * and then passed on in load.
 */
const NO_FILTERS = { status: '', startDate: '', endDate: '', quoteRequestId: '' }
const STATUS_OPTIONS = toSelectOptions(QUOTE_STATUS_LABELS)

export default function QuotesPage({ quoteType }: { quoteType: QuoteType }) {
  const { title, entityType } = QUOTE_KINDS[quoteType]
  /** The quote in the form; "new" for one that isn't saved yet. */
  const [editedId, setEditedId] = useState<string | null>(null)
  // Besides opening the detail, this decides where the writes look up the seen state of a quote.
  const [shownId, setShownId] = useState<string | null>(null)
  // Opening the preview leaves shownId alone, so a detail that started the conversion is still
  // there after the preview closes.
  const [convertedId, setConvertedId] = useState<string | null>(null)
  // Set while the user is asked for confirmation. Cancelling clears only this, so an open detail
  // stays open.
  const [idToDelete, setIdToDelete] = useState<string | null>(null)
  // The whole quote rather than its id, since the PDF dialog needs the number for a file name as
  // well as the id for the request.
  const [printed, setPrinted] = useState<Quote | null>(null)
  // Closes the detail first, so that the form doesn't open alongside it. It serves the new button,
  // the edit actions and a finished copy.
  const edit = (id: string) => {
    setShownId(null)
    setEditedId(id)
  }
  // Being a hook, it runs for both quote types, although only purchase quotes use the answer.
  const canSeeRequests = useModuleEnabled('supplier_quotes')
  const approval = useApproval({ entityType, fields: QUOTE_FIELDS, errorText: quoteErrorText })
  // The quote type is part of the key, so the cached pages of sales and purchase quotes stay
  // apart.
  const list = usePagedList<Quote, typeof NO_FILTERS>({
    queryKey: ['quotes', quoteType],
    shows: ['documents'],
    // A blank filter becomes undefined instead of an empty string, so a status that isn't chosen
    // doesn't go out as a value to match.
    load: ({ pageNumber: page, pageSize, status, startDate, endDate, quoteRequestId }) =>
      quotesApi.getAll({
        quoteType,
        page,
        pageSize,
        status: status || undefined,
        fromDate: startDate || undefined,
        toDate: endDate || undefined,
        quoteRequestId: quoteRequestId || undefined,
      }),
    initialFilters: NO_FILTERS,
    dropsRows: true,
    staleTime: 0,
  })
  // The facts that matter to someone who deletes a quote or changes its status. The list and the
  // detail must both use this function, so that their facts have the same form and order. The
  // party is the customer or, where there is none, the supplier.
  const factsOf = ({ status, totalAmount, customerId, supplierId }: Quote) => [
    status,
    totalAmount,
    customerId ?? supplierId,
  ]
  // With the detail open, the facts come from its own query. Otherwise the row with the written id
  // is searched in the current page of the list, which gives an empty result if the quote isn't on
  // that page.
  const writes = useQuoteWrites({
    seen: shownId
      ? factsIn(quoteQuery(shownId), factsOf)
      : factsIn({ queryKey: list.queryKey }, ({ items }: ListPage<Quote>, { id }: { id: string }) =>
          items.filter(quote => quote.id === id).map(factsOf),
        ),
    // The form of a quote that was begun meanwhile stays open.
    onCopied: id => editedId ?? edit(id),
    // A deletion can start in a row or in the detail, so both states are cleared; otherwise the
    // detail would go on showing a quote that is gone.
    onDeleted() {
      setIdToDelete(null)
      setShownId(null)
    },
  })
  // Spread into both the table and the detail, so a quote offers the same handlers in either
  // place.
  const actions = { writes, onEdit: edit, onConvert: setConvertedId, onDelete: setIdToDelete }
  return (
    <>
      <PageHeader title={title}>
        {approval.settingsButton}
        <Button icon={Plus} onClick={() => edit('new')}>
          Yeni Teklif
        </Button>
      </PageHeader>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <FilterSelect
          label="Durum"
          options={STATUS_OPTIONS}
          value={list.filters.status}
          onChange={status => list.setFilters({ status })}
        />
        {quoteType === QuoteType.Purchase && canSeeRequests && (
          <QuoteRequestFilter
            value={list.filters.quoteRequestId}
            onChange={quoteRequestId => list.setFilters({ quoteRequestId })}
          />
        )}
        <PeriodFilter
          list={list}
          from="Başlangıç Tarihi"
          to="Bitiş Tarihi"
          clear="Filtreleri Temizle"
          onClear={list.clear}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Teklifler yüklenemedi"
        empty="Henüz teklif bulunmuyor."
      >
        {({ items }) => (
          <QuoteTable
            quotes={items}
            quoteType={quoteType}
            approval={approval}
            onShow={setShownId}
            onPrint={setPrinted}
            {...actions}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {shownId && <QuoteDetail quoteId={shownId} onClose={() => setShownId(null)} {...actions} />}
      {convertedId && <ConvertPreview quoteId={convertedId} onClose={() => setConvertedId(null)} />}
      {editedId === 'new' && <QuoteForm quoteType={quoteType} onClose={() => setEditedId(null)} />}
      {editedId && editedId !== 'new' && (
        <EditQuote key={editedId} quoteId={editedId} onClose={() => setEditedId(null)} />
      )}
      <DocumentPdfDialog
        open={printed !== null}
        documentLabel="Teklif"
        fallbackFileName={`${printed?.quoteNo}.pdf`}
        fetchPdf={withImages => quotesApi.exportPdf(printed?.id ?? '', withImages)}
        onClose={() => setPrinted(null)}
      />
      {idToDelete && (
        <ConfirmDialog
          title="Teklifi Sil"
          message="Bu teklifi silmek istediğinize emin misiniz? Bu işlem geri alınamaz."
          confirmText="Sil"
          save={writes.remove}
          onConfirm={() => writes.remove.run({ id: idToDelete })}
          onClose={() => setIdToDelete(null)}
        />
      )}
    </>
  )
}
