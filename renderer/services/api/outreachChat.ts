import { type QueryClient, queryOptions } from '@tanstack/react-query'
import { createErrorText, orUnreachable } from '@/utils/apiErrors'
import { jitteredPollIntervalFn } from '@/utils/polling'
import type { TenantStatus } from '../enums/users'
import { get, getList, getPage, once, path, post, put, quiet } from '../http/calls'

/** Live chats with visitors who came through an outreach link. */
export interface OutreachChatSummary {
  activeCount?: number
  unreadSessionCount?: number
  /** Visitors whose chat no administrator has joined yet. */
  waitingCount?: number
}

/** A public address: every visitor who opens it begins a session. */
export interface OutreachChatLink {
  id: string
  title: string
  /** The first message that a visitor sees. */
  welcomeMessage?: string | null
  url: string
  isActive: boolean
  expiresAt?: string | null
  createdAt: string
  sessionCount: number
  activeSessionCount: number
}

export type OutreachChatLinkTexts = Pick<OutreachChatLink, 'title'> &
  Record<'welcomeMessage' | 'expiresAt', string | null>

/** A registered business in whose records the visitor's phone number occurs. */
export interface OutreachMatchedTenant {
  tenantId: string
  name: string
  city?: string | null
  status?: TenantStatus
  /** Whose phone number it is in those records: "contact", "owner" or "staff". */
  sources?: string[]
}

export interface OutreachChatSession {
  id: string
  /** "pending" until the visitor's phone is verified. */
  status: 'pending' | 'active' | 'closed'
  adminJoined: boolean
  fullName?: string | null
  email?: string | null
  phone?: string | null
  linkTitle?: string | null
  createdAt: string
  closedAt?: string | null
  lastMessageAt?: string | null
  lastMessagePreview?: string | null
  unreadCount: number
  assignedAdminName?: string | null
  phoneVerified?: boolean
  matchedTenants?: OutreachMatchedTenant[]
  /** May exceed the length of `matchedTenants`, because the server lists only the first businesses. */
  matchedTenantTotal?: number
  tenantMatchUnavailable?: boolean
}

export interface OutreachChatMessage {
  id: string
  /** Position of the message in its session. Later messages have higher numbers. */
  seq: number
  senderType: 'visitor' | 'admin' | 'system'
  senderName?: string | null
  body: string
  createdAt: string
}

interface SessionsRequest {
  status: OutreachChatSession['status']
  search?: string
  pageNumber: number
  pageSize: number
}

const sessionPath = (id: string) => path`/admin/outreach-chat/sessions/${id}`

export const outreachChatApi = {
  getSummary: () => get<OutreachChatSummary>('/admin/outreach-chat/summary', undefined, quiet),
  getLinks: () => getList<OutreachChatLink>('/admin/outreach-chat/links', undefined, quiet),
  createLink: (data: OutreachChatLinkTexts, idempotencyKey: string) =>
    post<OutreachChatLink>('/admin/outreach-chat/links', data, { ...quiet, ...once(idempotencyKey) }),
  updateLink: (id: string, data: OutreachChatLinkTexts & { isActive: boolean }) =>
    put<OutreachChatLink>(path`/admin/outreach-chat/links/${id}`, data, quiet),
  getSessions: ({ pageNumber: page, ...filter }: SessionsRequest) =>
    getPage<OutreachChatSession>('/admin/outreach-chat/sessions', { ...filter, page }, quiet),
  /** Returns up to 100 messages that come after `afterSeq`. */
  getSession: (id: string, afterSeq = 0) =>
    get<{ session: OutreachChatSession; messages?: OutreachChatMessage[] }>(sessionPath(id), { afterSeq }, quiet),
  joinSession: (id: string) => post<OutreachChatSession>(`${sessionPath(id)}/join`, undefined, quiet),
  /** The server ignores a message whose `clientMessageId` it already knows, so a retry is safe. */
  sendMessage: (id: string, data: { body: string; clientMessageId: string }) =>
    post<OutreachChatMessage>(`${sessionPath(id)}/messages`, data, { ...quiet, ...once(data.clientMessageId) }),
  markRead: (id: string, upToSeq: number) => post(`${sessionPath(id)}/read`, { upToSeq }, quiet),
  closeSession: (id: string) => post<OutreachChatSession>(`${sessionPath(id)}/close`, undefined, quiet),
}

export const OUTREACH_MESSAGE_MAX = 2000

const textOfCode = createErrorText({
  SESSION_CLOSED: 'Görüşme sonlandırılmış; artık mesaj gönderilemez.',
  SESSION_NOT_FOUND: 'Görüşme bulunamadı.',
  LINK_NOT_FOUND: 'Görüşme linki bulunamadı.',
  EMPTY_MESSAGE: 'Mesaj boş olamaz.',
  MESSAGE_TOO_LONG: `Mesaj en fazla ${OUTREACH_MESSAGE_MAX} karakter olabilir.`,
  RATE_LIMITED: 'Çok fazla istek gönderildi. Lütfen biraz bekleyip tekrar deneyin.',
  FORBIDDEN: 'Bu işlem için yetkiniz yok.',
  TENANT_OUT_OF_SCOPE: 'Seçili işletmelerden en az biri yetki kapsamınız dışında. Listeyi yenileyip tekrar deneyin.',
})

export const outreachChatErrorMessage = orUnreachable(textOfCode)

const SUMMARY_POLL_MS = 30_000
const SUMMARY_FRESH_MS = 10_000
const LINKS_POLL_MS = 60_000
export const OUTREACH_SESSIONS_PAGE_SIZE = 30

const SUMMARY_KEY = ['outreachChat', 'summary'] as const
export const OUTREACH_SESSIONS_KEY = ['outreachChat', 'sessions'] as const
/** Filter with which the list of sessions opens. */
export const FIRST_ACTIVE_SESSIONS = {
  status: 'active',
  pageNumber: 1,
  pageSize: OUTREACH_SESSIONS_PAGE_SIZE,
} satisfies SessionsRequest
/** Prefix of the keys of all opened sessions. */
export const OUTREACH_SESSION_KEY = ['outreachChat', 'session'] as const

export const outreachChatSummaryQuery = queryOptions({
  queryKey: SUMMARY_KEY,
  queryFn: () => outreachChatApi.getSummary(),
  meta: { shows: ['messages'] },
  refetchInterval: jitteredPollIntervalFn(SUMMARY_POLL_MS),
  staleTime: SUMMARY_FRESH_MS,
})

export const outreachChatLinksQuery = queryOptions({
  queryKey: ['outreachChat', 'links'],
  queryFn: () => outreachChatApi.getLinks(),
  meta: { shows: ['messages'] },
  refetchInterval: jitteredPollIntervalFn(LINKS_POLL_MS),
  staleTime: 0,
})

/** Puts a saved link into the cached list at once. A new link comes first. */
export function showSavedLink(client: QueryClient, saved: OutreachChatLink) {
  const { queryKey } = outreachChatLinksQuery
  client.setQueryData(queryKey, links =>
    links?.some(({ id }) => id === saved.id)
      ? links.map(link => (link.id === saved.id ? saved : link))
      : links && [saved, ...links],
  )
  // A request that is already running may return the list without this link.
  return client.invalidateQueries({ queryKey })
}

/** Refreshes the data about all chats: the counts and the lists. */
export const refreshChatLists = (client: QueryClient, options?: { cancelRefetch: boolean }) =>
  Promise.all([SUMMARY_KEY, OUTREACH_SESSIONS_KEY].map(queryKey => client.invalidateQueries({ queryKey }, options)))
