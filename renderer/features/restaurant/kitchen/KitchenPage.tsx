import { useQuery } from '@tanstack/react-query'
import { Check } from 'lucide-react'
import { kitchenOrdersQuery } from '@/services/api/pos'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { useNow } from '@/ui/useNow'
import { BackToTableOrderLink } from '../BackToTableOrderLink'
import { AGE_TONES, KitchenCard } from './KitchenCard'
import { kitchenOrderAgeMinutes } from './kitchenOrders'

/** Orders that the kitchen has to prepare, until the cook marks them as ready. */
export default function KitchenPage() {
  const orders = useQuery(kitchenOrdersQuery())
  const now = useNow()
  return (
    <>
      <BackToTableOrderLink />
      <PageHeader title="Mutfak Ekranı">
        {orders.data && <p className="font-medium">{orders.data.length} aktif sipariş</p>}
        <AgeLegend />
      </PageHeader>
      <QueryView
        query={orders}
        loading={<LoadingState message="Siparişler yükleniyor..." />}
        empty={<EmptyState icon={Check} title="Bekleyen sipariş yok" />}
      >
        {orders => (
          <div className="grid items-start gap-4 cw-sm:grid-cols-2 cw-lg:grid-cols-3 cw-2xl:grid-cols-4">
            {orders.map(order => (
              <KitchenCard key={order.id} order={order} ageMinutes={kitchenOrderAgeMinutes(order, now)} />
            ))}
          </div>
        )}
      </QueryView>
    </>
  )
}

const AGE_LEGEND = [
  ['fresh', '<5dk'],
  ['waiting', '5-10dk'],
  ['late', '>10dk'],
] as const

const AgeLegend = () => (
  <ul className="flex flex-wrap gap-2">
    {AGE_LEGEND.map(([age, label]) => (
      <li key={age}>
        <ToneBadge tone={AGE_TONES[age]}>{label}</ToneBadge>
      </li>
    ))}
  </ul>
)
