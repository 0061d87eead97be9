/*
 * Filtering and paging of the stock documents are set up here, together with the row of inputs
 * that changes the filters. The inputs write text into the list's filters, and the list's load
 * function translates them into the parameters of the request. The hook is called by the page,
 * which passes the same list object to the filters, the table and the pager.
 */
import { type StockDocument, stockDocumentsApi } from '@/services/api/stock'
import { toSelectOptions } from '@/services/enums/options'
import {
  STOCK_DOCUMENT_STATUS_LABELS,
  STOCK_DOCUMENT_TYPE_LABELS,
  StockDocumentType as Type,
} from '@/services/enums/stock'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { SelectInput } from '@/ui/SelectInput'
import { usePagedList } from '@/ui/usePagedList'
import { readNumber } from '@/utils/numbers'

/**
 * Empty text means no restriction, for the selects as well as the dates. The type of the filters
 * is derived from this object, so a new filter starts here.
 */
const NO_FILTERS = { documentType: '', status: '', startDate: '', endDate: '' }

export const useStockDocumentList = () =>
  usePagedList<StockDocument, typeof NO_FILTERS>({
    queryKey: ['stockDocuments'],
    shows: ['documents'],
    // Selects deliver text, so type and status are read as numbers just before the request. With a
    // start date but no end date, startDate is sent as it is and endDate becomes undefined instead
    // of an empty string.
    load: ({ pageNumber, pageSize, documentType, status, startDate, endDate }) =>
      stockDocumentsApi.getAll({
        page: pageNumber,
        pageSize,
        documentType: readNumber(documentType),
        status: readNumber(status),
        startDate: startDate || undefined,
        endDate: endDate || undefined,
      }),
    initialFilters: NO_FILTERS,
    staleTime: 0,
  })

interface StockDocumentFiltersProps {
  list: ReturnType<typeof useStockDocumentList>
}

/**
 * Uses option lists that are declared further down. They are read only on rendering, when the
 * module has been fully evaluated.
 */
export const StockDocumentFilters = ({ list }: StockDocumentFiltersProps) => (
  <div className="mb-4 grid gap-3 cw-xs:grid-cols-2 cw-sm:grid-cols-4">
    <SelectInput
      aria-label="Fiş tipi"
      placeholder="Tüm Tipler"
      options={TYPE_OPTIONS}
      value={list.filters.documentType}
      onChange={event => list.setFilters({ documentType: event.target.value })}
    />
    <SelectInput
      aria-label="Durum"
      placeholder="Tüm Durumlar"
      options={STATUS_OPTIONS}
      value={list.filters.status}
      onChange={event => list.setFilters({ status: event.target.value })}
    />
    <PeriodFilter list={list} from="Başlangıç tarihi" to="Bitiş tarihi" between="" />
  </div>
)

/** The types that users filter by most often come first. */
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
