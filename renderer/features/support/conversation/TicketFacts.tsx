/*
 * Shows a ticket's key data as a grid of labeled values. factsOf turns the ticket into a flat list
 * of icon, label and text, leaving out what the viewer's side or the ticket's state doesn't call
 * for, and TicketFacts draws that list without further conditions.
 */
import {
  Building2,
  CalendarPlus,
  CircleCheck,
  CircleX,
  type LucideIcon,
  Mail,
  MessageSquare,
  Reply,
  User,
  UserCheck,
} from 'lucide-react'
import type { SupportTicket } from '@/services/api/supportTickets'
import { toTrDateTimeString } from '@/utils/dates'

type Fact = [icon: LucideIcon, label: string, value: string]

/**
 * Both helpers return a list of one fact or none, so spreading them adds a row or nothing and the
 * order stays readable below. The team gets 7 rows and the business 4, plus up to 2 for a ticket
 * that was resolved or closed.
 */
function factsOf(ticket: SupportTicket, admin: boolean): Fact[] {
  const { firstResponseAt, resolvedAt, closedAt } = ticket
  const forTeam = (...fact: Fact): Fact[] => (admin ? [fact] : [])
  const whenSet = (icon: LucideIcon, label: string, time?: string | null): Fact[] =>
    time ? [[icon, label, toTrDateTimeString(time)]] : []
  return [
    ...forTeam(Building2, 'İşletme', ticket.tenantName || '-'),
    [User, 'Talebi Açan', ticket.createdByName || '-'],
    ...forTeam(Mail, 'E-posta', ticket.createdByEmail || '-'),
    [CalendarPlus, 'Oluşturulma', toTrDateTimeString(ticket.createdAt)],
    [MessageSquare, 'Son Mesaj', toTrDateTimeString(ticket.lastMessageAt)],
    [UserCheck, 'Atanan', ticket.assignedToName || 'Atanmamış'],
    ...forTeam(Reply, 'İlk Yanıt', firstResponseAt ? toTrDateTimeString(firstResponseAt) : 'Henüz yanıtlanmadı'),
    ...whenSet(CircleCheck, 'Çözüldü', resolvedAt),
    ...whenSet(CircleX, 'Kapatıldı', closedAt),
  ]
}

/**
 * The label doubles as the key of its row, so two facts must not share one.
 */
export const TicketFacts = ({ ticket, admin }: { ticket: SupportTicket; admin: boolean }) => (
  <dl className="grid gap-4 border-line border-t pt-4 cw-sm:grid-cols-3">
    {factsOf(ticket, admin).map(([Icon, label, value]) => (
      <div key={label}>
        <dt className="flex items-center gap-2 text-faint text-xs">
          <Icon size={16} aria-hidden className="shrink-0" /> {label}
        </dt>
        <dd className="pl-6 wrap-anywhere">{value}</dd>
      </div>
    ))}
  </dl>
)
