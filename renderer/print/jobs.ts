import type { PrinterSetting } from '@/services/api/printers'
import { productGroupsApi } from '@/services/api/productGroups'
import { quiet } from '@/services/http/calls'
import { onSessionReset } from '@/services/session'
import { sumMoney } from '@/utils/money'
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
import { notifyPrintOutcome, type PrintOutcome } from './outcomeToasts'
import { loadPrinterList, type PrinterList } from './printerList'
import { logPaper, paperOf } from './printLog'
import { resolveReceiptStoreName } from './receiptLook'

// The entry points of automatic printing. Each gives its outcome; the caller reports it with `notifyPrintOutcome`.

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
      const totalAmount = shares.length > 1 ? sumMoney(items.map(({ total }) => total)) : job.totalAmount
      const document = buildKitchenDocument({ ...job, items, totalAmount })
      return { printerName: printer?.name, outcome: await printFromList(list, printer, document, options) }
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
  isWanted = (_: PrinterSetting) => true,
): Promise<PrintOutcome> {
  const list = await loadPrinterList()
  const printer = selectPrinterByPurpose(list.printers, RECEIPT_PRINTER)
  const document = buildReceiptDocument({
    ...job,
    storeName: resolveReceiptStoreName(businessName),
    items: mergeReceiptItems(job.items),
    paymentMethod: receiptPaymentLabel(job),
  })
  if (!printer || isWanted(printer)) return printFromList(list, printer, document, options)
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
onSessionReset(routesCache.invalidate)

/** Where each product group's lines come out. Without them the whole ticket comes out in one piece. */
export const kitchenRoutes = () => routesCache.get().catch(() => undefined)

export const printQrKitchenTicket = async (job: KitchenTicketJob, options?: PrintOptions) =>
  autoPrintKitchenOrder(job, await kitchenRoutes(), options)
