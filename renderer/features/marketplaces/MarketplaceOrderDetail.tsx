import { useQuery } from '@tanstack/react-query'
import type { ReactNode } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import { type MarketplaceOrderLine, marketplaceOrderQuery } from '@/services/api/marketplace'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { RecordOpening } from '@/ui/RecordOpening'
import { ToneBadge } from '@/ui/ToneBadge'
import { toTrDateTimeString } from '@/utils/dates'
import { formatOrderMoney, MarketplaceOrderStatusBadge } from './platforms'
import { canHandOver, type HandOver } from './useHandOver'

interface MarketplaceOrderDetailProps {
  orderId: string
  handOver: HandOver
  onClose: () => void
}

const TITLE = 'Sipariş Detayı'

export function MarketplaceOrderDetail({ orderId, handOver, onClose }: MarketplaceOrderDetailProps) {
  const query = useQuery(marketplaceOrderQuery(orderId))
  return (
    <RecordOpening query={query} title={TITLE} errorText="Sipariş yüklenemedi." onClose={onClose}>
      {order => {
        const { customerName, customerPhone, customerCity, customerDistrict, customerAddress } = order
        return (
          <Modal title={TITLE} size="4xl" onClose={onClose}>
            <div className="mb-4 flex items-start justify-between gap-3">
              <div>
                <p className="font-mono font-semibold text-lg">{order.orderNumber || order.marketplaceOrderId}</p>
                <p className="text-muted">
                  {order.marketplaceName} · {toTrDateTimeString(order.orderDate)}
                </p>
              </div>
              <MarketplaceOrderStatusBadge value={order.status} />
            </div>
            <dl className="mb-6 grid gap-x-6 gap-y-2 cw-sm:grid-cols-2">
              <Fact label="Müşteri">{customerName}</Fact>
              {customerPhone && <Fact label="Telefon">{customerPhone}</Fact>}
              {customerCity && (
                <Fact label="İl/İlçe">
                  {customerCity} {customerDistrict}
                </Fact>
              )}
              <Fact label="Stok Düşüldü">{order.stockApplied ? 'Evet' : 'Hayır'}</Fact>
              {customerAddress && <Fact label="Adres">{customerAddress}</Fact>}
              <Fact label="Toplam">
                <strong className="tabular-nums">{formatOrderMoney(order.totalAmount, order.currency)}</strong>
              </Fact>
            </dl>
            <h3 className="mb-2 font-semibold">Kalemler ({order.lines.length})</h3>
            <DataTable label="Kalemler" rows={order.lines} columns={lineColumns(order.currency)} />
            <DialogActions>
              {order.cargoShipmentId && (
                <ToneBadge tone="purple" className="mr-auto self-center">
                  Kargoya Aktarıldı
                </ToneBadge>
              )}
              <CloseButton onClose={onClose} />
              {canHandOver(order) && (
                <Button busy={handOver.isPending && 'Aktarılıyor...'} onClick={() => handOver.run(order.id)}>
                  Kargoya Aktar
                </Button>
              )}
            </DialogActions>
          </Modal>
        )
      }}
    </RecordOpening>
  )
}

const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="flex gap-2">
    <dt className="shrink-0 text-faint">{label}:</dt>
    <dd className="wrap-anywhere">{children}</dd>
  </div>
)

const lineColumns = (currency: string | null | undefined): Column<MarketplaceOrderLine>[] => [
  { header: 'Ürün', cell: ({ productName }) => productName },
  {
    header: 'Barkod / SKU',
    from: 'sm',
    cell: ({ platformBarcode, platformStockCode }) => platformBarcode || platformStockCode || '-',
  },
  { header: 'Miktar', className: 'tabular-nums', cell: ({ quantity }) => formatStock(quantity) },
  { header: 'Birim Fiyat', className: 'money', cell: ({ unitPrice }) => formatOrderMoney(unitPrice, currency) },
  {
    header: 'Eşleşme',
    from: 'sm',
    cell: ({ matchedProductId }) => (
      <span className={matchedProductId ? 'text-green-ink' : 'text-faint'}>
        {matchedProductId ? 'Eşleşti' : 'Eşleşmedi'}
      </span>
    ),
  },
]
