/*
 * Describes the table of transfer attempts, one row for each attempt in the order received. The
 * columns need nothing from the component, so they are built once for the module and the component
 * only passes the rows on.
 */
import type { TransferAttempt } from '@/services/api/marketplaceAdmin'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatIstanbulDateTime } from '@/utils/dates'
import { toKurus } from '@/utils/money'
import { formatAmount, labelOrUnknown, TRANSFER_KIND_LABELS, TransferStatusBadge } from '../vocabulary'

const COLUMNS: Column<TransferAttempt>[] = [
  { header: 'Tür', cell: ({ kind }) => labelOrUnknown(TRANSFER_KIND_LABELS, kind) },
  {
    header: 'trans_id',
    from: 'lg',
    cell: ({ transId }) => <span className="font-mono text-sm">{transId || '-'}</span>,
  },
  {
    header: 'Tutar',
    className: 'money',
    // The debt line appears only while a debt is open: an amount of 50 with an open debt of 20
    // shows both, and a debt of 0 shows the amount alone.
    cell: ({ amount, openInstructionDebt }) => (
      <>
        {formatAmount(amount)}
        {toKurus(openInstructionDebt) > 0 && (
          <span className="block text-red-ink text-xs">Açık talimat borcu: {formatAmount(openInstructionDebt)}</span>
        )}
      </>
    ),
  },
  { header: 'Durum', cell: ({ status }) => <TransferStatusBadge value={status} /> },
  { header: 'İstek', from: 'xl', cell: ({ requestedAt }) => formatIstanbulDateTime(requestedAt) },
  {
    header: 'Sonuç',
    from: 'xl',
    // Completion and callback are separate times. The green line is added only once a callback has
    // confirmed the attempt.
    cell: ({ completedAt, callbackConfirmedAt }) => (
      <>
        {formatIstanbulDateTime(completedAt)}
        {callbackConfirmedAt && (
          <span className="block text-green-ink text-xs">Bildirim: {formatIstanbulDateTime(callbackConfirmedAt)}</span>
        )}
      </>
    ),
  },
  {
    header: 'Referans / Hata',
    // Reference and error are independent and can both appear. The code goes in brackets before
    // the message, and the dash stands only if reference, code and message are all empty.
    cell: ({ reference, errorCode, errorMessage }) => (
      <>
        {reference && <span className="font-mono text-sm">{reference}</span>}
        {(errorCode || errorMessage) && (
          <span className="block text-red-ink text-sm">
            {errorCode && `[${errorCode}] `}
            {errorMessage}
          </span>
        )}
        {!reference && !errorCode && !errorMessage && '-'}
      </>
    ),
  },
]

/** All transfers to the seller, including failed ones. */
export const TransferAttempts = ({ attempts }: { attempts: readonly TransferAttempt[] }) => (
  <DataTable label="Transfer denemeleri" rows={attempts} columns={COLUMNS} />
)
