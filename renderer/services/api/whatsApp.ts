import { queryOptions } from '@tanstack/react-query'
import type {
  WhatsAppConnectionStatus,
  WhatsAppMessageDirection,
  WhatsAppMessageStatus,
  WhatsAppMessageType,
  WhatsAppTemplateStatus,
  WhatsAppTokenType,
} from '../enums/whatsapp'
import { bytes, get, getAnswer, getList, once, path, post, put, quiet, withLists } from '../http/calls'
import type { PaymentLinkDelivery } from './paymentLinks'

/** The business's number. Its access token never leaves the server. */
export interface WhatsAppAccount {
  isConnected: boolean
  status: WhatsAppConnectionStatus
  statusName: string
  verifiedName?: string | null
  displayPhoneNumber?: string | null
  phoneNumberId?: string | null
  wabaId?: string | null
  /** "GREEN", "YELLOW" or "RED". */
  qualityRating?: string | null
  /** Such as "TIER_1K". */
  messagingLimitTier?: string | null
  tokenType?: WhatsAppTokenType
  connectedAt?: string | null
  /** New messages only arrive while this is true. */
  webhookSubscribed?: boolean
  lastErrorMessage?: string | null
}

/** The platform's app at Meta, through which a business can sign up by itself. */
export interface WhatsAppSignupConfig {
  isConfigured: boolean
  appId?: string | null
  configurationId?: string | null
  graphApiVersion?: string | null
  redirectUri?: string | null
}

interface ManualConnection {
  phoneNumberId: string
  accessToken: string
  wabaId: string | null
}

export interface WhatsAppConversation {
  id: string
  customerPhone: string
  customerName?: string | null
  /** The customer record to which the phone number belongs. */
  customerId?: string | null
  lastMessageAt?: string | null
  lastMessagePreview?: string | null
  unreadCount: number
  isArchived: boolean
  /** The state when the server sent the response. `customerWindowExpiresAt` tells whether it still applies. */
  isWindowOpen: boolean
  customerWindowExpiresAt?: string | null
}

export interface WhatsAppMessage {
  id: string
  direction: WhatsAppMessageDirection
  messageType: WhatsAppMessageType
  messageTypeName: string
  body?: string | null
  templateName?: string | null
  /** Set when a file comes with the message. */
  mediaId?: string | null
  status: WhatsAppMessageStatus
  statusName: string
  errorMessage?: string | null
  createdAt: string
  sentAt?: string | null
}

/** A page of messages, the newest first, with the state of their conversation. */
export interface WhatsAppMessagePage {
  items: WhatsAppMessage[]
  totalCount: number
  customerName?: string | null
  isWindowOpen?: boolean
  customerWindowExpiresAt?: string | null
}

interface WhatsAppConversationPage {
  items: WhatsAppConversation[]
  totalCount: number
}

export interface WhatsAppTemplate {
  id: string
  name: string
  /** Such as "tr" or "en_US". */
  language: string
  category: string
  headerText?: string | null
  /** Contains placeholders for values: "Sayın {{1}}, …". */
  bodyText: string
  footerText?: string | null
  status: WhatsAppTemplateStatus
  statusName: string
  rejectionReason?: string | null
  lastSyncedAt?: string | null
}

export type NewWhatsAppTemplate = Pick<WhatsAppTemplate, 'name' | 'language' | 'category' | 'bodyText'> &
  Record<'headerText' | 'footerText', string | null>

export interface TemplateMessage {
  templateName: string
  language: string
  /** Values for the template's placeholders, in the same order. */
  parameters: string[]
}

/** Settings of the server's bot, which answers customers. */
export interface WhatsAppMenuSettings {
  isBotEnabled: boolean
  welcomeMessage: string | null
  triggerKeywords: string[]
  menuButtonLabel: string | null
  orderButtonLabel: string | null
  contactButtonLabel: string | null
  menuUrlOverride: string | null
  /** The answer to the contact button, at any hour. */
  awayMessage: string | null
  /** Not shown on any screen. Must be sent back unchanged. */
  workingHoursJson: string | null
}

interface ConversationFilter {
  search?: string
  includeArchived: boolean
  page: number
  pageSize: number
}

const conversationPath = (id: string) => path`/whatsapp/conversations/${id}`
const sentOnce = (idempotencyKey: string) => ({ ...quiet, ...once(idempotencyKey) })

export const whatsAppApi = {
  getAccount: () => get<WhatsAppAccount>('/whatsapp/account', undefined, quiet),
  getSignupConfig: () => get<WhatsAppSignupConfig>('/whatsapp/signup-config', undefined, quiet),
  connect: (data: { code: string; redirectUri: string | null }) => post('/whatsapp/connect', data, quiet),
  connectManual: (data: ManualConnection) => post('/whatsapp/connect-manual', data, quiet),
  disconnect: () => post('/whatsapp/disconnect', undefined, quiet),
  getConversations: (filter: ConversationFilter) =>
    withLists(get<WhatsAppConversationPage>('/whatsapp/conversations', filter, quiet), 'items'),
  getMessages: (id: string, filter: { page: number; pageSize: number }) =>
    withLists(get<WhatsAppMessagePage>(`${conversationPath(id)}/messages`, filter, quiet), 'items'),
  sendMessage: (id: string, text: string, idempotencyKey: string) =>
    post(`${conversationPath(id)}/messages`, { body: text }, sentOnce(idempotencyKey)),
  sendTemplate: (id: string, data: TemplateMessage, idempotencyKey: string) =>
    post(`${conversationPath(id)}/template`, data, sentOnce(idempotencyKey)),
  markRead: (id: string) => post(`${conversationPath(id)}/read`, undefined, quiet),
  setArchived: (id: string, isArchived: boolean) => post(`${conversationPath(id)}/archive`, { isArchived }, quiet),
  /** Returns a picture or file as a blob with its content type. Customers may send web pages too. */
  async getMedia(messageId: string): Promise<Blob> {
    const options = { ...bytes, ...quiet, mayBeWebPage: true }
    const answer = await getAnswer<Blob>(path`/whatsapp/messages/${messageId}/media`, undefined, options)
    const [type = ''] = String(answer.headers['content-type'] ?? '').split(';')
    return new Blob([answer.data], { type: type.trim() || answer.data.type || 'application/octet-stream' })
  },
  getTemplates: () => getList<WhatsAppTemplate>('/whatsapp/templates', undefined, quiet),
  syncTemplates: () => post<WhatsAppTemplate[]>('/whatsapp/templates/sync', undefined, quiet),
  createTemplate: (data: NewWhatsAppTemplate, idempotencyKey: string) =>
    post('/whatsapp/templates', data, sentOnce(idempotencyKey)),
  getMenuSettings: () => get<WhatsAppMenuSettings>('/whatsapp/menu-settings', undefined, quiet),
  updateMenuSettings: (data: WhatsAppMenuSettings) => put<WhatsAppMenuSettings>('/whatsapp/menu-settings', data, quiet),
  sendPaymentLink: (data: { paymentLinkId: string; phone: string }, idempotencyKey: string) =>
    post<PaymentLinkDelivery>('/whatsapp/send-payment-link', data, sentOnce(idempotencyKey)),
}

export const whatsAppAccountQuery = () =>
  queryOptions({
    queryKey: ['whatsapp-account'],
    queryFn: () => whatsAppApi.getAccount(),
    meta: { shows: ['settings'] },
  })

export const whatsAppTemplatesQuery = () =>
  queryOptions({
    queryKey: ['whatsapp-templates'],
    queryFn: () => whatsAppApi.getTemplates(),
    meta: { shows: ['settings'] },
  })
