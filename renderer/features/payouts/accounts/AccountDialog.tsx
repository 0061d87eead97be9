/*
 * Shows one seller's payout account and lets an administrator approve, reject or suspend it. The
 * account's status determines which decisions are offered; choosing one opens a reason panel, and
 * continuing from there checks the reason before the confirmation question and the request. The
 * saved answer is merged into the row held in state, so the badge, details and offered buttons
 * move on to the new status without reopening the dialog. The texts and rules of each decision
 * come from `decisions.ts`.
 */
import { useState } from 'react'
import {
  type AccountDecision,
  type AccountDecisionBody,
  marketplaceAdminApi,
  type SellerAccountRow,
} from '@/services/api/marketplaceAdmin'
import { PayoutAccountType } from '@/services/enums/store'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { bringIntoView } from '@/ui/intoView'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { formatIstanbulDateTime } from '@/utils/dates'
import { ReasonField } from '../ReasonField'
import { useDecision } from '../useDecision'
import { ACCOUNT_TYPE_LABELS, AccountStatusBadge, formatKurus, labelOrUnknown } from '../vocabulary'
import {
  accountDecisionBody,
  accountDecisionsForStatus,
  DECISIONS,
  decisionQuestion,
  refuseDecisionReason,
  reviewWarning,
} from './decisions'

/**
 * Must have an entry for each decision that can be offered, since the button's look is read from
 * here by the decision's name.
 */
const LOOKS = { approve: 'primary', reject: 'danger', suspend: 'warning' } as const

interface AccountDialogProps {
  /** As it was when the row was pressed: the decision is about this state alone. */
  opened: SellerAccountRow
  /**
   * Also handed to `useDecision` as `onStale`, so a decision on outdated data ends by closing the
   * dialog instead of leaving the old row on show.
   */
  onClose: () => void
}

export function AccountDialog({ opened, onClose }: AccountDialogProps) {
  // A copy that only this dialog's own saved decisions change; a new `opened` prop does not reach
  // it while the dialog stays mounted.
  const [row, setRow] = useState(opened)
  const [decision, setDecision] = useState<AccountDecision | null>(null)
  const [reason, setReason] = useState('')
  const navigate = useWorkspaceNavigate()
  // Read from the state, not from `opened`, so everything below follows a saved decision. A row
  // without a debt figure counts as 0 and shows no debt line.
  const { account, tenantName, outstandingDebtKurus = 0 } = row

  // Every change of decision empties the reason, so that a text written for a rejection is not
  // sent with an approval. The decision buttons skip this call when the pressed one is already
  // chosen, which keeps the typed reason.
  const choose = (next: AccountDecision | null) => {
    setDecision(next)
    setReason('')
  }
  const review = useDecision({
    // The body is built when the user continues and travels with the decision, so the request
    // carries the reason and `expectedUpdatedAt` of that moment.
    send: ({ chosen, body }: { chosen: AccountDecision; body: AccountDecisionBody }, { idempotencyKey }) =>
      marketplaceAdminApi.decideAccount(account.id, chosen, body, idempotencyKey),
    done: (_, { chosen }) => DECISIONS[chosen].done,
    failed: 'Karar kaydedilemedi.',
    onDone(changed) {
      choose(null)
      // The returned fields override the old ones and the rest of the account stays. A second
      // decision in the same dialog therefore takes its `expectedUpdatedAt` from the merged
      // account. With no answer the row remains as it was.
      if (changed) setRow({ ...row, account: { ...account, ...changed } })
    },
    onStale: onClose,
  })
  // `decide` receives either the error text or the complete payload: `??` builds the payload only
  // when the reason was not refused.
  const proceed = (chosen: AccountDecision) =>
    review.decide(refuseDecisionReason(chosen, reason) ?? { chosen, body: accountDecisionBody(account, reason) })
  // The dialog closes with its page: the user may still choose to stay with the typed reason.
  const seePayments = () => {
    // The payments page reads these same two parameter names. `URLSearchParams` encodes the name,
    // so "A & B" becomes `A+%26+B` and its ampersand does not start a new parameter.
    const query = new URLSearchParams({ tenantId: account.tenantId, tenantName: tenantName ?? '' })
    navigate(`/admin/marketplace-payments?${query}`)
  }
  return (
    <Modal size="4xl" title={`${tenantName || 'İşletme'} — ödeme hesabı`} isLocked={review.isPending} onClose={onClose}>
      <div className="space-y-4">
        <div className="flex flex-wrap items-center gap-3">
          <AccountStatusBadge value={account.status} />
          {outstandingDebtKurus > 0 && (
            <span className="font-medium text-red-ink">Açık borç: {formatKurus(outstandingDebtKurus)}</span>
          )}
        </div>
        {account.requiresReview && (
          <Notice tone="red" role="alert">
            ⚠ {reviewWarning(account)}. Yeni IBAN / ünvan / vergi no henüz incelenmedi; onaydan önce IBAN sahibinin
            ünvanla birebir aynı olduğunu doğrulayın.
          </Notice>
        )}
        {account.rejectionReason && <Notice tone="gray">Son gerekçe: {account.rejectionReason}</Notice>}
        <Details row={row} />
        <p className="text-faint text-sm">
          IBAN ve vergi numarası güvenlik gereği maskeli gösterilir. Onaylamadan önce ünvanın IBAN sahibiyle BİREBİR
          aynı olduğunu işletmeden alınan belgeyle doğrulayın.
        </p>
        <div className="flex flex-wrap gap-3">
          {accountDecisionsForStatus(account.status).map(offered => (
            <Button
              key={offered}
              look={LOOKS[offered]}
              aria-pressed={offered === decision}
              className="aria-pressed:ring-2 aria-pressed:ring-focus aria-pressed:ring-offset-2"
              disabled={review.isPending}
              onClick={() => offered !== decision && choose(offered)}
            >
              {DECISIONS[offered].label}
            </Button>
          ))}
          <Button look="secondary" className="ml-auto" onClick={seePayments}>
            Ödemelerini gör
          </Button>
        </div>
        {decision && (
          <div ref={bringIntoView} className="space-y-3 rounded-md border border-line p-4">
            <p className="text-muted text-sm">{DECISIONS[decision].help}</p>
            <ReasonField
              label={decision === 'approve' ? 'Gerekçe (isteğe bağlı)' : 'Gerekçe (zorunlu — işletmeye iletilir)'}
              value={reason}
              onChange={setReason}
            />
            <div className="flex justify-end gap-3">
              <Button look="secondary" onClick={() => choose(null)}>
                Vazgeç
              </Button>
              <Button onClick={() => proceed(decision)}>Devam</Button>
            </div>
          </div>
        )}
      </div>
      {review.question(({ chosen }) => ({
        title: `Hesap: ${DECISIONS[chosen].label}`,
        message: decisionQuestion(chosen, row, reason),
        confirmText: DECISIONS[chosen].label,
        type: chosen === 'approve' ? 'info' : 'danger',
      }))}
    </Modal>
  )
}

/**
 * Lists the account's fields, with a dash standing in for the empty text ones.
 */
function Details({ row: { account } }: { row: SellerAccountRow }) {
  // Only changes the label of the tax number: every type other than a company gets TCKN.
  const isCompany = account.accountType === PayoutAccountType.Company
  const acceptedAt = account.termsAcceptedAt
  // Without an acceptance time the terms count as not accepted, even if a version is present. An
  // accepted one with no version shows a dash in its place.
  const terms = acceptedAt
    ? `${formatIstanbulDateTime(acceptedAt)} (sürüm ${account.termsAcceptedVersion || '-'})`
    : 'Yok'
  return (
    <div>
      <KeyValueRow label="Hesap türü" value={labelOrUnknown(ACCOUNT_TYPE_LABELS, account.accountType)} />
      <KeyValueRow label="Ünvan (IBAN sahibi)" value={account.legalName || '-'} />
      <KeyValueRow label="IBAN" value={account.ibanMasked || '-'} mono />
      <KeyValueRow label={isCompany ? 'VKN' : 'TCKN'} value={account.taxNumberMasked || '-'} mono />
      <KeyValueRow label="Vergi dairesi" value={account.taxOffice || '-'} />
      <KeyValueRow label="Yetkili kişi" value={account.authorizedPersonName || '-'} />
      <KeyValueRow label="Telefon" value={account.phone || '-'} />
      <KeyValueRow label="E-posta" value={account.email || '-'} />
      <KeyValueRow label="Adres" value={account.address || '-'} />
      <KeyValueRow label="Sözleşme onayı" value={terms} />
      <KeyValueRow label="Son inceleme" value={formatIstanbulDateTime(account.reviewedAt)} />
      <KeyValueRow label="Oluşturma" value={formatIstanbulDateTime(account.createdAt)} />
      <KeyValueRow label="Güncelleme" value={formatIstanbulDateTime(account.updatedAt)} />
    </div>
  )
}
