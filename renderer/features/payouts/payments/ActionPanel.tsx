import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import toast from 'react-hot-toast'
import {
  type MarketplacePaymentDetail,
  marketplaceAdminApi,
  marketplacePaymentQuery,
  openRefundsQuery,
} from '@/services/api/marketplaceAdmin'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { Panel } from '@/ui/Panel'
import { allFacts, factsIn } from '@/ui/seenFacts'
import { useNow } from '@/ui/useNow'
import { ReasonField } from '../ReasonField'
import { useDecision } from '../useDecision'
import { ActionFields } from './ActionFields'
import {
  type ActionBody,
  type ActionForm,
  availablePaymentActions,
  buildPaymentActionBody,
  EMPTY_ACTION,
  isHighRiskPaymentAction,
  openRefundsText,
  paymentActionQuestion,
  paymentActionResult,
} from './actions'
import { ACTION_HELP, ACTION_LABELS, type PaymentAction } from './actionTexts'

/** The values that an administrator's decision is based on. */
const factsOf = ({ payment: { payment, ...row } }: MarketplacePaymentDetail) => [
  // The reason for a hold, the text of an alarm and the transfer whose result is entered.
  row.holdReason,
  row.lastError,
  row.transferTransId,
  payment.status,
  payment.amount,
  payment.refunded,
  payment.fee,
  row.refundInProgressAmount,
  row.openInstructionDebt,
  row.returnedCreditPayable,
]

/** The administrator's actions on a payment. */
export function ActionPanel({ detail }: { detail: MarketplacePaymentDetail }) {
  const now = useNow()
  const [chosen, setChosen] = useState<PaymentAction | null>(null)
  const [form, setForm] = useState(EMPTY_ACTION)
  const offered = availablePaymentActions(detail, now)
  const isOpen = chosen !== null && offered.includes(chosen)
  const refundsQuery = openRefundsQuery({ ...detail.payment, paymentId: detail.payment.payment.id })
  const openRefunds = useQuery({ ...refundsQuery, enabled: chosen === 'refund' })
  const warning = chosen === 'refund' && openRefundsText(openRefunds.data)

  const choose = (action: PaymentAction | null) => {
    setChosen(action)
    setForm(EMPTY_ACTION)
  }
  const run = useDecision({
    send: ({ action, body }: { action: PaymentAction; body: ActionBody }, { idempotencyKey }) =>
      marketplaceAdminApi.paymentAction(detail.payment.payment.id, action, body, idempotencyKey),
    seen: allFacts(
      factsIn(marketplacePaymentQuery(detail.payment.payment.id), factsOf),
      factsIn(refundsQuery, openRefundsText),
    ),
    isOpen,
    failed: 'İşlem yapılamadı.',
    onDone(answer, { action }) {
      const { isInDoubt, text } = paymentActionResult(action, answer?.lastError)
      if (isInDoubt) toast(text, { icon: '⚠️', duration: 10_000 })
      else toast.success(text)
      choose(null)
    },
    onStale: () => choose(null),
  })
  const proceed = (action: PaymentAction) => {
    const body = buildPaymentActionBody(action, form, detail)
    run.decide(typeof body === 'string' ? body : { action, body })
  }
  return (
    <Panel title="Admin eylemleri" empty={offered.length === 0 && 'Bu durumda yapılabilecek bir admin eylemi yok.'}>
      <div className="flex flex-wrap gap-2">
        {offered.map(action => (
          <Button
            key={action}
            look={action === chosen ? (isHighRiskPaymentAction(action) ? 'danger' : 'primary') : 'secondary'}
            size="sm"
            aria-pressed={action === chosen}
            className={isHighRiskPaymentAction(action) && action !== chosen ? 'border-red-ink! text-red-ink!' : ''}
            disabled={run.isPending}
            onClick={() => action !== chosen && choose(action)}
          >
            {ACTION_LABELS[action]}
          </Button>
        ))}
      </div>
      {isOpen && (
        <div className="mt-4 space-y-4 border-line border-t pt-4">
          <p className="text-muted text-sm">{ACTION_HELP[chosen]}</p>
          {warning && <Notice tone="amber">{warning}</Notice>}
          <ActionFields
            action={chosen}
            form={form}
            detail={detail}
            onChange={(change: Partial<ActionForm>) => setForm({ ...form, ...change })}
          />
          <ReasonField value={form.reason} onChange={reason => setForm({ ...form, reason })} />
          <div className="flex justify-end gap-3">
            <Button look="secondary" onClick={() => choose(null)}>
              Vazgeç
            </Button>
            <Button disabled={chosen === 'refund' && openRefunds.isFetching} onClick={() => proceed(chosen)}>
              Devam
            </Button>
          </div>
        </div>
      )}
      {run.question(({ action, body }) => ({
        title: ACTION_LABELS[action],
        message: paymentActionQuestion(action, body, detail, warning),
        type: isHighRiskPaymentAction(action) ? 'danger' : 'warning',
      }))}
    </Panel>
  )
}
