import type { PosOrder } from '@/services/api/pos'
import { formatLira } from '@/utils/money'
import { OrderIngredients } from '../OrderIngredients'
import { formatQuantity, isComboComponent, lineName, orderLineTotal } from '../order'
import type { tableSums } from './partialPayments'

/** The dishes to pay, check by check. A long list scrolls, so that the payment below stays in sight. */
export const BillLines = ({ orders }: { orders: readonly PosOrder[] }) => (
  <div className="max-h-44 space-y-3 overflow-y-auto">
    {orders.map(({ id, documentNo, totalAmount, lines = [] }) => (
      <div key={id}>
        {orders.length > 1 && (
          <h3 className="flex justify-between gap-3 text-faint text-sm">
            Adisyon: {documentNo} <span className="tabular-nums">{formatLira(totalAmount)}</span>
          </h3>
        )}
        <ul className="divide-y divide-line">
          {lines.map(line => (
            <li key={line.id} className={`flex justify-between gap-3 py-1.5 ${isComboComponent(line) ? 'pl-4' : ''}`}>
              <span className="min-w-0 wrap-anywhere">
                {formatQuantity(line.quantity)}x {lineName(line)}
                <OrderIngredients ingredients={line.ingredients} />
              </span>
              {!isComboComponent(line) && <span className="tabular-nums">{formatLira(orderLineTotal(line))}</span>}
            </li>
          ))}
        </ul>
      </div>
    ))}
  </div>
)

interface BillSumsProps {
  orders: readonly PosOrder[]
  sums: ReturnType<typeof tableSums>
}

/** The amount to pay stands out: the total, or what is left once a part is paid. */
export const BillSums = ({ orders, sums: { total, paid, remaining } }: BillSumsProps) => (
  <dl className="border-line border-t pt-3">
    <Sum label={orders.length > 1 ? 'Masa Toplamı' : 'Toplam'} amount={total} isMain={paid === 0} />
    {paid > 0 && (
      <>
        <Sum label="Ödenen" amount={paid} />
        <Sum label="Kalan" amount={remaining} isMain />
      </>
    )}
  </dl>
)

const Sum = ({ label, amount, isMain = false }: { label: string; amount: number; isMain?: boolean }) => (
  <div className={`flex justify-between gap-3 ${isMain ? 'font-semibold text-xl' : 'text-muted'}`}>
    <dt>{label}</dt>
    <dd className="tabular-nums">{formatLira(amount)}</dd>
  </div>
)
