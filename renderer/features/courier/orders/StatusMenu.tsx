/*
 * Offers the other statuses in a menu and sends the chosen one to the server. Steps that carry a
 * warning first go through a confirmation dialog, the rest are sent at once. Both ways use the
 * same action object, so pending state and errors are shared.
 */
import { Check, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { courierOrderRefundNotice } from '@/features/payments/refundNotice'
import type { CourierOrder } from '@/services/api/courierOrders'
import { CourierOrderStatus as Status } from '@/services/enums/courier'
import { OverflowMenu } from '@/ui/OverflowMenu'
import { RecordDialog } from '@/ui/RecordDialog'
import { bookedPayment } from '../board/boardRules'
import { Warning } from '../order/Warning'
import { changeStatus, closeIfChanged, progressOf, subjectsOf, useOrderAction } from '../orderActions'
import { STATUS_STEPS, type StatusStep, statusLabel } from './statusSteps'

/** Sets the order's status by hand, also to an earlier one. The server decides whether the change is allowed. */
export function StatusMenu({ order }: { order: CourierOrder }) {
  // The step waiting for confirmation; null when no dialog is open.
  const [asked, ask] = useState<StatusStep | null>(null)
  const change = useOrderAction({
    send: ({ status }: StatusStep) => changeStatus(order, status),
    seen: progressOf(order.id),
    // Depends on the chosen status, as different steps affect different data.
    changes: ({ status }) => subjectsOf(status),
    failed: 'Sipariş durumu güncellenemedi.',
    onClose: () => ask(null),
    // A failure doesn't simply close the dialog: closeIfChanged gets the error and the means to
    // close.
    onFailed: error => closeIfChanged(error, () => ask(null)),
  })
  // The current status is left out of the menu, and all entries are disabled while a change is
  // pending, so a second one can't overlap it. The note on the booked payment belongs to Delivered
  // alone.
  return (
    <>
      <OverflowMenu
        label="Durum Değiştir"
        icon={RefreshCw}
        items={STATUS_STEPS.filter(({ status }) => status !== order.status).map(step => ({
          key: String(step.status),
          label: statusLabel(step),
          note: step.note,
          className: step.ink,
          icon: step.status === Status.Delivered ? Check : undefined,
          disabled: change.isPending,
          onClick: () => (step.warning ? ask(step) : change.run(step)),
        }))}
      />
      {asked && (
        <RecordDialog
          title={`Durum: ${statusLabel(asked)}`}
          size="sm"
          submitLabel="Onayla"
          savingLabel="İşleniyor..."
          cancelLabel="Vazgeç"
          save={change}
          onSubmit={() => change.run(asked)}
          onClose={() => ask(null)}
        >
          <p>
            Sipariş durumunu <strong>{statusLabel(asked)}</strong> olarak değiştirmek istediğinize emin misiniz?
          </p>
          {asked.status === Status.Delivered && <Warning text={bookedPayment(order)} />}
          <Warning text={asked.warning} />
          <Warning text={courierOrderRefundNotice(order, asked.status)} />
        </RecordDialog>
      )}
    </>
  )
}
