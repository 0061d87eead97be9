/*
 * Lists a ticket's messages in the order they arrive in and marks whose side each one is from.
 * MessageList owns the scrolling and the empty state, while Message draws one entry with its
 * author, time, text and files. The viewer's side is bundled into one object and handed through
 * unchanged, since it decides alignment, color, height and how files are fetched.
 */
import { type ComponentProps, useEffect, useRef } from 'react'
import type { SupportTicket, SupportTicketMessage } from '@/services/api/supportTickets'
import { SupportTicketAuthorType } from '@/services/enums/support'
import { Panel } from '@/ui/Panel'
import { SupportAttachmentList } from '@/ui/SupportAttachmentList'
import { ToneBadge } from '@/ui/ToneBadge'
import { toTrDateTimeString } from '@/utils/dates'
import { authorLabel, filesOfMessage } from '../ticketRules'

interface TicketSide {
  admin: boolean
  compact: boolean
  /**
   * Borrows the type from the attachment list, so the two can't drift apart.
   */
  fetchContent: ComponentProps<typeof SupportAttachmentList>['fetchContent']
}

export function MessageList({ ticket, side }: { ticket: SupportTicket; side: TicketSide }) {
  const messages = ticket.messages ?? []
  const list = useRef<HTMLUListElement>(null)
  // Undefined for an empty list, in which case the effect below does nothing. The last message is
  // taken as the newest.
  const newestId = messages.at(-1)?.id
  // Depends on the id instead of the array: a refetch that brings a new array with the same last
  // message leaves the reader's scroll position alone, and a new last message moves the list to
  // its end.
  useEffect(() => {
    // Only the quick view's list scrolls by itself.
    if (newestId) list.current?.scrollTo({ top: list.current.scrollHeight })
  }, [newestId])
  return (
    <Panel
      title={`Yazışma (${messages.length} mesaj)`}
      empty={messages.length === 0 && 'Henüz yazışma yok. İlk yanıt geldiğinde burada görünecek.'}
    >
      <ul ref={list} className={`space-y-3 ${side.compact ? 'max-h-[45vh] overflow-y-auto' : ''}`}>
        {messages.map(message => (
          <Message key={message.id} message={message} ticket={ticket} side={side} />
        ))}
      </ul>
    </Panel>
  )
}

/**
 * The order of the checks matters. An internal note written by the team is also the team's own
 * message, and it must look like a note first: it gets the dashed amber border, not the accent
 * color.
 */
function toneOf({ isInternalNote, authorType }: SupportTicketMessage, isOwn: boolean) {
  if (isInternalNote) return 'border-dashed border-amber bg-amber-soft'
  if (isOwn) return 'border-transparent bg-accent-soft'
  return authorType === SupportTicketAuthorType.System
    ? 'border-transparent bg-gray-soft'
    : 'border-transparent bg-blue-soft'
}

interface MessageProps {
  message: SupportTicketMessage
  ticket: SupportTicket
  side: TicketSide
}

function Message({ message, ticket, side }: MessageProps) {
  const { authorType, authorTypeLabel, isInternalNote, createdAt, body } = message
  // "Own" means the viewer's side, not the viewer. To the team a colleague's message is own too,
  // and a system message is own to neither side.
  const isOwn = authorType === (side.admin ? SupportTicketAuthorType.Admin : SupportTicketAuthorType.Tenant)
  // Shown in the small pill, and also in place of the name when that is missing or holds nothing
  // but spaces.
  const typeLabel = authorLabel(authorType, authorTypeLabel)
  return (
    <li className={`rounded-lg border p-3 ${isOwn ? 'ml-8' : 'mr-8'} ${toneOf(message, isOwn)}`}>
      <div className="mb-1 flex flex-wrap items-center gap-2 text-sm">
        <span className="font-medium">{message.authorName?.trim() || typeLabel}</span>
        <span className="rounded-full border border-line-strong px-2 text-xs">{typeLabel}</span>
        {isInternalNote && <ToneBadge tone="amber">İç Not — müşteri görmez</ToneBadge>}
        <time className="ml-auto text-muted text-xs tabular-nums">{toTrDateTimeString(createdAt)}</time>
      </div>
      <p className="whitespace-pre-wrap wrap-anywhere">{body}</p>
      <SupportAttachmentList
        attachments={filesOfMessage(ticket, message)}
        fetchContent={side.fetchContent}
        title=""
        hideWhenEmpty
      />
    </li>
  )
}
