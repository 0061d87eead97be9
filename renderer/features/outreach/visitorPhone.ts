import type { TenantStatus } from '@/services/enums/users'

export const VISITOR_PHONE_TEXTS = {
  pending: 'Telefon henüz doğrulanmadı.',
  closedUnverified: 'Telefon doğrulanmadan görüşme kapatıldı.',
  unavailable: 'İşletme eşleşmesi şu an kontrol edilemedi.',
  noMatch: 'Bu telefon kayıtlı bir işletmeyle eşleşmedi.',
  note: 'Ziyaretçinin telefonu SMS koduyla doğrulandı. İşletme telefonları işletmenin kendi kayıtlarından gelir; eşleşme yetki kanıtı değildir.',
  unnamed: 'İsimsiz işletme',
  title: 'Kayıtlı işletme',
  openTenant: 'İşletmeyi Aç',
  moreMatches: (count: number) => `+${count} işletme daha (telefonla arayın)`,
  openTenantLabel: (name: string) => `${name} işletmesini aç`,
}

/** Whose phone it is. */
export const MATCHED_PHONE_SOURCE_LABELS = {
  contact: 'İşletme telefonu',
  owner: 'İşletme sahibi',
  staff: 'Personel',
}

/** A registered business that knows the visitor's phone. */
export interface MatchedTenant {
  tenantId: string
  name: string
  city?: string | null
  status?: TenantStatus
  sources?: string[]
}

export interface VisitorSession {
  /** "pending" until the visitor's phone is verified, "closed" at the end. */
  status: string
  phoneVerified?: boolean
  matchedTenants?: unknown
  matchedTenantTotal?: unknown
  tenantMatchUnavailable?: boolean
}

type MaybeSession = VisitorSession | null | undefined

export const isVisitorPhoneVerified = (session: MaybeSession): boolean =>
  session != null && (session.phoneVerified ?? session.status !== 'pending')

const isMatch = (entry: Partial<MatchedTenant> | null): entry is MatchedTenant =>
  typeof entry?.tenantId === 'string' && entry.tenantId !== '' && typeof entry.name === 'string'

export const matchedTenants = (session: MaybeSession): MatchedTenant[] =>
  isVisitorPhoneVerified(session) && Array.isArray(session?.matchedTenants)
    ? session.matchedTenants.filter(isMatch)
    : []

/** The server lists only the first of many matches. */
export function matchedTenantTotal(session: MaybeSession): number {
  const listed = matchedTenants(session).length
  const total = isVisitorPhoneVerified(session) && session?.matchedTenantTotal
  return typeof total === 'number' && Number.isFinite(total) && total > listed ? Math.floor(total) : listed
}

export const unlistedMatchCount = (session: MaybeSession) =>
  matchedTenantTotal(session) - matchedTenants(session).length

export function visitorMatchState(session: MaybeSession) {
  if (isVisitorPhoneVerified(session)) {
    if (matchedTenants(session).length > 0) return 'matched'
    return session?.tenantMatchUnavailable ? 'unavailable' : 'noMatch'
  }
  return session?.status === 'closed' ? 'closedUnverified' : 'pending'
}

/** Shown in place of the matches when there are none. */
export function visitorMatchNotice(session: MaybeSession): string | null {
  const state = visitorMatchState(session)
  return state === 'matched' ? null : VISITOR_PHONE_TEXTS[state]
}

/** "Ihlamur Lokantası +2" */
export function matchedTenantSummary(session: MaybeSession): string | null {
  const [first] = matchedTenants(session)
  const others = matchedTenantTotal(session) - 1
  return first ? `${first.name}${others > 0 ? ` +${others}` : ''}` : null
}
