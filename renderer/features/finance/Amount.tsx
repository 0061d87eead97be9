import { formatMoney } from '@/utils/money'

interface AmountProps {
  value: number
  /** Lira unless given. */
  currency?: string
}

const inFront = ({ value, currency }: AmountProps) => formatMoney(value, { unit: currency, place: 'before' })

/** Balance of a register or account, in red if it is overdrawn. */
export const Balance = (props: AmountProps) => (
  <span className={`font-medium tabular-nums ${props.value < 0 ? 'text-red-ink' : 'text-green-ink'}`}>
    {inFront(props)}
  </span>
)

/** Money that came or went, with the sign of its direction. */
export const Movement = ({ isIn, ...amount }: AmountProps & { isIn: boolean }) => (
  <span className={`font-medium ${isIn ? 'text-green-ink' : 'text-red-ink'}`}>
    {isIn ? '+' : '-'}
    {inFront(amount)}
  </span>
)
