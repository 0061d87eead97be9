import type { RestoDashboard } from './figures'

/** The circle's length is 100, so that a percentage is the length of its arc. */
const RADIUS = 100 / (2 * Math.PI)

export function TableOccupancy({ tables: { total, occupied } }: Pick<RestoDashboard, 'tables'>) {
  const tiles = [
    ['Toplam', total],
    ['Dolu', occupied],
    ['Boş', total - occupied],
  ]
  return (
    <div className="flex flex-col items-center gap-4">
      <div className="relative">
        <svg viewBox="0 0 40 40" className="size-36 -rotate-90" aria-hidden>
          <circle cx={20} cy={20} r={RADIUS} fill="none" strokeWidth={4} className="stroke-line" />
          <circle
            cx={20}
            cy={20}
            r={RADIUS}
            fill="none"
            strokeWidth={4}
            strokeDasharray={`${(occupied / total) * 100} 100`}
            className="stroke-accent"
          />
        </svg>
        <p className="absolute inset-0 flex flex-col items-center justify-center">
          <span className="font-bold text-2xl">{occupied}</span>
          <span className="text-faint text-sm">/ {total}</span>
        </p>
      </div>
      <dl className="grid w-full grid-cols-3 gap-2 text-center">
        {tiles.map(([label, count]) => (
          <div key={label} className="rounded-md bg-sunken p-2">
            <dt className="text-faint text-sm">{label}</dt>
            <dd className="font-semibold text-lg">{count}</dd>
          </div>
        ))}
      </dl>
    </div>
  )
}
