import { SellerLedgerEntryKind as Kind } from '@/services/enums/payouts'
import { sumMoney } from '@/utils/money'
import { balanceOf, movementsOf, postAccountMovement } from '../../ledger'
import type { Tenant } from '../../people'

/**
 * Account between a seller and the platform. Above zero, the seller owes money. The business's own accounting doesn't
 * include it.
 */
const ACCOUNT = 'payout-debts'

export const debtOf = (tenant: Tenant) => Math.max(0, balanceOf(tenant, ACCOUNT))
export const creditOf = (tenant: Tenant) => Math.max(0, -balanceOf(tenant, ACCOUNT))

interface Details {
  reason: string
  /** The transfer that reached the seller without being owed. */
  transferAttemptId?: string
  /** Id of the entry that this one takes back. */
  settlesId?: string
}

export const post = (tenant: Tenant, type: Kind, amount: number, { reason, transferAttemptId, settlesId }: Details) =>
  postAccountMovement(tenant, ACCOUNT, amount, {
    type,
    description: reason,
    referenceNo: transferAttemptId ?? '',
    sourceId: settlesId ?? null,
  })

const DEBTS: readonly Kind[] = [Kind.Debt, Kind.Manual, Kind.RefundedPaymentFee]
const NETTING: readonly Kind[] = [Kind.Netting, Kind.NettingCancelled]

/** All entries, each debt with its unpaid rest. Transfers pay the oldest debt first. */
export function ledgerOf(tenant: Tenant) {
  const movements = movementsOf(tenant, ACCOUNT)
  const takenBack = new Map<string, number>()
  for (const { sourceId, change } of movements)
    if (sourceId) takenBack.set(sourceId, sumMoney([takenBack.get(sourceId), -change]))
  let netted = sumMoney(movements.filter(({ type }) => NETTING.includes(type)).map(({ change }) => -change))

  const entries = movements.map(({ id, type, change, description, transactionDate, referenceNo, sourceId }) => {
    const isDebt = DEBTS.includes(type) && change > 0
    const standing = isDebt ? sumMoney([change, -(takenBack.get(id) ?? 0)]) : 0
    const paid = Math.min(netted, standing)
    netted = sumMoney([netted, -paid])
    return {
      id,
      kind: type,
      amount: change,
      reason: description,
      createdAt: transactionDate,
      transferAttemptId: referenceNo || null,
      settlesAdjustmentId: sourceId,
      /** The part of a debt that wasn't taken back, whether it is paid or not. */
      standing,
      remaining: isDebt ? sumMoney([standing, -paid]) : null,
    }
  })
  const openInstructionDebt = sumMoney(entries.map(entry => (entry.transferAttemptId ? entry.remaining : 0)))
  const free = Math.max(0, sumMoney([debtOf(tenant), -openInstructionDebt]))
  const withReversible = entries.map(entry => ({
    ...entry,
    reversible: entry.remaining === null ? null : entry.transferAttemptId ? 0 : Math.min(entry.remaining, free),
  }))
  return {
    entries: withReversible,
    openInstructionDebt,
    reversibleDebt: Math.min(free, sumMoney(withReversible.map(({ reversible }) => reversible))),
  }
}
