/*
 * Lists a customer's installment plans, each folding out to its installments, and starts the
 * cancelling of a plan and the payment of an installment. The rows only report clicks; the panel
 * remembers the plan or installment concerned, and the matching dialog exists for as long as that
 * state is set. Creating a plan is left to the caller through onCreatePlan. After a cancellation
 * ACCOUNT_QUERIES are passed on for refreshing, as more than the list of plans depends on it.
 */
import { useQuery } from '@tanstack/react-query'
import { ChevronRight, Plus } from 'lucide-react'
import { useState } from 'react'
import {
  ACCOUNT_QUERIES,
  customerInstallmentsApi,
  type InstallmentItem,
  type InstallmentPlan,
  installmentPlansQuery,
} from '@/services/api/customerAccounts'
import type { Customer } from '@/services/api/customers'
import {
  INSTALLMENT_PLAN_BASIS_LABELS,
  INSTALLMENT_PLAN_STATUS_LABELS,
  INSTALLMENT_STATUS_LABELS,
  InstallmentPlanStatus,
  InstallmentStatus,
} from '@/services/enums/customers'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { statusPill, ToneBadge } from '@/ui/ToneBadge'
import { toTrDateString } from '@/utils/dates'
import { formatMoney } from '@/utils/money'
import { InstallmentPaymentModal } from './InstallmentPaymentModal'
import { NO_DEBT_NOTE } from './plan'

interface InstallmentPlansPanelProps {
  customer: Customer
  /**
   * Needed for creating a plan only; plans that exist can be paid and cancelled without it.
   */
  hasOpenDebt: boolean
  onCreatePlan: () => void
}

export function InstallmentPlansPanel({ customer, hasOpenDebt, onCreatePlan }: InstallmentPlansPanelProps) {
  const plans = useQuery(installmentPlansQuery(customer.id))
  // The plan that the user is being asked about, not one already cancelled. Null closes the
  // question.
  const [cancelled, setCancelled] = useState<InstallmentPlan | null>(null)
  // Spread into the payment modal as it is, so its keys must be the names of the modal's props.
  // The plan's id is kept beside the installment because the modal takes both.
  const [paid, setPaid] = useState<{ planId: string; item: InstallmentItem } | null>(null)
  // 0 until the plans are there; the heading then leaves the number out instead of showing (0).
  const count = plans.data?.length ?? 0
  // A function because the button is drawn in two places that can be on the screen together: small
  // and secondary in the header, which always stands, and medium and primary where the list is
  // empty. Both are disabled by the same condition, with the reason as their title.
  const createButton = (size: 'sm' | 'md') => (
    <Button
      size={size}
      icon={Plus}
      look={size === 'sm' ? 'secondary' : 'primary'}
      disabled={!hasOpenDebt}
      title={hasOpenDebt ? undefined : NO_DEBT_NOTE}
      onClick={onCreatePlan}
    >
      Taksit Planı Oluştur
    </Button>
  )
  // Both dialogs stand beside the QueryView, not within it, so whatever it shows while the plans
  // are loaded again can't unmount them. Each is mounted anew when its state is set, so nothing
  // typed for one installment is carried over to the next.
  return (
    <section className="mt-6 rounded-lg border border-line bg-surface p-4">
      <header className="mb-3 flex flex-wrap items-center gap-3">
        <h3 className="mr-auto font-semibold text-lg">Taksit Planları{count > 0 && ` (${count})`}</h3>
        {!hasOpenDebt && <span className="hidden text-faint text-sm cw-md:inline">{NO_DEBT_NOTE}</span>}
        {createButton('sm')}
      </header>
      <QueryView
        query={plans}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Taksit planları yüklenemedi"
        empty={
          <div className="space-y-3 py-6 text-center">
            <p className="font-medium">Henüz taksit planı bulunmuyor</p>
            <p className="text-muted">Açık borcu taksitlere bölmek için plan oluşturun.</p>
            {createButton('md')}
            {!hasOpenDebt && <p className="text-faint text-sm">{NO_DEBT_NOTE}</p>}
          </div>
        }
      >
        {rows =>
          rows.map(plan => (
            <PlanRow
              key={plan.id}
              plan={plan}
              onCancel={() => setCancelled(plan)}
              onPay={item => setPaid({ planId: plan.id, item })}
            />
          ))
        }
      </QueryView>
      {cancelled && (
        <ConfirmWrite
          title="Taksit Planı İptali"
          message="Bu taksit planını iptal etmek istediğinize emin misiniz?"
          confirmText="İptal Et"
          send={() => customerInstallmentsApi.cancel(customer.id, cancelled.id)}
          refreshes={ACCOUNT_QUERIES}
          done="Taksit planı iptal edildi"
          failed="Taksit planı iptal edilemedi"
          closesOnFailure
          onClose={() => setCancelled(null)}
        />
      )}
      {paid && <InstallmentPaymentModal customer={customer} {...paid} onClose={() => setPaid(null)} />}
    </section>
  )
}

/**
 * Taken out of the enum to serve as computed keys below; PlanRow compares with Active as well.
 */
const { Active, Completed, Cancelled } = InstallmentPlanStatus
const PlanStatusBadge = statusPill(
  {
    [Active]: ['blue', INSTALLMENT_PLAN_STATUS_LABELS[Active]],
    [Completed]: ['green', INSTALLMENT_PLAN_STATUS_LABELS[Completed]],
    [Cancelled]: ['red', INSTALLMENT_PLAN_STATUS_LABELS[Cancelled]],
  },
  () => '-',
)

/**
 * Paid also decides in PlanRow whether an installment may show as overdue or be paid.
 */
const { Pending, PartiallyPaid, Paid } = InstallmentStatus
const InstallmentStatusBadge = statusPill(
  {
    [Pending]: ['gray', INSTALLMENT_STATUS_LABELS[Pending]],
    [PartiallyPaid]: ['amber', INSTALLMENT_STATUS_LABELS[PartiallyPaid]],
    [Paid]: ['green', INSTALLMENT_STATUS_LABELS[Paid]],
  },
  () => INSTALLMENT_STATUS_LABELS[Pending],
)

interface PlanRowProps {
  plan: InstallmentPlan
  onCancel: () => void
  /**
   * Gets the installment alone; the panel adds the id of the plan it belongs to.
   */
  onPay: (item: InstallmentItem) => void
}

/**
 * The details element does the folding, so no state is kept for it here. The installments come
 * with the plan, and unfolding a row needs no request.
 */
function PlanRow({ plan, onCancel, onPay }: PlanRowProps) {
  // Decides over the cancel button only; the payment button doesn't depend on it.
  const isOwner = useIsOwner()
  // A plan that is completed or cancelled offers no action at all: an unpaid installment of a
  // cancelled plan has no payment button.
  const isActive = plan.status === Active
  return (
    // Of several with the same name the browser keeps one open.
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
              // The overdue flag doesn't count once the installment is paid. A partly paid one
              // that is overdue shows both badges.
              cell: item => (
                <span className="inline-flex flex-wrap gap-1">
                  <InstallmentStatusBadge value={item.status} />
                  {item.isOverdue && item.status !== Paid && <ToneBadge tone="red">Gecikmiş</ToneBadge>}
                </span>
              ),
            },
            {
              header: 'İşlem',
              // A partly paid installment keeps its button, so the rest can follow: with 40 of 100
              // paid it is still there. False draws nothing and leaves the cell empty.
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
