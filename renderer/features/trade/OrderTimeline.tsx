import type { OrderTimelineEvent } from '@/services/api/orders'
import { formatTime } from '@/utils/dates'
import { joined } from '@/utils/text'
import { OrderStatusBadge } from './orderRules'

const SYMBOLS: Partial<Record<string, string>> = {
  StatusChange: '🔄',
  OrderCreated: '📦',
  ReturnCreated: '↩',
  ReturnInvoiceCreated: '📄',
  InvoiceCreated: '🧾',
  StockDocumentCreated: '📋',
}

/** An order's history, as the server describes it. */
export const OrderTimeline = ({ events }: { events: readonly OrderTimelineEvent[] }) => (
  <section>
    <h3 className="mb-2 font-semibold">Sipariş Zaman Çizelgesi</h3>
    <ol className="space-y-2">
      {events.map(event => (
        <li key={event.id} className="flex gap-3">
          <span aria-hidden className="w-5 text-center">
            {SYMBOLS[event.eventType] ?? '📌'}
          </span>
          <div>
            <p className="flex flex-wrap items-center gap-2">
              {event.description}
              {event.toStatus != null && <OrderStatusBadge value={event.toStatus} label={event.toStatusName} />}
            </p>
            <p className="text-faint text-sm">
              {joined(
                ' · ',
                formatTime(event.eventDate, 'dd.MM.yyyy HH:mm'),
                event.referenceNo,
                event.performedByUserName,
              )}
            </p>
            {event.reason && <p className="text-sm">Neden: {event.reason}</p>}
          </div>
        </li>
      ))}
    </ol>
  </section>
)
