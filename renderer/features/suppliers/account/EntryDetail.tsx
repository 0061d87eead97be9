/*
 * Shows one entry of a supplier's account in the detail dialog of the customers feature. The entry
 * rules supply label, colour, sign and absolute amount, and a helper turns the remaining fields
 * into rows.
 */
import { AccountTransactionDetailModal } from '@/features/customers/AccountTransactionDetailModal'
import type { SupplierAccountEntry } from '@/services/api/supplierAccounts'
import { entryChange, entryStyle } from './entryRules'

interface EntryDetailProps {
  supplierName: string
  entry: SupplierAccountEntry
  onClose: () => void
}

export function EntryDetail({ supplierName, entry, onClose }: EntryDetailProps) {
  // This tone belongs to the type. `entryChange` has another one for the direction, which isn't
  // used here: a return is blue by type but green by direction.
  const { tone, label } = entryStyle(entry.type)
  const { sign, amount } = entryChange(entry)
  return (
    <AccountTransactionDetailModal
      subtitle={supplierName}
      typeName={label}
      typeColor={tone}
      amount={amount}
      amountSign={sign}
      balanceAfter={entry.balanceAfter}
      transactionDate={entry.transactionDate}
      rows={detailRows(entry)}
      onClose={onClose}
    />
  )
}

/**
 * The description keeps its row and shows '-' when empty; the other rows are dropped without a
 * value. The raw payment method stands in only for a null or undefined name.
 */
const detailRows = (entry: SupplierAccountEntry) => [
  { label: 'Açıklama', value: entry.description || '-' },
  ...[
    { label: 'Referans No', value: entry.referenceNo },
    { label: 'Ödeme Yöntemi', value: entry.paymentMethodName ?? entry.paymentMethod },
    { label: 'Kasa', value: entry.cashRegisterName },
    { label: 'Banka Hesabı', value: entry.bankAccountName },
    { label: 'Çek No', value: entry.checkNo },
    { label: 'Senet No', value: entry.promissoryNoteNo },
    { label: 'Stok Hareketi', value: entry.stockMovementId },
  ].filter(({ value }) => value),
]
