/*
 * Renders the screen of service receipts: a table filtered by period, status, customer and search
 * text, with dialogs for a receipt and for the job definitions. A single state value says which
 * dialog is open, and the header buttons, the table rows and the link hook all work through its
 * setter. The list keeps its filters as strings and converts them only when it asks the API.
 */
import { ListChecks, Plus, X } from 'lucide-react'
import { useState } from 'react'
import { maintenanceApi, type ServiceReceiptRow } from '@/services/api/maintenance'
import { MAINTENANCE_RECEIPT_STATUS_LABELS } from '@/services/enums/maintenance'
import { toSelectOptions } from '@/services/enums/options'
import { useIsOwner } from '@/services/session'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { FilterSelect } from '@/ui/FilterSelect'
import { FormField } from '@/ui/FormField'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { usePagedList } from '@/ui/usePagedList'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { CustomerFilter } from './CustomerFilter'
import { JobDefinitionsModal } from './receipts/JobDefinitionsModal'
import { type OpenReceipt, ServiceReceiptModal } from './receipts/ServiceReceiptModal'
import { useReceiptLink } from './receipts/useReceiptLink'
import { ReceiptBadges } from './statusBadges'

export default function MaintenanceReceiptsPage() {
  const isOwner = useIsOwner()
  // Null means no dialog and 'jobs' the job definitions; an object holds the props of the receipt
  // dialog. An empty object starts a new receipt and `{ receiptId }` opens an existing one. Since
  // `{}` is truthy, the check `open && open !== 'jobs'` lets the new receipt through as well.
  const [open, setOpen] = useState<OpenReceipt | 'jobs' | null>(null)
  const close = () => setOpen(null)
  // The hook gets the setter, so it can open a receipt through the same state as the buttons, and
  // the flag tells it whether a dialog is already there.
  useReceiptLink(open === null, setOpen)
  return (
    <>
      <PageHeader title="Servis Fişleri" subtitle="İşçilik + parça kalemli servis fişleri; tamamlanınca stok düşer">
        {isOwner && (
          <Button look="secondary" icon={ListChecks} onClick={() => setOpen('jobs')}>
            İş Tanımları
          </Button>
        )}
        <Button icon={Plus} onClick={() => setOpen({})}>
          Yeni Fiş
        </Button>
      </PageHeader>
      <ReceiptList onOpen={({ id }) => setOpen({ receiptId: id })} />
      {open === 'jobs' && <JobDefinitionsModal onClose={close} />}
      {open && open !== 'jobs' && <ServiceReceiptModal {...open} onClose={close} />}
    </>
  )
}

const STATUS_OPTIONS = toSelectOptions(MAINTENANCE_RECEIPT_STATUS_LABELS)
/**
 * An empty string stands for a filter that isn't set. The filter type is derived from this object,
 * and `isFiltered` relies on the empty defaults: with any other default, the list would count as
 * filtered from the start.
 */
const NO_FILTERS = { startDate: '', endDate: '', status: '', customerId: '' }

function ReceiptList({ onOpen }: { onOpen: (receipt: ServiceReceiptRow) => void }) {
  const list = usePagedList<ServiceReceiptRow, typeof NO_FILTERS>({
    queryKey: ['maintenance-receipts'],
    shows: ['equipment'],
    // Empty strings become undefined, so an unset filter isn't sent as a value. The status comes
    // from a select as text and is converted to a number: '2' is sent as 2. The test is made on
    // the text, not on the number, so '0' is truthy and would still be sent as 0.
    load: ({ pageNumber: page, pageSize, search, startDate, endDate, status, customerId }) =>
      maintenanceApi.getReceipts({
        startDate: startDate || undefined,
        endDate: endDate || undefined,
        status: status ? Number(status) : undefined,
        customerId: customerId || undefined,
        search,
        page,
        pageSize,
      }),
    initialFilters: NO_FILTERS,
  })
  // The search text is held apart from the filters, so both have to be looked at. With an empty
  // search and only `customerId` set, `some(Boolean)` finds one non-empty string and the button
  // that clears the filters appears.
  const isFiltered = list.search !== '' || Object.values(list.filters).some(Boolean)
  return (
    <>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <PeriodFilter list={list} className="w-40" />
        <FilterSelect
          label="Durum"
          className="w-36"
          options={STATUS_OPTIONS}
          value={list.filters.status}
          onChange={status => list.setFilters({ status })}
        />
        <CustomerFilter value={list.filters.customerId} onChange={customerId => list.setFilters({ customerId })} />
        <FormField label="Ara" className="min-w-44 max-w-md flex-1">
          <TextInput
            type="search"
            placeholder="Fiş no, müşteri..."
            value={list.search}
            onChange={event => list.setSearch(event.target.value)}
          />
        </FormField>
        {isFiltered && <IconButton icon={X} label="Filtreleri temizle" className="mb-1" onClick={list.clear} />}
      </div>
      <QueryView query={list.query} errorText="Servis fişleri yüklenemedi" empty="Servis fişi bulunamadı">
        {({ items }) => <DataTable label="Servis fişleri" rows={items} columns={COLUMNS} onRowClick={onOpen} />}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * The amounts are shown as the row brings them; the grand total is not added up here from labour
 * and parts. Like the status options, the array is made once per module and not per render.
 */
const COLUMNS: Column<ServiceReceiptRow>[] = [
  { header: 'Fiş No', className: 'whitespace-nowrap', cell: ({ receiptNo }) => receiptNo },
  { header: 'Tarih', from: 'md', cell: ({ receiptDate }) => formatIsoDateDotted(receiptDate) },
  {
    header: 'Ekipman / Müşteri',
    isMain: true,
    cell: ({ equipmentName, customerName }) => (
      <>
        {equipmentName}
        <span className="block text-faint text-sm">{customerName}</span>
      </>
    ),
  },
  { header: 'İşçilik', from: 'lg', className: 'money', cell: ({ laborTotal }) => formatMoney(laborTotal) },
  { header: 'Parça', from: 'lg', className: 'money', cell: ({ partsTotal }) => formatMoney(partsTotal) },
  { header: 'Genel Toplam', className: 'money', cell: ({ grandTotal }) => formatMoney(grandTotal) },
  { header: 'Durum', cell: receipt => <ReceiptBadges {...receipt} /> },
]
