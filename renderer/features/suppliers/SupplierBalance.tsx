import { formatMoney } from '@/utils/money'
import { balanceStyle } from './account/entryRules'

/** The business's debt to a supplier, or the supplier's debt to the business. */
export function SupplierBalance({ balance }: { balance: number }) {
  const { caption, ink } = balanceStyle(balance, '')
  return (
    <span className={ink}>
      <span className="font-semibold">{formatMoney(balance)}</span>
      {caption && <span className="block font-normal text-xs">{caption}</span>}
    </span>
  )
}
