import { formatTime } from '@/utils/dates'
import { formatLira } from '@/utils/money'
import { paymentMethodLabel } from '../order'
import { amountOf, type PaymentSummaries, paymentsMade } from './partialPayments'

interface PaymentsMadeProps {
  summaries: PaymentSummaries | undefined
  /** In lira: part payments that wait on this computer. */
  paidHere: number
}

export function PaymentsMade({ summaries, paidHere }: PaymentsMadeProps) {
  const payments = paymentsMade(summaries)
  return (
    <section>
      <h3 className="mb-1 font-medium text-sm">Yapılan Ödemeler</h3>
      {summaries && payments.length === 0 && paidHere === 0 && (
        <p className="text-faint">Henüz kısmi ödeme yapılmadı</p>
      )}
      <ul className="divide-y divide-line">
        {payments.map((payment, index) => (
          <li key={payment.id ?? index} className="flex justify-between gap-3 py-2">
            <span className="min-w-0 wrap-anywhere">
              {payment.payerName || `Ödeme ${index + 1}`}
              <span className="block text-faint text-sm">
                {paymentMethodLabel(payment.paymentMethod, 'Bilinmiyor')} · {formatTime(payment.paidAt, 'HH:mm')}
              </span>
            </span>
            <span className="font-medium tabular-nums">{formatLira(amountOf(payment))}</span>
          </li>
        ))}
        {paidHere > 0 && (
          <li className="flex justify-between gap-3 py-2">
            Gönderilmeyi bekleyen <span className="font-medium tabular-nums">{formatLira(paidHere)}</span>
          </li>
        )}
      </ul>
    </section>
  )
}
