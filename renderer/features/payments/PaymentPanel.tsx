import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Printer, ReceiptText, Split } from 'lucide-react'
import { useEffect, useState } from 'react'
import { autoPrintCashierReceipt } from '@/print/jobs'
import { reportPrint } from '@/print/reportPrint'
import type { TableParticipant } from '@/services/api/restoTables'
import { holdBranch } from '@/services/keptForSession'
import { useOfflineStatus } from '@/services/offline/status'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { Notice } from '@/ui/Notice'
import { useIsTabActive } from '@/ui/TabActive'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { ToneBadge } from '@/ui/ToneBadge'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { inTime } from '@/utils/wait'
import { BillLines, BillSums } from './bill/BillLines'
import { FullPayment } from './bill/FullPayment'
import { ParticipantPayment } from './bill/ParticipantPayment'
import { partialPaymentsQuery, tableSums } from './bill/partialPayments'
import { checksNow } from './bill/payChecks'
import type { PaymentProps } from './bill/paymentProps'
import { SplitPaymentDialog } from './bill/SplitPaymentDialog'
import type { Bill } from './bill/useSettlement'
import { billReceipt, PAYMENTS_TIMEOUT_MS } from './finalReceipt'
import { packageName } from './order'
import { usePackagePayment } from './usePackagePayment'
import { usePaymentChoice } from './usePaymentChoice'

const TABS = [
  { key: 'full', label: 'Tüm Masa' },
  { key: 'split', label: 'Kalem Böl' },
  { key: 'customer', label: 'Müşteri Bazlı' },
] as const

interface PaymentPanelProps extends Bill, Pick<PaymentProps, 'onPaid'> {
  /** Guests who can each pay for their own dishes. Undefined if the table has one bill for all. */
  participants?: readonly TableParticipant[]
}

/**
 * Takes the money for a table or for one order. Its `key` must be the table's id, as typed amounts belong to one bill.
 */
export function PaymentPanel({ participants, onPaid, ...bill }: PaymentPanelProps) {
  const { orders, tableId } = bill
  const [chosenTab, setTab] = useState<(typeof TABS)[number]['key']>('full')
  const tab = participants ? chosenTab : 'full'
  const [isSplitting, setSplitting] = useState(false)
  const packagePayment = usePackagePayment(orders)
  const choice = usePaymentChoice()
  const online = useOfflineStatus(status => status.online)
  const isShown = useIsTabActive()
  const name = nameOf(bill)
  useEffect(() => (isShown ? holdBranch('Kasa', name) : undefined), [isShown, name])
  const { data: summaries } = useQuery({
    ...partialPaymentsQuery(orders),
    enabled: orders.length > 0 && (participants !== undefined || isSplitting),
  })
  if (orders.length === 0) return <EmptyState icon={ReceiptText} title="Ödenecek sipariş yok" />

  // A guest's payment can't wait behind the change: the server would book the old sum.
  const updateNote = online && orders.some(({ isUpdating }) => isUpdating) && (
    <Notice tone="amber" role="status">
      Adisyon güncelleniyor…
    </Notice>
  )
  const { lockNote } = packagePayment
  const shared = { bill, summaries, choice, lockNote, onPaid }
  const splitButton = (isRunning = false) => (
    <Button
      look="secondary"
      icon={Split}
      className="min-h-11 flex-1"
      disabled={!tableId || isRunning}
      onClick={() => setSplitting(true)}
    >
      Hesabı Böl
    </Button>
  )
  const panels = {
    full: (
      <FullPayment {...shared}>
        {isRunning => (
          <div className="flex gap-2">
            {!participants && tableId && splitButton(isRunning)}
            <PrintBill {...bill} disabled={isRunning} />
          </div>
        )}
      </FullPayment>
    ),
    split: (
      <>
        <p className="text-muted">Masanın tüm adisyonlarını ürün, tutar veya yüzde ile bölerek ayrı ödeme alın.</p>
        {splitButton()}
      </>
    ),
    customer: participants && (
      <ParticipantPayment {...shared} lockNote={updateNote || lockNote} participants={participants} />
    ),
  }
  return (
    <section aria-label="Ödeme" className="space-y-4 rounded-lg border border-line bg-surface p-4">
      <PanelHeader {...bill} />
      <BillLines orders={orders} />
      <BillSums orders={orders} sums={tableSums(orders, summaries)} />
      {packagePayment.doubt}
      {participants && <TabBar ariaLabel="Ödeme şekli" tabs={TABS} activeTab={tab} onSelect={setTab} />}
      <TabPanels tabs={TABS} activeTab={tab} className="space-y-4">
        {({ key }) => panels[key]}
      </TabPanels>
      {isSplitting && tableId && (
        <SplitPaymentDialog {...shared} bill={{ ...bill, tableId }} onClose={() => setSplitting(false)} />
      )}
    </section>
  )
}

const nameOf = ({ orders: [first], tableName }: Pick<Bill, 'orders' | 'tableName'>) =>
  tableName || (first?.tableNo ? `Masa ${first.tableNo}` : `Fiş: ${first?.documentNo ?? '-'}`)

function PanelHeader({ orders, tableName }: Bill) {
  const [first] = orders
  return (
    <header className="flex items-center gap-2">
      <div className="mr-auto min-w-0 wrap-anywhere">
        <h2 className="font-semibold text-lg">{nameOf({ orders, tableName })}</h2>
        {first && <p className="text-muted">{packageName(first)}</p>}
      </div>
      {orders.length > 1 && <ToneBadge tone="purple">{orders.length} adisyon</ToneBadge>}
    </header>
  )
}

/** Prints the bill without a payment method, because the guests haven't paid yet. */
function PrintBill({ disabled, ...bill }: Bill & { disabled: boolean }) {
  const businessName = useAuthStore(session => session.tenant?.name)
  const queryClient = useQueryClient()
  const { busy, run } = useSingleFlight()
  const readChecks = async () => {
    await bill.settleEdits?.()
    return checksNow(queryClient, bill)
  }
  const print = async () => {
    // The screen may lack what a colleague has just added. It is printed as it is if the server is slow.
    const checks = await inTime(readChecks(), PAYMENTS_TIMEOUT_MS)
    const job = billReceipt(checks ?? bill.orders, bill.tableName)
    if (job.items.length > 0) reportPrint(autoPrintCashierReceipt(job, businessName))
  }
  return (
    <Button
      look="secondary"
      icon={Printer}
      className="min-h-11 flex-1"
      disabled={disabled}
      busy={busy && 'Yazdır'}
      onClick={() => run(print)}
    >
      Yazdır
    </Button>
  )
}
