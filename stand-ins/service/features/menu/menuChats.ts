/*
 * Holds the chats between guests of the public menu and the business, and serves them to the
 * business. A chat owns its messages, and addMessage is the one way they get in, whether from a
 * guest, from the business or from the seed. A guest's message also raises the unread count and
 * pushes an alert; the count goes back to 0 when the chat is marked as read. Clients can poll a
 * chat by sending the last message id they know.
 */
import type { MenuChatMessage } from '@/services/api/menuChat'
import { MenuChatSenderType, MenuChatThreadStatus } from '@/services/enums/menu'
import { minutesAgo } from '../../days'
import { feature, get, post, put } from '../../feature'
import type { Tenant } from '../../people'
import { Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'

const { Open, Closed } = MenuChatThreadStatus
const { Guest, Business } = MenuChatSenderType

export const menuChats = table({
  customerName: '',
  customerPhone: '',
  relatedOrderNo: null as string | null,
  status: Open as MenuChatThreadStatus,
  unreadForTenant: 0,
  messages: [] as MenuChatMessage[],
})
type MenuChat = RowOf<typeof menuChats>

/**
 * Shared by the chats of all tenants, so ids within one chat can have gaps but still rise.
 */
let lastMessageNumber = 0

/** Ids sort in the order of their messages. */
function addMessage(
  { messages }: MenuChat,
  message: string,
  senderType: MenuChatSenderType,
  createdAt = minutesAgo(0),
) {
  // The zeros make text order equal number order: m00000009 comes before m00000010, while m9 would
  // come after m10. The afterId filter depends on it.
  const id = `m${String(++lastMessageNumber).padStart(8, '0')}`
  const added = { id, message, senderType, createdAt }
  messages.push(added)
  return added
}

/** Acts as a guest who writes from the public menu. If the business has closed the chat, a new one begins. */
export function guestWrites(service: Service, tenant: Tenant, text: string, customerName = 'Deniz') {
  // A guest is recognised by the exact name alone, and a closed chat is never reopened.
  const open = menuChats(tenant).all.find(chat => chat.customerName === customerName && chat.status === Open)
  const chat = open ?? menuChats(tenant).add({ customerName })
  addMessage(chat, text, Guest)
  // Only a guest's message counts as unread. An answer by the business neither raises nor clears
  // the count.
  chat.unreadForTenant++
  service.push('RestoAlert', { type: 'menu_chat', threadId: chat.id, customerName, preview: text }, tenant)
  return chat
}

const lastMessageOf = ({ messages }: MenuChat) => messages.at(-1)

function viewThread(chat: MenuChat) {
  // The list carries a preview instead of the messages. A chat without messages has an undefined
  // preview and time.
  const { messages: _, ...thread } = chat
  const last = lastMessageOf(chat)
  return { ...thread, lastMessagePreview: last?.message, lastMessageAt: last?.createdAt }
}

const unreadOf = (tenant: Tenant) => menuChats(tenant).all.filter(({ unreadForTenant }) => unreadForTenant > 0)

feature({
  module: 'qr-menu',
  routes: [
    get('/menu-chat/threads', ({ tenant, query }) => {
      // Any value other than closed, or none, asks for the open chats.
      const isClosed = query.get('status') === 'closed'
      const threads = menuChats(tenant).all.filter(({ status }) => (status !== Open) === isClosed)
      // Newest last message first. A chat without messages compares as an empty text and goes to
      // the end. The limit is applied after sorting, so it drops the oldest.
      return threads
        .map(viewThread)
        .sort((a, b) => (b.lastMessageAt ?? '').localeCompare(a.lastMessageAt ?? ''))
        .slice(0, Number(query.get('limit') ?? 50))
    }),
    get('/menu-chat/threads/unread-count', ({ tenant }) => {
      const unread = unreadOf(tenant)
      return {
        unreadThreads: unread.length,
        unreadMessages: unread.reduce((sum, { unreadForTenant }) => sum + unreadForTenant, 0),
      }
    }),
    get('/menu-chat/threads/:id/messages', ({ tenant, query }, id) => {
      const chat = menuChats(tenant).get(id)
      const afterId = query.get('afterId') ?? ''
      // Without afterId the whole chat is returned, because every id is greater than an empty
      // text.
      const messages = chat.messages.filter(message => message.id > afterId)
      const { status, unreadForTenant: unread } = chat
      // The lastMessageId is null when nothing new has come, so a client that polls has to keep
      // the id it had.
      return { threadId: id, status, messages, lastMessageId: messages.at(-1)?.id ?? null, unread }
    }),
    post('/menu-chat/threads/:id/messages', ({ tenant, body }, id) => {
      const chat = menuChats(tenant).get(id)
      // Checked before anything is added, so a closed chat stays as it was.
      if (chat.status !== Open) throw new Refusal(409, 'Bu sohbet kapatılmış.')
      return addMessage(chat, body.text('message'), Business)
    }),
    put('/menu-chat/threads/:id/read', ({ tenant }, id) => {
      menuChats(tenant).change(id, { unreadForTenant: 0 })
    }),
    put('/menu-chat/threads/:id/close', ({ tenant }, id) => {
      // The guest's next message then begins a new chat, as guestWrites looks for open ones only.
      menuChats(tenant).change(id, { status: Closed })
    }),
  ],
  seed: ({ restaurant }) => {
    for (const { messages, begunMinutesAgo, ...details } of DEMO_CHATS) {
      const chat = menuChats(restaurant).add(details)
      // Each message is one minute younger than the one before: a chat begun 34 minutes ago has
      // messages from 34 and 33 minutes ago. With more messages than minutes, the last ones would
      // lie in the future.
      for (const [index, [senderType, text]] of messages.entries())
        addMessage(chat, text, senderType, minutesAgo(begunMinutesAgo - index))
    }
  },
})

interface DemoChat extends Partial<Omit<MenuChat, 'messages'>> {
  /** Age of the first message. The next ones follow a minute apart. */
  begunMinutesAgo: number
  messages: [senderType: MenuChatSenderType, text: string][]
}

/**
 * The seed reads this constant, which is declared below it, so the seed may run only after the
 * module has loaded. The unread count is set by hand, because addMessage doesn't touch it.
 */
const DEMO_CHATS: DemoChat[] = [
  {
    customerName: 'Deniz Arslan',
    customerPhone: '0533 000 48 16',
    relatedOrderNo: 'QR-2087',
    begunMinutesAgo: 34,
    messages: [
      [Guest, 'Merhaba, siparişime bir ayran ekleyebilir misiniz?'],
      [Business, 'Tabii, ekledik. Afiyet olsun!'],
    ],
  },
  {
    unreadForTenant: 1,
    begunMinutesAgo: 95,
    messages: [
      [Guest, 'Mercimek çorbasında et suyu var mı?'],
      [Business, 'Hayır, sebze suyuyla pişiriyoruz.'],
      [Guest, 'Harika, teşekkürler.'],
    ],
  },
  {
    customerName: 'Burak Çetin',
    status: Closed,
    begunMinutesAgo: 60 * 26,
    messages: [
      [Guest, 'Cumartesi akşamı sekiz kişilik masa ayırtabilir miyiz?'],
      [Business, 'Saat 20.00 için bahçede ayırdık.'],
    ],
  },
]
