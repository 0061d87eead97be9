import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { toast } from 'react-hot-toast'
import { subscribeMarketplaceOrderReceived } from '@/realtime/connection'
import { refreshSubjects } from '@/services/subjects'
import { useIsTabActive } from '@/ui/TabActive'
import { isRecord } from '@/utils/foreignData'
import { readNumber } from '@/utils/numbers'

/** Brings the orders that the server has pulled by itself, while somebody looks at the screen. */
export function useNewOrders() {
  const queryClient = useQueryClient()
  const isActive = useIsTabActive()
  useEffect(() => {
    if (!isActive) return
    return subscribeMarketplaceOrderReceived(payload => {
      refreshSubjects(queryClient, ['documents', 'stock'])
      const count = isRecord(payload) ? readNumber(payload.count) : undefined
      if (count) toast.success(`${count} yeni pazaryeri siparişi`)
    })
  }, [queryClient, isActive])
}
