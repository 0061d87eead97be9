import { autoPrintCashierReceipt } from '@/print/jobs'
import { notifyPrintOutcome } from '@/print/outcomeToasts'
import { quiet } from '@/services/http/calls'
import { useAuthStore } from '@/services/session'
import { errorSummary } from '@/utils/errorSummary'
import { PAYMENTS_TIMEOUT_MS, prepareFinalReceipt } from '../finalReceipt'
import type { OpenCheck } from '../order'
import { fetchPartialPayments } from './partialPayments'
import {
  type PaymentEntry,
  type SettleSession,
  settleSessionKey,
  settleSessionStore,
  syncSettleSession,
} from './settleSession'

/** Checks that are paid together: the open ones of a table, or a single one without a table. */
export interface Bill {
  orders: readonly OpenCheck[]
  tableId?: string
  tableName?: string
  /** True if the server hasn't told in time what the checks owe by now. */
  isUnread?: boolean
  /** Resolves once the server has all changes of the orders that the screen shows. Payments must wait for it. */
  settleEdits?: () => Promise<void>
  /** Pays the checks once the server has those changes. Changes that are made meanwhile wait for the payment. */
  payAfterEdits?: <Answer>(checks: readonly OpenCheck[], pay: () => Promise<Answer>) => Promise<Answer>
}

/** Keeps the record of the bill's payments, and prints its one receipt at the end. */
export function useSettlement({ orders, tableId, tableName }: Bill) {
  const tenant = useAuthStore(session => session.tenant)
  const key = settleSessionKey(
    tenant?.id,
    tableId,
    orders.map(({ id }) => id),
  )
  return {
    /** `open`: the bill's checks, if they were read again after the screen showed them. */
    record(change: (session: SettleSession) => SettleSession, open = orders) {
      const session = change(syncSettleSession(settleSessionStore.get(key), key, open))
      settleSessionStore.set(session)
      return session
    },
    /** A receipt that can't be printed doesn't undo the payment. */
    async printFinalReceipt(lastPayment: PaymentEntry) {
      const session = settleSessionStore.get(key)
      settleSessionStore.delete(key)
      if (!session) return
      try {
        const loadSummaries = (ids: string[]) => fetchPartialPayments(ids, { ...quiet, timeout: PAYMENTS_TIMEOUT_MS })
        const receipt = await prepareFinalReceipt({ session, tableName, lastPayment, loadSummaries })
        if (!receipt) return
        const outcome = await autoPrintCashierReceipt(receipt, tenant?.name, { silent: true })
        notifyPrintOutcome(outcome, 'receipt')
      } catch (error) {
        console.warn('[PaymentPanel] son fiş basılamadı:', errorSummary(error))
        notifyPrintOutcome('failed', 'receipt')
      }
    },
  }
}
