import { ChevronRight } from 'lucide-react'
import type { InstallmentItem, InstallmentPlan } from '@/services/api/customerAccounts'
import {
  INSTALLMENT_PLAN_BASIS_LABELS,
  INSTALLMENT_PLAN_STATUS_LABELS,
  INSTALLMENT_STATUS_LABELS,
  InstallmentPlanStatus,
  InstallmentStatus,
} from '@/services/enums/customers'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { DataTable } from '@/ui/DataTable'
import { statusPill, ToneBadge } from '@/ui/ToneBadge'
import { toTrDateString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'

const { Active, Completed, Cancelled } = InstallmentPlanStatus
const PlanStatusBadge = statusPill(
  {
    [Active]: ['blue', INSTALLMENT_PLAN_STATUS_LABELS[Active]],
    [Completed]: ['green', INSTALLMENT_PLAN_STATUS_LABELS[Completed]],
    [Cancelled]: ['red', INSTALLMENT_PLAN_STATUS_LABELS[Cancelled]],
  },
  { unknownLabel: () => '-' },
)

const { Pending, PartiallyPaid, Paid } = InstallmentStatus
const InstallmentStatusBadge = statusPill(
  {
    [Pending]: ['gray', INSTALLMENT_STATUS_LABELS[Pending]],
    [PartiallyPaid]: ['amber', INSTALLMENT_STATUS_LABELS[PartiallyPaid]],
    [Paid]: ['green', INSTALLMENT_STATUS_LABELS[Paid]],
  },
  { unknownLabel: () => INSTALLMENT_STATUS_LABELS[Pending] },
)

interface InstallmentPlanRowProps {
  plan: InstallmentPlan
  onCancel: () => void
  onPay: (item: InstallmentItem) => void
}

/** A plan in one line, which expands to its installments. */
export function InstallmentPlanRow({ plan, onCancel, onPay }: InstallmentPlanRowProps) {
  const isOwner = useIsOwner()
  const isActive = plan.status === Active
  return (
    // The shared name lets the browser keep only one row open.
    <details name="installment-plans" className="group border-line border-t py-3">
      <summary className="flex cursor-pointer list-none flex-wrap items-center gap-x-3 gap-y-1">
        <ChevronRight size={16} aria-hidden className="text-faint transition-transform group-open:rotate-90" />
        <PlanStatusBadge value={plan.status} />
        <strong className="tabular-nums">{formatMoney(plan.totalAmount)}</strong>
        <span className="text-muted">
          {plan.installmentCount} taksit · {INSTALLMENT_PLAN_BASIS_LABELS[plan.basis] ?? '-'}
        </span>
        {isOwner && isActive && (
          <Button look="quiet" size="sm" className="ml-auto" onClick={onCancel}>
            İptal
          </Button>
        )}
        <span className="w-full pl-7 text-faint text-sm tabular-nums">
          Ödenen: {formatMoney(plan.paidAmount)} · Kalan: {formatMoney(plan.remainingAmount)} ·{' '}
          {toTrDateString(plan.startDate)} – {toTrDateString(plan.endDate)}
        </span>
      </summary>
      <div className="mt-3 space-y-3">
        {plan.description && <p>Açıklama: {plan.description}</p>}
        <DataTable
          label="Taksitler"
          rows={plan.items}
          columns={[
            { header: '#', cell: item => item.installmentNo },
            { header: 'Vade', cell: item => toTrDateString(item.dueDate) },
            { header: 'Tutar', className: 'money', cell: item => formatMoney(item.amount) },
            { header: 'Ödenen', className: 'money', from: 'sm', cell: item => formatMoney(item.paidAmount) },
            {
              header: 'Durum',
              cell: item => (
                <span className="inline-flex flex-wrap gap-1">
                  <InstallmentStatusBadge value={item.status} />
                  {item.isOverdue && item.status !== Paid && <ToneBadge tone="red">Gecikmiş</ToneBadge>}
                </span>
              ),
            },
            {
              header: 'İşlem',
              isActions: true,
              cell: item =>
                isActive &&
                item.status !== Paid && (
                  <Button look="secondary" size="sm" onClick={() => onPay(item)}>
                    Ödeme Al
                  </Button>
                ),
            },
          ]}
        />
      </div>
    </details>
  )
}
