/*
 * Shows the stock movements of one warehouse in a dialog, a page at a time, with filters for
 * movement type and date range. The filters live in the paged list, whose load function turns them
 * into API parameters; the table and the pager then draw from that same list. The direction of a
 * movement is decided by its type alone, through one set that the type badge and the quantity
 * column share.
 */
import { formatStock } from '@/features/products/stockTexts'
import { type StockMovement, stockMovementsApi } from '@/services/api/stock'
import type { Warehouse } from '@/services/api/warehouses'
import { toSelectOptions } from '@/services/enums/options'
import { STOCK_MOVEMENT_TYPE_LABELS, StockMovementType as Type } from '@/services/enums/stock'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { toTrDateString } from '@/utils/dates'
import { formatTlPrice } from '@/utils/money'

/**
 * Every filter is a string and '' means not set. The type of this object is also the filter type
 * of the list, so a new filter starts here and must then be passed on in load.
 */
const NO_FILTERS = { type: '', startDate: '', endDate: '' }

export function WarehouseMovementsModal({ warehouse, onClose }: { warehouse: Warehouse; onClose: () => void }) {
  // The warehouse id is part of the key, so the movements of two warehouses are not mixed up under
  // one entry.
  const list = usePagedList<StockMovement, typeof NO_FILTERS>({
    queryKey: ['warehouseMovements', warehouse.id],
    shows: ['stock'],
    // Empty filters become undefined. The type arrives as text and is tested before conversion, so
    // '' gives undefined while '0' is a non-empty string and still gives the number 0.
    load: ({ pageNumber, pageSize, type, startDate, endDate }) =>
      stockMovementsApi.getAll({
        warehouseId: warehouse.id,
        page: pageNumber,
        pageSize,
        type: type ? Number(type) : undefined,
        startDate: startDate || undefined,
        endDate: endDate || undefined,
      }),
    initialFilters: NO_FILTERS,
    staleTime: 0,
  })
  return (
    <Modal title="Depo Hareketleri" subtitle={`${warehouse.name} (${warehouse.code})`} size="5xl" onClose={onClose}>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <PeriodFilter
          list={list}
          type={{
            label: 'Hareket Türü',
            options: TYPE_OPTIONS,
            value: list.filters.type,
            // Passes just the changed key, while onClear below is given only when at least one
            // filter is non-empty.
            onChange: type => list.setFilters({ type }),
          }}
          from="Başlangıç Tarihi"
          to="Bitiş Tarihi"
          clear="Filtreleri Temizle"
          className="w-44"
          onClear={Object.values(list.filters).some(Boolean) ? list.clear : undefined}
        />
      </div>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Depo hareketleri yüklenemedi"
        empty="Bu depoda hareket bulunmuyor."
      >
        {({ items }) => <DataTable label="Depo Hareketleri" rows={items} columns={COLUMNS} />}
      </QueryView>
      <Pagination {...list.pager} />
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

const TYPE_OPTIONS = toSelectOptions(STOCK_MOVEMENT_TYPE_LABELS)

/**
 * Types listed here count as stock coming in. Any type left out, including one added to the enum
 * later, is shown as outgoing: red with a minus sign.
 */
const INBOUND: ReadonlySet<Type> = new Set([Type.Purchase, Type.CustomerReturn, Type.AdjustmentIn])

const COLUMNS: Column<StockMovement>[] = [
  {
    header: 'Ürün',
    cell: ({ productName, productBarcode }) => (
      <>
        {productName}
        {productBarcode && <span className="block text-faint text-xs">{productBarcode}</span>}
      </>
    ),
  },
  { header: 'Tarih', from: 'sm', cell: ({ movementDate }) => toTrDateString(movementDate) },
  {
    header: 'Hareket Türü',
    from: 'sm',
    cell: ({ type, typeDisplayName }) => (
      <ToneBadge tone={INBOUND.has(type) ? 'green' : 'red'}>{typeDisplayName}</ToneBadge>
    ),
  },
  {
    header: 'Miktar',
    className: 'money',
    // The sign comes from the type and Math.abs drops the sign of the stored quantity, so no
    // double minus can appear. A Purchase of 5 or of -5 shows as +5, and a type outside the set
    // shows -5 for both.
    cell: ({ type, quantity }) => (
      <span className={INBOUND.has(type) ? 'text-green-ink' : 'text-red-ink'}>
        {INBOUND.has(type) ? '+' : '-'}
        {formatStock(Math.abs(quantity))}
      </span>
    ),
  },
  { header: 'Birim Fiyat', from: 'lg', className: 'money', cell: ({ unitPrice }) => formatTlPrice(unitPrice) },
  { header: 'Toplam', className: 'money', cell: ({ totalAmount }) => formatTlPrice(totalAmount) },
  {
    header: 'Referans',
    from: 'md',
    // Supplier and customer are tested separately, so a row can show either, both or neither under
    // the reference. An empty reference shows as a dash.
    cell: ({ referenceNo, supplierName, customerName }) => (
      <>
        {referenceNo || '-'}
        {supplierName && <span className="block text-faint text-xs">Tedarikçi: {supplierName}</span>}
        {customerName && <span className="block text-faint text-xs">Müşteri: {customerName}</span>}
      </>
    ),
  },
]
