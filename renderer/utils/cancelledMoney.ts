import { formatMoney } from './money'

interface CancelledMoney {
  paid: number
  /** Owed for what was already had, and lost with the cancellation. */
  lost: number
  format?: (amount: number) => string
}

/** What somebody has to know of the money before they cancel. Nothing is paid back by itself. */
export const cancelledMoneyText = ({ paid, lost, format = formatMoney }: CancelledMoney) =>
  [
    paid > 0 &&
      `${format(paid)} alınmıştı. Geri verirseniz ya da yeni rezervasyona aktarırsanız gider olarak kaydedin.`,
    lost > 0 && `Kalan ${format(lost)} artık tahsil edilemez.`,
  ]
    .filter(Boolean)
    .join('\n')
