/*
 * Lays out one account entry in a dialog for customers and suppliers alike. It holds no state and
 * loads nothing: the caller passes the type, amount, sign and extra rows ready for display, and
 * may fill the places for badges, history and buttons. Date and balance come first, then the
 * caller's rows in their order.
 */
import type { ReactNode } from 'react'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { formatMoney } from '@/utils/money'

interface AccountTransactionDetailModalProps {
  /** Names the customer or supplier. */
  subtitle: string
  typeName: string
  typeColor: BadgeTone
  /**
   * Printed right after `amountSign`, so it should come without a minus of its own: 50 with "-" is
   * shown as a reduction of 50.
   */
  amount: number
  /** Whether the entry raised or lowered the debt. */
  amountSign: '+' | '-'
  /**
   * Formatted as it comes; `amountSign` has no influence on it or its colour.
   */
  balanceAfter: number
  transactionDate: string
  /**
   * The label also serves as React key, so no two rows of one entry may share a label.
   */
  rows: readonly { label: string; value: ReactNode }[]
  onClose: () => void
  /** Shown beside "Kapat". */
  actions?: ReactNode
  /** Shown below the rows. */
  history?: ReactNode
  /** Shown beside the type. */
  badges?: ReactNode
}

/** One entry of a customer's or a supplier's account. */
export const AccountTransactionDetailModal = ({
  subtitle,
  typeName,
  typeColor,
  amount,
  amountSign,
  balanceAfter,
  transactionDate,
  rows,
  onClose,
  actions,
  history,
  badges,
}: AccountTransactionDetailModalProps) => (
  <Modal title="Cari Hareket Detayı" subtitle={subtitle} size="lg" onClose={onClose}>
    <p className="mb-4 flex flex-wrap items-center gap-2">
      <ToneBadge tone={typeColor}>{typeName}</ToneBadge>
      {badges}
      <strong className={`ml-auto text-xl tabular-nums ${amountSign === '+' ? 'text-red-ink' : 'text-green-ink'}`}>
        {amountSign}
        {formatMoney(amount)}
      </strong>
    </p>
    <KeyValueRow label="Tarih" value={formatTime(transactionDate, 'dd.MM.yyyy HH:mm')} />
    <KeyValueRow label="İşlem Sonrası Bakiye" value={formatMoney(balanceAfter)} />
    {rows.map(({ label, value }) => (
      <KeyValueRow key={label} label={label} value={value} />
    ))}
    {history}
    <DialogActions>
      {actions}
      <CloseButton onClose={onClose} />
    </DialogActions>
  </Modal>
)
