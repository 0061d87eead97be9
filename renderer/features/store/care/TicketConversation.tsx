/*
 * Shows one support ticket with its messages, changes its status or priority, and sends replies.
 * All parts read the ticket through `customerTicketQuery`, so the header, the messages, the reply
 * field and the facts for both writes share one cache entry. The reply's write is created at the
 * top and handed down, because the header must lock the status while a reply is on its way. Unsent
 * text lives in a store by ticket id, outside the components. A closed ticket takes no reply and
 * no new status here, but its priority can still be changed.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Send } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { useStore } from 'zustand'
import {
  attachmentHostsQuery,
  type CustomerTicket,
  type CustomerTicketMessage,
  customerTicketQuery,
  customerTicketsApi,
  type TicketChange,
} from '@/services/api/customerCare'
import { toSelectOptions } from '@/services/enums/options'
import {
  CUSTOMER_TICKET_PRIORITY_LABELS,
  CUSTOMER_TICKET_STATUS_LABELS,
  CustomerTicketPriority,
  CustomerTicketStatus,
} from '@/services/enums/store'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn } from '@/ui/seenFacts'
import { emptySent, keptTextDrafts } from '@/ui/textDraft'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'
import { joined } from '@/utils/text'
import { allowedAttachmentHosts, safeAttachmentUrl } from './attachmentLinks'
import { CareText } from './CareText'
import { CARE_LIMITS, careErrorText, customerNameOrDefault } from './careTexts'
import { TicketPriorityBadge, TicketStatusBadge } from './ticketBadges'

/**
 * The `senderType` of the business's own messages. Any other value is treated as the customer's
 * side, both in the layout and when looking for the customer's last message.
 */
const BUSINESS = 1

const isClosed = ({ status }: CustomerTicket) => status === CustomerTicketStatus.Closed

/** The conversation between a shopper and the business, with a field to reply. */
export function TicketConversation({ ticketId }: { ticketId: string }) {
  const queryClient = useQueryClient()
  const conversation = useQuery(customerTicketQuery(ticketId))
  const reply = useReply(ticketId)
  // Undefined until the conversation has been read, which keeps the effect below from running too
  // early.
  const readCount = conversation.data?.messages?.length
  // Reading the messages changes the ticket in the list: it has no unread messages any more.
  useEffect(() => {
    // The count is the trigger: going from 3 messages to 4 refreshes the ticket list again, while
    // a refetch that still finds 3 doesn't.
    if (readCount !== undefined) queryClient.invalidateQueries({ queryKey: ['customer-support-tickets'] })
  }, [readCount, queryClient])
  return (
    <section className="min-w-0 rounded-lg border border-line bg-surface p-4">
      <QueryView
        query={conversation}
        loading={<LoadingState message="Yazışma yükleniyor..." />}
        errorTitle="Yazışma yüklenemedi."
        errorText="Talep silinmiş olabilir."
      >
        {({ ticket, messages = [] }) => (
          <div className="space-y-4">
            <Head ticket={ticket} isRefreshing={conversation.isFetching} isReplying={reply.isPending} />
            <Messages messages={messages} />
            <Reply key={ticket.id} ticket={ticket} reply={reply} />
          </div>
        )}
      </QueryView>
    </section>
  )
}

interface HeadProps {
  ticket: CustomerTicket
  isRefreshing: boolean
  /** Whether a reply is being sent. A ticket that is closed before the reply arrives refuses it for good. */
  isReplying: boolean
}

function Head({ ticket, isRefreshing, isReplying }: HeadProps) {
  const queryClient = useQueryClient()
  // Both selects use this one write, so each is locked while the other's change is being saved.
  // The facts depend on what is changed: for a priority both are false, for a status the ticket's
  // present status counts, and for closing the id of the customer's last message counts as well.
  const change = useWrite({
    async send(wanted: Partial<TicketChange>) {
      // The server takes no priority without a status: a colleague may have closed the ticket meanwhile.
      const { ticket: now } = await queryClient.fetchQuery(customerTicketQuery(ticket.id))
      // `wanted` is spread last, so a chosen status replaces the fetched one, while a priority
      // alone goes out with the ticket's present status.
      return customerTicketsApi.update(ticket.id, { status: now.status, ...wanted })
    },
    // The customer can't answer a closed ticket any more. Reading these facts also fetches the ticket for `send`.
    seen: factsIn(
      customerTicketQuery(ticket.id),
      ({ ticket: now, messages = [] }, { status }: Partial<TicketChange>) => [
        status !== undefined && now.status,
        status === CustomerTicketStatus.Closed && messages.findLast(({ senderType }) => senderType !== BUSINESS)?.id,
      ],
    ),
    changes: ['store'],
    done: 'Talep güncellendi.',
    failed: 'Talep güncellenemedi.',
    errorText: careErrorText,
  })
  // A ticket without a priority is shown as having the normal one.
  const { status, priority = CustomerTicketPriority.Normal } = ticket
  // For a closed ticket this label is the only option in the status select, as the ticket can't be
  // reopened.
  const { [CustomerTicketStatus.Closed]: closed } = CUSTOMER_TICKET_STATUS_LABELS
  return (
    <header className="flex flex-wrap items-start gap-3">
      <div className="mr-auto min-w-0">
        <p className="flex flex-wrap items-center gap-2">
          <span className="font-mono text-sm">{ticket.ticketNo}</span>
          <TicketStatusBadge value={status} label={ticket.statusName} />
          <TicketPriorityBadge value={priority} />
          {isRefreshing && <span className="text-faint text-sm">Yenileniyor...</span>}
        </p>
        <h2 className="font-semibold text-lg wrap-anywhere">{ticket.subject}</h2>
        <p className="text-muted text-sm">
          {joined(
            ' · ',
            customerNameOrDefault(ticket.customerName),
            ticket.customerPhone,
            ticket.category,
            `Açılış: ${formatTime(ticket.createdAt, 'dd.MM.yyyy HH:mm')}`,
          )}
        </p>
      </div>
      <SelectInput
        aria-label="Talep durumu"
        className="w-36!"
        options={toSelectOptions(
          isClosed(ticket) ? { [CustomerTicketStatus.Closed]: closed } : CUSTOMER_TICKET_STATUS_LABELS,
        )}
        disabled={isClosed(ticket) || change.isPending || isReplying}
        value={String(status)}
        onChange={event => change.run({ status: Number(event.target.value) })}
      />
      <SelectInput
        aria-label="Talep önceliği"
        className="w-32!"
        options={toSelectOptions(CUSTOMER_TICKET_PRIORITY_LABELS)}
        disabled={change.isPending}
        value={String(priority)}
        onChange={event => change.run({ priority: Number(event.target.value) })}
      />
      {isClosed(ticket) && (
        <p className="w-full rounded-md bg-gray-soft px-4 py-2 text-gray-ink text-sm">
          Bu talep kapatıldı. Kapatılmış bir talebe yanıt yazılamaz ve talep yeniden açılamaz; müşteri yeni bir destek
          talebi oluşturmalıdır.
        </p>
      )}
    </header>
  )
}

function Messages({ messages }: { messages: readonly CustomerTicketMessage[] }) {
  const { data } = useQuery(attachmentHostsQuery)
  const list = useRef<HTMLUListElement>(null)
  const count = messages.length
  useEffect(() => {
    // Shows the end of the conversation on opening and whenever the number of messages changes. A
    // refetch that brings the same number leaves the reader's scroll position alone.
    if (count > 0) list.current?.scrollTo({ top: list.current.scrollHeight })
  }, [count])
  // Has to stay below the hooks: returning before them would change the number of hooks when the
  // first message arrives, which React doesn't allow.
  if (count === 0) return <p className="py-6 text-center text-faint">Bu talepte henüz mesaj yok.</p>
  return (
    <ul ref={list} className="max-h-[45vh] space-y-3 overflow-y-auto">
      {messages.map(message => (
        <Message key={message.id} message={message} allowedHosts={allowedAttachmentHosts(data?.allowedHosts)} />
      ))}
    </ul>
  )
}

interface MessageProps {
  message: CustomerTicketMessage
  allowedHosts: readonly string[]
}

const Message = ({ message, allowedHosts }: MessageProps) => {
  const isOwn = message.senderType === BUSINESS
  // `||` rather than `??`, so that a name of only spaces also gives "İşletme".
  const name = isOwn ? message.senderName?.trim() || 'İşletme' : customerNameOrDefault(message.senderName)
  // Without an accepted address no link is drawn. If the message does have an attachment, a grey
  // text says so, so that the reader knows of it.
  const file = safeAttachmentUrl(message.attachmentUrl, allowedHosts)
  return (
    <li className={`rounded-lg border p-3 ${isOwn ? 'ml-8 border-transparent bg-accent-soft' : 'mr-8 border-line'}`}>
      <p className="text-muted text-sm">{name}</p>
      <p className="whitespace-pre-line wrap-anywhere">{message.message}</p>
      {file && (
        <a href={file} target="_blank" rel="noopener noreferrer" className="text-accent-ink underline">
          Ek dosya
        </a>
      )}
      {!file && message.attachmentUrl && (
        <span className="text-faint" title="Ek dosyanın adresi tanınmıyor; güvenlik nedeniyle bağlantı açılmaz.">
          Ek dosya (açılamıyor)
        </span>
      )}
      <p className="text-right text-faint text-xs tabular-nums">{formatTime(message.createdAt, 'dd.MM.yyyy HH:mm')}</p>
    </li>
  )
}

/** Unsent replies are kept while the user reads another ticket. */
const replyOf = keptTextDrafts({ title: 'Müşteri Destek Talepleri', page: '/customer-support-tickets' })

function useReply(ticketId: string) {
  // The same store that `Reply` types into, since both ask `replyOf` with the ticket's id.
  const draft = replyOf(ticketId)
  return useWrite({
    // The key goes along with the message so that a repeat of the same request can be told from a
    // second reply.
    send: (message: string, { idempotencyKey }) => customerTicketsApi.reply(ticketId, message, idempotencyKey),
    about: draft,
    seen: factsIn(customerTicketQuery(ticketId), ({ messages = [] }) => messages.length),
    changes: ['store'],
    done: 'Yanıt gönderildi.',
    failed: 'Yanıt gönderilemedi.',
    errorText: careErrorText,
    // Gets the text that was sent, because the field isn't locked during sending and the draft may
    // hold newer text by then.
    onDone: (_, sent) => emptySent(draft, sent),
  })
}

/**
 * Its key is the ticket's id, so the mark for an empty try starts afresh with another ticket,
 * while the draft comes back from its store.
 */
function Reply({ ticket, reply }: { ticket: CustomerTicket; reply: ReturnType<typeof useReply> }) {
  const draft = replyOf(ticket.id)
  const { text } = useStore(draft)
  const [wasSentEmpty, setSentEmpty] = useState(false)
  const message = text.trim()
  // Used when typing starts in an empty field: the first letter fetches the ticket, the second
  // doesn't, as `text` is no longer empty. `cancelRefetch: false` lets a fetch that is already
  // running finish instead of starting it over.
  const { refetch } = useQuery(customerTicketQuery(ticket.id))
  const submit = () => {
    // Set on every try, so a valid one takes the mark away. The error also needs an empty message
    // now, so it goes as soon as something is typed.
    setSentEmpty(!message)
    if (message) reply.run(message)
  }
  return (
    <div className="space-y-3">
      <CareText
        label="Yanıtınız"
        rows={3}
        max={CARE_LIMITS.ticketMessage}
        value={text}
        onChange={typed => {
          // The shopper may have written since the ticket was opened.
          if (!text) refetch({ cancelRefetch: false })
          draft.setState({ text: typed })
        }}
        error={wasSentEmpty && !message ? 'Mesaj boş bırakılamaz.' : undefined}
        hint={`Düz metin; en fazla ${CARE_LIMITS.ticketMessage} karakter.`}
        placeholder={
          isClosed(ticket)
            ? 'Kapatılmış talebe yanıt yazılamaz.'
            : 'Müşterinize yanıtınızı yazın. Yanıt gönderildiğinde talep "Yanıtlandı" durumuna geçer.'
        }
        disabled={isClosed(ticket)}
      />
      <div className="flex justify-end">
        <Button icon={Send} disabled={isClosed(ticket)} busy={reply.isPending && 'Gönderiliyor...'} onClick={submit}>
          Gönder
        </Button>
      </div>
    </div>
  )
}
