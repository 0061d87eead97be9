import { type UseQueryResult, useQuery, useQueryClient } from '@tanstack/react-query'
import { ArrowLeft, X } from 'lucide-react'
import { memo, useEffect, useRef, useState } from 'react'
import { setVisibleMenuChatThread } from '@/alerts/chat/panels'
import {
  MENU_CHAT_ROOT_KEY,
  type MenuChatMessage,
  type MenuChatMessagesPage,
  type MenuChatThread,
  menuChatApi,
  menuChatThreadsQuery,
} from '@/services/api/menuChat'
import { MenuChatThreadStatus } from '@/services/enums/menu'
import { IconButton } from '@/ui/Button'
import { MessageLog } from '@/ui/MessageLog'
import { Spinner } from '@/ui/Spinner'
import { useIsWindowHidden } from '@/ui/useIsWindowHidden'
import { CloseThread } from './CloseThread'
import { Composer } from './Composer'
import {
  formatMenuChatTime,
  isOpenMenuChatThread,
  isTenantMenuChatSender,
  menuChatCustomerName,
  menuChatThreadSubtitle,
} from './conversation'
import { LoadFailure } from './LoadFailure'
import { menuChatMessagesQuery } from './messagesQuery'

interface ThreadViewProps {
  threadId: string
  thread?: MenuChatThread
  onLeave: () => void
}

export function ThreadView({ threadId, thread: chosen, onLeave }: ThreadViewProps) {
  const { data: threads = [] } = useQuery({ ...menuChatThreadsQuery(), enabled: false })
  const thread = threads.find(({ id }) => id === threadId) ?? chosen
  const messages = useQuery(menuChatMessagesQuery(threadId))
  const [error, setError] = useState('')
  useMarkRead(threadId, messages)
  const isOpen = isOpenMenuChatThread(messages.data?.status ?? thread?.status ?? MenuChatThreadStatus.Open)
  return (
    <div className="flex min-h-0 min-w-0 flex-col">
      <header className="flex items-center gap-2 border-line border-b px-3 py-2">
        <IconButton icon={ArrowLeft} label="Sohbet listesine dön" onClick={onLeave} />
        <div className="min-w-0 flex-1">
          <h3 className="truncate font-semibold">{thread ? menuChatCustomerName(thread) : 'Sohbet'}</h3>
          <p className="truncate text-faint text-xs">{menuChatThreadSubtitle(thread)}</p>
        </div>
        {isOpen && <CloseThread threadId={threadId} onClosed={onLeave} onError={setError} />}
      </header>
      {messages.data ? (
        <MessageLog messages={messages.data.messages} empty="Bu sohbette henüz mesaj yok.">
          {message => <Message message={message} />}
        </MessageLog>
      ) : (
        <div className="flex flex-1 items-center justify-center">
          {messages.isError ? <LoadFailure message="Mesajlar yüklenemedi." onRetry={messages.refetch} /> : <Spinner />}
        </div>
      )}
      {error && (
        <p role="alert" className="flex items-center gap-2 bg-red-soft px-3 py-1 text-red-ink text-sm">
          <span className="flex-1">{error}</span>
          <IconButton icon={X} label="Hatayı kapat" className="text-current" onClick={() => setError('')} />
        </p>
      )}
      {isOpen ? (
        <Composer threadId={threadId} onError={setError} />
      ) : (
        <p className="bg-amber-soft px-4 py-3 text-amber-ink text-sm">
          Bu sohbet kapatıldı. Müşteri tekrar yazarsa yeni bir sohbet açılır.
        </p>
      )}
    </div>
  )
}

/** Keeps the alarm quiet for the chat that is in sight, and tells the server that its messages were read. */
function useMarkRead(
  threadId: string,
  { data, dataUpdatedAt }: Pick<UseQueryResult<MenuChatMessagesPage>, 'data' | 'dataUpdatedAt'>,
) {
  const queryClient = useQueryClient()
  const isHidden = useIsWindowHidden()
  useEffect(() => {
    setVisibleMenuChatThread(isHidden ? null : threadId)
    return () => setVisibleMenuChatThread(null)
  }, [threadId, isHidden])

  const markedId = useRef<string>(undefined)
  const lastId = data?.messages.at(-1)?.id ?? ''
  const hasUnread = (data?.unread ?? 0) > 0
  // biome-ignore lint/correctness/useExhaustiveDependencies: every answer of the server is a chance to repeat a failed mark
  useEffect(() => {
    if (isHidden || !hasUnread || markedId.current === lastId) return
    markedId.current = lastId
    menuChatApi.markRead(threadId).then(
      () => queryClient.invalidateQueries({ queryKey: MENU_CHAT_ROOT_KEY }),
      () => {
        markedId.current = undefined
      },
    )
  }, [threadId, isHidden, hasUnread, lastId, dataUpdatedAt, queryClient])
}

const Message = memo(({ message: { message, senderType, createdAt } }: { message: MenuChatMessage }) => {
  const isOwn = isTenantMenuChatSender(senderType)
  return (
    <div className={`w-fit max-w-[75%] ${isOwn ? 'ml-auto' : ''}`}>
      <p
        className={`whitespace-pre-wrap rounded-lg px-3 py-2 wrap-anywhere ${
          isOwn ? 'bg-accent text-on-accent' : 'bg-sunken'
        }`}
      >
        {message}
      </p>
      <p className="mt-0.5 text-right text-faint text-xs">{formatMenuChatTime(createdAt)}</p>
    </div>
  )
})
