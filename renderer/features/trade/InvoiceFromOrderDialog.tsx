import type { Order } from '@/services/api/orders'
import { StockDocumentType } from '@/services/enums/stock'
import { Notice } from '@/ui/Notice'
import { InvoiceDialog } from './InvoiceDialog'

interface InvoiceFromOrderDialogProps {
  order: Pick<Order, 'orderNo' | 'stockDocumentId' | 'customerId'>
  onInvoiced: () => void
  onClose: () => void
}

/** The invoice of a sale order that was sent. */
export const InvoiceFromOrderDialog = ({ order, ...dialog }: InvoiceFromOrderDialogProps) => (
  <InvoiceDialog
    title="Satış Faturası Oluştur"
    document={{
      id: order.stockDocumentId ?? '',
      documentType: StockDocumentType.Sale,
      customerId: order.customerId,
    }}
    placeholder="Stok fişi bulunamadı."
    savingLabel="Oluşturuluyor..."
    {...dialog}
  >
    <Notice tone="blue">
      <p>
        Sipariş: <strong>{order.orderNo}</strong>
      </p>
      <p className="text-sm">Fatura, bu siparişin stok fişindeki ürünler ve fiyatlar ile oluşturulacaktır.</p>
    </Notice>
  </InvoiceDialog>
)
