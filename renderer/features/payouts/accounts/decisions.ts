/*
 * Holds the rules and texts for deciding on a seller account, apart from the dialog that uses
 * them: which decisions a status allows, when a reason is required, what goes into the request and
 * what the confirmation asks.
 */
import type {
  AccountDecision,
  AccountDecisionBody,
  SellerAccount,
  SellerAccountRow,
} from '@/services/api/marketplaceAdmin'
import { PayoutAccountStatus } from '@/services/enums/store'
import { formatIstanbulDateTime } from '@/utils/dates'
import { refuseReason } from '../vocabulary'

const { Pending, Approved, Rejected, Suspended } = PayoutAccountStatus

/**
 * The allowed moves between statuses. An approved account can only be suspended, and a rejected
 * one can only be approved.
 */
const OFFERED: Partial<Record<number, readonly AccountDecision[]>> = {
  [Pending]: ['approve', 'reject'],
  [Approved]: ['suspend'],
  [Rejected]: ['approve'],
  [Suspended]: ['approve', 'reject'],
}

/**
 * A status without an entry offers no decisions instead of failing.
 */
export const accountDecisionsForStatus = (status: PayoutAccountStatus) => OFFERED[status] ?? []

/**
 * `satisfies` makes the compiler demand an entry for each decision while keeping the exact shape
 * of the texts.
 */
export const DECISIONS = {
  approve: {
    label: 'Onayla',
    done: 'Hesap onaylandı',
    help: "Hesap onaylanır: işletme online ödeme alabilir ve bekleyen tutarlar bu IBAN'a aktarılabilir. Onaydan önce ünvanın IBAN sahibiyle BİREBİR aynı olduğunu doğrulayın.",
  },
  reject: {
    label: 'Reddet',
    done: 'Hesap reddedildi',
    help: 'Hesap reddedilir; işletme online ödeme alamaz. Gerekçe işletmeye e-postayla iletilir, bilgilerini düzeltip yeniden gönderebilir.',
  },
  suspend: {
    label: 'Askıya al',
    done: 'Hesap askıya alındı',
    help: 'Hesap askıya alınır: yeni online ödeme alınmaz ve aktarımlar durur (tutarlar bekler). Gerekçe işletmeye e-postayla iletilir.',
  },
} satisfies Record<AccountDecision, object>

/** The error in a decision's reason, if any. */
export function refuseDecisionReason(decision: AccountDecision, reason: string): string | undefined {
  // Only a blank reason is excused for an approval; one that was typed still goes through the
  // common check.
  if (decision === 'approve' && !reason.trim()) return
  return refuseReason(reason, 'Gerekçe zorunludur (işletmeye iletilir).')
}

export function accountDecisionBody({ updatedAt, createdAt }: SellerAccount, reason: string): AccountDecisionBody {
  // An account that was never updated is identified by its creation time. If both are missing, the
  // field is left out of the body.
  const expectedUpdatedAt = updatedAt ?? createdAt
  return {
    ...(reason.trim() && { reason: reason.trim() }),
    ...(expectedUpdatedAt && { expectedUpdatedAt }),
  }
}

export const IBAN_CHANGED_TEXT = 'IBAN son onaydan sonra değişti — yeniden inceleme gerekli'

export const reviewWarning = ({ sensitiveChangedAt }: SellerAccount) =>
  sensitiveChangedAt
    ? `${IBAN_CHANGED_TEXT} (değişiklik: ${formatIstanbulDateTime(sensitiveChangedAt)})`
    : IBAN_CHANGED_TEXT

export function decisionQuestion(decision: AccountDecision, { tenantName, account }: SellerAccountRow, reason: string) {
  // The new IBAN warning belongs to approvals alone. In other cases this is `false`, and the
  // filter below drops it together with an empty reason.
  const isNewIban = decision === 'approve' && account.requiresReview
  return [
    `${tenantName || 'İşletme'} · ${account.legalName ?? ''}`,
    isNewIban &&
      `⚠ ${reviewWarning(account)}. Onaylarsanız YENİ IBAN (${account.ibanMasked || '-'}) aktarımlara açılır — ünvanın IBAN sahibiyle birebir aynı olduğunu doğrulayın.`,
    DECISIONS[decision].help,
    reason.trim() && `Gerekçe: ${reason.trim()}`,
    'Devam edilsin mi?',
  ]
    .filter(Boolean)
    .join('\n\n')
}
