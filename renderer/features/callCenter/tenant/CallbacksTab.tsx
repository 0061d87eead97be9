/*
 * Lists the pending callbacks of a business from its loaded card, with the actions for each. The
 * tab fetches nothing through a hook of its own: the card supplies the callbacks as well as the
 * call count and the do-not-call mark that the actions need. Dialling goes to the shared dialer
 * and rescheduling back to the parent.
 */
import { type CallCenterTenantCard, callCenterTenantQuery, type ScheduledCallback } from '@/services/api/callCenter'
import { factsIn } from '@/ui/seenFacts'
import { formatIstanbulDateTime } from '@/utils/dates'
import { CallbackDueBadge } from '../badges'
import type { CallDialer } from '../call/useCallDialer'
import { CallbackActions } from '../callbacks/CallbackActions'
import type { Viewer } from '../useViewer'

interface CallbacksTabProps {
  card: CallCenterTenantCard
  viewer: Viewer
  dialer: CallDialer
  /**
   * Receives the callback whose action was chosen; the tab binds it per entry, so CallbackActions
   * needs no argument for it.
   */
  onReschedule: (callback: ScheduledCallback) => void
}

/**
 * The selector given to factsIn looks up the callback by id, not by position, because the list may
 * have changed by the time it runs. It yields the due time, or undefined once the callback is no
 * longer pending, so both a moved and a vanished callback differ from what the entry shows.
 */
export function CallbacksTab({ card, viewer, dialer, onReschedule }: CallbacksTabProps) {
  // Returns early so that an empty list gives a sentence instead of a bare ul element.
  if (card.pendingCallbacks.length === 0)
    return <p className="py-6 text-center text-faint">Bekleyen tekrar arama yok.</p>
  return (
    <ul className="space-y-3">
      {card.pendingCallbacks.map(callback => (
        <li key={callback.id} className="space-y-2 rounded-lg border border-line bg-surface p-4">
          <p className={`flex flex-wrap items-center gap-2 font-medium ${callback.isOverdue ? 'text-red-ink' : ''}`}>
            {formatIstanbulDateTime(callback.dueAt)}
            <CallbackDueBadge callback={callback} />
          </p>
          <p className="wrap-anywhere">{callback.reason || '-'}</p>
          <p className="text-faint text-sm">
            Atanan: {callback.assignedAgentName || 'Sahipsiz'} · Talep eden: {callback.requestedByName || '-'}
          </p>
          <CallbackActions
            callback={callback}
            seen={factsIn(
              callCenterTenantQuery(card.tenantId),
              now => now.pendingCallbacks.find(({ id }) => id === callback.id)?.dueAt,
            )}
            tenantName={card.name}
            callCount={card.callState.callCount}
            isMarked={card.callState.doNotCall}
            cancelQuestion="Bu tekrar arama talebi iptal edilsin mi?"
            viewer={viewer}
            dialer={dialer}
            onReschedule={() => onReschedule(callback)}
          />
        </li>
      ))}
    </ul>
  )
}
