/*
 * Shows the invoices of a period and branch as totals, counts by status and a table of recent
 * invoices. One query feeds all three parts, and ReportView hands its data to the function that
 * renders them. The sums, including the net VAT, come from the report and are not recalculated
 * from the listed invoices.
 */
import { useQuery } from '@tanstack/react-query'
import { FileText, Percent, ShoppingBag, ShoppingCart } from 'lucide-react'
import { type InvoiceReport, invoicesReportQuery, type RecentInvoice } from '@/services/api/reports'
import { type Column, DataTable } from '@/ui/DataTable'
import { FigureCard } from '@/ui/FigureCard'
import { KpiTile } from '@/ui/KpiTile'
import { Panel } from '@/ui/Panel'
import { statusPill } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { finiteOrZero } from '@/utils/numbers'
import { reportAmount } from './amounts'
import { Cards, ReportView } from './ReportView'
import type { ReportPeriodFilter } from './reportPeriodFilter'

/**
 * Partial makes a lookup possibly undefined, so the compiler insists on a fallback for types not
 * listed here.
 */
const TYPE_LABELS: Partial<Record<string, string>> = {
  Sale: 'Satış',
  Purchase: 'Alış',
  SaleReturn: 'Satış İade',
  PurchaseReturn: 'Alış İade',
}

/**
 * A status outside these three is shown as its raw text.
 */
const InvoiceStatusBadge = statusPill(
  { Draft: ['amber', 'Taslak'], Approved: ['green', 'Onaylı'], Cancelled: ['red', 'İptal'] },
  { unknownLabel: String },
)

/**
 * The components and COLUMNS are declared further down, which works because they are read only
 * when this renders, after the module has loaded. Without a statusBreakdown the status cards are
 * left out, whereas an empty invoice list keeps its panel with a message.
 */
export const InvoicesReportTab = ({ dateRange, branchFilter }: ReportPeriodFilter) => (
  <ReportView query={useQuery(invoicesReportQuery(dateRange, branchFilter))}>
    {report => (
      <>
        <Totals report={report} />
        {report.statusBreakdown && <Statuses counts={report.statusBreakdown} />}
        <Panel title="Son Faturalar" empty={!report.recentInvoices?.length && 'Fatura bulunamadı'}>
          <DataTable label="Son Faturalar" rows={report.recentInvoices ?? []} columns={COLUMNS} />
        </Panel>
      </>
    )}
  </ReportView>
)

/**
 * The VAT tile turns negative only below 0: a net of -200 gets that tone, while 0 or a missing
 * value stays at info.
 */
const Totals = ({ report }: { report: InvoiceReport }) => (
  <Cards>
    <KpiTile
      label="Toplam Fatura"
      icon={FileText}
      value={report.totalCount ?? 0}
      hint={`Satış: ${report.saleCount ?? 0} Alış: ${report.purchaseCount ?? 0}`}
    />
    <KpiTile label="Satış Tutarı" icon={ShoppingCart} tone="positive" value={reportAmount(report.totalSaleAmount)} />
    <KpiTile label="Alış Tutarı" icon={ShoppingBag} tone="warning" value={reportAmount(report.totalPurchaseAmount)} />
    <KpiTile
      label="Net KDV"
      icon={Percent}
      tone={finiteOrZero(report.netVat) < 0 ? 'negative' : 'info'}
      value={reportAmount(report.netVat)}
      hint={`Tahsil: ${reportAmount(report.vatCollected)} Ödenen: ${reportAmount(report.vatPaid)}`}
    />
  </Cards>
)

/**
 * Rendered only if the report has a breakdown; a status missing from it counts as 0.
 */
const Statuses = ({ counts }: { counts: NonNullable<InvoiceReport['statusBreakdown']> }) => (
  <div className="grid grid-cols-3 gap-4">
    <FigureCard label="Taslak" tone="amber" value={counts.draft ?? 0} />
    <FigureCard label="Onaylı" tone="green" value={counts.approved ?? 0} />
    <FigureCard label="İptal" tone="red" value={counts.cancelled ?? 0} />
  </div>
)

/**
 * Must stay above COLUMNS, which reads this constant while the module loads. An unlisted type
 * appears under its raw name.
 */
const typeLabel = ({ invoiceType }: RecentInvoice) => TYPE_LABELS[invoiceType] ?? invoiceType

const COLUMNS: Column<RecentInvoice>[] = [
  { header: 'Fatura No', cell: ({ invoiceNo }) => <span className="font-medium">{invoiceNo}</span> },
  { header: 'Tür', from: 'lg', cell: typeLabel },
  {
    header: 'Tarih',
    from: 'lg',
    // The zone is fixed because the day depends on it: 22:30 UTC on 4 March is already 01:30 on 5
    // March in Turkey.
    cell: ({ invoiceDate }) => formatTime(invoiceDate, 'd MMM yyyy', { zone: 'turkey' }),
  },
  { header: 'Karşı Taraf', cell: ({ partyName }) => partyName || '-' },
  { header: 'Durum', cell: ({ status }) => <InvoiceStatusBadge value={status} /> },
  { header: 'Tutar', className: 'money', cell: ({ grandTotal }) => reportAmount(grandTotal) },
]
