import { Banknote, CreditCard, Landmark, type LucideIcon, UserRound } from 'lucide-react'
import { ShareBar } from '@/ui/ShareBar'
import type { Takings } from './figures'
import {
  buildMethodRows,
  formatDeductionTl,
  formatReportTl,
  type MethodRow,
  methodSharePercent,
  sumMethodRowsNet,
} from './report'

const LOOKS: Record<MethodRow['key'], { icon: LucideIcon; ink: string; bar: string }> = {
  cash: { icon: Banknote, ink: 'text-green-ink', bar: 'bg-green' },
  card: { icon: CreditCard, ink: 'text-blue-ink', bar: 'bg-blue' },
  transfer: { icon: Landmark, ink: 'text-purple-ink', bar: 'bg-purple' },
  cari: { icon: UserRound, ink: 'text-amber-ink', bar: 'bg-amber' },
}

/** Takings by payment method, with each method's share. */
export function MethodShares({ takings, totalLabel }: { takings: Takings; totalLabel: string }) {
  const rows = buildMethodRows(takings)
  return (
    <>
      <ul className="space-y-4">
        {rows.map(row => (
          <MethodShare key={row.key} row={row} percent={methodSharePercent(row.net, rows)} />
        ))}
      </ul>
      <p className="mt-4 flex justify-between border-line border-t pt-3 font-semibold">
        {totalLabel}
        <span className="money">{formatReportTl(sumMethodRowsNet(rows))}</span>
      </p>
    </>
  )
}

function MethodShare({ row, percent }: { row: MethodRow; percent: number }) {
  const { icon: Icon, ink, bar } = LOOKS[row.key]
  return (
    <li>
      <p className="flex flex-wrap items-center gap-x-2">
        <Icon size={18} aria-hidden className={`shrink-0 ${ink}`} />
        {row.label}
        <span className="text-faint text-sm">%{percent}</span>
        <span className={`money ml-auto font-semibold ${row.net < 0 ? 'text-red-ink' : ''}`}>
          {formatReportTl(row.net)}
        </span>
      </p>
      {row.reversed !== 0 && (
        <p className="text-faint text-xs">
          Brüt {formatReportTl(row.gross)} · İptal/İade {formatDeductionTl(row.reversed)}
        </p>
      )}
      <ShareBar percent={percent} tone={bar} />
    </li>
  )
}
