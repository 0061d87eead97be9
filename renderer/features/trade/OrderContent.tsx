import { useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { DocumentFacts, type Fact } from '@/features/documentParts/DocumentFacts'
import { DocumentTotals, lineColumns } from '@/features/documentParts/documentTable'
import { type Order, orderTimelineQuery } from '@/services/api/orders'
import { OrderType } from '@/services/enums/documents'
import { DataTable } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatIsoDateDotted, formatTurkeyDay } from '@/utils/days'
import { OrderTimeline } from './OrderTimeline'

interface OrderContentProps {
  order: Order
  /** Badges with the order's state. */
  state: ReactNode
  /** Above the facts. */
  notice?: ReactNode
  /** Shown after the facts that every order has. */
  facts: readonly Fact[]
  reasonLabel: string
}

/** One order from its number to its history. */
export function OrderContent({ order, state, notice, facts, reasonLabel }: OrderContentProps) {
  const { data: events = [] } = useQuery(orderTimelineQuery(order.id))
  const lines = order.lines ?? []
  return (
    <div className="space-y-5">
      <p className="flex flex-wrap items-center gap-3">
        <strong className="text-lg">{order.orderNo}</strong>
        <span className="text-muted">{formatTurkeyDay(order.orderDate)}</span>
        <ToneBadge tone={order.orderType === OrderType.Purchase ? 'green' : 'red'}>{order.orderTypeName}</ToneBadge>
        {state}
      </p>
      {notice}
      <Facts order={order} facts={facts} reasonLabel={reasonLabel} />
      {lines.length > 0 && (
        <section>
          <h3 className="mb-2 font-semibold">Kalemler ({lines.length} kalem)</h3>
          <DataTable
            label="Sipariş kalemleri"
            rows={lines}
            columns={lineColumns({ discount: 'İsk. %', vat: 'KDV %' })}
          />
          <div className="mt-3">
            <DocumentTotals totals={order} sumLabel="Toplam" />
          </div>
        </section>
      )}
      {events.length > 0 && <OrderTimeline events={events} />}
    </div>
  )
}

const Facts = ({ order, facts, reasonLabel }: Pick<OrderContentProps, 'order' | 'facts' | 'reasonLabel'>) => (
  <dl className="flex flex-wrap gap-x-8 gap-y-2">
    <DocumentFacts
      facts={[
        ['Tedarikçi', order.supplierName],
        ['Müşteri', order.customerName],
        ['Depo', order.warehouseName],
        ['Beklenen Teslim', order.expectedDeliveryDate && formatIsoDateDotted(order.expectedDeliveryDate)],
        ...facts,
        ['Açıklama', order.description],
      ]}
    />
    {order.rejectionReason && (
      <div className="flex gap-2 text-red-ink">
        <dt>{reasonLabel}:</dt>
        <dd className="wrap-anywhere">{order.rejectionReason}</dd>
      </div>
    )}
  </dl>
)
