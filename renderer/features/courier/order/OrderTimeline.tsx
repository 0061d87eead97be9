/*
 * Loads the status history of one order and draws it as a vertical list with a dot for each event.
 * `QueryView` takes the loading, error and empty cases, so the function inside it deals only with
 * events that have arrived.
 */
import { useQuery } from '@tanstack/react-query'
import { courierTimelineQuery } from '@/services/api/courierOrders'
import { COURIER_ORDER_STATUS_LABELS } from '@/services/enums/courier'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { toTrDateTimeString } from '@/utils/dates'

/**
 * The wider type makes a lookup possibly undefined, as a status number may have no label here. The
 * event's own name is used then, and if that is empty too, status 99 reads "Durum 99".
 */
const STATUS_NAMES: Partial<Record<number, string>> = COURIER_ORDER_STATUS_LABELS

/** Status changes of an order, oldest first. The last one is marked as the current status. */
export const OrderTimeline = ({ orderId }: { orderId: string }) => (
  <QueryView
    query={useQuery(courierTimelineQuery(orderId))}
    loading={<LoadingState message="Yükleniyor..." />}
    errorText="Zaman çizelgesi yüklenemedi."
    empty={<p className="text-faint">Henüz kayıt yok.</p>}
  >
    {events => (
      <ol className="border-line border-l-2 pl-4">
        {events.map(({ id, toStatus, toStatusName, description, reason, eventDate, performedByUserName }, index) => {
          // Relies on the order in which the events arrive, as nothing is sorted here: of three
          // events, index 2 is the current one.
          const isCurrent = index === events.length - 1
          return (
            <li key={id} aria-current={isCurrent && 'step'} className="relative pb-4 last:pb-0">
              <span
                aria-hidden
                className={`-left-[23px] absolute top-1.5 size-3 rounded-full border-2 ${isCurrent ? 'border-accent bg-accent' : 'border-line-strong bg-surface'}`}
              />
              <p className="font-medium">{STATUS_NAMES[toStatus] ?? (toStatusName || `Durum ${toStatus}`)}</p>
              {description && <p className="text-muted text-sm">{description}</p>}
              {reason && <p className="text-red-ink text-sm">Neden: {reason}</p>}
              <p className="text-faint text-sm">
                {[toTrDateTimeString(eventDate), performedByUserName].filter(Boolean).join(' · ')}
              </p>
            </li>
          )
        })}
      </ol>
    )}
  </QueryView>
)
