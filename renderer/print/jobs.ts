import type { PrinterSetting } from '@/services/api/printers'
import { productGroupsApi } from '@/services/api/productGroups'
import { quiet } from '@/services/http/calls'
import { onUserLeft } from '@/services/session'
import { sumMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { createTtlCache } from '@/utils/ttlCache'
import { KITCHEN_PRINTER, RECEIPT_PRINTER, selectPrinterByPurpose } from './choosePrinter'
import { dispatchPrint, type PrintOptions } from './dispatch'
import {
  buildKitchenDocument,
  buildReceiptDocument,
  type KitchenTicketJob,
  mergeReceiptItems,
  type PrintDocument,
  type ProductGroupRoutes,
  productGroupRoutes,
  type ReceiptJob,
  receiptPaymentLabel,
  splitKitchenItems,
} from './documents'
import { isLost, noteLostTicket } from './lostTickets'
import { notifyPrintOutcome, type PrintOutcome } from './outcomeToasts'
import { loadPrinterList, type PrinterList } from './printerList'
import { logPaper, paperOf } from './printLog'
import { resolveReceiptStoreName } from './receiptLook'
import { getStationPrintStatus } from './station/mode'

// The entry points of automatic printing. Each gives its outcome. That of a receipt is reported by the caller, with
// `notifyPrintOutcome`.

const withoutPrinter = ({ failed }: PrinterList): PrintOutcome => (failed ? 'printer-error' : 'no-printer')

/** On a printer of the list, if one was fit for it. */
export async function printFromList(
  list: PrinterList,
  printer: PrinterSetting | undefined,
  document: PrintDocument,
  options: PrintOptions = {},
): Promise<PrintOutcome> {
  if (printer) return dispatchPrint(printer, document, options)
  const outcome = withoutPrinter(list)
  logPaper(paperOf(document, options), { outcome })
  return outcome
}

interface KitchenTicket {
  /** Undefined: there is no printer for it. */
  printer: PrinterSetting | undefined
  document: PrintDocument
  outcome: PrintOutcome
  printAgain: () => unknown
}

/** Without routes the whole ticket comes out on the usual kitchen printer, otherwise each line where its group is made. */
async function printKitchenTickets(
  job: KitchenTicketJob,
  routes: ProductGroupRoutes = new Map(),
  options?: PrintOptions,
): Promise<KitchenTicket[]> {
  const list = await loadPrinterList()
  const usualPrinter = selectPrinterByPurpose(list.printers, KITCHEN_PRINTER)
  const shares = splitKitchenItems(job.items, routes, list.printers, usualPrinter)
  return Promise.all(
    shares.map(async ({ printer, items }) => {
      const totalAmount = shares.length > 1 ? sumMoney(items.map(({ total }) => total)) : job.totalAmount
      const document = buildKitchenDocument({ ...job, items, totalAmount })
      const outcome = await printFromList(list, printer, document, options)
      const printAgain = () =>
        printer ? printTicketAgain(printer, document) : autoPrintKitchenOrder(job, routes, { silent: true })
      return { printer, document, outcome, printAgain }
    }),
  )
}

async function printTicketAgain(formerPrinter: PrinterSetting, document: PrintDocument) {
  const { printers } = await loadPrinterList()
  // Its address may have been corrected meanwhile.
  const printer = printers.find(({ id }) => id === formerPrinter.id) ?? formerPrinter
  const outcome = await dispatchPrint(printer, document, { silent: true })
  tellLostTicket({ printer, document, outcome, printAgain: () => printTicketAgain(printer, document) })
}

function tellLostTicket({ printer, document, outcome, printAgain }: KitchenTicket) {
  if (isLost(outcome) && getStationPrintStatus().capable) {
    const name = joined(' · ', document.tableNo, document.documentNo, printer?.name)
    noteLostTicket({ name, outcome, printAgain })
  } else {
    notifyPrintOutcome(outcome, 'kitchen', { printerName: printer?.name })
  }
}

/** What an order's tickets came to together: the first of these that any of them did. */
const OUTCOME_ORDER: readonly PrintOutcome[] = ['printed', 'timeout', 'failed', 'printer-error']
const outcomeOf = (tickets: readonly KitchenTicket[]) =>
  OUTCOME_ORDER.find(outcome => tickets.some(ticket => ticket.outcome === outcome)) ?? 'no-printer'

/** Tells of each ticket that didn't come out: the caller needn't. */
export async function autoPrintKitchenOrder(...order: Parameters<typeof printKitchenTickets>): Promise<PrintOutcome> {
  const tickets = await printKitchenTickets(...order)
  for (const ticket of tickets) tellLostTicket(ticket)
  return outcomeOf(tickets)
}

async function printReceipt(
  job: ReceiptJob,
  businessName: string | undefined,
  options: PrintOptions | undefined,
  isWanted = (_: PrinterSetting) => true,
): Promise<PrintOutcome> {
  const askedAt = Date.now()
  const list = await loadPrinterList()
  const printer = selectPrinterByPurpose(list.printers, RECEIPT_PRINTER)
  const document = buildReceiptDocument({
    ...job,
    storeName: resolveReceiptStoreName(businessName),
    items: mergeReceiptItems(job.items),
    paymentMethod: receiptPaymentLabel(job),
  })
  if (!printer || isWanted(printer)) return printFromList(list, printer, document, { askedAt, ...options })
  logPaper(paperOf(document, options), { printer: printer.name, outcome: 'switched-off' })
  return 'skipped'
}

/** A receipt that somebody has asked for. */
export const autoPrintCashierReceipt = (job: ReceiptJob, businessName?: string, options?: PrintOptions) =>
  printReceipt(job, businessName, options)

/** A receipt that comes out by itself, where the printer is set to do so. */
export const autoPrintReceipt = (job: ReceiptJob, businessName?: string, options?: PrintOptions) =>
  printReceipt(job, businessName, options, ({ autoPrint }) => autoPrint !== false)

const ROUTES_MS = 5 * 60_000
const routesCache = createTtlCache(async () => productGroupRoutes(await productGroupsApi.getAll(quiet)), ROUTES_MS)
onUserLeft(routesCache.invalidate)

/** Where each product group's lines come out. Without them the whole ticket comes out in one piece. */
export const kitchenRoutes = () => routesCache.get().catch(() => undefined)

/** For a guest's order. The caller tells of its outcome, and the server offers a lost order again. */
export async function printQrKitchenTicket(job: KitchenTicketJob, options?: PrintOptions): Promise<PrintOutcome> {
  const tickets = await printKitchenTickets(job, await kitchenRoutes(), options)
  const outcome = outcomeOf(tickets)
  // Once one of its tickets came out, the order counts as printed: nobody else would miss the others.
  for (const ticket of tickets) if (ticket.outcome !== outcome) tellLostTicket(ticket)
  return outcome
}
