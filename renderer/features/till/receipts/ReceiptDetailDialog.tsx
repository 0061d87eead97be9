import { useQueryClient } from '@tanstack/react-query'
import { Printer, Undo2 } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { OrderIngredients } from '@/features/payments/OrderIngredients'
import { formatQuantity, lineName, orderLineTotal } from '@/features/payments/order'
import { autoPrintCashierReceipt } from '@/print/jobs'
import { reportPrint } from '@/print/reportPrint'
import type { PosOrder, PosOrderLine } from '@/services/api/pos'
import { useAuthStore, useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { formatTime } from '@/utils/dates'
import { formatLira } from '@/utils/money'
import { ReceiptReverseDialog } from './ReceiptReverseDialog'
import { ReceiptStatus } from './ReceiptStatus'
import { ReceiptTotals } from './ReceiptTotals'
import { lineCost, vatRateLabel } from './receiptSums'
import { receiptPaymentsQuery, reprintJob, useReturnedAmount } from './reprint'
import { reversalObstacle } from './reversal'

interface ReceiptDetailDialogProps {
  receipt: PosOrder
  onChange: (receipt: PosOrder) => void
  onClose: () => void
}

export function ReceiptDetailDialog({ receipt, onChange, onClose }: ReceiptDetailDialogProps) {
  const [isReversing, setReversing] = useState(false)
  const [warnings, warn] = useState<string[]>([])
  // They can't be shown again.
  useUnsavedChanges(warnings.length > 0)
  const businessName = useAuthStore(session => session.tenant?.name)
  const obstacle = reversalObstacle(receipt, useIsOwner())
  const returnedAmount = useReturnedAmount(receipt)
  const queryClient = useQueryClient()
  const print = async () => {
    const payments = await queryClient.ensureQueryData(receiptPaymentsQuery(receipt)).catch(() => [])
    reportPrint(autoPrintCashierReceipt(reprintJob(receipt, payments, returnedAmount), businessName))
  }
  return (
    <Modal title="Fiş Detayı" size="4xl" closesAtOnce onClose={onClose}>
      <div className="space-y-5">
        <Facts receipt={receipt} />
        {obstacle && <p className="rounded-md bg-sunken px-4 py-3 text-muted wrap-anywhere">{obstacle}</p>}
        {warnings.length > 0 && (
          <Notice tone="amber" role="status">
            <p className="font-medium">İptal/iade tamamlandı; lütfen kontrol edin:</p>
            <ul className="list-inside list-disc">
              {warnings.map(warning => (
                <li key={warning}>{warning}</li>
              ))}
            </ul>
          </Notice>
        )}
        <section>
          <h3 className="mb-2 font-semibold">Ürünler</h3>
          <DataTable label="Ürünler" rows={receipt.lines ?? []} columns={COLUMNS} />
        </section>
        <ReceiptTotals receipt={receipt} />
      </div>
      <DialogActions>
        {!obstacle && (
          <Button look="danger" icon={Undo2} className="mr-auto" onClick={() => setReversing(true)}>
            İptal / İade
          </Button>
        )}
        <Button look="secondary" icon={Printer} onClick={print}>
          Yazdır
        </Button>
        <CloseButton onClose={onClose} />
      </DialogActions>
      {isReversing && (
        <ReceiptReverseDialog
          receipt={receipt}
          onReversed={(reversed, notes) => {
            onChange(reversed)
            warn(notes)
            setReversing(false)
          }}
          onGone={onClose}
          onClose={() => setReversing(false)}
        />
      )}
    </Modal>
  )
}

const Facts = ({ receipt }: { receipt: PosOrder }) => (
  <dl className="grid gap-x-6 gap-y-3 cw-xs:grid-cols-3">
    <Fact label="Fiş No">{receipt.documentNo || '-'}</Fact>
    <Fact label="Tarih / Saat">{formatTime(receipt.documentDate, 'dd.MM.yyyy HH:mm')}</Fact>
    <Fact label="Durum">
      <ReceiptStatus receipt={receipt} />
    </Fact>
    {receipt.tableNo && <Fact label="Masa No">{receipt.tableNo}</Fact>}
    {receipt.customerName && <Fact label="Müşteri">{receipt.customerName}</Fact>}
  </dl>
)

const Fact = ({ label, children }: { label: string; children: ReactNode }) => (
  <div>
    <dt className="text-faint text-sm">{label}</dt>
    <dd className="font-medium wrap-anywhere">{children}</dd>
  </div>
)

const COLUMNS: Column<PosOrderLine>[] = [
  {
    header: 'Ürün',
    cell: line => (
      <>
        {lineName(line) || '-'}
        <OrderIngredients ingredients={line.ingredients} />
      </>
    ),
  },
  { header: 'Adet', className: 'money', cell: ({ quantity }) => formatQuantity(quantity) },
  {
    header: 'Birim Fiyat (KDV hariç)',
    from: 'md',
    className: 'money',
    cell: ({ unitPrice }) => formatLira(unitPrice),
  },
  { header: 'KDV', from: 'md', className: 'money', cell: vatRateLabel },
  { header: 'Maliyet', from: 'md', className: 'money', cell: line => formatLira(lineCost(line)) },
  { header: 'Toplam (KDV dahil)', className: 'money', cell: line => formatLira(orderLineTotal(line)) },
]
