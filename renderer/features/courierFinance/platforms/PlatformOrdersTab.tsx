/*
 * Shows platform orders in a table, narrowed by platform and period. The filters are part of the
 * query, so changing them asks for other orders instead of filtering the loaded ones. Clicking a
 * row stores the order's id, which opens the order dialog on top of the table.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Package } from 'lucide-react'
import { useState } from 'react'
import { OrderDialog } from '@/features/courier/OrderDialog'
import { OrderStatusBadge } from '@/features/courier/orderLabels'
import { type PlatformOrderRow, platformOrdersQuery } from '@/services/api/courierIntegrations'
import type { PlatformDescriptor } from '@/services/api/platformAccounts'
import { CourierOrderStatus } from '@/services/enums/courier'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { toTrDateTimeString } from '@/utils/dates'
import { formatNumber } from '@/utils/numbers'
import { ALL_PLATFORMS, PlatformFilter } from './PlatformFilter'
import { PlatformBadge } from './platformBadges'

/** Orders that came from platforms, with the profit of each. */
export function PlatformOrdersTab({ platforms }: { platforms: readonly PlatformDescriptor[] }) {
  const [filters, setFilters] = useState(ALL_PLATFORMS)
  // Only the id is kept, so the dialog doesn't depend on the row still being in the list after a
  // filter change.
  const [openId, open] = useState<string | null>(null)
  // Keeps the previous rows on screen while those for new filters load. Without it, each new
  // filter combination would replace the table with the loader.
  const orders = useQuery({ ...platformOrdersQuery(filters), placeholderData: keepPreviousData })
  return (
    <>
      <PlatformFilter platforms={platforms} filters={filters} onChange={setFilters} />
      <QueryView
        query={orders}
        loading={<PageLoader />}
        errorText="Platform siparişleri yüklenemedi."
        empty={
          <EmptyState
            icon={Package}
            title="Sipariş bulunamadı"
            description="Seçili filtrelere uygun platform siparişi yok."
          />
        }
      >
        {rows => (
          <DataTable label="Platform siparişleri" rows={rows} columns={COLUMNS} onRowClick={({ id }) => open(id)} />
        )}
      </QueryView>
      {openId && <OrderDialog orderId={openId} onClose={() => open(null)} />}
    </>
  )
}

/**
 * Builds a column for an amount taken off the order. The `[td&]` variant colours only the body
 * cells, not the header. This constant has to stay above `COLUMNS`, which calls it as soon as the
 * module loads.
 */
const deduction = (
  header: string,
  amountOf: (order: PlatformOrderRow) => number | undefined,
): Column<PlatformOrderRow> => ({
  header,
  from: 'xl',
  className: 'money [td&]:text-red-ink',
  cell: order => formatNumber(amountOf(order), 2),
})

/**
 * Defined outside the component, so the table gets the same array on every render.
 */
const COLUMNS: Column<PlatformOrderRow>[] = [
  { header: 'Sipariş No', cell: ({ orderNo }) => orderNo },
  {
    header: 'Platform',
    from: 'sm',
    cell: ({ externalPlatform, platformName }) => <PlatformBadge platform={externalPlatform} name={platformName} />,
  },
  { header: 'Müşteri', from: 'md', cell: ({ customerName }) => customerName || '-' },
  { header: 'Tutar', className: 'money', cell: ({ totalAmount }) => formatNumber(totalAmount, 2) },
  deduction('İndirim', ({ discountAmount }) => discountAmount),
  deduction('Platform Kom.', ({ platformCommissionAmount }) => platformCommissionAmount),
  deduction('Kurye Kes.', ({ courierFee }) => courierFee),
  {
    header: 'Net',
    className: 'money [td&]:font-semibold [td&]:text-green-ink',
    // The net amount comes with the order and isn't worked out from the columns before it.
    cell: ({ net }) => formatNumber(net, 2),
  },
  {
    header: 'Durum',
    // The name sent with the order wins. Without one, a status that `CourierOrderStatus` knows
    // passes null and leaves the label to the badge, while a status it lacks, say 99, shows as
    // "Durum 99" so that the cell still tells something.
    cell: ({ status, statusName }) => (
      <OrderStatusBadge
        value={status}
        label={statusName || (status in CourierOrderStatus ? null : `Durum ${status}`)}
      />
    ),
  },
  { header: 'Tarih', from: 'lg', cell: ({ createdAt }) => toTrDateTimeString(createdAt) },
]
