/*
 * Shows how many of the restaurant's tables are taken: a ring filled to the occupied share, with
 * the numbers in its middle, above three tiles.
 */
import { ShareRing } from '@/ui/ShareRing'
import type { RestoDashboard } from './figures'

export function TableOccupancy({ tables: { total, occupied } }: Pick<RestoDashboard, 'tables'>) {
  // The free tables are derived: 20 tables of which 5 are occupied give 15 free ones.
  const tiles = [
    ['Toplam', total],
    ['Dolu', occupied],
    ['Boş', total - occupied],
  ]
  return (
    <div className="flex flex-col items-center gap-4">
      <ShareRing percent={(occupied / total) * 100}>
        <span className="font-bold text-2xl">{occupied}</span>
        <span className="text-faint text-sm">/ {total}</span>
      </ShareRing>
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
