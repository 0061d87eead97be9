/*
 * Shows one account entry in full and offers the owner the actions that fit it. The entry's fields
 * are turned into label and value rows, while the badges and the correction history are drawn by
 * their own components. Correcting and undoing are not done here: the buttons just call back, and
 * the caller opens what follows.
 */
import type { AccountPaymentDetail, CustomerAccountTransaction } from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { AccountTransactionDetailModal } from '../AccountTransactionDetailModal'
import { CorrectionHistory } from './CorrectionHistory'
import { notCorrectableText } from './corrections'
import { EntryBadges } from './EntryBadges'
import { canUndo, entryTone, isDebitEntry } from './entryRules'

interface TransactionDetailProps {
  customer: Customer
  entry: CustomerAccountTransaction
  onClose: () => void
  onCorrect: () => void
  onUndo: () => void
}

export function TransactionDetail({ customer, entry, onClose, onCorrect, onUndo }: TransactionDetailProps) {
  // Gates the whole action area. Staff see the same details and history, but neither the buttons
  // nor the text on why an entry can't be corrected.
  const isOwner = useIsOwner()
  // Has three cases: true offers the correct button, false shows the reason instead, and a missing
  // value shows neither. That is why false is compared with === below.
  const { isCorrectable } = entry
  return (
    <AccountTransactionDetailModal
      subtitle={customer.fullName}
      typeName={entry.typeName}
      typeColor={entryTone(entry.type)}
      amount={entry.amount}
      amountSign={isDebitEntry(entry.type) ? '+' : '-'}
      balanceAfter={entry.balanceAfter}
      transactionDate={entry.transactionDate}
      badges={<EntryBadges entry={entry} />}
      rows={detailRows(entry)}
      history={
        <CorrectionHistory customerId={customer.id} transactionId={entry.id} correctionCount={entry.correctionCount} />
      }
      actions={
        isOwner && (
          <>
            {isCorrectable === false && (
              <p className="w-full text-muted text-sm">{notCorrectableText(entry.notCorrectableReason)}</p>
            )}
            {isCorrectable && (
              <Button look="secondary" onClick={onCorrect}>
                Düzelt
              </Button>
            )}
            {canUndo(entry, isOwner) && (
              <Button look="danger" onClick={onUndo}>
                İptal Et
              </Button>
            )}
          </>
        )
      }
      onClose={onClose}
    />
  )
}

/**
 * The description row is there even when empty, with a dash, while the appointment row is left out
 * when there is no appointment. Payment parts are numbered from 1, so an entry paid in two parts
 * gets the rows 'Ödeme 1' and 'Ödeme 2', in the order of the details.
 */
const detailRows = ({ description, appointmentId, paymentDetails }: CustomerAccountTransaction) => [
  { label: 'Açıklama', value: description || '-' },
  ...(appointmentId ? [{ label: 'Randevu', value: appointmentId }] : []),
  ...(paymentDetails ?? []).map((detail, index) => ({ label: `Ödeme ${index + 1}`, value: paymentText(detail) })),
]

/**
 * The method and its amount form one part, followed by the register, the bank account and the
 * reference. A cash part paid into Ana Kasa thus reads as the method with its amount, then the
 * register's name.
 */
const paymentText = ({ methodName, amount, cashRegisterName, bankAccountName, reference }: AccountPaymentDetail) =>
  joined(' · ', `${methodName}: ${formatMoney(amount)}`, cashRegisterName, bankAccountName, reference)
