import { type QueryClient, queryOptions } from '@tanstack/react-query'
import {
  type WhatsAppConversation,
  type WhatsAppMessage,
  type WhatsAppMessagePage,
  whatsAppApi,
} from '@/services/api/whatsApp'
import { WhatsAppMessageDirection, WhatsAppMessageType } from '@/services/enums/whatsapp'
import { parseServerTimestamp } from '@/utils/dates'

// Messages arrive while the user scrolls, reads and answers. Therefore each answer of the server is merged into the
// cached rows and never replaces them. Unchanged records stay the same objects, so that only changed rows are rendered.
// A message changes no subject: all loaded pages of chats would be fetched again.

const CONVERSATIONS_PAGE_SIZE = 30
const MESSAGES_PAGE_SIZE = 50

interface Held<Row> {
  rows: readonly Row[]
  /** Number of records on the server, whether loaded or not. */
  totalCount: number
}

export type ConversationList = Held<WhatsAppConversation>

/** The messages, oldest first, and their conversation's data from the server's last answer. */
export interface Thread extends Held<WhatsAppMessage> {
  customerName?: string | null
  isWindowOpen?: boolean
  customerWindowExpiresAt?: string | null
}

export const hasMore = ({ rows, totalCount }: Held<unknown>) => rows.length < totalCount

/** Number of the page with the first record that isn't cached yet. */
export const nextPage = ({ rows }: Held<unknown>, pageSize: number) => Math.floor(rows.length / pageSize) + 1

export const timeOf = (text: string | null | undefined) => parseServerTimestamp(text)?.getTime() ?? 0

const isSame = <Row extends object>(held: Row, fresh: Row) =>
  Object.entries(fresh).every(([name, value]) => Object.is(Reflect.get(held, name), value))

/** Each record once, in its newer copy. */
function merge<Row extends { id: string }>(held: readonly Row[], fresh: readonly Row[], isCurrent = isSame<Row>) {
  const rows = new Map(held.map(row => [row.id, row]))
  for (const row of fresh) {
    const known = rows.get(row.id)
    if (!known || !isCurrent(known, row)) rows.set(row.id, row)
  }
  return [...rows.values()]
}

// Conversations

const newestFirst = (rows: readonly WhatsAppConversation[]) =>
  rows.toSorted((a, b) => timeOf(b.lastMessageAt) - timeOf(a.lastMessageAt))

interface ConversationPage {
  items: readonly WhatsAppConversation[]
  totalCount: number
}

/** A live event may have brought the cached row a newer message than a slower answer contains. */
const isStillCurrent = (held: WhatsAppConversation, fresh: WhatsAppConversation) =>
  isSame(held, fresh) || timeOf(held.lastMessageAt) > timeOf(fresh.lastMessageAt)

/** Merges a further page. */
export const withMoreConversations = (
  held: Pick<ConversationList, 'rows'>,
  { items, totalCount }: ConversationPage,
): ConversationList => ({ rows: newestFirst(merge(held.rows, items, isStillCurrent)), totalCount })

/**
 * Merges the first page after a refetch. That page is complete down to its last row: newer cached rows that it lacks
 * were archived or no longer match the filter. Older rows stay, even if a new chat has pushed them off the first page.
 */
export function withFreshTop(held: ConversationList, { items, totalCount }: ConversationPage): ConversationList {
  const isWhole = items.length >= totalCount
  const end = timeOf(items.at(-1)?.lastMessageAt)
  const known = new Set(items.map(({ id }) => id))
  const rows = held.rows.filter(row => known.has(row.id) || (!isWhole && timeOf(row.lastMessageAt) <= end))
  return withMoreConversations({ rows }, { items, totalCount })
}

const LISTS = ['whatsapp-conversations'] as const

export interface ListFilter {
  search: string
  includeArchived: boolean
}

const loadConversations = ({ search, includeArchived }: ListFilter, page: number) =>
  whatsAppApi.getConversations({
    search: search || undefined,
    includeArchived,
    page,
    pageSize: CONVERSATIONS_PAGE_SIZE,
  })

/** A refetch loads as many pages as are cached. */
export const conversationsQuery = (filter: ListFilter) =>
  queryOptions({
    queryKey: [...LISTS, filter],
    queryFn: async ({ client, queryKey }): Promise<ConversationList> => {
      const held = () => client.getQueryData<ConversationList>(queryKey)?.rows ?? []
      const pages = Math.max(1, Math.ceil(held().length / CONVERSATIONS_PAGE_SIZE))
      let list: ConversationList = { rows: [], totalCount: 0 }
      for (let page = 1; page <= pages; page++)
        list = withMoreConversations(list, await loadConversations(filter, page))
      const found = new Set(list.rows.map(({ id }) => id))
      const rows = held().filter(({ id }) => found.has(id))
      return withMoreConversations({ rows }, { items: list.rows, totalCount: list.totalCount })
    },
    // Other writes about messages concern other chats: each would load all pages again.
    meta: { shows: ['customers'] },
    structuralSharing: false,
  })

export async function loadMoreConversations(client: QueryClient, filter: ListFilter) {
  const { queryKey } = conversationsQuery(filter)
  const held = client.getQueryData(queryKey)
  if (!held || !hasMore(held)) return
  const page = await loadConversations(filter, nextPage(held, CONVERSATIONS_PAGE_SIZE))
  client.setQueryData(queryKey, now => now && withMoreConversations(now, page))
}

const MOST_TRIES = 3

/** Fetches conversations that the live events missed. Fails silently: the next event or tick repairs it. */
export async function refreshTop(client: QueryClient, filter: ListFilter) {
  const { queryKey } = conversationsQuery(filter)
  try {
    for (let tries = 0; tries < MOST_TRIES; tries++) {
      const held = client.getQueryData(queryKey)
      if (!held) return
      const page = await loadConversations(filter, 1)
      // A live event has changed the list since the request began, so this answer may be outdated.
      if (client.getQueryData(queryKey) !== held) continue
      client.setQueryData(queryKey, withFreshTop(held, page))
      return
    }
  } catch {}
}

type ConversationPatch = Partial<Omit<WhatsAppConversation, 'id'>>

/** The list with one row changed; the same list when it lacks the row or nothing changes. */
export function withPatch(held: ConversationList, id: string, patch: ConversationPatch): ConversationList {
  const given = Object.fromEntries(Object.entries(patch).filter(([, value]) => value !== undefined))
  const row = held.rows.find(row => row.id === id)
  if (!row || isSame(row, { ...row, ...given })) return held
  return { ...held, rows: newestFirst(held.rows.map(other => (other === row ? { ...row, ...given } : other))) }
}

/** Changes a conversation in every cached list. Returns whether any list contains it. */
export function patchConversation(client: QueryClient, id: string, patch: ConversationPatch): boolean {
  const lists = client.getQueriesData<ConversationList>({ queryKey: LISTS })
  for (const [queryKey, held] of lists) {
    const patched = held && withPatch(held, id, patch)
    if (patched !== held) client.setQueryData(queryKey, patched)
  }
  return lists.some(([, held]) => held?.rows.some(row => row.id === id))
}

export const reloadConversations = (client: QueryClient) => client.invalidateQueries({ queryKey: LISTS })

// Messages

/** An answer within this time is the menu bot's: no employee reads and writes so quickly. */
const BOT_ANSWER_MS = 5000

/** Whether an employee has sent the message. The menu bot's messages are interactive, or answer at once. */
export function isFromStaff(
  { direction, messageType, createdAt }: WhatsAppMessage,
  index: number,
  thread: readonly WhatsAppMessage[],
) {
  const before = thread[index - 1]
  const answersAtOnce =
    before?.direction === WhatsAppMessageDirection.Inbound &&
    timeOf(createdAt) - timeOf(before.createdAt) < BOT_ANSWER_MS
  return (
    direction === WhatsAppMessageDirection.Outbound && messageType !== WhatsAppMessageType.Interactive && !answersAtOnce
  )
}

/**
 * Merges the newest page. If it shares no message with the cached ones, messages between them are missing and would
 * never be loaded: the thread then consists of this page alone.
 */
export function withNewestMessages(held: Thread | undefined, page: WhatsAppMessagePage): Thread {
  const { items, ...rest } = page
  const known = new Set(held?.rows.map(({ id }) => id))
  const isConnected = items.some(({ id }) => known.has(id))
  return { ...rest, rows: oldestFirst(isConnected && held ? merge(held.rows, items) : items.toReversed()) }
}

export const withOlderMessages = (held: Thread, { items, totalCount }: WhatsAppMessagePage): Thread => ({
  ...held,
  totalCount,
  rows: oldestFirst(merge(items.toReversed(), held.rows)),
})

const oldestFirst = (rows: readonly WhatsAppMessage[]) =>
  rows.toSorted((a, b) => timeOf(a.createdAt) - timeOf(b.createdAt))

const loadMessages = (id: string, page: number, pageSize = MESSAGES_PAGE_SIZE) =>
  whatsAppApi.getMessages(id, { page, pageSize })

/** The changes of a conversation's row that follow from a page of its messages. */
function conversationPatch({ items, ...page }: WhatsAppMessagePage): ConversationPatch {
  const { customerName, customerWindowExpiresAt, isWindowOpen } = page
  const [newest] = items
  return {
    customerName,
    customerWindowExpiresAt,
    isWindowOpen,
    ...(newest && {
      lastMessagePreview: newest.body?.trim() || newest.messageTypeName,
      lastMessageAt: newest.createdAt,
    }),
  }
}

async function loadNewest(client: QueryClient, id: string): Promise<WhatsAppMessagePage> {
  const page = await loadMessages(id, 1)
  patchConversation(client, id, conversationPatch(page))
  return page
}

export const threadQuery = (id: string) =>
  queryOptions({
    queryKey: ['whatsapp-messages', id],
    queryFn: async ({ client, queryKey }): Promise<Thread> => {
      const page = await loadNewest(client, id)
      return withNewestMessages(client.getQueryData(queryKey), page)
    },
    meta: { shows: [] },
    structuralSharing: false,
    refetchOnMount: 'always',
  })

/** Fetches the new messages of an opened conversation. Fails silently: the next event or tick repairs it. */
export async function refreshThread(client: QueryClient, id: string) {
  const { queryKey } = threadQuery(id)
  if (!client.getQueryData(queryKey)) return
  try {
    const page = await loadNewest(client, id)
    client.setQueryData(queryKey, now => now && withNewestMessages(now, page))
  } catch {}
}

export async function loadOlderMessages(client: QueryClient, id: string) {
  const { queryKey } = threadQuery(id)
  const held = client.getQueryData(queryKey)
  if (!held || !hasMore(held)) return
  const page = await loadMessages(id, nextPage(held, MESSAGES_PAGE_SIZE))
  client.setQueryData(queryKey, now => now && withOlderMessages(now, page))
}

/** Updates the row of a conversation that isn't open, from its last message alone. A failure isn't shown. */
export async function refreshPreview(client: QueryClient, id: string) {
  try {
    patchConversation(client, id, conversationPatch(await loadMessages(id, 1, 1)))
  } catch {}
}
