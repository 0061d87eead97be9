import type { ReactNode } from 'react'
import type { usePaymentChoice } from '../usePaymentChoice'
import type { Bill } from './useSettlement'

/** Props of every way to pay a bill. */
export interface PaymentProps {
  bill: Bill
  choice: ReturnType<typeof usePaymentChoice>
  /** The reason why nothing can be paid now. While it is set, the buttons are disabled. */
  lockNote: ReactNode
  /** Called after payments that closed a check, and after failed ones if nothing is left to pay. */
  onPaid: () => void
}
