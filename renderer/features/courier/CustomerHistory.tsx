import { useQuery } from '@tanstack/react-query'
import { TriangleAlert } from 'lucide-react'
import { type CourierOrder, courierOrdersApi } from '@/services/api/courierOrders'
import { ToneDot } from '@/ui/ToneBadge'
import { orderCustomerSentence } from './customerSummary'

const TONES = { new: 'blue', returning: 'green', cancelled: 'gray', unidentified: 'gray' } as const

const FRESH_MS = 5 * 60_000

/** Whether an order's customer has ordered before. Nothing where nobody knows. */
export function CustomerHistory({ order: { id, status } }: { order: Pick<CourierOrder, 'id' | 'status'> }) {
  const { data } = useQuery({
    // Whether the order counts depends on its status.
    queryKey: ['customer-insights', 'order-summary', id, status],
    queryFn: () => courierOrdersApi.getCustomerSummary(id),
    meta: { shows: [] },
    staleTime: FRESH_MS,
  })
  if (!data) return null
  const { kind, headline, detail, warning } = orderCustomerSentence(data)
  return (
    <section className="rounded-lg border border-line bg-surface p-4">
      <h3 className="mb-1 font-semibold">Müşteri Geçmişi</h3>
      <p>
        <ToneDot tone={TONES[kind]} className="mr-2" />
        <strong>{headline}</strong>
        {detail && <span className="text-muted"> — {detail}</span>}
      </p>
      {warning && (
        <p className="mt-1 flex items-center gap-2 text-amber-ink text-sm">
          <TriangleAlert size={14} aria-hidden className="shrink-0" /> {warning}
        </p>
      )}
    </section>
  )
}
