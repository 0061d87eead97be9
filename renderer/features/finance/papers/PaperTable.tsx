/*
 * Shows cheques or notes in a table, with headings, names and statuses taken from `kind`. Clicking
 * a row or its button passes the paper to `onOpen`. Due dates are highlighted just for papers
 * still in the portfolio, and the row colour and the text under the date both come from
 * `dueState`. The status badge is exported for use outside the table as well.
 */
import { PaperDirection } from '@/services/enums/finance'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatDay } from '@/utils/days'
import { formatLira } from '@/utils/money'
import { dueState } from './dueDays'
import type { Paper, PaperKind } from './paperKind'

/**
 * Each status maps to a pair of tone and label. A number without an entry gets a grey badge
 * reading 'Bilinmiyor', so an unlisted status doesn't break the row.
 */
export function PaperStatusBadge({ kind, status }: { kind: PaperKind; status: number }) {
  const [tone, label] = kind.statuses[status] ?? ['gray', 'Bilinmiyor']
  return <ToneBadge tone={tone}>{label}</ToneBadge>
}

interface PaperTableProps {
  kind: PaperKind
  papers: readonly Paper[]
  onOpen: (paper: Paper) => void
}

/**
 * The columns are built inside the component because several headings and the status badge depend
 * on `kind`.
 */
export function PaperTable({ kind, papers, onOpen }: PaperTableProps) {
  const columns: Column<Paper>[] = [
    {
      header: 'Yön',
      from: 'xl',
      cell: ({ direction }) =>
        direction === PaperDirection.Received ? (
          <ToneBadge tone="green">Alınan</ToneBadge>
        ) : (
          <ToneBadge tone="blue">Verilen</ToneBadge>
        ),
    },
    { header: kind.texts.number, from: 'lg', className: 'whitespace-nowrap', cell: ({ number }) => number },
    {
      header: kind.texts.names,
      isMain: true,
      // `names` is an ordered pair: the first is the main line, the second the fainter one below.
      cell: ({ names: [first, second] }) => (
        <>
          {first}
          <span className="block text-faint text-sm">{second}</span>
        </>
      ),
    },
    { header: 'Tutar', className: 'money', cell: ({ amount }) => formatLira(amount) },
    { header: 'Vade Tarihi', from: 'md', cell: paper => <DueDate paper={paper} /> },
    { header: 'Durum', cell: ({ status }) => <PaperStatusBadge kind={kind} status={status} /> },
    { header: 'Müşteri / Tedarikçi', from: '2xl', cell: ({ party }) => party },
    {
      header: 'İşlemler',
      isActions: true,
      cell: paper => (
        <Button look="secondary" size="sm" onClick={() => onOpen(paper)}>
          İşlem
        </Button>
      ),
    },
  ]
  return (
    <DataTable
      label={kind.texts.title}
      rows={papers}
      columns={columns}
      rowClass={({ isInPortfolio, dueDate }) => (isInPortfolio ? dueState(dueDate).rowClass : '')}
      onRowClick={onOpen}
    />
  )
}

/**
 * Rendered under the same `isInPortfolio` condition as the row colour in `PaperTable`; change both
 * together, or a row could be coloured without its explanation.
 */
function DueDate({ paper: { dueDate, isInPortfolio } }: { paper: Paper }) {
  // False for a paper that has left the portfolio, in which case the date stands alone.
  const due = isInPortfolio && dueState(dueDate)
  return (
    <>
      <span className="whitespace-nowrap">{formatDay(dueDate, 'dd MMM yyyy')}</span>
      {due && <span className={`block text-xs ${due.textClass}`}>{due.text}</span>}
    </>
  )
}
