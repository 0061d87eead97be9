import { formatTime } from '@/utils/dates'
import { formatLira } from '@/utils/money'
import { paymentMethodLabel } from '../order'
import { type PaymentSummaries, paymentsMade } from './partialPayments'

export function PaymentsMade({ summaries }: { summaries: PaymentSummaries | undefined }) {
  const payments = paymentsMade(summaries)
  return (
    <section>
      <h3 className="mb-1 font-medium text-sm">Yapılan Ödemeler</h3>
      {summaries && payments.length === 0 && <p className="text-faint">Henüz kısmi ödeme yapılmadı</p>}
      <ul className="divide-y divide-line">
        {payments.map(({ id, payerName, amount, paymentMethod, paidAt }, index) => (
          <li key={id ?? index} className="flex justify-between gap-3 py-2">
            <span className="min-w-0 wrap-anywhere">
              {payerName || `Ödeme ${index + 1}`}
              <span className="block text-faint text-sm">
                {paymentMethodLabel(paymentMethod, 'Bilinmiyor')} · {formatTime(paidAt, 'HH:mm')}
              </span>
            </span>
            <span className="font-medium tabular-nums">{formatLira(amount)}</span>
          </li>
        ))}
      </ul>
    </section>
  )
}
