import { cappedCount } from './conversation'

/** The number of unread chats or messages. */
export const CountBadge = ({ count }: { count: number }) => (
  <span className="inline-flex min-w-5 shrink-0 justify-center rounded-full bg-red px-1.5 py-0.5 font-semibold text-on-tone text-xs tabular-nums">
    {cappedCount(count)}
  </span>
)
