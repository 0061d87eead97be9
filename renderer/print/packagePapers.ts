import { trimmedText } from '@/realtime/payloads'
import { fieldsOf } from '@/utils/foreignData'
import { COURIER_RECEIPT_PRINTER, selectPrinterByPurpose } from './choosePrinter'
import { buildCourierDocument, readKitchenTicket } from './documents'
import { autoPrintKitchenOrder, printFromList } from './jobs'
import { claimPaper } from './once'
import { notifyPrintOutcome, type PrintOutcome } from './outcomeToasts'
import { loadPrinterList } from './printerList'
import { offerToPrintHere } from './printHere'
import { logUnprinted, type Paper } from './printLog'
import { getStationPrintStatus } from './station/mode'

// The server sends the papers of a package order to every computer that is signed in. Those whose print station isn't
// switched off print them.

function isLeftToOthers(paper: Paper): boolean {
  const { capable, mode } = getStationPrintStatus()
  if (capable && mode !== 'off') return false
  logUnprinted(paper, 'left-to-other-computer')
  return true
}

interface PackageReceipt {
  /** Identifies the order, even when the server left out some fields. */
  key: string
  paper: Paper
  print: object
}

/** Prints the receipt of a new order from the hub or the feed, and reports failures to the user. */
export async function printPackageReceipt({ key, paper, print }: PackageReceipt): Promise<PrintOutcome> {
  if (isLeftToOthers(paper)) return 'skipped'
  const list = await loadPrinterList()
  const printer = selectPrinterByPurpose(list.printers, COURIER_RECEIPT_PRINTER)
  const document = buildCourierDocument({ ...print })
  const outcome = await printFromList(list, printer, document, { silent: true, isFromElsewhere: true })
  notifyPrintOutcome(outcome, 'courier', { retriedId: key })
  return outcome
}

interface TicketOptions {
  /** False when the business has switched these tickets off. */
  isWanted: boolean
  /** False when the ticket came in the answer to this computer's own request. */
  isFromHub?: boolean
}

/** Prints the kitchen ticket that the server hands over, once for each order, and reports failures to the user. */
export async function printPackageTicket(print: unknown, { isWanted, isFromHub }: TicketOptions): Promise<void> {
  const ticket = readKitchenTicket(print)
  if (!ticket) return
  const orderId = trimmedText(fieldsOf(print).orderId)
  const paper: Paper = { kind: 'kitchen', order: ticket.documentNo, isFromElsewhere: isFromHub }
  const printHere = () => autoPrintKitchenOrder(ticket, undefined, { silent: true, isFromElsewhere: isFromHub })
  if (!isWanted) return logUnprinted(paper, 'switched-off')
  if (isLeftToOthers(paper)) {
    if (!isFromHub) offerToPrintHere(printHere)
  } else if (!orderId || claimPaper(paper, orderId)) {
    await printHere()
  }
}
