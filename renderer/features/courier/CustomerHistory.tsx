import { useQuery } from '@tanstack/react-query'
import { TriangleAlert } from 'lucide-react'
import { type CourierOrder, courierOrdersApi } from '@/services/api/courierOrders'
import { isOwnerUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { ToneDot } from '@/ui/ToneBadge'
import { KIOSK_BUILD } from '@/utils/build'
import { orderCustomerSentence } from './customerSummary'
import { OpenCustomerProfileButton } from './profileLinks'

const TONES = { new: 'blue', returning: 'green', cancelled: 'gray', unidentified: 'gray' } as const

const FRESH_MS = 5 * 60_000

interface CustomerHistoryProps {
  order: Pick<CourierOrder, 'id' | 'status'>
  /** Closes the surrounding dialog before the customer's profile opens. */
  onLeave?: () => void
}

/** Whether an order's customer has ordered before. Renders nothing until that is known. */
export function CustomerHistory({ order: { id, status }, onLeave }: CustomerHistoryProps) {
  const { data } = useQuery({
    // The status is part of the key: it decides whether the order itself counts.
    queryKey: ['customer-insights', 'order-summary', id, status],
    queryFn: () => courierOrdersApi.getCustomerSummary(id),
    meta: { shows: [] },
    staleTime: FRESH_MS,
  })
  const isOwner = useAuthStore(session => isOwnerUser(session.user))
  if (!data) return null
  const { kind, headline, detail, warning } = orderCustomerSentence(data)
  const opensProfile = data.canViewProfile && isOwner && !KIOSK_BUILD
  return (
    <section className="rounded-lg border border-line bg-surface p-4">
      <div className="mb-1 flex items-center justify-between gap-2">
        <h3 className="font-semibold">Müşteri Geçmişi</h3>
        {opensProfile && <OpenCustomerProfileButton orderId={id} onLeave={onLeave} />}
      </div>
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
