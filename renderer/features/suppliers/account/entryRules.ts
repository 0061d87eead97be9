import type { SupplierAccountEntry } from '@/services/api/supplierAccounts'
import { SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS, SupplierAccountEntryType as Type } from '@/services/enums/finance'
import { styleIn } from '@/ui/ToneBadge'

type Entry = Pick<SupplierAccountEntry, 'type' | 'amount'>

/** Label and colour of an entry's type. */
export const entryStyle = styleIn(
  {
    [Type.Purchase]: ['red', SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS[Type.Purchase]],
    [Type.Payment]: ['green', SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS[Type.Payment]],
    [Type.Return]: ['blue', SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS[Type.Return]],
    [Type.Adjustment]: ['gray', SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS[Type.Adjustment]],
    [Type.PaymentReversal]: ['orange', SUPPLIER_ACCOUNT_ENTRY_TYPE_LABELS[Type.PaymentReversal]],
  },
  () => 'Bilinmiyor',
)

const raisesDebt = ({ type, amount }: Entry) =>
  type === Type.Purchase || type === Type.PaymentReversal || (type === Type.Adjustment && amount > 0)

/** By how much the entry changed the debt to the supplier, and in which direction. */
export const entryChange = (entry: Entry) => ({
  amount: Math.abs(entry.amount),
  ...(raisesDebt(entry) ? ({ sign: '+', tone: 'red' } as const) : ({ sign: '-', tone: 'green' } as const)),
})

export const canReverse = ({ type, reversalOfTransactionId }: SupplierAccountEntry) =>
  type === Type.Payment && !reversalOfTransactionId

/** Caption and colour of a balance with a supplier. They tell which side owes the money. */
export function balanceStyle(balance: number, settled: string) {
  if (balance === 0) return { caption: settled, ink: '' }
  return balance > 0 ? { caption: 'Borcumuz', ink: 'text-red-ink' } : { caption: 'Alacağımız', ink: 'text-green-ink' }
}
