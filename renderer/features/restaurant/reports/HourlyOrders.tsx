import type { RestoDashboard } from './figures'

const HOURS = Array.from({ length: 24 }, (_, hour) => hour)

/** Hours with an order show at least this much of a column. */
const LEAST_PERCENT = 5

/** Number of orders in each hour of the day. */
export function HourlyOrders({ orders }: { orders: RestoDashboard['hourlyOrders'] }) {
  const most = Math.max(1, ...orders.map(({ count }) => count))
  return (
    <ol className="flex h-44 items-end gap-1">
      {HOURS.map(hour => {
        const count = orders.find(entry => entry.hour === hour)?.count ?? 0
        const percent = count > 0 ? Math.max(LEAST_PERCENT, (count / most) * 100) : 1
        return (
          <li
            key={hour}
            className="flex h-full min-w-0 flex-1 flex-col"
            title={count > 0 ? `${count} sipariş` : undefined}
          >
            <div className="flex min-h-0 flex-1 items-end">
              <div
                className={`w-full rounded-t-sm ${count > 0 ? 'bg-accent' : 'bg-line'}`}
                style={{ height: `${percent}%` }}
              />
            </div>
            <span className="text-center text-faint text-xs">{hour}</span>
          </li>
        )
      })}
    </ol>
  )
}
