import { useQuery } from '@tanstack/react-query'
import { accountingReportsApi, type VatDeclarationSide, vatDeclarationQuery } from '@/services/api/ledger'
import { MONTH_OPTIONS } from '@/services/enums/options'
import { type Column, DataTable } from '@/ui/DataTable'
import { FigureCard } from '@/ui/FigureCard'
import { Panel } from '@/ui/Panel'
import { SelectInput } from '@/ui/SelectInput'
import { useCalendarFilters } from '@/ui/useCalendarFilters'
import { numberedMonthOf } from '@/utils/days'
import { formatPercent } from '@/utils/numbers'
import { formatReportAmount } from '../amounts'
import { ReportFigure } from './ReportFigure'
import { ReportFrame } from './ReportFrame'
import { yearOptions } from './years'

export function VatDeclarationSection() {
  const { filters, setFilters } = useCalendarFilters(numberedMonthOf)
  const { year, month } = filters
  return (
    <ReportFrame
      query={useQuery(vatDeclarationQuery(year, month))}
      load={format => accountingReportsApi.exportVatDeclaration({ year, month, format })}
      fileName={`KDV_Beyannamesi_${year}_${String(month).padStart(2, '0')}`}
      parameters={
        <>
          <SelectInput
            aria-label="Ay"
            className="w-36!"
            options={MONTH_OPTIONS}
            value={month}
            onChange={event => setFilters({ year, month: Number(event.target.value) })}
          />
          <SelectInput
            aria-label="Yıl"
            className="w-28!"
            options={yearOptions(-4)}
            value={year}
            onChange={event => setFilters({ month, year: Number(event.target.value) })}
          />
        </>
      }
    >
      {({ salesVat, purchaseVat, netVatPayable, periodName }) => (
        <>
          <div className="mb-4 grid gap-4 cw-sm:grid-cols-2 cw-xl:grid-cols-4">
            <ReportFigure label="Hesaplanan KDV (Satış)" amount={salesVat?.totalVat} tone="text-green-ink" />
            <ReportFigure label="İndirilecek KDV (Alış)" amount={purchaseVat?.totalVat} tone="text-blue-ink" />
            {netVatPayable < 0 ? (
              <ReportFigure label="Sonraki Dönemlere Devreden KDV" amount={-netVatPayable} tone="text-purple-ink" />
            ) : (
              <ReportFigure label="Ödenecek KDV" amount={netVatPayable} tone="text-red-ink" />
            )}
            <FigureCard label="Dönem" value={periodName} />
          </div>
          <div className="grid gap-4 cw-xl:grid-cols-2">
            <SideTable
              title={salesVat?.sectionName || 'Satışlara Ait KDV'}
              side={salesVat}
              tone="text-green-ink"
              empty="Satış KDV kaydı bulunamadı"
            />
            <SideTable
              title={purchaseVat?.sectionName || 'Alışlara Ait KDV'}
              side={purchaseVat}
              tone="text-blue-ink"
              empty="Alış KDV kaydı bulunamadı"
            />
          </div>
        </>
      )}
    </ReportFrame>
  )
}

type RateLine = NonNullable<VatDeclarationSide['byRate']>[number]

interface SideTableProps {
  title: string
  side?: VatDeclarationSide
  tone: string
  empty: string
}

function SideTable({ title, side, tone, empty }: SideTableProps) {
  const lines = side?.byRate ?? []
  const columns: Column<RateLine>[] = [
    {
      header: 'KDV Oranı',
      total: 'Toplam',
      cell: ({ vatRateName, vatRate }) => vatRateName || formatPercent(vatRate),
    },
    {
      header: 'Matrah',
      className: 'money',
      total: formatReportAmount(side?.totalBase),
      cell: ({ baseAmount }) => formatReportAmount(baseAmount),
    },
    {
      header: 'KDV',
      className: 'money',
      total: formatReportAmount(side?.totalVat),
      cell: ({ vatAmount }) => <span className={tone}>{formatReportAmount(vatAmount)}</span>,
    },
    { header: 'Fatura', className: 'money', cell: ({ invoiceCount = 0 }) => invoiceCount },
  ]
  return (
    <Panel title={title} empty={lines.length === 0 && empty} className="h-fit">
      <DataTable label={title} rows={lines} columns={columns} />
    </Panel>
  )
}
