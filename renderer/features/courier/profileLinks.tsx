import { ChevronRight } from 'lucide-react'
import { useWorkspaceNavigate } from '@/shell/tabs/navigation'
import { Button } from '@/ui/Button'
import { useLeaveGuard } from '@/ui/leaving'
import { isRecord } from '@/utils/foreignData'

const CUSTOMER_REPORT_PATH = '/courier/customers'

/** The report with the profile of the customer behind an order. */
const customerProfilePath = (orderId: string) => `${CUSTOMER_REPORT_PATH}?profileOrderId=${encodeURIComponent(orderId)}`

/** The router state with which the report opens an order, so that the order's page leads back to just this view. */
export const backToReport = (query: URLSearchParams) => ({ backTo: `${CUSTOMER_REPORT_PATH}?${query}` })

/** Where an order's page goes back to, if the report opened it. */
export function customerReportBackTo(state: unknown): string | null {
  const backTo = isRecord(state) ? state.backTo : undefined
  return typeof backTo === 'string' && backTo.startsWith(`${CUSTOMER_REPORT_PATH}?`) ? backTo : null
}

interface OpenCustomerProfileButtonProps {
  orderId: string
  /**
   * Closes the dialog that contains the button. The report opens in another workspace tab, and this screen stays as it
   * is.
   */
  onLeave?: () => void
}

export function OpenCustomerProfileButton({ orderId, onLeave }: OpenCustomerProfileButtonProps) {
  const openPage = useWorkspaceNavigate()
  const { leave, question } = useLeaveGuard()
  const open = () => {
    onLeave?.()
    openPage(customerProfilePath(orderId))
  }
  return (
    <>
      <Button look="quiet" size="sm" onClick={() => (onLeave ? leave(open) : open())}>
        Tüm Geçmişi Gör <ChevronRight size={16} aria-hidden />
      </Button>
      {question}
    </>
  )
}
