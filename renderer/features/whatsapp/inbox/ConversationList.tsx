/*
 * Renders the chats that are cached for one filter and asks for the next page when the user nears
 * the end or presses the button below. The rows come from the caller. Loading more only changes
 * the cached list, so new rows arrive through the `list` prop. Each row is memoized and depends on
 * its record, its selection and the callback. Therefore an update of one chat leaves the other
 * rows alone, as long as their records stay the same objects.
 */
import { useQueryClient } from '@tanstack/react-query'
import { memo, type UIEvent } from 'react'
import type { WhatsAppConversation } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import { Button } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { showApiErrorToast } from '@/utils/apiErrors'
import { formatLastMessageTime } from '@/utils/dates'
import { formatPhoneDisplay } from '@/utils/phones'
import {
  type ConversationList as Conversations,
  hasMore,
  type ListFilter,
  loadMoreConversations,
} from './conversationCache'
import { isCustomerWindowOpen } from './messageWindow'

/**
 * 99 unread messages are shown as "99", 100 as "99+".
 */
const MOST_SHOWN_UNREAD = 99
/** The next page is fetched when the user scrolls this close to the end. */
const END_PIXELS = 60

interface ConversationListProps {
  list: Conversations
  /**
   * Must be the filter that `list` was loaded with: the next page is added to the list cached
   * under it.
   */
  filter: ListFilter
  selectedId: string | undefined
  /**
   * Should stay the same function between renders. A new one would render every row again.
   */
  onSelect: (id: string) => void
}

export function ConversationList({ list, filter, selectedId, onSelect }: ConversationListProps) {
  const client = useQueryClient()
  // Scrolling fires many events near the end, and the button asks for the same page. Both go
  // through this one gate.
  const more = useSingleFlight()
  // The page number follows from the cached rows: 30 rows ask for page 2, and so do 45, whose
  // overlap is merged by id. The error is caught inside, so that the run itself ends normally and
  // the user can try again.
  const loadMore = () =>
    more.run(() =>
      loadMoreConversations(client, filter).catch(error =>
        showApiErrorToast(error, 'Sohbetler yüklenemedi', { errorText: whatsAppErrorText }),
      ),
    )
  // With a height of 2000 and a visible part of 600, a scroll position of 1341 leaves 59 pixels
  // and loads. 1340 leaves 60 and doesn't.
  const handleScroll = ({ currentTarget: { scrollHeight, scrollTop, clientHeight } }: UIEvent) => {
    if (hasMore(list) && scrollHeight - scrollTop - clientHeight < END_PIXELS) loadMore()
  }
  // The button is needed besides scrolling: a list too short to scroll fires no scroll event. The
  // count takes its place once all rows are loaded.
  return (
    <div className="min-h-0 flex-1 overflow-y-auto" onScroll={handleScroll}>
      <ul aria-label="Sohbetler">
        {list.rows.map(conversation => (
          <ConversationRow
            key={conversation.id}
            conversation={conversation}
            isSelected={conversation.id === selectedId}
            onSelect={onSelect}
          />
        ))}
      </ul>
      {hasMore(list) ? (
        <Button
          look="quiet"
          size="sm"
          className="my-2 w-full"
          busy={more.busy && 'Yükleniyor...'}
          onClick={() => loadMore()}
        >
          Daha fazla sohbet yükle
        </Button>
      ) : (
        <p className="py-3 text-center text-faint text-sm">
          {list.rows.length} / {list.totalCount} sohbet
        </p>
      )}
    </div>
  )
}

interface ConversationRowProps {
  conversation: WhatsAppConversation
  isSelected: boolean
  onSelect: (id: string) => void
}

/**
 * When another chat is selected, only the row that loses the mark and the one that gets it are
 * rendered.
 */
const ConversationRow = memo(({ conversation, isSelected, onSelect }: ConversationRowProps) => {
  const { id, customerName, customerPhone, lastMessagePreview, lastMessageAt, unreadCount, isArchived } = conversation
  const isOpen = isCustomerWindowOpen(conversation.isWindowOpen, conversation.customerWindowExpiresAt)
  // The browser skips layout and painting for rows out of view. Until a row was rendered once it
  // counts as 4rem high, afterwards with its last real height, which keeps the scrollbar steady.
  return (
    <li className="[contain-intrinsic-size:auto_4rem] [content-visibility:auto]">
      <button
        type="button"
        aria-current={isSelected}
        className="w-full border-line border-b border-l-4 border-l-transparent py-2 pr-3 pl-2 text-left -outline-offset-2 hover:bg-sunken aria-[current=true]:border-l-accent aria-[current=true]:bg-sunken"
        onClick={() => onSelect(id)}
      >
        <span className="flex items-baseline gap-2">
          <span className={`flex-1 truncate ${unreadCount > 0 ? 'font-bold' : 'font-medium'}`}>
            {customerName || formatPhoneDisplay(customerPhone)}
          </span>
          <span className="text-faint text-xs">{formatLastMessageTime(lastMessageAt)}</span>
        </span>
        <span className="flex items-center gap-2">
          <span className="flex-1 truncate text-muted text-sm">{lastMessagePreview || 'Mesaj yok'}</span>
          {unreadCount > 0 && (
            <span className="inline-flex min-w-5 shrink-0 justify-center rounded-full bg-red px-1.5 py-0.5 font-semibold text-on-tone text-xs tabular-nums">
              {unreadCount > MOST_SHOWN_UNREAD ? `${MOST_SHOWN_UNREAD}+` : unreadCount}
            </span>
          )}
        </span>
        {(isArchived || !isOpen) && (
          <span className="mt-1 flex gap-1">
            {isArchived && <ToneBadge tone="gray">Arşiv</ToneBadge>}
            {!isOpen && <ToneBadge tone="amber">Pencere kapalı</ToneBadge>}
          </span>
        )}
      </button>
    </li>
  )
})
