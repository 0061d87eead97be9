/*
 * Renders the status changes of a ticket as a list, in the order given, each with a dot in the
 * color of the status it led to. Under the description of the change stand its time and who made
 * it, and a note if there is one. An empty list shows a short text instead.
 */
import type { SupportTicketStatusChange } from '@/services/api/supportTickets'
import { Panel } from '@/ui/Panel'
import { ToneDot } from '@/ui/ToneBadge'
import { toTrDateTimeString } from '@/utils/dates'
import { joined } from '@/utils/text'
import { supportTicketStatusStyle } from '../badges'
import { authorLabel, statusLabel } from '../ticketRules'

export const StatusHistory = ({ changes }: { changes: readonly SupportTicketStatusChange[] }) => (
  <Panel title="Durum Geçmişi" empty={changes.length === 0 && 'Henüz durum değişikliği yok.'}>
    <ol className="space-y-3">
      {changes.map(change => (
        <li key={change.id} className="flex gap-3">
          <ToneDot tone={supportTicketStatusStyle(change.toStatus).tone} className="mt-1.5" />
          <div className="min-w-0">
            <p className="font-medium">{describe(change)}</p>
            <p className="text-faint text-sm">
              {joined(
                ' · ',
                toTrDateTimeString(change.createdAt),
                change.changedByName,
                authorLabel(change.changedByType, change.changedByTypeLabel),
              )}
            </p>
            {change.note && <p className="mt-1 whitespace-pre-wrap wrap-anywhere">{change.note}</p>}
          </div>
        </li>
      ))}
    </ol>
  </Panel>
)

/**
 * Without an earlier status, the entry stands for the ticket's creation. The loose comparison
 * catches null and undefined but not 0, so a status with the value 0 would still count as an
 * earlier one. Otherwise both labels are joined by an arrow, old status first.
 */
function describe({ fromStatus, fromStatusLabel, toStatus, toStatusLabel }: SupportTicketStatusChange) {
  const to = statusLabel(toStatus, toStatusLabel)
  return fromStatus == null ? `Talep oluşturuldu — ${to}` : `${statusLabel(fromStatus, fromStatusLabel)} → ${to}`
}
