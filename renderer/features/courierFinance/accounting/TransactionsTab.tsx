import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type CourierLedgerLine, courierLedgerQuery } from '@/services/api/courierPayments'
import { COURIER_TRANSACTION_TYPE_LABELS, CourierTransactionType } from '@/services/enums/courierFinance'
import { toSelectOptions } from '@/services/enums/options'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { FigureCard } from '@/ui/FigureCard'
import { FilterSelect } from '@/ui/FilterSelect'
import { PageLoader } from '@/ui/loading'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { toTrDateString } from '@/utils/dates'
import { formatTlAmount } from '@/utils/money'
import { formatInteger } from '@/utils/numbers'
import { isIncome, lineTypeName } from './ledgerLines'
import { ManualEntryDialog } from './ManualEntryDialog'

const NO_FILTERS = { type: '', direction: '', startDate: '', endDate: '' }

const TYPES = toSelectOptions(COURIER_TRANSACTION_TYPE_LABELS).filter(
  ({ value }) => value !== String(CourierTransactionType.PlatformCommission),
)
const DIRECTIONS = [
  { value: '0', label: 'Gelir' },
  { value: '1', label: 'Gider' },
]

/** The couriers' ledger, line by line. */
export function TransactionsTab() {
  const [filters, setFilters] = useState(NO_FILTERS)
  const [isAdding, setAdding] = useState(false)
  const ledger = useQuery({ ...courierLedgerQuery(filters), placeholderData: keepPreviousData })
  const change = (changed: Partial<typeof NO_FILTERS>) => setFilters({ ...filters, ...changed })
  return (
    <>
      <div className="mb-4 flex flex-wrap items-end gap-3">
        <FilterSelect label="Tip" all="Tumu" options={TYPES} value={filters.type} onChange={type => change({ type })} />
        <FilterSelect
          label="Yon"
          all="Tumu"
          options={DIRECTIONS}
          value={filters.direction}
          onChange={direction => change({ direction })}
        />
        <PeriodFilter list={{ filters, setFilters: change }} from="Baslangic" to="Bitis" />
        <Button icon={Plus} className="ml-auto" onClick={() => setAdding(true)}>
          Manuel Islem Ekle
        </Button>
      </div>
      <QueryView query={ledger} loading={<PageLoader />} errorText="İşlemler yüklenemedi.">
        {({ items, totalCount, totalCredit, totalDebit }) => (
          <>
            <div className="mb-4 grid gap-4 cw-xs:grid-cols-3">
              <FigureCard label="Toplam Islem" value={formatInteger(totalCount)} />
              <FigureCard label="Toplam Gelir" tone="green" value={formatTlAmount(totalCredit)} />
              <FigureCard label="Toplam Gider" tone="red" value={formatTlAmount(totalDebit)} />
            </div>
            {items.length > 0 ? (
              <DataTable label="Islemler" rows={items} columns={COLUMNS} />
            ) : (
              <p className="py-12 text-center text-faint">Islem bulunamadi.</p>
            )}
          </>
        )}
      </QueryView>
      {isAdding && <ManualEntryDialog onClose={() => setAdding(false)} />}
    </>
  )
}

const COLUMNS: Column<CourierLedgerLine>[] = [
  { header: 'Tarih', cell: ({ createdAt }) => toTrDateString(createdAt) },
  { header: 'Tip', from: 'md', cell: lineTypeName },
  {
    header: 'Yon',
    from: 'md',
    cell: line =>
      isIncome(line) ? <ToneBadge tone="green">Gelir</ToneBadge> : <ToneBadge tone="red">Gider</ToneBadge>,
  },
  { header: 'Tutar', className: 'money', cell: ({ amount }) => formatTlAmount(amount) },
  {
    header: 'Aciklama',
    isMain: true,
    cell: ({ description }) => (
      <span className="block max-w-80 truncate" title={description || undefined}>
        {description || '-'}
      </span>
    ),
  },
  {
    header: 'Bakiye Sonrasi',
    from: 'lg',
    className: 'money',
    cell: ({ balanceAfter }) => (balanceAfter == null ? '-' : formatTlAmount(balanceAfter)),
  },
]
