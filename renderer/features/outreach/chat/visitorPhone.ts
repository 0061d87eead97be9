/*
 * Works out what to show about a visitor's phone and the businesses that match it. Verification
 * comes first: until then there are no matches, whatever the session holds. The list and total
 * arrive as unknown and are checked here, so that the state, the summary and the unlisted count
 * rest on the same usable entries.
 */
import type { OutreachMatchedTenant } from '@/services/api/outreachChat'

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

/** Tells whose number matched the visitor's. */
const MATCHED_PHONE_SOURCE_LABELS: Partial<Record<string, string>> = {
  contact: 'İşletme telefonu',
  owner: 'İşletme sahibi',
  staff: 'Personel',
}

/**
 * Sources without a label are left out, so contact, an unknown one and staff give "İşletme
 * telefonu · Personel".
 */
export const phoneSources = ({ sources }: Pick<OutreachMatchedTenant, 'sources'>) =>
  Array.isArray(sources) ? sources.flatMap(source => MATCHED_PHONE_SOURCE_LABELS[source] ?? []).join(' · ') : ''

export interface VisitorSession {
  /** "pending" until the visitor's phone is verified, "closed" at the end. */
  status: string
  phoneVerified?: boolean
  matchedTenants?: unknown
  matchedTenantTotal?: unknown
  tenantMatchUnavailable?: boolean
}

/**
 * The flag decides when it is there. Without it, any status but "pending" counts as verified,
 * "closed" too.
 */
export const isVisitorPhoneVerified = ({ phoneVerified, status }: VisitorSession): boolean =>
  phoneVerified ?? status !== 'pending'

const isMatch = (entry: Partial<OutreachMatchedTenant> | null): entry is OutreachMatchedTenant =>
  typeof entry?.tenantId === 'string' && entry.tenantId !== '' && typeof entry.name === 'string'

export const matchedTenants = (session: VisitorSession): OutreachMatchedTenant[] =>
  isVisitorPhoneVerified(session) && Array.isArray(session.matchedTenants) ? session.matchedTenants.filter(isMatch) : []

/** The server lists only the first of many matches. */
function matchedTenantTotal(session: VisitorSession): number {
  const listed = matchedTenants(session).length
  const total = isVisitorPhoneVerified(session) && session.matchedTenantTotal
  // A total counts only if it exceeds the list: with 5 listed, 9 stays 9 but 3 becomes 5. So the
  // unlisted count can't fall below zero.
  return typeof total === 'number' && Number.isFinite(total) && total > listed ? Math.floor(total) : listed
}

export const unlistedMatchCount = (session: VisitorSession) =>
  matchedTenantTotal(session) - matchedTenants(session).length

export function visitorMatchState(session: VisitorSession) {
  if (isVisitorPhoneVerified(session)) {
    // Found matches go before tenantMatchUnavailable, which matters only for an empty list.
    if (matchedTenants(session).length > 0) return 'matched'
    return session.tenantMatchUnavailable ? 'unavailable' : 'noMatch'
  }
  return session.status === 'closed' ? 'closedUnverified' : 'pending'
}

/**
 * isMatch lets a blank name through, so it gets its replacement here.
 */
export const tenantName = ({ name }: Pick<OutreachMatchedTenant, 'name'>) => name.trim() || VISITOR_PHONE_TEXTS.unnamed

/** "Ihlamur Lokantası +2" */
export function matchedTenantSummary(session: VisitorSession): string | null {
  const [first] = matchedTenants(session)
  // Counts everyone but the named one, listed or not: a total of 9 gives "+8".
  const others = matchedTenantTotal(session) - 1
  return first ? `${tenantName(first)}${others > 0 ? ` +${others}` : ''}` : null
}

export const visitorName = ({ fullName }: { fullName?: string | null }) => fullName?.trim() || 'Ziyaretçi'
