import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import {
  accountingReportsApi,
  type TrialBalanceLine,
  type TrialBalanceReport,
  trialBalanceQuery,
} from '@/services/api/ledger'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { Panel } from '@/ui/Panel'
import { PeriodFilter } from '@/ui/PeriodFilter'
import { formatTime } from '@/utils/dates'
import { formatReportAmount, formatSideAmount } from '../amounts'
import { ReportFrame } from './ReportFrame'
import { useYearToDate } from './useYearToDate'

export function TrialBalanceSection() {
  const period = useYearToDate()
  const [withZeros, setWithZeros] = useState(false)
  const range = period.filters
  return (
    <ReportFrame
      query={useQuery(trialBalanceQuery(range, withZeros))}
      load={format => accountingReportsApi.exportTrialBalance({ ...range, format, includeZeroBalances: withZeros })}
      fileName={`Mizan_${range.endDate}`}
      parameters={
        <>
          <PeriodFilter list={period} between="-" />
          <Checkbox checked={withZeros} onChange={event => setWithZeros(event.target.checked)}>
            Sıfır bakiyeli hesapları göster
          </Checkbox>
        </>
      }
    >
      {report => (
        <Panel
          title="Mizan Raporu"
          actions={<span className="text-faint text-sm">{formatTime(report.generatedAt, 'd MMM yyyy HH:mm')}</span>}
        >
          <DataTable
            label="Mizan"
            rows={report.lines ?? []}
            rowKey={({ accountCodeId }) => accountCodeId}
            columns={columnsFor(report)}
          />
        </Panel>
      )}
    </ReportFrame>
  )
}

const Code = ({ children }: { children: string }) => <span className="font-mono text-sm">{children}</span>

/** Debit above credit, where there is no room for a column each. */
const Pair = ({ debit, credit }: { debit: string; credit: string }) => (
  <>
    {[
      ['Borç', debit],
      ['Alacak', credit],
    ].map(([title = '', value]) => (
      <span key={title} className="flex justify-end gap-2">
        <abbr title={title} className="text-faint text-xs no-underline">
          {title[0]}
        </abbr>
        {value}
      </span>
    ))}
  </>
)

interface Balance {
  header: string
  debit: [keyof TrialBalanceLine & `${string}Debit`, keyof TrialBalanceReport & `total${string}Debit`]
  credit: [keyof TrialBalanceLine & `${string}Credit`, keyof TrialBalanceReport & `total${string}Credit`]
}

const BALANCES: Balance[] = [
  {
    header: 'Açılış',
    debit: ['openingDebit', 'totalOpeningDebit'],
    credit: ['openingCredit', 'totalOpeningCredit'],
  },
  { header: 'Dönem', debit: ['periodDebit', 'totalPeriodDebit'], credit: ['periodCredit', 'totalPeriodCredit'] },
  {
    header: 'Kapanış',
    debit: ['closingDebit', 'totalClosingDebit'],
    credit: ['closingCredit', 'totalClosingCredit'],
  },
]

/**
 * Wide tables have two columns for each balance, debit and credit; narrower ones have one with both. Likewise, an
 * account's code and name share a column in narrow tables.
 */
const columnsFor = (report: TrialBalanceReport): Column<TrialBalanceLine>[] => [
  {
    header: 'Hesap Kodu / Hesap Adı',
    until: 'lg',
    total: 'Toplam',
    cell: ({ accountCode, accountName }) => (
      <>
        <Code>{accountCode}</Code>
        <span className="block">{accountName}</span>
      </>
    ),
  },
  {
    header: 'Hesap Kodu',
    from: 'lg',
    hasNote: false,
    total: 'Toplam',
    cell: ({ accountCode }) => <Code>{accountCode}</Code>,
  },
  { header: 'Hesap Adı', from: 'lg', hasNote: false, cell: ({ accountName }) => accountName },
  ...BALANCES.flatMap(({ header, debit, credit }): Column<TrialBalanceLine>[] => {
    const look = `money ${header === 'Kapanış' ? 'font-semibold' : ''}`
    const total = { debit: formatReportAmount(report[debit[1]]), credit: formatReportAmount(report[credit[1]]) }
    return [
      {
        header,
        headerNote: 'Borç / Alacak',
        until: '2xl',
        className: look,
        total: <Pair {...total} />,
        cell: line => <Pair debit={formatSideAmount(line[debit[0]])} credit={formatSideAmount(line[credit[0]])} />,
      },
      {
        header: `${header} Borç`,
        from: '2xl',
        hasNote: false,
        className: look,
        total: total.debit,
        cell: line => formatSideAmount(line[debit[0]]),
      },
      {
        header: `${header} Alacak`,
        from: '2xl',
        hasNote: false,
        className: look,
        total: total.credit,
        cell: line => formatSideAmount(line[credit[0]]),
      },
    ]
  }),
]
