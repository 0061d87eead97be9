import { Ban, Check, FileText, Pencil, Trash2 } from 'lucide-react'
import toast from 'react-hot-toast'
import { type ExpenseReceipt, expenseReceiptsApi } from '@/services/api/expenseReceipts'
import { filesApi } from '@/services/api/files'
import { EXPENSE_RECEIPT_STATUS_LABELS, ExpenseReceiptStatus as Status } from '@/services/enums/finance'
import { useAuthStore, useIsOwner } from '@/services/session'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { checkSeen } from '@/ui/seenFacts'
import { statusPill, ToneBadge } from '@/ui/ToneBadge'
import { useIsBeingChanged } from '@/ui/useIsBeingChanged'
import { useWrite } from '@/ui/useWrite'
import { formatIsoDateDotted } from '@/utils/days'
import { formatTlPrice } from '@/utils/money'
import { expensePaymentMethodLabel } from './receiptForm'
import { receiptFacts, receiptRights, statusOf } from './receiptRights'

const StatusBadge = statusPill(
  {
    [Status.Pending]: ['amber', EXPENSE_RECEIPT_STATUS_LABELS[Status.Pending]],
    [Status.Approved]: ['green', EXPENSE_RECEIPT_STATUS_LABELS[Status.Approved]],
    [Status.Rejected]: ['red', EXPENSE_RECEIPT_STATUS_LABELS[Status.Rejected]],
  },
  { unknownLabel: () => '-' },
)

async function openDocument(objectName: string) {
  try {
    const answer = await filesApi.getPreviewUrl(objectName)
    const address = typeof answer === 'string' ? answer : (answer.previewUrl ?? answer.url)
    if (address) window.open(address, '_blank', 'noopener')
  } catch {
    toast.error('Belge açılamadı')
  }
}

interface ReceiptTableProps {
  receipts: readonly ExpenseReceipt[]
  onEdit: (receipt: ExpenseReceipt) => void
  onReject: (receipt: ExpenseReceipt) => void
}

export const ReceiptTable = ({ receipts, ...actions }: ReceiptTableProps) => (
  <DataTable
    label="Gider Fişleri"
    rows={receipts}
    columns={[
      ...COLUMNS,
      { header: 'İşlem', isActions: true, cell: receipt => <RowActions receipt={receipt} {...actions} /> },
    ]}
  />
)

const COLUMNS: Column<ExpenseReceipt>[] = [
  { header: 'Tarih', from: 'md', cell: ({ expenseDate }) => formatIsoDateDotted(expenseDate) },
  {
    header: 'Tür',
    from: 'xl',
    cell: ({ expenseType }) => (
      <ToneBadge tone="gray" title={expenseType}>
        <span className="max-w-28 truncate">{expenseType}</span>
      </ToneBadge>
    ),
  },
  { header: 'Ad', isMain: true, cell: ({ title }) => <span className="font-medium">{title}</span> },
  { header: 'Tutar', className: 'money', cell: ({ amount }) => formatTlPrice(amount) },
  {
    header: 'Ödeme',
    from: 'lg',
    cell: ({ paymentMethod, cashRegisterName, bankAccountName, paidByStaffName }) =>
      [
        expensePaymentMethodLabel(paymentMethod),
        ...[cashRegisterName, bankAccountName, paidByStaffName].flatMap(name => (name ? `(${name})` : [])),
      ].join(' '),
  },
  { header: 'Personel', from: 'xl', cell: ({ userFullName }) => userFullName || '-' },
  {
    header: 'Durum',
    cell: receipt => (
      <span className="flex flex-col items-start gap-1">
        <StatusBadge value={statusOf(receipt)} />
        {receipt.isPaid && <ToneBadge tone="blue">Ödendi</ToneBadge>}
      </span>
    ),
  },
  { header: 'Oluşturan', from: '2xl', cell: ({ createdByUserName }) => createdByUserName || '-' },
  {
    header: 'Belge',
    from: '2xl',
    cell: ({ documentUrl, documentFileName }) =>
      documentUrl ? (
        <IconButton
          icon={FileText}
          label={documentFileName || 'Belge'}
          className="-my-2"
          onClick={() => openDocument(documentUrl)}
        />
      ) : (
        '-'
      ),
  },
]

type RowActionsProps = Omit<ReceiptTableProps, 'receipts'> & { receipt: ExpenseReceipt }

function RowActions({ receipt, onEdit, onReject }: RowActionsProps) {
  const isOwner = useIsOwner()
  const userId = useAuthStore(session => session.user?.id)
  const approve = useWrite({
    send: ({ id, amount, updatedAt, createdAt }: ExpenseReceipt, { idempotencyKey }) =>
      expenseReceiptsApi.approve(
        id,
        { expectedAmount: amount, expectedUpdatedAt: updatedAt ?? createdAt },
        idempotencyKey,
      ),
    changes: ['money'],
    done: 'Gider fişi onaylandı',
    failed: 'Gider fişi onaylanamadı',
  })
  const remove = useWrite({
    async send(seen: ExpenseReceipt) {
      // Not the whole list: each further deletion would fetch it again, and so delay those before.
      checkSeen(receiptFacts(seen), receiptFacts(await expenseReceiptsApi.getById(seen.id)))
      return expenseReceiptsApi.delete(seen.id)
    },
    changes: ['money'],
    done: 'Gider fişi silindi',
    failed: 'Gider fişi silinemedi',
  })
  const isOff = useIsBeingChanged(receipt.id) || remove.carriedOut !== undefined
  const ask = (question: string, write: typeof approve | typeof remove) => {
    if (window.confirm(question)) write.run(receipt)
  }
  const { canDecide, canEdit, canDelete } = receiptRights(receipt, { isOwner, userId })
  return (
    <span className="flex">
      {canDecide && (
        <>
          <IconButton
            icon={Check}
            label="Onayla"
            disabled={isOff || approve.carriedOut !== undefined}
            onClick={() => ask('Bu gider fişini onaylamak istediğinize emin misiniz?', approve)}
          />
          <IconButton icon={Ban} label="Reddet" onClick={() => onReject(receipt)} />
        </>
      )}
      {canEdit && <IconButton icon={Pencil} label="Düzenle" onClick={() => onEdit(receipt)} />}
      {canDelete && (
        <IconButton
          icon={Trash2}
          label="Sil"
          disabled={isOff}
          onClick={() => ask('Bu gider fişini silmek istediğinize emin misiniz?', remove)}
        />
      )}
    </span>
  )
}
