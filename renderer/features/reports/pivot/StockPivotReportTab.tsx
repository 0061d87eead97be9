import { useQuery } from '@tanstack/react-query'
import { type Key, useState } from 'react'
import { type StockPivotDocument, type StockPivotReport, stockPivotQuery } from '@/services/api/reports'
import { type Column, DataTable } from '@/ui/DataTable'
import { KpiTile } from '@/ui/KpiTile'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { REVERSALS_ON_SALE_DAY_NOTE } from '@/utils/incomeSummary'
import { formatNumber } from '@/utils/numbers'
import { reportAmount } from '../amounts'
import { Cards, ReportView } from '../ReportView'
import type { ReportPeriodFilter } from '../reportPeriodFilter'
import { DocumentLines } from './DocumentLines'
import { NO_PIVOT_FILTERS, PivotFilters } from './PivotFilters'

/** The documents of a period with their lines: bought and sold products, with suppliers and customers. */
export function StockPivotReportTab({ dateRange, branchFilter }: ReportPeriodFilter) {
  const [filters, setFilters] = useState(NO_PIVOT_FILTERS)
  // Held here, so that a document that is hidden by a filter is still open when it comes back.
  const openRows = useState<readonly Key[]>([])
  const { documentType, supplierId, customerId, productId } = filters
  const pivot = useQuery(
    stockPivotQuery({
      ...dateRange,
      ...branchFilter,
      documentType: documentType ? Number(documentType) : undefined,
      supplierId: supplierId || undefined,
      customerId: customerId || undefined,
      productId: productId || undefined,
    }),
  )
  return (
    <div className="space-y-4">
      <PivotFilters
        values={filters}
        onChange={change => setFilters(before => ({ ...before, ...change }))}
        onClear={() => setFilters(NO_PIVOT_FILTERS)}
      />
      <p className="text-faint text-sm">{REVERSALS_ON_SALE_DAY_NOTE}</p>
      <ReportView query={pivot}>
        {report => (
          <>
            <Totals report={report} />
            {report.documents?.length ? (
              <DataTable
                label="Belgeler"
                rows={report.documents}
                columns={COLUMNS}
                details={{
                  label: ({ documentNo }, isOpen) => `${documentNo}: satırları ${isOpen ? 'gizle' : 'göster'}`,
                  content: ({ lines = [] }) => <DocumentLines lines={lines} />,
                  openRows,
                }}
              />
            ) : (
              <p className="py-8 text-center text-faint">Kayıt bulunamadı</p>
            )}
          </>
        )}
      </ReportView>
    </div>
  )
}

const Totals = ({ report }: { report: StockPivotReport }) => (
  <Cards>
    <KpiTile label="Genel Toplam" tone="warning" value={reportAmount(report.totalAmount)} />
    <KpiTile label="Ara Toplam" value={reportAmount(report.totalSubTotal)} />
    <KpiTile label="KDV" value={reportAmount(report.totalVat)} />
    <KpiTile label="İskonto" value={reportAmount(report.totalDiscount)} />
    <KpiTile
      label="Belge / Miktar"
      tone="special"
      value={`${report.documentCount ?? 0} / ${formatNumber(report.totalQuantity, [0, 3])}`}
    />
  </Cards>
)

const COLUMNS: Column<StockPivotDocument>[] = [
  { header: 'Belge No', cell: ({ documentNo }) => <strong>{documentNo}</strong> },
  {
    header: 'Tarih',
    className: 'whitespace-nowrap',
    cell: ({ documentDate }) => formatTime(documentDate, 'dd MMM yyyy', { zone: 'turkey' }),
  },
  { header: 'Tip', from: 'md', cell: ({ documentTypeName }) => <ToneBadge tone="blue">{documentTypeName}</ToneBadge> },
  { header: 'Cari', cell: ({ partyName }) => partyName || '-' },
  { header: 'Ara Toplam', from: 'lg', className: 'money', cell: ({ subTotal }) => reportAmount(subTotal) },
  { header: 'İskonto', from: 'xl', className: 'money', cell: ({ totalDiscount }) => reportAmount(totalDiscount) },
  { header: 'KDV', from: 'xl', className: 'money', cell: ({ totalVat }) => reportAmount(totalVat) },
  {
    header: 'Toplam',
    className: 'money',
    cell: ({ totalAmount }) => <strong className="text-orange-ink">{reportAmount(totalAmount)}</strong>,
  },
]
