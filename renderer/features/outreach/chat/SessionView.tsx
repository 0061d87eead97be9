/*
 * Loads one session's thread and shows its header, tenant matches, messages and composer. Once a
 * thread is held it stays on screen: if a later request fails, Conversation adds ConnectionTrouble
 * above the messages. The full error view appears only when there is an error and no data at all.
 * Both places use the same query, so a retry from either one renews the same cache entry.
 */
import { useQuery } from '@tanstack/react-query'
import { memo, useEffect } from 'react'
import { type OutreachChatMessage, outreachChatErrorMessage } from '@/services/api/outreachChat'
import { type OutreachSessionThread, outreachThreadQuery } from '@/services/api/outreachThread'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { MessageLog } from '@/ui/MessageLog'
import { useIsTabActive } from '@/ui/TabActive'
import { readResponseErrorCode } from '@/utils/apiErrors'
import { Composer } from './Composer'
import { formatChatTime } from './chatTime'
import { showSession } from './inView'
import { MessageText } from './MessageText'
import { SessionHeader } from './SessionHeader'
import { TenantMatches } from './TenantMatches'
import { useMarkRead } from './useMarkRead'

/**
 * In the full error view this removes the retry button; in ConnectionTrouble it changes the text,
 * and the button stays.
 */
const isGone = (error: unknown) => readResponseErrorCode(error) === 'SESSION_NOT_FOUND'

/** One visitor's conversation. Its caller gives it the session's id as `key`. */
export const SessionView = memo(({ sessionId }: { sessionId: string }) => {
  // React Query renders a component again only for the result fields it reads. isFetching is left
  // out here, so the start of a background request does not render the whole conversation.
  const { data, error, refetch } = useQuery(outreachThreadQuery(sessionId))
  const isTabActive = useIsTabActive()
  // What showSession returns becomes the effect's cleanup, which runs when the tab turns inactive,
  // the id changes or the view unmounts. In an inactive tab the session is not reported as shown.
  useEffect(() => (isTabActive ? showSession(sessionId) : undefined), [sessionId, isTabActive])
  // Data is tested before the error because a failed refetch leaves the last data in place beside
  // the error. With the order reversed, one failed request would replace the conversation with the
  // error view.
  if (data) return <Conversation thread={data} hasFailed={error !== null} />
  if (!error) return <LoadingState message="Yükleniyor…" />
  return (
    <div role="alert" className="m-auto flex flex-col items-center gap-3 p-6 text-center text-muted">
      {outreachChatErrorMessage(error, 'Görüşme yüklenemedi.')}
      {!isGone(error) && (
        <Button size="sm" look="secondary" onClick={() => refetch()}>
          Tekrar dene
        </Button>
      )}
    </div>
  )
})

/**
 * Mounted only once a thread is loaded, so useMarkRead gets a real thread without breaking the
 * rule that hooks run unconditionally.
 */
function Conversation({ thread, hasFailed }: { thread: OutreachSessionThread; hasFailed: boolean }) {
  const { session, messages } = thread
  useMarkRead(thread)
  return (
    <section aria-label="Görüşme" className="flex min-h-0 min-w-0 flex-col">
      <SessionHeader session={session} />
      <TenantMatches session={session} />
      {hasFailed && <ConnectionTrouble sessionId={session.id} />}
      {session.status === 'pending' && (
        <p className="bg-blue-soft px-4 py-2 text-blue-ink text-sm">
          Ziyaretçi telefon numarasını henüz doğrulamadı. Doğrulamadan sohbet başlamaz.
        </p>
      )}
      <Messages messages={messages} empty={session.status === 'pending' ? '' : 'Henüz mesaj yok.'} />
      <Composer session={session} />
    </section>
  )
}

/** A component of its own, because it renders whenever a request begins and ends. */
function ConnectionTrouble({ sessionId }: { sessionId: string }) {
  const { error, isFetching, refetch } = useQuery(outreachThreadQuery(sessionId))
  return (
    <p role="status" className="flex items-center gap-3 bg-amber-soft px-4 py-1.5 text-amber-ink text-sm">
      <span className="flex-1">{isGone(error) ? 'Görüşme bulunamadı.' : 'Bağlantı sorunu; yeniden deneniyor…'}</span>
      <Button size="sm" look="secondary" busy={isFetching && 'Şimdi dene'} onClick={() => refetch()}>
        Şimdi dene
      </Button>
    </p>
  )
}

/**
 * memo helps as long as the messages array keeps its identity. Joining or closing replaces only
 * the session in the thread, so the log need not render again.
 */
const Messages = memo(({ messages, empty }: { messages: readonly OutreachChatMessage[]; empty: string }) => (
  <MessageLog messages={messages} empty={empty}>
    {message => <Message message={message} />}
  </MessageLog>
))

const Message = memo(({ message }: { message: OutreachChatMessage }) => {
  const { senderType, senderName, body, createdAt } = message
  const time = formatChatTime(createdAt)
  if (senderType === 'system')
    return (
      <p className="mx-auto max-w-[85%] whitespace-pre-wrap text-center text-faint text-xs wrap-anywhere">
        {body} · {time}
      </p>
    )
  // True for a message from any admin, not just the signed-in one, so the sender's name above the
  // text tells colleagues apart.
  const isOwn = senderType === 'admin'
  return (
    <div className={`w-fit max-w-[75%] ${isOwn ? 'ml-auto' : ''}`}>
      <div className={`rounded-lg px-3 py-2 ${isOwn ? 'bg-accent text-on-accent' : 'bg-sunken'}`}>
        {isOwn && senderName && <p className="font-medium text-xs">{senderName}</p>}
        <MessageText text={body} linkClass={isOwn ? 'text-on-accent' : 'text-blue-ink'} />
      </div>
      <p className="mt-0.5 text-right text-faint text-xs">{time}</p>
    </div>
  )
})
