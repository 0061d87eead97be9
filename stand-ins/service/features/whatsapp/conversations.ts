/*
 * Keeps each business's WhatsApp conversations, one for each phone number, and plays both sides of
 * them. `customerWrites` stores an incoming message, opens the 24-hour window, lets the menu bot
 * answer and notifies the business. The business answers through the routes or `sendLinkMessage`,
 * which end in `businessWrites`; free text needs an open window, a template doesn't. Delivery
 * status, window state and customer names aren't stored but worked out at each read. Both sides
 * append through `addMessage`, which keeps messages in the order of writing.
 */
import { randomUUID } from 'node:crypto'
import {
  WhatsAppMessageDirection as Direction,
  WhatsAppMessageStatus as Status,
  WhatsAppMessageType as Type,
} from '@/services/enums/whatsapp'
import { normalizePhone } from '@/utils/phones'
import { feature, get, post } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { fullName, type Tenant } from '../../people'
import { invalid, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'
import { customers } from '../customers/customers'
import { isUnreachable } from '../notifications/messages'
import { isConnected } from './account'
import { botAnswer } from './menuBot'
import { paymentLinkTemplate, readTemplateMessage } from './templates'

interface Message {
  id: string
  direction: Direction
  messageType: Type
  body: string | null
  templateName: string | null
  mediaId: string | null
  /** Why the message didn't arrive; null when it did. */
  failure: string | null
  createdAt: string
}

export const conversations = table({
  /** Digits with the country code, without a plus sign. */
  customerPhone: '',
  unreadCount: 0,
  isArchived: false,
  customerWindowExpiresAt: null as string | null,
  /** The oldest first. */
  messages: [] as Message[],
})
type Conversation = RowOf<typeof conversations>

interface MediaFile {
  type: string
  bytes: Uint8Array
}
const NO_FILE: MediaFile = { type: '', bytes: new Uint8Array() }
/**
 * Files are stored apart from the messages, which carry only the file's id, so lists of messages
 * never include the bytes.
 */
const mediaFiles = table(NO_FILE)

const TYPE_NAMES = {
  [Type.Text]: 'Metin',
  [Type.Image]: 'Görsel',
  [Type.Document]: 'Belge',
  [Type.Audio]: 'Ses kaydı',
  [Type.Video]: 'Video',
  [Type.Interactive]: 'Etkileşimli mesaj',
  [Type.Template]: 'Şablon',
  [Type.Location]: 'Konum',
  [Type.Sticker]: 'Çıkartma',
  [Type.Unsupported]: 'Desteklenmeyen mesaj',
}

const STATUS_NAMES = {
  [Status.Queued]: 'Kuyrukta',
  [Status.Sent]: 'Gönderildi',
  [Status.Delivered]: 'İletildi',
  [Status.Read]: 'Okundu',
  [Status.Failed]: 'Gönderilemedi',
}

const DELIVERED_AFTER_MS = 2000
const READ_AFTER_MS = 8000

/**
 * Derives the status from the message's age, so no timer has to update it: an outgoing message is
 * sent at 1 second, delivered from 2 and read from 8. A failure outranks the age, and incoming
 * messages count as read at once.
 */
function statusOf({ direction, failure, createdAt }: Message) {
  if (failure) return Status.Failed
  const age = Date.now() - Date.parse(createdAt)
  if (direction === Direction.Inbound || age >= READ_AFTER_MS) return Status.Read
  return age >= DELIVERED_AFTER_MS ? Status.Delivered : Status.Sent
}

const viewMessage = (message: Message) => ({
  ...message,
  messageTypeName: TYPE_NAMES[message.messageType],
  status: statusOf(message),
  statusName: STATUS_NAMES[statusOf(message)],
  errorMessage: message.failure,
  sentAt: message.direction === Direction.Outbound ? message.createdAt : null,
})

const WINDOW_MS = 24 * 60 * 60_000
/**
 * A conversation in which the customer never wrote has no expiry: `Date.parse('')` gives NaN, and
 * a comparison with NaN is false, so the window is closed.
 */
const isOpen = ({ customerWindowExpiresAt }: Conversation) => Date.parse(customerWindowExpiresAt ?? '') > Date.now()

/**
 * Conversations hold normalized numbers, so customers' numbers are normalized, too, before they
 * are matched. If two customers share a number, the later one in the list gives the name.
 */
const customersByPhone = (tenant: Tenant) =>
  new Map(customers(tenant).all.map(customer => [normalizePhone(customer.phone), customer]))

/**
 * Leaves out the messages and shows only the last one as a preview. A file without a text shows
 * the name of its type, such as "Görsel". For an unknown number, customer id and name are null.
 */
function view(conversation: Conversation, known: ReturnType<typeof customersByPhone>) {
  const { messages, ...rest } = conversation
  const customer = known.get(rest.customerPhone)
  const last = messages.at(-1)
  return {
    ...rest,
    customerId: customer?.id ?? null,
    customerName: customer ? fullName(customer) : null,
    lastMessageAt: last?.createdAt ?? null,
    lastMessagePreview: last ? last.body || TYPE_NAMES[last.messageType] : null,
    isWindowOpen: isOpen(conversation),
  }
}

/**
 * Fills in what the caller leaves out. `createdAt` is taken out separately, so that passing
 * undefined also means now; all other given fields override the defaults because they are spread
 * last.
 */
function addMessage(
  { messages }: Conversation,
  direction: Direction,
  { createdAt = new Date().toISOString(), ...message }: Partial<Message>,
) {
  const added = {
    id: randomUUID(),
    direction,
    messageType: Type.Text,
    body: null,
    templateName: null,
    mediaId: null,
    failure: null,
    createdAt,
    ...message,
  }
  messages.push(added)
  return added
}

const conversationWith = (tenant: Tenant, phone: string) =>
  conversations(tenant).all.find(({ customerPhone }) => customerPhone === phone)

/** A customer's message that isn't only text. */
interface SentFile {
  messageType: Type
  body?: string
  file?: MediaFile
}

/** Acts as a customer who writes. For the next 24 hours, the business may answer with any text. */
export function customerWrites(
  service: Service,
  tenant: Tenant,
  phone: string,
  sent: string | SentFile,
  createdAt = new Date().toISOString(),
) {
  // A number that can't be normalized is used as written, here and in `sendLinkMessage`, so both
  // find the same conversation.
  const customerPhone = normalizePhone(phone) ?? phone
  const conversation = conversationWith(tenant, customerPhone) ?? conversations(tenant).add({ customerPhone })
  const { file, ...message } = typeof sent === 'string' ? { body: sent, file: undefined } : sent
  const mediaId = file ? mediaFiles(tenant).add(file).id : null
  // Must be read before the message is added, since afterwards the list is never empty and the bot
  // would not greet a new customer.
  const isFirst = conversation.messages.length === 0
  const added = addMessage(conversation, Direction.Inbound, { ...message, mediaId, createdAt })
  conversation.unreadCount++
  conversation.isArchived = false
  // Counts from the time of the message, not from now: one dated 25 hours back leaves the window
  // closed. Each further message sets the end anew.
  conversation.customerWindowExpiresAt = new Date(Date.parse(createdAt) + WINDOW_MS).toISOString()
  const answer = botAnswer(tenant, message.body ?? '', isFirst)
  // The answer carries the same time as the question, so only its place in the list puts it after
  // it. It doesn't change the unread count.
  if (answer) addMessage(conversation, Direction.Outbound, { messageType: Type.Interactive, body: answer, createdAt })
  const { id: conversationId, unreadCount, customerWindowExpiresAt } = conversation
  // Built after the changes above, so the receiver gets the new unread count and window end and
  // the time of the customer's message, not the bot's.
  const payload = { conversationId, createdAt: added.createdAt, unreadCount, customerWindowExpiresAt }
  service.push('WhatsAppMessageReceived', payload, tenant)
  return conversation
}

/** Adds a message from the business. `failure` tells later whether it arrived. */
export const businessWrites = (conversation: Conversation, message: Partial<Message>) =>
  addMessage(conversation, Direction.Outbound, {
    failure: isUnreachable(conversation.customerPhone) ? 'Bu numaraya WhatsApp mesajı iletilemiyor.' : null,
    ...message,
  })

/**
 * Sends a payment link: as text while the business may write freely, otherwise with its template. Returns the reason
 * when neither is possible.
 */
export function sendLinkMessage(tenant: Tenant, phone: string, text: string, templateValues: string[]) {
  // A returned string is a reason for refusal, a returned object the message that was added.
  if (!isConnected(tenant)) return 'NOT_CONNECTED'
  const customerPhone = normalizePhone(phone) ?? phone
  const known = conversationWith(tenant, customerPhone)
  // While the window is open, the template isn't looked up and `templateValues` goes unused. With
  // a closed window or an unknown number, an approved template is the only way.
  const template = known && isOpen(known) ? undefined : paymentLinkTemplate(tenant, templateValues)
  if (!template && !(known && isOpen(known))) return 'WINDOW_CLOSED'
  const message = template ? { messageType: Type.Template, ...template } : { body: text }
  // A conversation for a new number is created only here, after all checks, so a refused link
  // leaves no empty conversation behind.
  return businessWrites(known ?? conversations(tenant).add({ customerPhone }), message)
}

function openConversation(tenant: Tenant, id: string) {
  const conversation = conversations(tenant).find(id)
  if (!conversation) throw new Refusal(404, 'Sohbet bulunamadı.', 'CONVERSATION_NOT_FOUND')
  return conversation
}

/**
 * Guards sending only: conversations can still be read, archived and marked as read while the
 * account is disconnected.
 */
function requireConnection(tenant: Tenant) {
  if (!isConnected(tenant)) throw new Refusal(400, 'WhatsApp hesabı bağlı değil.', 'NOT_CONNECTED')
}

feature({
  module: 'whatsapp',
  routes: [
    get('/whatsapp/conversations', ({ tenant, query }) => {
      const known = customersByPhone(tenant)
      // Names are filled in before the selection, because the search looks at `customerName`,
      // which the stored rows lack.
      const rows = conversations(tenant).all.map(conversation => view(conversation, known))
      const selected = selectRows(rows, query, {
        search: ['customerName', 'customerPhone'],
        date: 'lastMessageAt',
        filters: { includeArchived: ({ isArchived }, wanted) => wanted === 'true' || !isArchived },
      })
      return pageOf(selected, query)
    }),
    get('/whatsapp/conversations/:id/messages', ({ tenant, query }, id) => {
      const conversation = openConversation(tenant, id)
      const { customerName, isWindowOpen, customerWindowExpiresAt } = view(conversation, customersByPhone(tenant))
      // The first page must show the newest messages. `toReversed` copies the list, so the stored
      // one keeps its order.
      const { items, totalCount } = pageOf(conversation.messages.toReversed(), query)
      return { items: items.map(viewMessage), totalCount, customerName, isWindowOpen, customerWindowExpiresAt }
    }),
    post('/whatsapp/conversations/:id/messages', ({ tenant, body }, id) => {
      requireConnection(tenant)
      const conversation = openConversation(tenant, id)
      if (!isOpen(conversation)) throw new Refusal(400, '24 saatlik pencere kapalı.', 'WINDOW_CLOSED')
      const text = body.text('body')
      // Exactly 4096 characters still pass.
      if (text.length > 4096) throw invalid('Mesaj çok uzun.')
      // A number that can't be reached doesn't refuse the request: the message is stored and shown
      // as failed, with the reason in `errorMessage`.
      return viewMessage(businessWrites(conversation, { body: text }))
    }),
    post('/whatsapp/conversations/:id/template', ({ tenant, body }, id) => {
      requireConnection(tenant)
      // The window isn't checked, since templates may be sent at any time. An unapproved template
      // is refused before the conversation is looked up.
      const message = { messageType: Type.Template, ...readTemplateMessage(tenant, body) }
      return viewMessage(businessWrites(openConversation(tenant, id), message))
    }),
    post('/whatsapp/conversations/:id/read', ({ tenant }, id) => {
      openConversation(tenant, id).unreadCount = 0
    }),
    post('/whatsapp/conversations/:id/archive', ({ tenant, body }, id) => {
      openConversation(tenant, id).isArchived = body.flag('isArchived')
    }),
    get('/whatsapp/messages/:id/media', ({ tenant }, id) => {
      // The address names only the message, so all conversations of this business are searched,
      // and those of others can't be reached.
      const message = conversations(tenant)
        .all.flatMap(({ messages }) => messages)
        .find(row => row.id === id)
      if (!message) throw new Refusal(404, 'Mesaj bulunamadı.', 'MESSAGE_NOT_FOUND')
      if (!message.mediaId) throw new Refusal(400, 'Medya yok.', 'NO_MEDIA')
      const file = mediaFiles(tenant).find(message.mediaId)
      if (!file) throw new Refusal(404, 'Dosya bulunamadı.', 'MEDIA_NOT_FOUND')
      return new Response(new Uint8Array(file.bytes), { headers: { 'Content-Type': file.type } })
    }),
  ],
})
