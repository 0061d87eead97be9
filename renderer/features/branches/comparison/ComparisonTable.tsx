/*
 * Draws one comparison of businesses as a DataTable, with a row per business and a totals line.
 * The columns are built on each render from the given ReportTable: the name first, then one per
 * figure, then a bar if the table asks for it. Each figure is computed from a row's raw
 * reportData, so cells, totals and bars all read the same rows. For tables with opensStaff, a row
 * can also unfold its staff, and the open row is kept as state here.
 */
import { type Key, useState } from 'react'
import type { BranchReportRow } from '@/services/api/branchReports'
import { type Column, DataTable } from '@/ui/DataTable'
import { ShareBar } from '@/ui/ShareBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { sumMoney } from '@/utils/money'
import { FigureText, lookOf, ReversalHintLine } from './FigureText'
import { type FigureColumn, type ReportTable, staffOf } from './reportTables'
import { StaffTable } from './StaffTable'

interface ComparisonTableProps {
  table: ReportTable
  rows: readonly BranchReportRow[]
}

/** One comparison: a row for each business, and the totals of all. */
export function ComparisonTable({ table, rows }: ComparisonTableProps) {
  const [openIds, setOpenIds] = useState<readonly Key[]>([])
  // barColumn returns an empty array or an array of one, so spreading it adds the bar only where
  // the table has one.
  const columns = [NAME_COLUMN, ...table.columns.map(column => figureColumn(column, rows)), ...barColumn(table, rows)]
  // Hides an open id whose business has left the rows or has no staff in the current report. The
  // id stays in the state, so the row opens again if the staff come back.
  const hasStaff = (id: Key) => rows.some(row => row.tenantId === id && staffOf(row.reportData).length > 0)
  return (
    <DataTable
      label={`Şube karşılaştırması: ${table.label}`}
      rows={rows}
      rowKey={({ tenantId }) => tenantId}
      columns={columns}
      details={
        table.opensStaff && {
          label: ({ tenantName }, isOpen) => `${tenantName}: personeli ${isOpen ? 'gizle' : 'göster'}`,
          content: ({ reportData }) => <StaffTable staff={staffOf(reportData)} />,
          // Only one business is open at a time.
          openRows: [openIds.filter(hasStaff), ids => setOpenIds(ids.slice(-1))],
        }
      }
    />
  )
}

const NAME_COLUMN: Column<BranchReportRow> = {
  header: 'Şube',
  cell: ({ tenantName, isCurrentTenant, city }) => (
    <>
      <strong className="font-semibold">{tenantName}</strong>{' '}
      {isCurrentTenant && <ToneBadge tone="blue">Ana</ToneBadge>} {city && <span className="text-muted">({city})</span>}
    </>
  ),
  total: 'TOPLAM',
}

function figureColumn(column: FigureColumn, rows: readonly BranchReportRow[]): Column<BranchReportRow> {
  // Totals are shown unless a column sets hasTotal to false, so a column that leaves it out gets a
  // sum.
  const { header, from, figure, reversals, warns, hasTotal = true } = column
  // Without an argument it adds up the column's own figure; sum(reversals) adds up the reversed
  // payments of the same rows.
  const sum = (of = figure) => sumMoney(rows.map(({ reportData }) => of(reportData)))
  return {
    header,
    from,
    className: 'money',
    cell: ({ reportData }) => {
      const value = figure(reportData)
      // A warning figure of 0 is passed on with its unit alone, which drops tone and weight: 0 is
      // plain text, 3 is coloured.
      return (
        <>
          <FigureText column={warns && value === 0 ? { unit: column.unit } : column} value={value} />
          {reversals && <ReversalHintLine amount={reversals(reportData)} />}
        </>
      )
    },
    total: hasTotal ? (
      <>
        <FigureText column={column} value={sum()} />
        {reversals && <ReversalHintLine amount={sum(reversals)} />}
      </>
    ) : (
      '-'
    ),
  }
}

/** The longest bar belongs to the largest figure, whatever its sign. */
function barColumn({ bar }: ReportTable, rows: readonly BranchReportRow[]): Column<BranchReportRow>[] {
  if (!bar) return []
  const { figure, tone, from } = bar
  // Under `sign` a loss gets a bar as long as an equal profit. Under other tones a negative figure
  // has length 0.
  const lengthOf = (value: number) => (tone === 'sign' ? Math.abs(value) : Math.max(0, value))
  // The floor of 1 prevents a division by zero when there are no rows or all figures are 0. With
  // `sign` and the figures 400 and -1000, longest is 1000 and the bars are 40% green and 100% red.
  const longest = Math.max(1, ...rows.map(({ reportData }) => lengthOf(figure(reportData))))
  return [
    {
      header: '',
      from,
      hasNote: false,
      className: 'w-40',
      cell: ({ reportData }) => {
        const value = figure(reportData)
        return <ShareBar percent={(lengthOf(value) / longest) * 100} tone={lookOf(tone, value).bar} />
      },
    },
  ]
}
