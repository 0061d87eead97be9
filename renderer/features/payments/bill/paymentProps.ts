import type { ReactNode } from 'react'
import type { usePaymentChoice } from '../usePaymentChoice'
import type { Bill } from './useSettlement'

/** What every way of paying a bill needs. */
export interface PaymentProps {
  bill: Bill
  choice: ReturnType<typeof usePaymentChoice>
  /** Says why nothing can be paid just now. The buttons are off while it is there. */
  lockNote: ReactNode
  /** After payments that closed a check, and after failed ones: the bill may be another one now. */
  onPaid: () => void
}
