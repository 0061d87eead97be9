import { useQueryClient } from '@tanstack/react-query'
import { useRef, useState } from 'react'
import { useOrderCancellation } from '@/features/trade/OrderCancellation'
import type { CustomerKind } from '@/features/trade/orderRules'
import { useOrderActions } from '@/features/trade/useOrderActions'
import { customerQuery } from '@/services/api/customers'
import type { Order } from '@/services/api/orders'
import { ConfirmDialog } from '@/ui/ConfirmDialog'

/** The actions for an online order, shared by its row and its detail. */
export function useOnlineOrderSteps(onBothCancelled: () => void) {
  const queryClient = useQueryClient()
  const actions = useOrderActions(() => {
    cancellation.close()
    setDelivered(null)
  })
  const cancellation = useOrderCancellation({ actions, asksOnce: true, onBothCancelled })
  const [delivered, setDelivered] = useState<Order | null>(null)
  const [checkedId, setCheckedId] = useState<string | null>(null)

  /** A customer who can't be read counts as a private person. */
  async function customerKind({ customerId }: Order): Promise<CustomerKind> {
    if (!customerId) return 'none'
    const customer = await queryClient.fetchQuery(customerQuery(customerId)).catch(() => null)
    return customer?.isIndividual === false ? 'corporate' : 'individual'
  }
  const latestId = useRef<string>(undefined)
  /** The kind of customer matters only if the order has an invoice. */
  async function cancel(order: Order) {
    latestId.current = order.id
    setCheckedId(order.id)
    const customer = order.invoiceId ? await customerKind(order) : 'none'
    // The question doesn't name the order: it must be about the one that was pressed last.
    if (latestId.current !== order.id) return
    cancellation.start(order, customer)
    setCheckedId(null)
  }

  return {
    actions,
    cancel,
    isCancelling: (order: Order) => actions.isPending || cancellation.isRunning || checkedId === order.id,
    markDelivered: setDelivered,
    questions: (
      <>
        {cancellation.question}
        {delivered && (
          <ConfirmDialog
            type="info"
            title="Teslim Edildi olarak işaretle"
            message={`${delivered.orderNo} numaralı sipariş müşteriye teslim edildi olarak işaretlenecek. Kartla (PayTR) ödenmiş siparişte işletmenize aktarım için bekleme süresi teslim tarihinden itibaren başlar. Emin misiniz?`}
            confirmText="Teslim Edildi"
            isLoading={actions.isPending}
            lockWhileLoading
            onConfirm={() => actions.run({ id: delivered.id, action: 'deliverSale' })}
            onClose={() => setDelivered(null)}
          />
        )}
      </>
    ),
  }
}

export type OnlineOrderSteps = ReturnType<typeof useOnlineOrderSteps>
