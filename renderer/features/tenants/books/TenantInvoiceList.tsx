/*
 * Shows a searchable, paged table of invoices and opens a detail dialog for the row that was
 * clicked. `usePagedList` holds the search text, the filter and the page; its `load` turns them
 * into one `invoicesApi.getAll` call, and the `items` of the answer become the rows. Whether
 * `invoiceType` is given decides the e-invoice condition that is sent, whether the e-invoice
 * select shows and whether there is a type column, so these have to change together.
 */
import { useState } from 'react'
import { formatLiraAmount } from '@/features/ledger/amounts'
import { eInvoiceKind, type Invoice, invoicesApi } from '@/services/api/invoices'
import type { InvoiceType } from '@/services/enums/documents'
import { type Column, DataTable } from '@/ui/DataTable'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { formatDay } from '@/utils/days'
import { partyOf, TenantInvoiceStatus } from './invoiceCells'
import { TenantInvoiceDetailDialog } from './TenantInvoiceDetailDialog'

const E_INVOICE_FILTERS = [
  { value: 'true', label: 'E-faturası kesilenler' },
  { value: 'false', label: 'E-faturası kesilmeyenler' },
]

/** The invoices of one type, or without a type those that went to the tax administration. */
export function TenantInvoiceList({ invoiceType }: { invoiceType: InvoiceType | undefined }) {
  // Without a type the e-invoice condition is fixed, so the select is left out. The type column is
  // added there because rows of different types can stand side by side.
  const isEInvoices = invoiceType === undefined
  // Just the id is kept, and the dialog gets nothing else about the row. Null unmounts the dialog.
  const [openId, setOpenId] = useState<string | null>(null)
  // `invoiceType` is part of the key because `load` reads it. Without it, the lists of two types
  // would share one key.
  const list = usePagedList<Invoice, { hasEInvoice: string }>({
    queryKey: ['tenant-invoices', invoiceType],
    shows: ['documents'],
    // The select holds strings: 'true' sends true, 'false' sends false and '' sends undefined. The
    // test for '' has to come first, as comparing '' with 'true' would give false and ask for
    // invoices without an e-invoice. Without a type, `||` stops at true whatever the filter holds.
    load: ({ pageNumber: page, pageSize, search: searchTerm, hasEInvoice }) =>
      invoicesApi.getAll({
        invoiceType,
        page,
        pageSize,
        searchTerm,
        hasEInvoice: isEInvoices || (hasEInvoice ? hasEInvoice === 'true' : undefined),
      }),
    initialFilters: { hasEInvoice: '' },
    searchDelayMs: 400,
  })
  return (
    <>
      <div className="mb-4 flex flex-wrap gap-3">
        <TextInput
          type="search"
          aria-label="Fatura ara"
          className="max-w-120 flex-1 basis-72"
          placeholder="Fatura no veya cari adı ara..."
          value={list.search}
          onChange={event => list.setSearch(event.target.value)}
        />
        {!isEInvoices && (
          <SelectInput
            aria-label="E-fatura"
            className="w-64!"
            placeholder="Tümü"
            options={E_INVOICE_FILTERS}
            value={list.filters.hasEInvoice}
            onChange={event => list.setFilters({ hasEInvoice: event.target.value })}
          />
        )}
      </div>
      <QueryView query={list.query} errorText="Faturalar yüklenemedi." empty="Fatura bulunamadı.">
        {({ items }) => (
          <DataTable
            label="Faturalar"
            rows={items}
            columns={isEInvoices ? [NUMBER, TYPE, ...COLUMNS] : [NUMBER, ...COLUMNS]}
            onRowClick={({ id }) => setOpenId(id)}
          />
        )}
      </QueryView>
      {list.pager.totalPages > 1 && <Pagination {...list.pager} />}
      {openId && <TenantInvoiceDetailDialog invoiceId={openId} onClose={() => setOpenId(null)} />}
    </>
  )
}

/**
 * The columns can stand below the component because it reads them when it renders, after the whole
 * module has run.
 */
const NUMBER: Column<Invoice> = {
  header: 'Fatura No',
  // The badge needs a UUID. Empty parts are dropped before the join, so a missing status name
  // leaves the kind alone, with no loose ' · ' behind it.
  cell: invoice => (
    <span className="inline-flex flex-col items-start gap-1">
      {invoice.invoiceNo}
      {invoice.eInvoiceUUID && (
        <ToneBadge tone="blue">
          {[eInvoiceKind(invoice), invoice.eInvoiceStatusName].filter(Boolean).join(' · ')}
        </ToneBadge>
      )}
    </span>
  ),
}

const TYPE: Column<Invoice> = { header: 'Tür', from: 'lg', cell: ({ invoiceTypeName }) => invoiceTypeName }

const COLUMNS: Column<Invoice>[] = [
  {
    header: 'Tarih',
    from: 'md',
    className: 'whitespace-nowrap',
    cell: ({ invoiceDate }) => formatDay(invoiceDate, 'd MMM yyyy'),
  },
  { header: 'Cari', className: 'wrap-anywhere', cell: partyOf },
  { header: 'Durum', from: 'sm', cell: TenantInvoiceStatus },
  { header: 'Tutar', className: 'money', cell: ({ grandTotal }) => formatLiraAmount(grandTotal) },
]
