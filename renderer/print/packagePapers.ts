import { trimmedText } from '@/realtime/payloads'
import { fieldsOf } from '@/utils/foreignData'
import { COURIER_RECEIPT_PRINTER, selectPrinterByPurpose } from './choosePrinter'
import { buildCourierDocument, readKitchenTicket } from './documents'
import { autoPrintKitchenOrder, printFromList } from './jobs'
import { takePaper } from './once'
import { notifyPrintOutcome, type PrintOutcome } from './outcomeToasts'
import { loadPrinterList } from './printerList'
import { offerToPrintHere } from './printHere'
import { logUnprinted, type Paper } from './printLog'
import { getStationPrintStatus } from './station/mode'

// The server brings the papers of a package order to every computer that is signed in. They come out wherever the print
// station isn't switched off.

function isLeftToOthers(paper: Paper): boolean {
  const { capable, mode } = getStationPrintStatus()
  if (capable && mode !== 'off') return false
  logUnprinted(paper, 'left-to-other-computer')
  return true
}

interface PackageReceipt {
  /** Names the order, whatever the server left out. */
  key: string
  paper: Paper
  print: object
}

/** The receipt of a new order, as the hub or the feed brings it. Reports by itself. */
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
  /** The business has these tickets printed. */
  isWanted: boolean
  /** Otherwise it came with the answer to a step. */
  isFromHub?: boolean
}

/** The kitchen's ticket, as the server hands it over: once for each order. Reports by itself. */
export async function printPackageTicket(print: unknown, { isWanted, isFromHub }: TicketOptions): Promise<void> {
  const ticket = readKitchenTicket(print)
  if (!ticket) return
  const orderId = trimmedText(fieldsOf(print).orderId)
  const paper: Paper = { kind: 'kitchen', order: ticket.documentNo, isFromElsewhere: isFromHub }
  const printHere = () => autoPrintKitchenOrder(ticket, undefined, { silent: true, isFromElsewhere: isFromHub })
  if (!isWanted) return logUnprinted(paper, 'switched-off')
  if (isLeftToOthers(paper)) {
    if (!isFromHub) offerToPrintHere(printHere)
  } else if (!orderId || takePaper(paper, orderId)) {
    await printHere()
  }
}
