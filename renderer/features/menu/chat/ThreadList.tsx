import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { type MenuChatThread, menuChatThreadsQuery } from '@/services/api/menuChat'
import { Initials } from '@/ui/Initials'
import { Spinner } from '@/ui/Spinner'
import { TabBar } from '@/ui/TabBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { CountBadge } from './CountBadge'
import {
  formatMenuChatListTime,
  isOrderRelatedMenuChatThread,
  menuChatCustomerName,
  menuChatThreadTopicLabel,
} from './conversation'
import { LoadFailure } from './LoadFailure'

const TABS = [
  { key: 'open', label: 'Açık' },
  { key: 'closed', label: 'Kapalı' },
] as const

const EMPTY_TEXTS = {
  open: 'Açık sohbet yok. Müşteri QR menüden yazdığında burada görünür.',
  closed: 'Kapalı sohbet yok.',
}

interface ThreadListProps {
  selectedId?: string
  refetchInterval: () => number
  onSelect: (thread: MenuChatThread) => void
}

export function ThreadList({ selectedId, refetchInterval, onSelect }: ThreadListProps) {
  const [status, setStatus] = useState<keyof typeof EMPTY_TEXTS>('open')
  const threads = useQuery({ ...menuChatThreadsQuery(status), refetchInterval })
  return (
    <div className="flex h-full flex-col">
      <div className="border-line border-b p-2">
        <TabBar ariaLabel="Sohbetler" tabs={TABS} activeTab={status} onSelect={setStatus} />
      </div>
      <div className="min-h-0 flex-1 overflow-y-auto">
        {/* After a failed refresh the rows go: an outdated list would hide who is waiting for an answer. */}
        {threads.isError ? (
          <LoadFailure message="Sohbetler yüklenemedi." onRetry={threads.refetch} />
        ) : !threads.data ? (
          <Spinner className="mx-auto my-8" />
        ) : threads.data.length === 0 ? (
          <p className="p-6 text-center text-faint">{EMPTY_TEXTS[status]}</p>
        ) : (
          threads.data.map(thread => (
            <ThreadRow
              key={thread.id}
              thread={thread}
              isSelected={thread.id === selectedId}
              onSelect={() => onSelect(thread)}
            />
          ))
        )}
      </div>
    </div>
  )
}

interface ThreadRowProps {
  thread: MenuChatThread
  isSelected: boolean
  onSelect: () => void
}

function ThreadRow({ thread, isSelected, onSelect }: ThreadRowProps) {
  const { lastMessageAt, lastMessagePreview, unreadForTenant = 0 } = thread
  const name = menuChatCustomerName(thread)
  return (
    <button
      type="button"
      aria-current={isSelected}
      className="flex w-full gap-3 border-line border-b border-l-4 border-l-transparent py-2 pr-3 pl-2 text-left hover:bg-sunken aria-[current=true]:border-l-accent aria-[current=true]:bg-sunken"
      onClick={onSelect}
    >
      <Initials names={[name.toLocaleUpperCase('tr')]} />
      <span className="min-w-0 flex-1">
        <span className="flex items-baseline gap-2">
          <span className={`flex-1 truncate ${unreadForTenant > 0 ? 'font-bold' : ''}`}>{name}</span>
          <span className="text-faint text-xs">{formatMenuChatListTime(lastMessageAt)}</span>
        </span>
        <ToneBadge tone={isOrderRelatedMenuChatThread(thread) ? 'teal' : 'gray'}>
          {menuChatThreadTopicLabel(thread)}
        </ToneBadge>
        <span className="flex items-center gap-2">
          <span className="flex-1 truncate text-muted text-sm">{lastMessagePreview || 'Henüz mesaj yok'}</span>
          {unreadForTenant > 0 && <CountBadge count={unreadForTenant} />}
        </span>
      </span>
    </button>
  )
}
