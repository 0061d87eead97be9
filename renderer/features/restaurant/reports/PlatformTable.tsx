import { type Column, DataTable } from '@/ui/DataTable'
import { Panel } from '@/ui/Panel'
import type { PlatformBreakdownRow } from './figures'
import { formatReportTl } from './report'

const COLUMNS: Column<PlatformBreakdownRow>[] = [
  { header: 'Platform', cell: ({ platformName }) => platformName },
  { header: 'Sipariş', className: 'money', cell: ({ orderCount }) => orderCount },
  { header: 'Tutar', className: 'money', cell: ({ totalAmount }) => formatReportTl(totalAmount) },
  {
    header: 'İptal/İade',
    className: 'money',
    cell: ({ cancelledOrderCount, cancelledAmount }) => `${cancelledOrderCount} (${formatReportTl(cancelledAmount)})`,
  },
]

/** Deliveries by the channel that they came from. */
export const PlatformTable = ({ rows, empty }: { rows: readonly PlatformBreakdownRow[]; empty: string }) => (
  <Panel
    title="Platform Kırılımı"
    note="Siparişin geldiği kanala göre adet ve tutar. Bu kırılım teslimat siparişlerinden gelir; yukarıdaki ciro/ödeme toplamlarına dahil değildir ve onlarla toplanmaz."
    empty={rows.length === 0 && empty}
  >
    <DataTable label="Platform Kırılımı" rows={rows} columns={COLUMNS} rowKey={row => row.platform} />
  </Panel>
)
