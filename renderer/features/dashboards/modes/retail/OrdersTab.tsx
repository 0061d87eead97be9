/*
 * Shows how many orders wait for approval and lists the first of them. One polled request serves
 * both the tile and the list, so the two change together.
 */
import { useQuery } from '@tanstack/react-query'
import { ClipboardList } from 'lucide-react'
import { ordersApi } from '@/services/api/orders'
import { OrderStatus } from '@/services/enums/documents'
import { KpiTile } from '@/ui/KpiTile'
import { ModeListCard } from '@/ui/ModeListCard'
import { formatMoney } from '@/utils/money'
import { everyMinute, stateOf } from '../../queryState'
import { ListEntry, Tiles } from '../layout'

/**
 * Also the page size of the request, so raising it fetches more orders as well as listing more.
 */
const LISTED = 8

export function OrdersTab() {
  // The key names neither status nor page, because they are fixed here. If one became variable, it
  // would have to join the key, or different results would share one cache entry.
  const waiting = useQuery({
    queryKey: ['orders', 'waiting'],
    queryFn: () => ordersApi.getAll({ status: String(OrderStatus.Pending), page: 1, pageSize: LISTED }),
    meta: { shows: ['documents'] },
    ...everyMinute,
  })
  // The tile uses totalCount and not the length of the list, which is limited to one page: with 23
  // waiting orders, 8 are listed and the tile says 23. The defaults cover the time before the
  // first answer.
  const { items = [], totalCount = 0 } = waiting.data ?? {}
  return (
    <>
      <Tiles>
        <KpiTile
          label="Onay Bekleyen Sipariş"
          value={totalCount}
          hint="Tüm siparişler için tıklayın"
          tone={totalCount > 0 ? 'warning' : 'neutral'}
          icon={ClipboardList}
          to="/orders"
          {...stateOf(waiting)}
        />
      </Tiles>
      <ModeListCard
        title="Bekleyen Siparişler"
        errorText="Sipariş listesi yüklenemedi."
        isEmpty={items.length === 0}
        emptyText="Onay bekleyen sipariş yok."
        {...stateOf(waiting)}
      >
        {items.map(({ id, orderNo, totalAmount, customerName, supplierName, statusName }) => (
          <ListEntry
            key={id}
            title={`#${orderNo}`}
            aside={formatMoney(totalAmount)}
            note={`${customerName || supplierName || 'Cari yok'} · ${statusName}`}
            to="/orders"
          />
        ))}
      </ModeListCard>
    </>
  )
}
