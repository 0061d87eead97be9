import { trimmedText } from '@/realtime/payloads'
import type { PrinterSetting } from '@/services/api/printers'
import { productGroupsApi } from '@/services/api/productGroups'
import { onSessionReset } from '@/services/session'
import { isRecord } from '@/utils/foreignData'
import { sumMoney } from '@/utils/money'
import { addNewest } from '@/utils/sets'
import { createTtlCache } from '@/utils/ttlCache'
import { COURIER_RECEIPT_PRINTER, KITCHEN_PRINTER, RECEIPT_PRINTER, selectPrinterByPurpose } from './choosePrinter'
import { dispatchPrint, type PrintOptions } from './dispatch'
import {
  buildCourierDocument,
  buildKitchenDocument,
  buildReceiptDocument,
  type KitchenTicketJob,
  mergeReceiptItems,
  type ProductGroupRoutes,
  productGroupRoutes,
  type ReceiptJob,
  readKitchenTicket,
  receiptPaymentLabel,
  splitKitchenItems,
} from './documents'
import { isRetryablePrintOutcome, notifyPrintOutcome, type PrintOutcome } from './outcomeToasts'
import { loadPrinterList, type PrinterList } from './printerList'
import { resolveReceiptStoreName } from './receiptLook'

// The entry points of automatic printing. Each gives its outcome; the caller reports it with `notifyPrintOutcome`.

const withoutPrinter = ({ failed }: PrinterList): PrintOutcome => (failed ? 'printer-error' : 'no-printer')

/** What an order's tickets came to together: the first of these that any of them did. */
const OUTCOME_ORDER: readonly PrintOutcome[] = ['printed', 'timeout', 'failed']

/** Without routes the whole ticket comes out on the usual kitchen printer, otherwise each line where its group is made. */
export async function autoPrintKitchenOrder(
  job: KitchenTicketJob,
  routes: ProductGroupRoutes = new Map(),
  options?: PrintOptions,
): Promise<PrintOutcome> {
  const list = await loadPrinterList()
  const usualPrinter = selectPrinterByPurpose(list.printers, KITCHEN_PRINTER)
  const shares = splitKitchenItems(job.items, routes, list.printers, usualPrinter)
  const tickets = await Promise.all(
    shares.map(async ({ printer, items }) => {
      if (!printer) return { outcome: withoutPrinter(list) }
      const totalAmount = shares.length > 1 ? sumMoney(items.map(({ total }) => total)) : job.totalAmount
      const document = buildKitchenDocument({ ...job, items, totalAmount })
      return { printerName: printer.name, outcome: await dispatchPrint(printer, document, options) }
    }),
  )
  const outcomes = tickets.map(ticket => ticket.outcome)
  const together = OUTCOME_ORDER.find(outcome => outcomes.includes(outcome)) ?? withoutPrinter(list)
  // The caller hears of one outcome: nobody would miss the ticket that came to another.
  for (const { outcome, printerName } of tickets) {
    if (outcome !== together) notifyPrintOutcome(outcome, 'kitchen', { printerName })
  }
  return together
}

async function printReceipt(
  job: ReceiptJob,
  businessName: string | undefined,
  options: PrintOptions | undefined,
  isWanted: (printer: PrinterSetting) => boolean,
): Promise<PrintOutcome> {
  const list = await loadPrinterList()
  const printer = selectPrinterByPurpose(list.printers, RECEIPT_PRINTER)
  if (!printer) return withoutPrinter(list)
  if (!isWanted(printer)) return 'skipped'
  const document = buildReceiptDocument({
    ...job,
    storeName: resolveReceiptStoreName(businessName),
    items: mergeReceiptItems(job.items),
    paymentMethod: receiptPaymentLabel(job),
  })
  return dispatchPrint(printer, document, options)
}

/** A receipt that somebody has asked for. */
export const autoPrintCashierReceipt = (job: ReceiptJob, businessName?: string, options?: PrintOptions) =>
  printReceipt(job, businessName, options, () => true)

/** A receipt that comes out by itself, where the printer is set to do so. */
export const autoPrintReceipt = (job: ReceiptJob, businessName?: string, options?: PrintOptions) =>
  printReceipt(job, businessName, options, ({ autoPrint }) => autoPrint !== false)

const ROUTES_MS = 5 * 60_000
const routesCache = createTtlCache(async () => productGroupRoutes(await productGroupsApi.getAll()), ROUTES_MS)
onSessionReset(routesCache.invalidate)

/** Without the product groups the whole ticket comes out in one piece. */
export async function printQrKitchenTicket(job: KitchenTicketJob, options?: PrintOptions): Promise<PrintOutcome> {
  const routes = await routesCache.get().catch(() => undefined)
  return autoPrintKitchenOrder(job, routes, options)
}

/** A courier order's receipt. Reports by itself. */
export async function autoPrintCourierReceipt(orderKey: string, print: object) {
  const list = await loadPrinterList()
  const printer = selectPrinterByPurpose(list.printers, COURIER_RECEIPT_PRINTER)
  const document = buildCourierDocument({ ...print })
  const outcome = printer ? await dispatchPrint(printer, document, { silent: true }) : withoutPrinter(list)
  notifyPrintOutcome(outcome, 'courier', { retriedId: orderKey })
  return outcome
}

/** Orders whose kitchen ticket this computer has printed, the oldest first. */
const printedCourierTickets = new Set<string>()
const MOST_REMEMBERED = 2000

/** A courier order's kitchen ticket, as the server hands it over: once for each order. Reports by itself. */
export async function printCourierKitchenTicket(print: unknown): Promise<void> {
  const ticket = readKitchenTicket(print)
  if (!ticket) return
  const orderId = isRecord(print) ? trimmedText(print.orderId) : ''
  if (orderId) {
    if (printedCourierTickets.has(orderId)) return
    addNewest(printedCourierTickets, orderId, MOST_REMEMBERED)
  }
  const outcome = await autoPrintKitchenOrder(ticket, undefined, { silent: true })
  notifyPrintOutcome(outcome, 'kitchen', { retriedId: orderId })
  // The order's next event may have more luck.
  if (orderId && isRetryablePrintOutcome(outcome)) printedCourierTickets.delete(orderId)
}
