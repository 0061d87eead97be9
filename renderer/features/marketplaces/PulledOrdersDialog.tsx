import type { MarketplaceOrderPullResult } from '@/services/api/marketplace'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { toTrDateTimeString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { MarketplaceOrderStatusBadge } from './platforms'

type PulledOrder = MarketplaceOrderPullResult['newOrders'][number]

const COLUMNS: Column<PulledOrder>[] = [
  { header: 'Sipariş No', cell: ({ orderNumber, marketplaceOrderId }) => orderNumber || marketplaceOrderId },
  { header: 'Müşteri', cell: ({ customerName }) => customerName || '—' },
  {
    header: 'Tutar',
    className: 'money',
    cell: ({ totalAmount, currency }) => formatMoney(totalAmount, { unit: currency, decimals: [0, 3], missing: '—' }),
  },
  { header: 'Durum', cell: ({ status }) => <MarketplaceOrderStatusBadge value={status} /> },
  { header: 'Tarih', from: 'sm', cell: ({ orderDate }) => toTrDateTimeString(orderDate) },
]

interface PulledOrdersDialogProps {
  result: MarketplaceOrderPullResult
  onClose: () => void
}

export function PulledOrdersDialog({ result: { newOrders }, onClose }: PulledOrdersDialogProps) {
  const navigate = useWorkspaceNavigate()
  return (
    <Modal title="Çekilen Siparişler" size="3xl" isUnasked dismissible={false} onClose={onClose}>
      {newOrders.length === 0 ? (
        <p>Bu çekimde yeni sipariş bulunamadı.</p>
      ) : (
        <>
          <p className="mb-4">
            {newOrders.length} yeni sipariş çekildi. Kargoya aktarmak için "Pazaryeri Siparişleri" sayfasını kullanın.
          </p>
          <DataTable label="Çekilen siparişler" rows={newOrders} columns={COLUMNS} />
        </>
      )}
      <DialogActions>
        <CloseButton onClose={onClose} />
        <Button
          onClick={() => {
            onClose()
            navigate('/marketplace-orders')
          }}
        >
          Pazaryeri Siparişleri sayfasına git
        </Button>
      </DialogActions>
    </Modal>
  )
}
