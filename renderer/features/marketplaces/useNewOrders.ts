import { useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { toast } from 'react-hot-toast'
import { subscribeMarketplaceOrderReceived } from '@/realtime/connection'
import { refreshSubjects } from '@/services/subjects'
import { useIsTabActive } from '@/ui/TabActive'
import { isRecord } from '@/utils/foreignData'
import { readNumber } from '@/utils/numbers'

/** Refreshes the list of orders when the server has fetched new ones by itself, while the screen is visible. */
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
