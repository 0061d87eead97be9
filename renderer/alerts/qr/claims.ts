import { readKitchenTicket, readText } from '@/print/documents'
import { printQrKitchenTicket } from '@/print/jobs'
import { claimPaper, releasePaper } from '@/print/once'
import { isRetryablePrintOutcome, notifyPrintOutcome, type PrintOutcome } from '@/print/outcomeToasts'
import { hasDedicatedKitchenPrinter } from '@/print/printerList'
import { logUnprinted, type Paper } from '@/print/printLog'
import { getStationPrintStatus } from '@/print/station/mode'
import { restoQrOrdersApi } from '@/services/api/restoQrOrders'
import { useAuthStore } from '@/services/session'
import { readResponseErrorCode } from '@/utils/apiErrors'
import { fieldsOf } from '@/utils/foreignData'
import { wait } from '@/utils/wait'
import { isReportingCompletion, reportKitchenPrintCompletion } from './completions'

// Guests' orders may go to the kitchen without a waiter. One of the business's computers claims and prints each ticket.

/** A claimed ticket that can't be read counts as not printed. */
async function printClaimedTicket(print: unknown, isFromElsewhere: boolean): Promise<PrintOutcome> {
  const ticket = readKitchenTicket(print)
  return ticket ? printQrKitchenTicket(ticket, { silent: true, isFromElsewhere }) : 'failed'
}

const paperOf = (qrOrderId: string): Paper => ({ kind: 'kitchen', order: qrOrderId, isFromElsewhere: true })

/** Prints a guest's order if the server gives it to this computer, and reports failures. A second call does nothing. */
export async function claimAndPrintQrKitchenTicket(qrOrderId: string): Promise<void> {
  const id = qrOrderId.trim()
  if (!id || !claimPaper(paperOf(id), id)) return
  const isSettled = await claimAndPrint(id).catch(() => {
    notifyPrintOutcome('failed', 'kitchen', { retriedId: id })
    return false
  })
  if (!isSettled) releasePaper(paperOf(id), id)
}

/** After these refusals, the server won't give the order to any computer again. */
const PERMANENT_CLAIM_DENIALS: readonly unknown[] = [
  'already_printed',
  'not_auto',
  'attempts_exhausted',
  'uncertain',
  'closed',
]

/**
 * Print stations claim first. Any other computer may stand in the owner's home, and a browser can only ask the server
 * to print.
 */
function claimDelayMs() {
  const { enabled, capable } = getStationPrintStatus()
  if (enabled) return 0
  return capable ? 5000 : 10_000
}

const tenantId = () => useAuthStore.getState().tenant?.id

/** False when the order's next event may try again. */
async function claimAndPrint(id: string): Promise<boolean> {
  const ownTenantId = tenantId()
  await wait(claimDelayMs())
  // The user has signed out meanwhile.
  if (tenantId() !== ownTenantId) return false
  if (!(await hasDedicatedKitchenPrinter())) {
    logUnprinted(paperOf(id), 'no-printer')
    return false
  }
  const { granted, reason, claimToken, print } = fieldsOf(await restoQrOrdersApi.claimKitchenPrint(id))
  const token = readText(claimToken)
  if (granted !== true || !token) {
    logUnprinted(paperOf(id), 'left-to-other-computer')
    return PERMANENT_CLAIM_DENIALS.includes(reason)
  }
  const outcome = await printClaimedTicket(print, true)
  notifyPrintOutcome(outcome, 'kitchen', { retriedId: id })
  const mayBePrinted = !isRetryablePrintOutcome(outcome)
  const report = reportKitchenPrintCompletion(id, token, mayBePrinted)
  // The server can offer the order again only once it knows of the failure.
  return mayBePrinted || !(await report?.isKnown)
}

/** Error codes of the server, with the field that its regular answers have for the same case. */
const FLAG_OF_ERROR_CODE: Partial<Record<string, string>> = {
  NOT_IN_ISSUE_STATE: 'alreadyResolved',
  ORDER_CANCELLED: 'orderCancelled',
  AUTO_PRINT_DISABLED: 'autoPrintDisabled',
}

async function resolveIssue(qrOrderId: string, reprint: boolean): Promise<Record<string, unknown>> {
  try {
    return fieldsOf(await restoQrOrdersApi.resolveKitchenPrint(qrOrderId, reprint))
  } catch (error) {
    const flag = FLAG_OF_ERROR_CODE[readResponseErrorCode(error) ?? '']
    if (!flag) throw error
    return { [flag]: true }
  }
}

export type ReprintOutcome =
  | PrintOutcome
  | 'no-kitchen-printer'
  | 'order-cancelled'
  | 'auto-print-disabled'
  | 'already-resolved'
  | 'in-progress'
  /** This computer has already printed the ticket, and is still reporting that to the server. */
  | 'reporting'
  /** Printed; the server doesn't know yet. */
  | 'printed-reporting'
  /** Printed, but no user is signed in who could report it to the server. */
  | 'printed-unreported'

/** Prints a missing ticket when the user asks for it. Rejects when the server can't be reached. */
export async function reprintQrKitchenTicket(qrOrderId: string): Promise<ReprintOutcome> {
  if (isReportingCompletion(qrOrderId)) return 'reporting'
  if (!(await hasDedicatedKitchenPrinter())) return 'no-kitchen-printer'
  const answer = await resolveIssue(qrOrderId, true)
  if (answer.orderCancelled === true) return 'order-cancelled'
  if (answer.autoPrintDisabled === true) return 'auto-print-disabled'
  if (answer.alreadyResolved === true) return 'already-resolved'
  if (answer.printingOnOtherDevice === true) return isReportingCompletion(qrOrderId) ? 'reporting' : 'in-progress'
  const claimToken = readText(answer.claimToken)
  if (!claimToken) return 'failed'

  const outcome = await printClaimedTicket(answer.print, false)
  const report = reportKitchenPrintCompletion(qrOrderId, claimToken, !isRetryablePrintOutcome(outcome))
  const isKnown = await report?.isKnownAtOnce
  if (outcome !== 'printed' || isKnown) return outcome
  return report ? 'printed-reporting' : 'printed-unreported'
}

/** Closes the warning about a missing ticket without printing it. */
export async function dismissQrKitchenPrintIssue(qrOrderId: string) {
  const answer = await resolveIssue(qrOrderId, false)
  if (answer.alreadyResolved === true) return 'already-resolved'
  return answer.printingOnOtherDevice === true ? 'in-progress' : 'dismissed'
}
