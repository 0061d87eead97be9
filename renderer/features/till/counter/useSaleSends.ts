import { useQuery } from '@tanstack/react-query'
import { printKitchenTicketForSend } from '@/features/restaurant/kitchenTicket'
import { autoPrintCashierReceipt } from '@/print/jobs'
import { notifyPrintOutcome } from '@/print/outcomeToasts'
import { posApi, type SentOrder } from '@/services/api/pos'
import { productGroupsQuery } from '@/services/api/productGroups'
import { useAuthStore } from '@/services/session'
import { ORDER_RETRY_DELAYS_MS, type TryStore, untilAnswered } from '@/ui/tries'
import { useWrite } from '@/ui/useWrite'
import { formatLira } from '@/utils/money'
import type { SaleDesk } from './saleDesk'
import { toKitchenItems, type toOrderRequest, toReceiptJob, type toSaleRequest, totalOf } from './saleRequests'
import type { SaleTab } from './saleTabs'

/** A tab as it was when its button was pressed: it may hold more by the time of the answer. */
interface Sending<Request> {
  sent: SaleTab
  request: Request
}

export interface SaleSendsOptions {
  desk: SaleDesk
  /** Store of the cart that is sent, for `useWrite`. */
  about: TryStore
  isRestaurant: boolean
  printsReceipt: boolean
}

/** If printing fails too late to open the print window, a toast tells the cashier. */
async function printReceipt(receipt: ReturnType<typeof toReceiptJob>, businessName?: string) {
  const outcome = await autoPrintCashierReceipt(receipt, businessName, { isAfterSale: true })
  if (outcome === 'late') notifyPrintOutcome(outcome, 'receipt')
}

/** Sells a cart, or sends it to the kitchen or to the cash desk. */
export function useSaleSends({ desk, about, isRestaurant, printsReceipt }: SaleSendsOptions) {
  const { data: productGroups } = useQuery({ ...productGroupsQuery(), enabled: isRestaurant })
  const businessName = useAuthStore(session => session.tenant?.name)
  return {
    completeSale: useWrite({
      send: ({ sent, request }: Sending<ReturnType<typeof toSaleRequest>>, { idempotencyKey }) =>
        posApi.completeSale(request, idempotencyKey, { amount: totalOf(sent) }),
      about,
      way: 'sale',
      changes: ['money', 'stock', 'documents'],
      done: ({ documentNo, totalAmount = 0 }) => `Satış tamamlandı! ${documentNo} - ${formatLira(totalAmount)}`,
      failed: 'Satış tamamlanamadı',
      onDone(data, { sent, request }) {
        desk.removeSold(sent)
        if (printsReceipt) void printReceipt(toReceiptJob(sent, data, request.paymentMethod), businessName)
      },
    }),
    sendToKitchen: useOrderSend({
      send: posApi.sendToKitchen,
      about,
      way: 'kitchen',
      done: 'Sipariş mutfağa gönderildi!',
      failed: 'Mutfağa gönderilemedi',
      onSent(sent, { documentNo }) {
        const tableNo = sent.tableNo || undefined
        printKitchenTicketForSend({ documentNo, tableNo, items: toKitchenItems(sent.cart), productGroups })
        desk.removeOrdered(sent)
      },
    }),
    sendToCashier: useOrderSend({
      send: posApi.sendToCashier,
      about,
      way: 'bill',
      done: 'Sipariş kasaya gönderildi!',
      failed: 'Kasaya gönderilemedi',
      onSent: desk.removeOrdered,
    }),
  }
}

interface OrderSendOptions {
  send: typeof posApi.sendToCashier
  about: TryStore
  way: string
  done: string
  failed: string
  onSent: (sent: SaleTab, answer: SentOrder) => void
}

const useOrderSend = ({ send, onSent, ...options }: OrderSendOptions) =>
  useWrite({
    send: ({ request }: Sending<ReturnType<typeof toOrderRequest>>, { idempotencyKey }) =>
      untilAnswered(sender => send(request, idempotencyKey, { sender }), ORDER_RETRY_DELAYS_MS),
    changes: ['floor', 'stock'],
    ...options,
    onDone: (answer, { sent }) => onSent(sent, answer),
  })
