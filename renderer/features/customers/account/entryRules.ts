import type { CustomerAccountTransaction } from '@/services/api/customerAccounts'
import { CustomerAccountEntryType } from '@/services/enums/customers'
import type { BadgeTone } from '@/ui/ToneBadge'

type Entry = CustomerAccountTransaction

const { Charge, Payment, Refund, Adjustment, PaymentReversal } = CustomerAccountEntryType

const TONES: Partial<Record<CustomerAccountEntryType, BadgeTone>> = {
  [Charge]: 'red',
  [Payment]: 'green',
  [Refund]: 'blue',
  [Adjustment]: 'amber',
  [PaymentReversal]: 'orange',
}

export const entryTone = (type: CustomerAccountEntryType) => TONES[type] ?? 'gray'

/** Whether entries of this type raise the debt. */
export const isDebitEntry = (type: CustomerAccountEntryType) => type === Charge || type === PaymentReversal

export const canReversePayment = (entry: Entry, isOwner: boolean) =>
  isOwner &&
  entry.type === Payment &&
  !entry.reversalOfTransactionId &&
  !entry.isReversed &&
  entry.isReversible !== false

export const canCancelCharge = (entry: Entry, isOwner: boolean) =>
  isOwner && entry.type === Charge && !entry.isReversed && entry.isCancellable === true

/** Whether `UndoEntryDialog` can take the entry back. */
export const canUndo = (entry: Entry, isOwner: boolean) =>
  canReversePayment(entry, isOwner) || canCancelCharge(entry, isOwner)

/** A payment that was taken back, or a charge that was cancelled. */
export const isUndone = (entry: Entry) => entry.isReversed === true && (entry.type === Payment || entry.type === Charge)

/** The entry as it stands right after it was taken back. */
export const markUndone = (entry: Entry): Entry => ({
  ...entry,
  isReversed: true,
  isReversible: false,
  isCancellable: false,
  isCorrectable: false,
  notCorrectableReason: 'REVERSED',
})
