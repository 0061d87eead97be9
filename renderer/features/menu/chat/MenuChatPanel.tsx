import { useQuery } from '@tanstack/react-query'
import { ChevronDown, MessagesSquare } from 'lucide-react'
import { useEffect, useState } from 'react'
import { onOpenMenuChatThreadRequest, registerMenuChatPanel } from '@/alerts/chat/panels'
import { type MenuChatThread, menuChatUnreadQuery } from '@/services/api/menuChat'
import { IconButton } from '@/ui/Button'
import { MarginButton, useMarginPanel } from '@/ui/MarginButton'
import { jitteredPollIntervalFn } from '@/utils/polling'
import {
  cappedCount,
  isMenuChatPanelOpenStored,
  MENU_CHAT_LIVE_POLL_MS,
  MENU_CHAT_POLL_MS,
  storeMenuChatPanelOpen,
} from './conversation'
import { ThreadList } from './ThreadList'
import { ThreadView } from './ThreadView'
import { useChatEvents } from './useChatEvents'

interface SelectedChat {
  threadId: string
  /** As listed when the user chose it. Undefined if an alert opened the chat: alerts know only the id. */
  thread?: MenuChatThread
}

/** Talks with guests who write from the public menu, at the bottom of every screen. */
export default function MenuChatPanel({ hasLiveEvents }: { hasLiveEvents: boolean }) {
  const { isOpen, setOpen, close, button, panel } = useMarginPanel(isMenuChatPanelOpenStored)
  const [chat, setChat] = useState<SelectedChat | null>(null)
  const isLive = useChatEvents() && hasLiveEvents
  const refetchInterval = jitteredPollIntervalFn(isLive ? MENU_CHAT_LIVE_POLL_MS : MENU_CHAT_POLL_MS)
  const unread = useQuery({ ...menuChatUnreadQuery(), staleTime: 0, refetchInterval })
  const unreadThreads = unread.data?.unreadThreads ?? 0

  useEffect(registerMenuChatPanel, [])
  useEffect(() => storeMenuChatPanelOpen(isOpen), [isOpen])

  useEffect(
    () =>
      onOpenMenuChatThreadRequest(threadId => {
        setOpen(true)
        setChat(current => (current?.threadId === threadId ? current : { threadId }))
      }),
    [setOpen],
  )

  if (!isOpen) {
    return (
      <MarginButton
        {...button}
        place="upper"
        icon={MessagesSquare}
        text="Canlı Destek"
        label={unreadThreads > 0 ? `Canlı destek, ${unreadThreads} okunmamış sohbet` : 'Canlı destek'}
        count={unreadThreads > 0 ? cappedCount(unreadThreads) : undefined}
      />
    )
  }
  return (
    <section
      {...panel}
      aria-label="Canlı Destek"
      className="@container absolute bottom-0 left-[calc(var(--floating-dock-inset,0px)+208px)] z-40 flex h-[520px] max-h-[calc(100%-40px)] w-[720px] max-w-[calc(100%-var(--floating-dock-inset,0px)-240px)] flex-col overflow-hidden rounded-t-lg border border-line border-b-0 bg-raised text-ink shadow-dialog"
    >
      <header className="flex items-center gap-3 border-line border-b px-4 py-2">
        <MessagesSquare size={20} aria-hidden className="shrink-0 text-accent-ink" />
        <div className="min-w-0 flex-1">
          <h2 className="font-semibold">Canlı Destek{unreadThreads > 0 && ` (${cappedCount(unreadThreads)})`}</h2>
          <p className="truncate text-faint text-xs">
            {isLive ? 'Anlık bağlantı açık' : 'Anlık bildirim kapalı — yoklama sürüyor'}
          </p>
        </div>
        <IconButton icon={ChevronDown} label="Paneli aşağı al" onClick={close} />
      </header>
      {/* A narrow panel has room for either the list or the open chat. */}
      <div className="grid min-h-0 flex-1 @min-[600px]:grid-cols-[16rem_minmax(0,1fr)]">
        <div className={`min-h-0 border-line @min-[600px]:block @min-[600px]:border-r ${chat ? 'hidden' : ''}`}>
          <ThreadList
            selectedId={chat?.threadId}
            refetchInterval={refetchInterval}
            onSelect={thread => setChat({ threadId: thread.id, thread })}
          />
        </div>
        {chat ? (
          <ThreadView
            key={chat.threadId}
            threadId={chat.threadId}
            thread={chat.thread}
            // Also called late, after the server has closed the chat: the user may have opened another one by then.
            onLeave={() => setChat(current => (current?.threadId === chat.threadId ? null : current))}
          />
        ) : (
          <div className="hidden flex-col items-center justify-center gap-3 text-faint @min-[600px]:flex">
            <MessagesSquare size={40} strokeWidth={1} aria-hidden />
            Soldaki listeden bir sohbet seçin.
          </div>
        )}
      </div>
    </section>
  )
}
