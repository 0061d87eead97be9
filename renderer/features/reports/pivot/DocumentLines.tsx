import type { StockPivotLine } from '@/services/api/reports'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatNumber, formatPercent } from '@/utils/numbers'
import { reportAmount } from '../amounts'

export const DocumentLines = ({ lines }: { lines: readonly StockPivotLine[] }) =>
  lines.length === 0 ? (
    <p className="text-faint">Satır yok</p>
  ) : (
    <DataTable label="Satırlar" rows={lines} columns={COLUMNS} />
  )

const COLUMNS: Column<StockPivotLine>[] = [
  { header: 'Ürün', cell: ({ productName }) => productName },
  { header: 'Miktar', className: 'money', cell: ({ quantity }) => formatNumber(quantity, [0, 3]) },
  { header: 'Birim Fiyat', className: 'money', cell: ({ unitPrice }) => reportAmount(unitPrice) },
  { header: 'İskonto', from: 'lg', className: 'money', cell: ({ discountAmount }) => reportAmount(discountAmount) },
  { header: 'KDV %', from: 'md', className: 'money', cell: ({ vatRate }) => formatPercent(vatRate) },
  { header: 'KDV Tutar', from: 'md', className: 'money', cell: ({ vatAmount }) => reportAmount(vatAmount) },
  {
    header: 'Satır Toplam',
    className: 'money',
    cell: ({ lineTotal }) => <strong>{reportAmount(lineTotal)}</strong>,
  },
]
