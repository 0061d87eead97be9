import { useQuery, useQueryClient } from '@tanstack/react-query'
import { kitchenAlertsQuery } from '@/alerts/centre/feeds'
import { autoPrintCashierReceipt } from '@/print/jobs'
import { reportPrint } from '@/print/reportPrint'
import { kitchenOrdersQuery, POS_ORDER_STATUS, type PosOrder, posApi } from '@/services/api/pos'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { useAuthStore } from '@/services/session'
import { factsIn, withSharedFetch } from '@/ui/seenFacts'
import { isOutcomeUnknown, untilAnswered } from '@/ui/tries'
import { HeldBack } from '@/ui/useCarefulSend'
import { useWrite } from '@/ui/useWrite'
import { wasSentWhileAway } from '@/utils/apiErrors'
import { kitchenReceiptJob } from './kitchenOrders'

const findOrder = (orders: PosOrder[] | undefined, { id }: PosOrder) => orders?.find(order => order.id === id)

const markReady = {
  // The cash desk may just have added pieces. Nobody would cook them. An order that has left the kitchen counts as
  // unchanged here, because `send` names the reason.
  seen: withSharedFetch(
    factsIn(kitchenOrdersQuery(), (orders, shown: PosOrder) =>
      (findOrder(orders, shown) ?? shown).lines?.map(line => [line.id, line.quantity]),
    ),
  ),
  changes: ['floor'],
  failed: 'Durum güncellenirken hata oluştu.',
} as const

function printReceipt(order: PosOrder, businessName: string | undefined) {
  const job = kitchenReceiptJob(order)
  if (job) reportPrint(autoPrintCashierReceipt(job, businessName, { silent: true }))
}

/** Marks an order as ready. `toCashDesk` also prints its receipt, if the business has set that. */
export function useKitchenActions() {
  const client = useQueryClient()
  const { data: settings } = useQuery(restoOrderSettingsQuery())
  const businessName = useAuthStore(session => session.tenant?.name)
  const send = async (order: PosOrder) => {
    if (!findOrder(client.getQueryData(kitchenOrdersQuery().queryKey), order))
      throw new HeldBack(`#${order.documentNo || '---'} artık mutfakta değil.`)
    await posApi.updateOrderStatus(order.id, POS_ORDER_STATUS.ready)
  }
  const toCashDesk = useWrite({
    ...markReady,
    // An order that left the kitchen although the answer got lost still needs its receipt: its card is gone by then.
    send: (order: PosOrder) =>
      send(order).catch(async error => {
        if (error instanceof HeldBack || !isOutcomeUnknown(error) || wasSentWhileAway(error)) throw error
        // Unlike the screen's query, the alarm's fails instead of giving the list from before the press.
        const reading = untilAnswered(() => client.fetchQuery({ ...kitchenAlertsQuery, staleTime: 0 }))
        const waiting = await reading.catch(() => [order])
        if (findOrder(waiting, order)) throw error
      }),
    done: 'Sipariş hazır olarak işaretlendi!',
    onDone: (_answer, order: PosOrder) => {
      if (settings?.printReceiptOnSendToCashier) printReceipt(order, businessName)
    },
  })
  const toTable = useWrite({ ...markReady, send, done: 'Sipariş masaya servis edildi' })
  return { toCashDesk, toTable }
}
