import { Check, Eye, Truck } from 'lucide-react'
import type { MarketplaceOrder } from '@/services/api/marketplace'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { toTrDateString } from '@/utils/dates'
import { formatOrderMoney, MarketplaceOrderStatusBadge } from './platforms'
import { canHandOver, type HandOver } from './useHandOver'

interface MarketplaceOrderTableProps {
  orders: readonly MarketplaceOrder[]
  handOver: HandOver
  onShow: (order: MarketplaceOrder) => void
}

export function MarketplaceOrderTable({ orders, handOver, onShow }: MarketplaceOrderTableProps) {
  const columns: Column<MarketplaceOrder>[] = [
    {
      header: 'Sipariş No',
      className: 'whitespace-nowrap',
      cell: ({ orderNumber, marketplaceOrderId, lineCount }) => (
        <>
          <span className="font-mono">{orderNumber || marketplaceOrderId}</span>
          <span className="block text-faint text-xs">{lineCount} kalem</span>
        </>
      ),
    },
    { header: 'Pazaryeri', from: 'md', cell: ({ marketplaceName }) => marketplaceName },
    {
      header: 'Müşteri',
      cell: ({ customerName, customerCity }) => (
        <>
          {customerName}
          {customerCity && <span className="block text-faint text-xs">{customerCity}</span>}
        </>
      ),
    },
    { header: 'Tarih', from: 'md', cell: ({ orderDate }) => toTrDateString(orderDate) },
    { header: 'Durum', from: 'md', cell: ({ status }) => <MarketplaceOrderStatusBadge value={status} /> },
    {
      header: 'Tutar',
      className: 'money',
      cell: ({ totalAmount, currency }) => formatOrderMoney(totalAmount, currency),
    },
    {
      header: 'İşlem',
      isActions: true,
      className: 'whitespace-nowrap',
      cell: order => (
        <span className="inline-flex items-center">
          <IconButton icon={Eye} label="Detay" onClick={() => onShow(order)} />
          {canHandOver(order) && (
            <IconButton
              icon={Truck}
              label="Kargoya Aktar"
              disabled={handOver.isPending}
              onClick={() => handOver.run(order.id)}
            />
          )}
          {order.cargoShipmentId && (
            <span
              role="img"
              aria-label="Kargoya aktarıldı"
              title="Kargoya aktarıldı"
              className="grid size-8 place-items-center text-green-ink"
            >
              <Check size={18} aria-hidden />
            </span>
          )}
        </span>
      ),
    },
  ]
  return <DataTable label="Pazaryeri siparişleri" rows={orders} columns={columns} onRowClick={onShow} />
}
