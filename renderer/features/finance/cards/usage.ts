import type { CreditCard } from '@/services/api/creditCards'
import { sumMoney } from '@/utils/money'

type Figures = Pick<CreditCard, 'creditLimit' | 'currentDebt' | 'availableCredit'>

/** Prefers the server's own figure. */
export const availableCredit = ({ availableCredit: told, ...card }: Figures) => told ?? creditLeft(card)

export const creditLeft = ({ creditLimit, currentDebt }: Figures) => sumMoney([creditLimit, -currentDebt])

/** Percent of the limit. A debt without a limit counts as full. */
function usedPercent({ creditLimit, currentDebt }: Figures) {
  if (creditLimit > 0) return (currentDebt / creditLimit) * 100
  return currentDebt > 0 ? 100 : 0
}

/** How far a card is used up: the colour of its debt, and how full its bar is. */
export function cardUsage(card: Figures) {
  const percent = usedPercent(card)
  const tone = percent >= 90 ? 'red' : percent >= 70 ? 'orange' : 'green'
  return { tone, filledPercent: Math.min(100, Math.max(0, percent)) } as const
}
