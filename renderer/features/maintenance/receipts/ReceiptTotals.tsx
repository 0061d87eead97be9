/*
 * Shows the totals of a receipt with its cost and profit, worked out from the draft while it can
 * be edited and with the server's cost and grand total afterwards.
 */
import type { ServiceReceipt } from '@/services/api/maintenance'
import { formatMoney } from '@/utils/money'
import { type ReceiptDraft, receiptTotals } from './receiptForm'

interface ReceiptTotalsProps {
  draft: ReceiptDraft
  /** Undefined while the receipt can be edited: its cost is only estimated until then. */
  booked?: ServiceReceipt
}

export function ReceiptTotals({ draft, booked }: ReceiptTotalsProps) {
  const { laborTotal, partsTotal, total, cost } = receiptTotals(draft)
  // A booked cost of 0 is kept, because ?? falls back on null and undefined only.
  const costTotal = booked?.costTotal ?? cost
  // Labour adds no cost to a draft: 500 of labour and 300 of parts that cost 200 give a profit of
  // 600. A profit of 0 is shown in green.
  const profit = (booked?.grandTotal ?? total) - costTotal
  return (
    <dl className="space-y-1 rounded-lg bg-sunken p-4">
      <TotalRow label="İşçilik Toplamı" value={laborTotal} />
      <TotalRow label="Parça Toplamı" value={partsTotal} />
      <TotalRow label="Genel Toplam" value={total} look="border-line-strong border-t pt-2 font-bold text-lg" />
      <TotalRow label="Tahmini Maliyet" value={costTotal} look="text-muted" />
      <TotalRow label="Tahmini Kâr" value={profit} look={profit < 0 ? 'text-red-ink' : 'text-green-ink'} />
    </dl>
  )
}

const TotalRow = ({ label, value, look = '' }: { label: string; value: number; look?: string }) => (
  <div className={`flex justify-between gap-4 ${look}`}>
    <dt>{label}</dt>
    <dd className="tabular-nums">{formatMoney(value)}</dd>
  </div>
)
