/*
 * Shows a table of delivery income and expenses, grouped by day, week or month and optionally
 * limited to a period or courier. All filters sit in one state object that is also the input of
 * the query, so each change leads to a new report while the old rows stay visible. The rows go
 * unchanged into the table, whose columns derive the period label and, where needed, the net
 * amount.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { ChartColumn } from 'lucide-react'
import { useState } from 'react'
import {
  type IncomeExpenseFilter,
  type IncomeExpenseRow,
  incomeExpenseQuery,
  type ReportGrouping,
} from '@/services/api/courierPayments'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { FormField } from '@/ui/FormField'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { QueryView } from '@/ui/QueryView'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { SelectInput } from '@/ui/SelectInput'
import { formatTlAmount, sumMoney } from '@/utils/money'
import { useCourierChoice } from '../courierNames'
import { formatPeriodLabel } from './periodLabel'

const GROUPINGS: readonly { value: ReportGrouping; label: string }[] = [
  { value: 'Day', label: 'Gun' },
  { value: 'Week', label: 'Hafta' },
  { value: 'Month', label: 'Ay' },
]

/**
 * Starting filters: no dates, no courier, one row per day. The object is shared by every visit to
 * the page and must not be mutated; change() copies it.
 */
const ALL_DAYS: IncomeExpenseFilter = { startDate: '', endDate: '', groupBy: 'Day', courierId: '' }

/** Income and expenses of deliveries by day, week or month. */
export default function CourierReportsPage() {
  const [filters, setFilters] = useState(ALL_DAYS)
  // Keeps the rows of the previous filters until the new ones arrive, so the table doesn't give
  // way to the loader at each change.
  const report = useQuery({ ...incomeExpenseQuery(filters), placeholderData: keepPreviousData })
  // Merges into the filters of the current render. Two calls within one event would both start
  // from the same filters and the second would undo the first, so fields that change together
  // belong in one call.
  const change = (changed: Partial<IncomeExpenseFilter>) => setFilters({ ...filters, ...changed })
  return (
    <>
      <PageHeader title="Raporlar" />
      <div className="mb-4 flex flex-wrap gap-3">
        <PeriodFilter list={{ filters, setFilters: change }} from="Baslangic" to="Bitis" />
        <FormField label="Gruplama">
          <SelectInput
            options={GROUPINGS}
            value={filters.groupBy}
            onChange={event => {
              // The select yields a plain string. Looking it up gives a value of type
              // ReportGrouping without a cast, and an unknown one changes nothing.
              const chosen = GROUPINGS.find(({ value }) => value === event.target.value)
              if (chosen) change({ groupBy: chosen.value })
            }}
          />
        </FormField>
        <FormField label="Kurye" className="w-56">
          <SearchableSelect
            {...useCourierChoice(filters.courierId, 'Isimsiz kurye')}
            placeholder="Tum kuryeler"
            emptyMessage="Kurye bulunamadi"
            onChange={courierId => change({ courierId })}
          />
        </FormField>
      </div>
      <QueryView
        query={report}
        loading={<PageLoader />}
        errorText="Rapor yüklenemedi."
        empty={
          <EmptyState
            icon={ChartColumn}
            title="Rapor verisi bulunamadi"
            description="Secilen tarih araliginda rapor verisi bulunmamaktadir."
          />
        }
      >
        {rows => <DataTable label="Gelir ve Gider" rows={rows} columns={COLUMNS} rowKey={periodOf} />}
      </QueryView>
    </>
  )
}

/**
 * Serves both as row key and as source of the label, so it has to be unique within a report. The
 * date is used only if the period is null or undefined.
 */
const periodOf = ({ period, date }: IncomeExpenseRow) => period ?? date ?? ''
/**
 * Stands in where a row has no net: income 500 and expense 120 give 380. A missing expense counts
 * as 0, because negating undefined would give NaN.
 */
const ownNet = ({ income, expense }: IncomeExpenseRow) => sumMoney([income, -(expense ?? 0)])

/**
 * Declared below the page that uses it, which works because the page reads it only when rendering,
 * after the module has loaded.
 */
const COLUMNS: Column<IncomeExpenseRow>[] = [
  { header: 'Donem', cell: row => formatPeriodLabel(periodOf(row)) },
  { header: 'Gelir', className: 'money [td&]:text-green-ink', cell: ({ income }) => formatTlAmount(income) },
  { header: 'Gider', className: 'money [td&]:text-red-ink', cell: ({ expense }) => formatTlAmount(expense) },
  {
    header: 'Net',
    className: 'money [td&]:font-semibold',
    cell: row => (
      <span className={ownNet(row) < 0 ? 'text-red-ink' : 'text-green-ink'}>
        {formatTlAmount(row.net ?? ownNet(row))}
      </span>
    ),
  },
  { header: 'Teslimat Sayisi', from: 'sm', className: 'money', cell: ({ deliveryCount }) => deliveryCount ?? '-' },
]
