/*
 * Table of cases in which a click on a row opens that case's page. The columns are a constant
 * outside the component, so the table gets the same array on each render, and their functions draw
 * from the row alone. Some columns also have a `note`, which repeats the cell's values in a
 * flatter layout.
 */
import { useNavigate } from 'react-router'
import type { CaseSummary } from '@/services/api/consulting'
import { type Column, DataTable } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted } from '@/utils/days'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { CaseStatusBadge, PriorityBadge, StageAgeBadge } from '../badges'

export function CaseTable({ rows }: { rows: readonly CaseSummary[] }) {
  const navigate = useNavigate()
  return (
    <DataTable
      label="Dosyalar"
      rows={rows}
      columns={COLUMNS}
      onRowClick={({ id }) => navigate(`/consulting/cases/${id}`)}
    />
  )
}

/**
 * Declared below the component that uses it, which works because `CaseTable` reads it only when it
 * renders, after the module has been evaluated.
 */
const COLUMNS: Column<CaseSummary>[] = [
  {
    header: 'Dosya',
    cell: ({ title, caseNo, caseTypeName }) => (
      <>
        <span className="font-medium">{title}</span>
        <span className="block text-faint text-sm">{joined(' • ', caseNo, caseTypeName)}</span>
      </>
    ),
  },
  {
    header: 'Müşteri',
    from: 'md',
    cell: ({ customerName, assignedStaffName }) => (
      <>
        {customerName}
        {assignedStaffName && <span className="block text-faint text-sm">{assignedStaffName}</span>}
      </>
    ),
    note: ({ customerName, assignedStaffName }) => joined(' • ', customerName, assignedStaffName),
  },
  {
    header: 'Aşama',
    from: 'lg',
    // `||` also replaces an empty stage name with a dash. The age badge is drawn either way.
    cell: row => (
      <>
        {row.currentStageName || '-'}
        <span className="block text-sm">
          <StageAgeBadge row={row} />
        </span>
      </>
    ),
    note: row => (
      <span className="flex gap-1">
        {row.currentStageName || '-'}
        <StageAgeBadge row={row} />
      </span>
    ),
  },
  {
    header: 'Evrak',
    from: 'xl',
    // Missing counts are taken as 0. With 3 of 5 documents approved the cell reads "3/5"; a case
    // without documents gets a dash, not "0/0".
    cell: ({ documentApproved = 0, documentTotal = 0 }) =>
      documentTotal > 0 ? `${documentApproved}/${documentTotal}` : '-',
  },
  { header: 'Son Tarih', from: 'lg', cell: ({ deadlineDate }) => formatIsoDateDotted(deadlineDate) },
  {
    header: 'Tutar',
    className: 'money',
    // A missing remainder counts as 0, and the second line appears only above 0, so a settled or
    // overpaid case shows the net fee alone.
    cell: ({ netFee, remainingAmount = 0, currency }) => (
      <>
        {formatMoney(netFee, { unit: currency })}
        {remainingAmount > 0 && (
          <span className="block text-orange-ink text-sm">
            Kalan: {formatMoney(remainingAmount, { unit: currency })}
          </span>
        )}
      </>
    ),
  },
  {
    header: 'Durum',
    cell: ({ status, statusName, priority, priorityName, isInvoiced }) => (
      <span className="flex flex-wrap gap-1">
        <CaseStatusBadge value={status} label={statusName} />
        <PriorityBadge value={priority} label={priorityName} />
        {isInvoiced && <ToneBadge tone="purple">Faturalandı</ToneBadge>}
      </span>
    ),
  },
]
