/*
 * Lists the open checks of a bill and lets the cashier change the quantity of a line or take it
 * off. A new quantity goes straight to the shared edits, but a removal is first kept as a question
 * in local state. The answer is compared with the checks as they are by then, because new data can
 * arrive while the dialog is open. If the only check disappears with its last line, the parent is
 * told to leave the bill.
 */
import { type ReactNode, useState } from 'react'
import toast from 'react-hot-toast'
import { CheckStatusBadge, formatQuantity, orderItemCount, packageName } from '@/features/payments/order'
import { hasLockedLines } from '@/features/payments/waitingBills'
import type { PosOrder, PosOrderLine } from '@/services/api/pos'
import { queuedText, useOfflineStatus } from '@/services/offline/status'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { Panel } from '@/ui/Panel'
import { formatTime } from '@/utils/dates'
import { formatLira } from '@/utils/money'
import { CHECK_CHANGED_TEXT, deleteLineQuestion, LINE_GONE_TEXT } from './lineEditing'
import { OrderLineList } from './OrderLineList'
import { summarizeChecks } from './openTables'
import type { useLineEdits } from './useLineEdits'

interface OpenChecksProps {
  checks: readonly PosOrder[]
  edits: ReturnType<typeof useLineEdits>
  /** Called when the last line of the last check was removed, and the check with it. */
  onEmptied: () => void
  /** At the right of the title. */
  children: ReactNode
}

/** The checks of a bill with their lines, which can be corrected. */
export function OpenChecks({ checks, edits, onEmptied, children }: OpenChecksProps) {
  // Holds ids and the quantity that the cashier saw, not the objects themselves, so that the line
  // can be looked up again in newer data and compared with what was asked.
  const [toDelete, setToDelete] = useState<{ checkId: string; lineId: string; quantity?: number }>()
  // Shown below a check whose lines are locked; having a text is also what disables its buttons.
  const queued = useOfflineStatus(queuedText)
  const { checkCount, itemCount, total } = summarizeChecks(checks)
  const remove = async (check: PosOrder, lineId: string) => {
    const isCancelled = await edits.remove(check.id, lineId)
    // The count is the one from before the removal: 1 means that the cancelled check was the last.
    // With 2 checks the cashier stays, as the other one is still to be paid.
    if (isCancelled && checkCount === 1) onEmptied()
  }
  // Another device may have changed the check while the question was open.
  const check = checks.find(({ id }) => id === toDelete?.checkId)
  // Looked up on each render, so the open question turns into the notice that the line is gone as
  // soon as the data lacks it.
  const line = check?.lines?.find(({ id }) => id === toDelete?.lineId)
  return (
    <Panel
      title="Açık Adisyonlar"
      note={`${checkCount} belge · ${formatQuantity(itemCount)} ürün`}
      actions={children}
      className="space-y-4"
    >
      {checkCount === 0 && (
        <div className="py-8 text-center">
          <p className="font-semibold">Bu masada açık adisyon kalmadı</p>
          <p className="mt-1 text-muted">Tüm hesaplar kapatılmış olabilir</p>
        </div>
      )}
      {checks.map(check => (
        <article key={check.id} aria-label={check.documentNo} className="rounded-md border border-line p-3">
          <CheckHeader check={check} />
          <OrderLineList
            check={check}
            lockedNote={hasLockedLines(check) ? queued : undefined}
            onQuantity={(line, quantity) => edits.change(check.id, line.id, quantity)}
            onDelete={({ id: lineId, quantity }) => setToDelete({ checkId: check.id, lineId, quantity })}
          />
        </article>
      ))}
      {checkCount > 0 && (
        <p className="flex justify-between gap-3 font-semibold text-lg">
          Masa Genel Toplamı <span className="tabular-nums">{formatLira(total)}</span>
        </p>
      )}
      {toDelete && (
        <DeleteLineQuestion
          check={check}
          line={line}
          onClose={() => setToDelete(undefined)}
          onConfirm={() => {
            setToDelete(undefined)
            // There are three outcomes. A line that is gone makes the list reload. A line asked
            // about at 2 pieces that now has 6 is kept, and the cashier gets an error, as nobody
            // agreed to delete 6. Otherwise the line is removed.
            if (!check || !line) edits.refresh()
            else if (line.quantity !== toDelete.quantity) toast.error(CHECK_CHANGED_TEXT)
            else remove(check, line.id)
          }}
        />
      )}
    </Panel>
  )
}

function CheckHeader({ check }: { check: PosOrder }) {
  const { documentNo, orderStatus, documentDate, customerName, totalAmount } = check
  return (
    <header className="mb-2 flex flex-wrap items-center gap-x-3 gap-y-1">
      <h3 className="font-semibold">{documentNo || 'N/A'}</h3>
      <span className="wrap-anywhere empty:hidden">{packageName(check)}</span>
      <CheckStatusBadge value={orderStatus ?? 0} />
      <span className="text-muted text-sm">
        {formatTime(documentDate, 'HH:mm')} · {formatQuantity(orderItemCount(check))} ürün
        {customerName && ` · ${customerName}`}
      </span>
      <span className="ml-auto font-semibold tabular-nums">{formatLira(totalAmount)}</span>
    </header>
  )
}

interface DeleteLineQuestionProps {
  check: PosOrder | undefined
  line: PosOrderLine | undefined
  onConfirm: () => void
  onClose: () => void
}

/**
 * Both dialogs get the same two handlers. Confirming the notice therefore runs onConfirm too,
 * which finds no line and reloads the list.
 */
const DeleteLineQuestion = ({ check, line, ...question }: DeleteLineQuestionProps) =>
  check && line ? (
    <ConfirmDialog title="Ürünü Sil" message={deleteLineQuestion(check, line)} confirmText="Sil" {...question} />
  ) : (
    <ConfirmDialog type="info" title="Ürünü Sil" message={LINE_GONE_TEXT} confirmText="Tamam" {...question} />
  )
