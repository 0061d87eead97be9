import { FileDown, FileSpreadsheet, Plus } from 'lucide-react'
import { useState } from 'react'
import { type ExpenseReceipt, expenseReceiptQuery, expenseReceiptsApi } from '@/services/api/expenseReceipts'
import { EXPENSE_RECEIPT_STATUS_LABELS } from '@/services/enums/finance'
import { toSelectOptions } from '@/services/enums/options'
import type { ListPage } from '@/services/lists'
import { Button } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { FilterSelect } from '@/ui/FilterSelect'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { usePagedList } from '@/ui/usePagedList'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { downloadBlob } from '@/utils/files'
import { formatTlPrice } from '@/utils/money'
import { accountId, StaffField } from '../StaffField'
import { EXPENSE_TYPE_OPTIONS } from './ExpenseTypeField'
import { ReceiptDialog } from './ReceiptDialog'
import { ReceiptTable } from './ReceiptTable'
import { RejectReceiptDialog } from './RejectReceiptDialog'
import { receiptFacts } from './receiptRights'

const NO_FILTERS = { startDate: '', endDate: '', expenseType: '', userId: '', status: '' }

function useReceiptList() {
  return usePagedList<ExpenseReceipt, typeof NO_FILTERS, Awaited<ReturnType<typeof expenseReceiptsApi.getAll>>>({
    queryKey: ['expense-receipts'],
    shows: ['money'],
    load: ({ pageNumber: page, pageSize, startDate, endDate, expenseType, userId, status }, signal) =>
      expenseReceiptsApi.getAll(
        {
          page,
          pageSize,
          startDate: startDate || undefined,
          endDate: endDate || undefined,
          expenseType: expenseType || undefined,
          userId: userId || undefined,
          status: status ? Number(status) : undefined,
        },
        signal,
      ),
    initialFilters: NO_FILTERS,
    staleTime: 0,
  })
}

type Open = { what: 'create' } | { what: 'edit' | 'reject'; receipt: ExpenseReceipt }

/** Expenses of the business. Employees hand in their receipts, and the owner approves or rejects them. */
export default function ExpenseReceiptsPage() {
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  const list = useReceiptList()
  const { data } = list.query
  const seen = factsIn({ queryKey: list.queryKey }, ({ items }: ListPage<ExpenseReceipt>, { id }: { id: string }) =>
    items.flatMap(receipt => (receipt.id === id ? receiptFacts(receipt) : [])),
  )
  return (
    <>
      <PageHeader
        title="Gider Fişleri"
        subtitle={data && `${data.totalCount} kayıt - Toplam: ${formatTlPrice(data.totalAmount)}`}
      >
        <ExportButtons filters={list.filters} />
        <Button icon={Plus} onClick={() => setOpen({ what: 'create' })}>
          Yeni Gider
        </Button>
      </PageHeader>
      <Filters list={list} />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Gider fişleri yüklenemedi"
        empty="Kayıt bulunamadı"
      >
        {({ items }) => (
          <ReceiptTable
            receipts={items}
            onEdit={receipt => setOpen({ what: 'edit', receipt })}
            onReject={receipt => setOpen({ what: 'reject', receipt })}
          />
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {open?.what === 'create' && <ReceiptDialog onClose={close} />}
      {open?.what === 'edit' && (
        <EditedRecord
          query={expenseReceiptQuery(open.receipt.id)}
          title="Gider Fişini Düzenle"
          errorText="Gider fişi yüklenemedi"
          onClose={close}
        >
          {receipt => <ReceiptDialog receipt={receipt} onClose={close} />}
        </EditedRecord>
      )}
      {open?.what === 'reject' && <RejectReceiptDialog receipt={open.receipt} seen={seen} onClose={close} />}
    </>
  )
}

const Filters = ({ list }: { list: ReturnType<typeof useReceiptList> }) => (
  <div className="mb-4 flex flex-wrap items-end gap-3">
    <PeriodFilter list={list} className="w-40" />
    <FilterSelect
      label="Gider Türü"
      options={EXPENSE_TYPE_OPTIONS}
      value={list.filters.expenseType}
      onChange={expenseType => list.setFilters({ expenseType })}
      className="w-40"
    />
    <StaffField
      label="Personel"
      placeholder="Tümü"
      className="w-52"
      idOf={accountId}
      value={list.filters.userId}
      onValueChange={userId => list.setFilters({ userId })}
    />
    <FilterSelect
      label="Durum"
      options={toSelectOptions(EXPENSE_RECEIPT_STATUS_LABELS)}
      value={list.filters.status}
      onChange={status => list.setFilters({ status })}
      className="w-36"
    />
  </div>
)

const ENDINGS = { excel: 'xlsx', pdf: 'pdf' }

/** Exports all receipts of the period. The list's other filters don't apply. */
function ExportButtons({ filters }: { filters: Pick<typeof NO_FILTERS, 'startDate' | 'endDate'> }) {
  const download = useWrite({
    send: (format: keyof typeof ENDINGS) =>
      expenseReceiptsApi.export({
        format,
        startDate: filters.startDate || undefined,
        endDate: filters.endDate || undefined,
      }),
    changes: [],
    done: 'Dosya indiriliyor',
    failed: 'Export hatası',
    onDone: (file, format) => downloadBlob(file, `Gider_Fisleri_${toLocalIsoDate(new Date())}.${ENDINGS[format]}`),
  })
  return (
    <>
      <Button look="secondary" icon={FileSpreadsheet} onClick={() => download.run('excel')}>
        Excel
      </Button>
      <Button look="secondary" icon={FileDown} onClick={() => download.run('pdf')}>
        PDF
      </Button>
    </>
  )
}
