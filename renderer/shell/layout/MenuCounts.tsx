/** The numbers that the menu shows beside its entries. */
export interface WaitingCounts {
  unreadTickets: number
  unreadChats: number
  /** Chats that no administrator has joined yet. */
  waitingChats: number
}

interface MenuCountsProps {
  /** The entry's page. */
  to: string
  isOpen: boolean
  counts: WaitingCounts
}

/** The numbers beside an entry. A collapsed sidebar has room for a dot at most. */
export function MenuCounts({ to, isOpen, counts: { unreadTickets, unreadChats, waitingChats } }: MenuCountsProps) {
  if (to === '/support-tickets') return isOpen && <Pill count={unreadTickets} look="bg-accent" />
  if (to !== '/admin/outreach-chat') return null
  if (!isOpen)
    return (
      unreadChats + waitingChats > 0 && (
        <span aria-hidden className="absolute top-1.5 right-3 size-2 rounded-full bg-red" />
      )
    )
  return (
    <span className="flex gap-1">
      <Pill count={unreadChats} look="bg-red" title={`${unreadChats} görüşmede okunmamış mesaj`} />
      <Pill count={waitingChats} look="bg-amber" title={`${waitingChats} görüşme destek bekliyor`} />
    </span>
  )
}

const Pill = ({ count, look, title }: { count: number; look: string; title?: string }) =>
  count > 0 && (
    <span title={title} className={`rounded-full px-1.5 text-on-accent text-xs ${look}`}>
      {count}
    </span>
  )
