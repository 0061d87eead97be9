import type { InstallmentPlan } from '@/services/api/customerAccounts'
import { InstallmentPlanStatus } from '@/services/enums/customers'
import { Notice } from '@/ui/Notice'
import { formatMoney, sumMoney } from '@/utils/money'

interface OpenPlansProps {
  /** The customer's plans. Undefined until they are loaded: nothing may be paid or cancelled before that. */
  plans?: readonly InstallmentPlan[]
  /** Tells the user what to do about the plans, in one sentence. */
  advice: string
}

/** Names the amount that the customer still has to pay in installments. */
export function OpenPlans({ plans = [], advice }: OpenPlansProps) {
  const open = plans.filter(({ status }) => status === InstallmentPlanStatus.Active)
  if (open.length === 0) return null
  const rest = sumMoney(open.map(({ remainingAmount }) => remainingAmount))
  return (
    <Notice tone="amber" className="my-4">
      Açık taksit planı var, kalan {formatMoney(rest, { decimals: [0, 2] })}. {advice}
    </Notice>
  )
}
