/*
 * Draws created and resolved tickets per day as pairs of bars. The highest single count of either
 * kind sets the scale for both colours, so that bars can be compared across days and kinds.
 */
import type { SupportTicketReport } from '@/services/api/supportTickets'
import { formatIsoDateDotted } from '@/utils/days'

const HEIGHT_PX = 160

/** Two bars for each day. Many days scroll sideways. */
export function DailyChart({ days }: { days: NonNullable<SupportTicketReport['daily']> }) {
  // A missing count is 0. Without days this would be -Infinity, but then no bar is drawn either.
  const most = Math.max(...days.flatMap(({ created = 0, resolved = 0 }) => [created, resolved]))
  // With a highest count of 8, a count of 2 is 2 / 8 * 160 = 40 px high. If no day has a ticket,
  // the height is 0 instead of the NaN that 0 / 0 would give.
  const bar = (count: number, colour: string) => (
    <div
      className={`min-w-1 flex-1 rounded-t-sm ${colour}`}
      style={{ height: most > 0 ? (count / most) * HEIGHT_PX : 0 }}
    />
  )
  return (
    <>
      <p className="mb-3 flex gap-4 text-sm">
        <Key colour="bg-accent" label="Açılan" />
        <Key colour="bg-green" label="Çözülen" />
      </p>
      <ol className="flex gap-1 overflow-x-auto pb-2">
        {days.map(({ date, created = 0, resolved = 0 }) => (
          <li
            key={date}
            className="min-w-3.5 flex-1 cw-lg:min-w-7"
            title={`${formatIsoDateDotted(date)} — Açılan: ${created}, Çözülen: ${resolved}`}
          >
            <div className="flex items-end gap-px border-line border-b" style={{ height: HEIGHT_PX }}>
              {bar(created, 'bg-accent')}
              {bar(resolved, 'bg-green')}
            </div>
            <p className="mx-auto mt-1 w-fit text-faint text-xs [writing-mode:vertical-rl]">{date.slice(5)}</p>
          </li>
        ))}
      </ol>
    </>
  )
}

const Key = ({ colour, label }: { colour: string; label: string }) => (
  <span className="flex items-center gap-2">
    <span aria-hidden className={`size-3 rounded-sm ${colour}`} />
    {label}
  </span>
)
