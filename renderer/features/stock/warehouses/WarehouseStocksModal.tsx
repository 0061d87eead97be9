/*
 * Lists the products held in one warehouse in a dialog, with a search box and paging. Typed text
 * goes into the paged list, which hands it to the load function as the search term, and the rows
 * come back through the query view into the table. One low-stock test drives both the colour of
 * the quantity and the status badge, so the two cannot disagree within a row.
 */
import { formatStock } from '@/features/products/stockTexts'
import { type Warehouse, type WarehouseStockRow, warehousesApi } from '@/services/api/warehouses'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'

export function WarehouseStocksModal({ warehouse, onClose }: { warehouse: Warehouse; onClose: () => void }) {
  const list = usePagedList<WarehouseStockRow>({
    queryKey: ['warehouseStocks', warehouse.id],
    shows: ['stock'],
    // The paged list names its page and search values differently from the API, so they are mapped
    // here. The warehouse id comes from the props.
    load: ({ pageNumber, pageSize, search }) =>
      warehousesApi.getStocks(warehouse.id, { page: pageNumber, pageSize, searchTerm: search }),
    initialFilters: {},
    searchDelayMs: 0,
    staleTime: 0,
  })
  return (
    <Modal title="Depo Stokları" subtitle={`${warehouse.name} (${warehouse.code})`} size="4xl" onClose={onClose}>
      <TextInput
        type="search"
        aria-label="Ürün ara"
        placeholder="Ürün ara..."
        className="mb-4"
        value={list.search}
        onChange={event => list.setSearch(event.target.value)}
      />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Depo stokları yüklenemedi"
        empty={list.search ? 'Aramanıza uyan ürün yok' : 'Bu depoda stok bulunmuyor.'}
      >
        {({ items }) => <DataTable label="Depo Stokları" rows={items} columns={COLUMNS} />}
      </QueryView>
      <Pagination {...list.pager} />
      <DialogClose onClose={onClose} />
    </Modal>
  )
}

/**
 * A flag from the server wins, even when it is false; the comparison runs only if the flag is null
 * or undefined. Without a flag, stock 5 against minimum 5 is low and 6 is not. With both numbers
 * undefined the test is 0 <= 0, so the row counts as low.
 */
const isLow = ({ isLowStock, currentStock = 0, minStockLevel = 0 }: WarehouseStockRow) =>
  isLowStock ?? currentStock <= minStockLevel

/** The server sends no unit with these rows. */
const UNIT = 'Adet'

const COLUMNS: Column<WarehouseStockRow>[] = [
  {
    header: 'Ürün',
    cell: ({ productName, productSku }) => (
      <>
        <span className="font-medium">{productName}</span>
        {productSku && <span className="block text-faint text-xs">SKU: {productSku}</span>}
      </>
    ),
  },
  { header: 'Barkod', from: 'md', cell: ({ productBarcode }) => productBarcode || '-' },
  {
    header: 'Stok',
    className: 'money',
    // Takes the whole row because the test needs the flag and both numbers. The defaults of 0
    // apply inside that test, so formatStock receives currentStock as it came, possibly undefined.
    cell: row => (
      <span className={isLow(row) ? 'font-semibold text-red-ink' : ''}>{formatStock(row.currentStock, UNIT)}</span>
    ),
  },
  {
    header: 'Min. Stok',
    from: 'sm',
    className: 'money',
    cell: ({ minStockLevel }) => formatStock(minStockLevel, UNIT),
  },
  {
    header: 'Durum',
    cell: row =>
      isLow(row) ? <ToneBadge tone="red">Düşük Stok</ToneBadge> : <ToneBadge tone="green">Yeterli</ToneBadge>,
  },
]
