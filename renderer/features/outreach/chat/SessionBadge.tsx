/*
 * Maps a session's status to one badge and holds the waiting rule that the list and the header
 * share: the session is active and no admin has joined yet.
 */
import type { OutreachChatSession } from '@/services/api/outreachChat'
import { ToneBadge } from '@/ui/ToneBadge'

export const isWaiting = ({ status, adminJoined }: OutreachChatSession) => status === 'active' && !adminJoined

export function SessionBadge({ session }: { session: OutreachChatSession }) {
  if (session.status === 'closed') return <ToneBadge tone="gray">Kapalı</ToneBadge>
  if (session.status === 'pending') return <ToneBadge tone="blue">Doğrulanmamış</ToneBadge>
  return isWaiting(session) ? <ToneBadge tone="amber">Bekliyor</ToneBadge> : <ToneBadge tone="green">Aktif</ToneBadge>
}
