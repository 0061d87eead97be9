/*
 * Lists one supplier's stock documents page by page, filtered by type and period, and opens a
 * chosen one for reading. usePagedList owns the filters, the paging and the query, and the filter
 * bar, table and pager all work from the object it returns. A row click stores nothing but the
 * document's id, and the dialog then loads the document on its own.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import { DocumentSourceBadge, DocumentStatusBadges, DocumentTypeBadge } from '@/features/stock/DocumentBadges'
import { DocumentContent } from '@/features/stock/DocumentContent'
import { type StockDocument, stockDocumentQuery, stockDocumentsApi } from '@/services/api/stock'
import { toSelectOptions } from '@/services/enums/options'
import { STOCK_DOCUMENT_TYPE_LABELS } from '@/services/enums/stock'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { StepPager } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatTurkeyDay } from '@/utils/days'
import { formatMoney } from '@/utils/money'

/**
 * An empty string means that the filter is off. The shape of this object also serves as the filter
 * type of the list, so a new filter has to be added here and then passed on in `load`.
 */
const NO_FILTERS = { type: '', startDate: '', endDate: '' }
const TYPE_OPTIONS = toSelectOptions(STOCK_DOCUMENT_TYPE_LABELS)

/** The stock documents that name a supplier, to read. */
export function DocumentsTab({ supplierId }: { supplierId: string }) {
  // Null keeps the dialog unmounted, so its query doesn't run until a row is clicked.
  const [shownId, setShownId] = useState<string | null>(null)
  // The supplier's id is part of the query key, which keeps the pages of different suppliers apart
  // in the cache. With a staleTime of 0 a cached page counts as stale at once, so it isn't relied
  // on as current when the tab is opened again.
  const list = usePagedList<StockDocument, typeof NO_FILTERS>({
    queryKey: ['supplierStockDocuments', supplierId],
    shows: ['documents'],
    // The select works with strings and the API with numbers: '2' is sent as 2 and '' as
    // undefined. The check is made on the string, so a type of '0' would still be sent as 0.
    load: ({ pageNumber: page, pageSize, type, startDate, endDate }) =>
      stockDocumentsApi.getAll({
        supplierId,
        page,
        pageSize,
        documentType: type ? Number(type) : undefined,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
      }),
    initialFilters: NO_FILTERS,
    staleTime: 0,
  })
  // On StepPager totalCount stands after the spread so that undefined overrides the pager's own
  // value. The count is already given in the heading above the table.
  return (
    <>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <PeriodFilter
          list={list}
          type={{
            label: 'Belge Tipi',
            options: TYPE_OPTIONS,
            value: list.filters.type,
            onChange: type => list.setFilters({ type }),
          }}
          onClear={list.clear}
          className="w-44"
        />
      </div>
      <div className="mb-3 flex flex-wrap items-baseline gap-3">
        <h3 className="mr-auto font-semibold text-lg">Stok Fişleri ({list.pager.totalCount} kayıt)</h3>
        <span className="text-faint text-sm">Detay için satıra tıklayın</span>
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Stok fişleri yüklenemedi"
        empty="Henüz stok fişi bulunmuyor"
      >
        {({ items }) => (
          <DataTable label="Stok Fişleri" rows={items} columns={COLUMNS} onRowClick={({ id }) => setShownId(id)} />
        )}
      </QueryView>
      <StepPager {...list.pager} totalCount={undefined} />
      {shownId && <DocumentDialog documentId={shownId} onClose={() => setShownId(null)} />}
    </>
  )
}

/**
 * The close button sits outside QueryView, so it is there while the document loads and also when
 * loading fails.
 */
function DocumentDialog({ documentId, onClose }: { documentId: string; onClose: () => void }) {
  const document = useQuery(stockDocumentQuery(documentId))
  return (
    <Modal title="Stok Fiş Detayı" size="5xl" onClose={onClose}>
      <QueryView query={document} loading={<LoadingState message="Yükleniyor..." />} errorText="Fiş bulunamadı">
        {loaded => (
          <div className="space-y-5">
            <DocumentContent document={loaded} />
            <p className="flex flex-wrap items-center gap-x-6 gap-y-2">
              <span>Toplam Ürün Adedi: {formatStock(loaded.totalQuantity)}</span>
              <span>
                Kaynak: <DocumentSourceBadge document={loaded} />
              </span>
              {loaded.isInvoiced && <ToneBadge tone="green">Faturalandı</ToneBadge>}
            </p>
          </div>
        )}
      </QueryView>
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

/**
 * Stands below the components that use it, which works because it is read only when DocumentsTab
 * renders, after the module has been evaluated. The quantity column prints lineCount, whereas the
 * dialog prints totalQuantity, so the two figures need not match.
 */
const COLUMNS: Column<StockDocument>[] = [
  { header: 'Fiş No', className: 'whitespace-nowrap', cell: ({ documentNo }) => documentNo },
  { header: 'Tarih', from: 'xs', cell: ({ documentDate }) => formatTurkeyDay(documentDate) },
  { header: 'Belge Tipi', from: 'sm', cell: document => <DocumentTypeBadge document={document} /> },
  { header: 'Durum', from: 'sm', cell: document => <DocumentStatusBadges document={document} /> },
  { header: 'Ürün Adedi', from: 'md', className: 'money', cell: ({ lineCount }) => lineCount },
  { header: 'Toplam', className: 'money', cell: ({ totalAmount }) => formatMoney(totalAmount) },
]
