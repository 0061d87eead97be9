/*
 * Keeps live chats between visitors and administrators, each belonging to a link. A session begins
 * as pending, becomes active once the visitor's phone is verified, and ends as closed; both sides
 * can write only while it is active. The visitor's steps are plain functions that push an event to
 * the administrators, whose own side runs through the routes. Messages stay in their session,
 * numbered in order, and those numbers drive both the unread count and the fetching of newer
 * messages.
 */
import type { OutreachChatMessage } from '@/services/api/outreachChat'
import { normalizePhone } from '@/utils/phones'
import type { Call } from '../../call'
import { minutesAgo } from '../../days'
import { feature, get, post, put } from '../../feature'
import type { Fields } from '../../fields'
import { pageOf, searchable } from '../../lists'
import { fullName, ownersOf, type Tenant, tenants, users } from '../../people'
import { invalid, Refusal } from '../../refusal'
import type { Service } from '../../service'
import { type RowOf, table } from '../../tables'

/** Live chats with visitors who came through an outreach link. */
export const chatLinks = table({
  title: '',
  welcomeMessage: null as string | null,
  url: '',
  isActive: true,
  expiresAt: null as string | null,
  createdAt: '',
})
type ChatLink = RowOf<typeof chatLinks>

/**
 * The client's own id for a message lets a repeated request be recognised.
 */
type Message = OutreachChatMessage & { clientMessageId?: string }

export const chatSessions = table({
  linkId: '',
  status: 'pending' as 'pending' | 'active' | 'closed',
  phoneVerified: false,
  adminJoined: false,
  assignedAdminName: null as string | null,
  fullName: '',
  email: '',
  phone: '',
  createdAt: '',
  closedAt: null as string | null,
  /** The last message that an administrator has seen. */
  readSeq: 0,
  messages: [] as Message[],
})
type ChatSession = RowOf<typeof chatSessions>

const MESSAGES_AT_ONCE = 100

function addMessage(session: ChatSession, message: Pick<Message, 'senderType' | 'body'> & Partial<Message>) {
  // Numbers start at 1 and follow the length of the list, so they stay unique only as long as no
  // message is removed.
  const seq = session.messages.length + 1
  // The message is spread last, so a given createdAt replaces the current time. The demo chats
  // rely on this.
  const added = { id: `${session.id}-${seq}`, seq, createdAt: new Date().toISOString(), ...message }
  session.messages.push(added)
  return added
}

/**
 * The event holds just its type and the session id, so receivers have to fetch the content
 * themselves.
 */
const notifyAdministrators = (service: Service, type: string, { id: sessionId }: ChatSession) =>
  service.push('OutreachChat', { type, sessionId })

// The visitor's side

const VISITOR = { fullName: 'Selin Aydın', email: 'selin.a@posta.test', phone: '0532 000 14 52' }

/**
 * A link closes at the very moment of expiresAt, and one without a date stays open while it is
 * active.
 */
const isOpen = ({ isActive, expiresAt }: ChatLink) => isActive && !(expiresAt && Date.parse(expiresAt) <= Date.now())

/** Acts as a visitor who follows a link and fills in the form. */
export function visitorOpens(service: Service, link: ChatLink) {
  if (!isOpen(link)) throw new Error('The link is closed')
  const session = chatSessions(service).add({ linkId: link.id, createdAt: new Date().toISOString(), ...VISITOR })
  notifyAdministrators(service, 'session_pending', session)
  return session
}

/** Acts as a visitor who enters the right code from the SMS. */
export function visitorVerifies(service: Service, session: ChatSession) {
  Object.assign(session, { status: 'active', phoneVerified: true })
  const { welcomeMessage } = chatLinks(service).get(session.linkId)
  // The welcome message waits for verification, so a pending session doesn't have it. As a system
  // message it doesn't count as unread.
  if (welcomeMessage) addMessage(session, { senderType: 'system', body: welcomeMessage })
  notifyAdministrators(service, 'session_started', session)
}

export function visitorWrites(service: Service, session: ChatSession, body: string) {
  // Refuses pending sessions as well as closed ones: the phone must be verified before the first
  // message.
  if (session.status !== 'active') throw new Error('The visitor can not write')
  addMessage(session, { senderType: 'visitor', body })
  notifyAdministrators(service, 'message', session)
}

// The administrators' side

const MOST_MATCHES = 5

/** The businesses whose own records hold the visitor's phone. */
function matchesOf(service: Service, phone: string) {
  const wanted = normalizePhone(phone)
  // Both sides are normalised, so different spacing in the stored numbers doesn't matter.
  const isSame = (other: string) => normalizePhone(other) === wanted
  const sourcesOf = (tenant: Tenant) => {
    const owners = ownersOf(service, tenant)
    const staff = users(service).all.filter(({ tenantId, role }) => tenantId === tenant.id && role === 'Staff')
    // Each check gives a label or false, and the filter drops the false ones. A tenant with the
    // number as its contact and its owner's phone gives ['contact', 'owner'].
    return [
      isSame(tenant.contactPhone) && 'contact',
      owners.some(owner => isSame(owner.phone)) && 'owner',
      staff.some(member => isSame(member.phone)) && 'staff',
    ].filter(source => source !== false)
  }
  return tenants(service).all.flatMap(tenant => {
    const { id: tenantId, name, city, status } = tenant
    const sources = sourcesOf(tenant)
    return sources.length > 0 ? [{ tenantId, name, city, status, sources }] : []
  })
}

/**
 * Only the visitor's messages count: with visitor messages 1, 2 and 4, an administrator's message
 * 3 and readSeq 2, one is unread.
 */
const unreadOf = ({ messages, readSeq }: ChatSession) =>
  messages.filter(({ senderType, seq }) => senderType === 'visitor' && seq > readSeq).length

function viewSession(service: Service, session: ChatSession) {
  // The messages stay out of the view, because they are fetched in portions; readSeq shows up only
  // as the unread count.
  const { messages, readSeq: _readSeq, linkId, ...shown } = session
  const last = messages.at(-1)
  // Until the phone is verified it is merely what the visitor typed, so no businesses are shown
  // for it.
  const matches = session.phoneVerified ? matchesOf(service, session.phone) : []
  // The list of matches is cut but the total is not: seven matches give five tenants and a total
  // of 7.
  return {
    ...shown,
    linkTitle: chatLinks(service).get(linkId).title,
    lastMessageAt: last?.createdAt ?? null,
    lastMessagePreview: last?.body.slice(0, 80) ?? null,
    unreadCount: unreadOf(session),
    matchedTenants: matches.slice(0, MOST_MATCHES),
    matchedTenantTotal: matches.length,
  }
}

function viewLink(service: Service, link: ChatLink) {
  const sessions = chatSessions(service).all.filter(({ linkId }) => linkId === link.id)
  const active = sessions.filter(({ status }) => status === 'active')
  return { ...link, sessionCount: sessions.length, activeSessionCount: active.length }
}

function sessionOf({ service }: Call, id: string) {
  const session = chatSessions(service).find(id)
  if (!session) throw new Refusal(404, 'Görüşme bulunamadı.', 'SESSION_NOT_FOUND')
  return session
}

function join({ user }: Call, session: ChatSession) {
  // The check covers pending sessions too, which get the same refusal as closed ones.
  if (session.status !== 'active') throw new Refusal(409, 'Görüşme açık değil.', 'SESSION_CLOSED')
  // The first administrator stays assigned; a later one can join and write without replacing the
  // name.
  if (!session.adminJoined) Object.assign(session, { adminJoined: true, assignedAdminName: fullName(user) })
}

function linkFields(body: Fields) {
  const expiresAt = body.textOrNull('expiresAt')
  const isActive = body.flag('isActive', true)
  // Only an active link needs a future date, so an expired one can still be switched off without
  // changing its date.
  if (isActive && expiresAt && Date.parse(expiresAt) <= Date.now()) throw invalid('Bitiş tarihi gelecekte olmalıdır.')
  // Serves both creating and editing, so an edit replaces all four fields: leaving out isActive
  // switches the link on.
  return { title: body.text('title'), welcomeMessage: body.textOrNull('welcomeMessage'), expiresAt, isActive }
}

/**
 * The address is numbered by the count of links, so the fourth ends in 0004. Fields of the given
 * link replace the defaults.
 */
const addLink = (service: Service, link: Partial<ChatLink> & { title: string }) =>
  chatLinks(service).add({
    url: `https://www.korvanta.example/g/${String(chatLinks(service).all.length + 1).padStart(4, '0')}`,
    createdAt: new Date().toISOString(),
    ...link,
  })

const lastActivity = ({ messages, createdAt }: ChatSession) => messages.at(-1)?.createdAt ?? createdAt

function listSessions({ service, query }: Call) {
  const wanted = searchable(query.get('search') ?? '').trim()
  // A request without a status finds nothing, as null equals none of them. Sorting works on the
  // filtered copy and leaves the table's order alone. The search comes after the view is built
  // because it also covers the names of the matched tenants, though only those shown.
  const found = chatSessions(service)
    .all.filter(({ status }) => status === query.get('status'))
    .sort((a, b) => lastActivity(b).localeCompare(lastActivity(a)))
    .map(session => viewSession(service, session))
    .filter(({ fullName, email, phone, matchedTenants }) =>
      searchable([fullName, email, phone, ...matchedTenants.map(({ name }) => name)].join('\n')).includes(wanted),
    )
  return pageOf(found, query)
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/outreach-chat/summary', ({ service }) => {
      const sessions = chatSessions(service).all
      const active = sessions.filter(({ status }) => status === 'active')
      // Waiting means active without an administrator, so pending sessions don't count. Unread
      // sessions are counted in every status, even closed.
      return {
        activeCount: active.length,
        waitingCount: active.filter(({ adminJoined }) => !adminJoined).length,
        unreadSessionCount: sessions.filter(session => unreadOf(session) > 0).length,
      }
    }),
    get('/admin/outreach-chat/links', ({ service }) =>
      chatLinks(service)
        .all.toSorted((a, b) => b.createdAt.localeCompare(a.createdAt))
        .map(link => viewLink(service, link)),
    ),
    post('/admin/outreach-chat/links', ({ service, body }) => viewLink(service, addLink(service, linkFields(body)))),
    put('/admin/outreach-chat/links/:id', ({ service, body }, id) => {
      const link = chatLinks(service).find(id)
      if (!link) throw new Refusal(404, 'Görüşme linki bulunamadı.', 'LINK_NOT_FOUND')
      // Changes the stored link in place; its address and creation time stay, as linkFields
      // returns neither.
      return viewLink(service, Object.assign(link, linkFields(body)))
    }),
    get('/admin/outreach-chat/sessions', listSessions),
    get('/admin/outreach-chat/sessions/:id', (call, id) => {
      const session = sessionOf(call, id)
      const afterSeq = Number(call.query.get('afterSeq') ?? 0)
      // Gives the oldest newer messages first, so a client catches up by asking again with the
      // last number it got: of 120 messages, the first request gives 1 to 100, and afterSeq=100
      // gives the rest.
      const messages = session.messages.filter(({ seq }) => seq > afterSeq).slice(0, MESSAGES_AT_ONCE)
      return { session: viewSession(call.service, session), messages }
    }),
    post('/admin/outreach-chat/sessions/:id/join', (call, id) => {
      const session = sessionOf(call, id)
      join(call, session)
      return viewSession(call.service, session)
    }),
    post('/admin/outreach-chat/sessions/:id/messages', (call, id) => {
      const session = sessionOf(call, id)
      const clientMessageId = call.body.text('clientMessageId')
      const known = session.messages.find(message => message.clientMessageId === clientMessageId)
      // A repeated request gets the stored message back instead of adding it again. This comes
      // before join, so it still works after the session has closed.
      if (known) return known
      // Writing joins the session implicitly, and join refuses unless the session is active.
      join(call, session)
      const senderName = fullName(call.user)
      return addMessage(session, { senderType: 'admin', senderName, body: call.body.text('body'), clientMessageId })
    }),
    post('/admin/outreach-chat/sessions/:id/read', (call, id) => {
      const session = sessionOf(call, id)
      // The mark only moves forward: if 5 is read and a late request says 3, it stays at 5.
      session.readSeq = Math.max(session.readSeq, call.body.number('upToSeq'))
    }),
    post('/admin/outreach-chat/sessions/:id/close', (call, id) => {
      const session = sessionOf(call, id)
      // Closing again is harmless and keeps the first closing time.
      if (session.status !== 'closed') Object.assign(session, { status: 'closed', closedAt: new Date().toISOString() })
      return viewSession(call.service, session)
    }),
  ],
  seed: ({ service }) => seedChats(service),
})

function seedChats(service: Service) {
  // A negative number of minutes lies ahead, so this link stays open for another 20 days.
  const campaign = addLink(service, {
    title: 'Yıl sonu kampanyası',
    welcomeMessage: 'Merhaba, sorularınızı yazabilirsiniz. Ekibimiz kısa süre içinde yanıtlayacak.',
    createdAt: minutesAgo(60 * 24 * 6),
    expiresAt: minutesAgo(-60 * 24 * 20),
  })
  const expired = addLink(service, {
    title: 'Yaz indirimi',
    createdAt: minutesAgo(60 * 24 * 90),
    expiresAt: minutesAgo(60 * 24 * 30),
  })
  addLink(service, { title: 'Deneme bağlantısı', createdAt: minutesAgo(60 * 24 * 120), isActive: false })

  // Adds a session directly, without the visitor functions, so it can start in any state and
  // pushes no events. Messages follow a minute apart: a chat begun 25 minutes ago has its first
  // message 24 minutes ago and its second 23. A chat needs more minutes than messages, or the last
  // ones would lie in the future.
  const begin = (minutes: number, session: Partial<ChatSession>, bodies: [Message['senderType'], string][]) => {
    const added = chatSessions(service).add({ linkId: campaign.id, createdAt: minutesAgo(minutes), ...session })
    for (const [index, [senderType, body]] of bodies.entries()) {
      const senderName = senderType === 'admin' ? added.assignedAdminName : null
      addMessage(added, { senderType, senderName, body, createdAt: minutesAgo(minutes - index - 1) })
    }
    return added
  }
  const active = { status: 'active', phoneVerified: true } as const
  const joined = { ...active, adminJoined: true, assignedAdminName: 'Elif Korkmaz' }

  begin(25, { ...active, fullName: 'Derya Aydın', email: 'derya@defne.test', phone: '0535 000 38 07' }, [
    ['visitor', 'Merhaba, ikinci şubemi de ekleyebilir miyim?'],
    ['visitor', 'Fiyatı https://www.korvanta.example/fiyatlar sayfasında göremedim.'],
  ])
  // With 120 messages this chat exceeds MESSAGES_AT_ONCE and needs a second request. Even
  // positions are the visitor's, numbered 1 to 60.
  const long = begin(
    150,
    { ...joined, fullName: 'Tolga Şen', email: 'tolga.sen@posta.test', phone: '0538 000 40 11' },
    Array.from({ length: 120 }, (_, index) =>
      index % 2 === 0 ? ['visitor', `${index / 2 + 1}. sorum: bu ay geçiş yapabilir miyiz?`] : ['admin', 'Elbette.'],
    ),
  )
  // Marks the whole chat as read, so its 60 visitor messages don't show as unread.
  long.readSeq = long.messages.length
  begin(8, { fullName: 'Pelin Kurt', email: 'pelin.kurt@posta.test', phone: '0538 000 40 12' }, [])
  // The link replaces the campaign that begin sets by default, and readSeq 3 covers all three
  // messages below.
  const closed = { ...joined, status: 'closed', linkId: expired.id, readSeq: 3 } as const
  begin(
    60 * 24 * 35,
    { ...closed, closedAt: minutesAgo(60 * 24 * 35 - 5), fullName: 'Ozan Bilgi', phone: '0538 000 40 13' },
    [
      ['visitor', 'Yaz indirimi restoranlar için de geçerli mi?'],
      ['admin', 'Evet, yıllık pakette geçerli.'],
      ['visitor', 'Teşekkürler.'],
    ],
  )
}
