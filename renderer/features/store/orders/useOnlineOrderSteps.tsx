import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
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
  /** The kind of customer matters only if the order has an invoice. */
  async function cancel(order: Order) {
    if (!order.invoiceId) return cancellation.start(order, 'none')
    if (checkedId) return
    setCheckedId(order.id)
    cancellation.start(order, await customerKind(order))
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
