/*
 * Shows a settlement table with one row for each day and a total under each column. Filters go
 * into the query as in the orders tab. The answer is an object with days and totals, so the check
 * for an empty result is made here on `items`, and the columns are built from `totals` for each
 * render.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { CalendarX } from 'lucide-react'
import { useState } from 'react'
import { platformSettlementQuery, type SettlementDay, type SettlementFigures } from '@/services/api/courierIntegrations'
import type { PlatformDescriptor } from '@/services/api/platformAccounts'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { toTrDateString } from '@/utils/dates'
import { formatNumber } from '@/utils/numbers'
import { ALL_PLATFORMS, PlatformFilter } from './PlatformFilter'

/** Amounts that platforms owe for each day. */
export function SettlementTab({ platforms }: { platforms: readonly PlatformDescriptor[] }) {
  const [filters, setFilters] = useState(ALL_PLATFORMS)
  // The old days and their totals stay visible until those for the new filters arrive, and then
  // change together.
  const settlement = useQuery({ ...platformSettlementQuery(filters), placeholderData: keepPreviousData })
  return (
    <>
      <PlatformFilter platforms={platforms} filters={filters} onChange={setFilters} />
      <QueryView query={settlement} loading={<PageLoader />} errorText="Mutabakat yüklenemedi.">
        {({ items = [], totals }) =>
          items.length > 0 ? (
            <DataTable label="Gün sonu mutabakatı" rows={items} columns={columnsFor(totals)} rowKey={dayOf} />
          ) : (
            <EmptyState
              icon={CalendarX}
              title="Mutabakat verisi yok"
              description="Seçili döneme ait gün sonu mutabakat kaydı bulunamadı."
            />
          )
        }
      </QueryView>
    </>
  )
}

/**
 * Serves as the row key, so a date may occur only once in `items`.
 */
const dayOf = ({ date }: SettlementDay) => date

/**
 * The columns depend on the data because each carries its own total. Totals are taken from the
 * answer, not summed from the rows. If they are missing, every `total` is undefined, including the
 * "Genel Toplam" label.
 */
function columnsFor(totals?: SettlementFigures | null): Column<SettlementDay>[] {
  // `field` is limited to names that exist both on a day and in the totals, so a cell and its
  // total can't come from different figures. `className` is set after the spread: the other way
  // round, a colour passed in `column` would replace `money` instead of joining it.
  const amount = (
    header: string,
    field: 'gross' | 'discount' | 'platformCommission' | 'courierFee' | 'net',
    column: Partial<Column<SettlementDay>> = {},
  ): Column<SettlementDay> => ({
    header,
    ...column,
    className: `money ${column.className ?? ''}`,
    cell: day => formatNumber(day[field], 2),
    total: totals ? formatNumber(totals[field], 2) : undefined,
  })
  return [
    { header: 'Gün', cell: ({ date }) => toTrDateString(date), total: totals ? 'Genel Toplam' : undefined },
    {
      header: 'Sipariş Adedi',
      className: 'money',
      // A count, so it is formatted without the 2 decimals that the amounts get.
      cell: ({ orderCount }) => formatNumber(orderCount),
      total: totals ? formatNumber(totals.orderCount) : undefined,
    },
    amount('Brüt', 'gross'),
    amount('İndirim', 'discount', { from: 'md', className: '[td&]:text-red-ink' }),
    amount('Platform Kom.', 'platformCommission', { from: 'md', className: '[td&]:text-red-ink' }),
    amount('Kurye Kes.', 'courierFee', { from: 'lg', className: '[td&]:text-red-ink' }),
    amount('Net', 'net', { className: '[td&]:font-semibold [td&]:text-green-ink' }),
  ]
}
