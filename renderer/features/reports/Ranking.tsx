import type { ReactNode } from 'react'
import { ShareBar } from '@/ui/ShareBar'
import { finiteOrZero } from '@/utils/numbers'
import { barPercent } from './amounts'

interface RankingProps<Row> {
  rows: readonly Row[]
  rowKey: (row: Row) => string
  /** The value that the bars compare. The server sends the row with the highest one first. */
  measure: (row: Row) => number | undefined
  name: (row: Row) => ReactNode
  figure: (row: Row) => ReactNode
}

/** A numbered ranking. The bar of each row shows its value in relation to the first. */
export function Ranking<Row>({ rows, rowKey, measure, name, figure }: RankingProps<Row>) {
  const first = finiteOrZero(rows[0] && measure(rows[0])) || 1
  return (
    <ol className="space-y-3">
      {rows.map((row, index) => (
        <li key={rowKey(row)}>
          <div className="flex items-center gap-3">
            <span className="w-8 shrink-0 font-bold text-2xl text-faint tabular-nums">{index + 1}</span>
            <div className="min-w-0 flex-1 wrap-anywhere">{name(row)}</div>
            <div className="text-right tabular-nums">{figure(row)}</div>
          </div>
          <ShareBar percent={barPercent(measure(row), first)} />
        </li>
      ))}
    </ol>
  )
}
