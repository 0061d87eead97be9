/*
 * Shows one payment in a modal: loads it by id, then hands the loaded detail to the panels below
 * the title. Data flows one way, from the query through ServerView into its render function, so
 * the children run only with a detail that holds a payment record. The warnings are placed above
 * the action buttons, so that an alarm or an open refund is read before anything is pressed.
 * RefreshButton gets the query itself, not the adjusted copy that ServerView receives.
 */
import { useQuery } from '@tanstack/react-query'
import { TEST_PAYMENT_TEXT } from '@/features/payments/payoutRefunds'
import { type MarketplacePaymentDetail, marketplacePaymentQuery } from '@/services/api/marketplaceAdmin'
import { Modal } from '@/ui/Modal'
import { Panel } from '@/ui/Panel'
import { RefreshButton } from '@/ui/RefreshButton'
import { ServerView } from '@/ui/ServerView'
import { ToneBadge } from '@/ui/ToneBadge'
import { retryUnlessRefused } from '@/utils/apiErrors'
import { formatIstanbulDateTime } from '@/utils/dates'
import { marketplaceLoadText, NOT_ENABLED } from '../errorTexts'
import { PaymentStatusBadge } from '../vocabulary'
import { ActionPanel } from './ActionPanel'
import { auditEventLabel } from './auditEvents'
import { PaymentFacts } from './PaymentFacts'
import { PaymentNotices } from './PaymentNotices'
import { hasPaymentAlert, hasRefundInProgress, isTestPayment, REFUND_IN_PROGRESS_TEXT } from './paymentState'
import { ReturnedCreditBox } from './ReturnedCreditBox'
import { TransferAttempts } from './TransferAttempts'

interface PaymentDialogProps {
  paymentId: string
  onClose: () => void
}

/** One payment with its history and the possible actions. */
export function PaymentDialog({ paymentId, onClose }: PaymentDialogProps) {
  // The retry rule stands after the spread, so it wins over a retry setting that the shared query
  // options may bring.
  const query = useQuery({ ...marketplacePaymentQuery(paymentId), retry: retryUnlessRefused })
  // The outer payment is the list row with tenant and transfer data, the inner one is the payment
  // record itself. The optional steps cover both a query that is still loading and an answer
  // without a payment.
  const record = query.data?.payment?.payment
  // An answer that succeeded but holds no record is turned into an error with no data. Without
  // this the children would read fields of undefined. While loading, isSuccess is false, so the
  // missing record does not count as an error yet.
  return (
    <Modal
      size="6xl"
      title={record ? `Ödeme — ${record.orderNo || query.data?.payment.merchantOid || '-'}` : 'Ödeme'}
      onClose={onClose}
    >
      <ServerView
        query={{
          ...query,
          data: record ? query.data : undefined,
          isError: query.isError || (query.isSuccess && !record),
        }}
        errorTitle="Ödeme yüklenemedi"
        errorText={marketplaceLoadText}
        missing={NOT_ENABLED}
      >
        {detail => (
          <div className="space-y-4">
            <div className="flex flex-wrap items-center gap-2">
              <Badges detail={detail} />
              <strong className="mr-auto">{detail.payment.tenantName || '-'}</strong>
              <RefreshButton query={query} />
            </div>
            <PaymentNotices row={detail.payment} />
            <PaymentFacts detail={detail} />
            {detail.returnedCredit && <ReturnedCreditBox credit={detail.returnedCredit} row={detail.payment} />}
            <ActionPanel detail={detail} />
            <Panel title="Transfer denemeleri" empty={detail.attempts.length === 0 && 'Henüz transfer denemesi yok.'}>
              <TransferAttempts attempts={detail.attempts} />
            </Panel>
            <AuditTrail detail={detail} />
          </div>
        )}
      </ServerView>
    </Modal>
  )
}

/**
 * The conditions are independent, so a test payment with an open refund and an alarm shows all
 * three extra badges beside its status.
 */
const Badges = ({ detail: { payment: row } }: { detail: MarketplacePaymentDetail }) => (
  <>
    <PaymentStatusBadge value={row.payment.status} />
    {isTestPayment(row) && <ToneBadge tone="blue">{TEST_PAYMENT_TEXT}</ToneBadge>}
    {hasRefundInProgress(row) && <ToneBadge tone="orange">{REFUND_IN_PROGRESS_TEXT}</ToneBadge>}
    {hasPaymentAlert(row) && <ToneBadge tone="red">ALARM</ToneBadge>}
  </>
)

/**
 * The actor falls back in steps: the email, then "kullanıcı" if only a user id is known, then
 * "sistem" if neither is present. Line breaks typed in a reason are kept by whitespace-pre-line.
 */
const AuditTrail = ({ detail: { auditEvents } }: { detail: MarketplacePaymentDetail }) => (
  <Panel title="Denetim kaydı" empty={auditEvents.length === 0 && 'Kayıt yok.'}>
    <ul className="divide-y divide-line">
      {auditEvents.map(({ id, action, createdAt, actorEmail, actorUserId, reason }) => (
        <li key={id} className="py-2">
          <p className="flex flex-wrap items-baseline gap-x-3">
            <span className="mr-auto">{auditEventLabel(action)}</span>
            <span className="text-faint text-sm tabular-nums">
              {formatIstanbulDateTime(createdAt)} · {actorEmail || (actorUserId ? 'kullanıcı' : 'sistem')}
            </span>
          </p>
          {reason && <p className="whitespace-pre-line text-muted text-sm wrap-anywhere">{reason}</p>}
        </li>
      ))}
    </ul>
  </Panel>
)
