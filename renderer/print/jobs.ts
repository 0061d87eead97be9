import type { PrinterSetting } from '@/services/api/printers'
import { productGroupsApi } from '@/services/api/productGroups'
import { followedUp } from '@/services/http/calls'
import { onUserLeft } from '@/services/session'
import { sumMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { createTtlCache } from '@/utils/ttlCache'
import { KITCHEN_PRINTER, RECEIPT_PRINTER, selectPrinterByPurpose } from './choosePrinter'
import { dispatchPrint, type PrintOptions } from './dispatch'
import {
  buildKitchenDocument,
  buildReceiptDocument,
  clockTimeOf,
  type KitchenTicketJob,
  mergeReceiptItems,
  type PrintDocument,
  type ProductGroupRoutes,
  productGroupRoutes,
  type ReceiptJob,
  receiptPaymentLabel,
  splitKitchenItems,
} from './documents'
import { isLost, noteLostTicket, tenantAtWork } from './lostTickets'
import { notifyPrintOutcome, type PrintOutcome } from './outcomeToasts'
import { loadPrinterList, type PrinterList } from './printerList'
import { logPaper, paperOf } from './printLog'
import { resolveReceiptStoreName } from './receiptLook'
import { getStationPrintStatus } from './station/mode'

// Entry points of automatic printing. Each resolves to its outcome. For a receipt, the caller must report the outcome
// to the user with `notifyPrintOutcome`.

const withoutPrinter = ({ failed }: PrinterList): PrintOutcome => (failed ? 'printer-error' : 'no-printer')

/** `printer` is the caller's choice from the list. Undefined when none was suitable. */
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
  /** The business that is signed in when the ticket goes to the printer. */
  tenantId: string | undefined
  /** Undefined: there is no printer for it. */
  printer: PrinterSetting | undefined
  document: PrintDocument
  outcome: PrintOutcome
  printAgain: () => unknown
}

/** With routes, each line is printed where its product group is made. Without, the usual kitchen printer gets all. */
async function printKitchenTickets(
  job: KitchenTicketJob,
  routes: ProductGroupRoutes = new Map(),
  options?: PrintOptions,
): Promise<KitchenTicket[]> {
  const tenantId = tenantAtWork()
  const list = await loadPrinterList()
  const usualPrinter = selectPrinterByPurpose(list.printers, KITCHEN_PRINTER)
  const shares = splitKitchenItems(job.items, routes, list.printers, usualPrinter)
  return Promise.all(
    shares.map(async ({ printer, items }) => {
      const totalAmount = shares.length > 1 ? sumMoney(items.map(({ total }) => total)) : job.totalAmount
      const document = buildKitchenDocument({ ...job, items, totalAmount })
      const outcome = await printFromList(list, printer, document, options)
      const printAgain = () =>
        printer
          ? printTicketAgain(printer, document, outcome)
          : autoPrintKitchenOrder({ ...job, date: document.date }, routes, AGAIN)
      return { tenantId, printer, document, outcome, printAgain }
    }),
  )
}

/** Otherwise each press would bring another copy out of the default printer. */
const AGAIN: PrintOptions = { silent: true, withoutSubstitute: true }

async function printTicketAgain(formerPrinter: PrinterSetting, document: PrintDocument, formerOutcome: PrintOutcome) {
  const tenantId = tenantAtWork()
  const { printers } = await loadPrinterList()
  // The printer's address may have been corrected meanwhile.
  const printer = printers.find(({ id }) => id === formerPrinter.id) ?? formerPrinter
  const result = await dispatchPrint(printer, document, AGAIN)
  // A copy that the ticket may have had before is still there.
  const outcome = result === 'failed' ? formerOutcome : result
  const printAgain = () => printTicketAgain(printer, document, outcome)
  notifyLostTicket({ tenantId, printer, document, outcome, printAgain })
}

function notifyLostTicket({ tenantId, printer, document, outcome, printAgain }: KitchenTicket) {
  if (isLost(outcome) && getStationPrintStatus().capable) {
    const name = joined(' · ', clockTimeOf(document), document.tableNo, document.documentNo, printer?.name)
    noteLostTicket({ tenantId, name, outcome, printAgain })
  } else {
    notifyPrintOutcome(outcome, 'kitchen', { printerName: printer?.name })
  }
}

/** An order may have several tickets. Its outcome is the first of these that any of them had. */
const OUTCOME_ORDER: readonly PrintOutcome[] = ['printed', 'elsewhere', 'timeout', 'failed', 'printer-error']
const outcomeOf = (tickets: readonly KitchenTicket[]) =>
  OUTCOME_ORDER.find(outcome => tickets.some(ticket => ticket.outcome === outcome)) ?? 'no-printer'

/** Reports each lost ticket to the user, so that the caller needn't. */
export async function autoPrintKitchenOrder(...order: Parameters<typeof printKitchenTickets>): Promise<PrintOutcome> {
  const tickets = await printKitchenTickets(...order)
  for (const ticket of tickets) notifyLostTicket(ticket)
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

/** Prints a receipt that the user asked for. */
export const autoPrintCashierReceipt = (job: ReceiptJob, businessName?: string, options?: PrintOptions) =>
  printReceipt(job, businessName, options)

/** Prints a receipt automatically, unless that is switched off for the printer. */
export const autoPrintReceipt = (job: ReceiptJob, businessName?: string, options?: PrintOptions) =>
  printReceipt(job, businessName, options, ({ autoPrint }) => autoPrint !== false)

const ROUTES_MS = 5 * 60_000
/** The kitchen is waiting: after this, the groups are read from the offline store. */
const ROUTES_REQUEST_MS = 5000
const routesCache = createTtlCache(
  async () => productGroupRoutes(await productGroupsApi.getAll({ ...followedUp(), timeout: ROUTES_REQUEST_MS })),
  ROUTES_MS,
)
onUserLeft(routesCache.invalidate)

/** The printers of each product group. Undefined if they can't be loaded: the ticket is then printed in one piece. */
export const kitchenRoutes = () => routesCache.get().catch(() => undefined)

/**
 * For a guest's order. It never comes out on a substitute: the caller reports the outcome, and the server tells of a
 * lost ticket on all screens.
 */
export async function printQrKitchenTicket(job: KitchenTicketJob, options?: PrintOptions): Promise<PrintOutcome> {
  const tickets = await printKitchenTickets(job, await kitchenRoutes(), { ...options, withoutSubstitute: true })
  const outcome = outcomeOf(tickets)
  // The server won't offer an order again once one of its tickets came out: the lost ones are reported here.
  for (const ticket of tickets) if (ticket.outcome !== outcome) notifyLostTicket(ticket)
  return outcome
}
