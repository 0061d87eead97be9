import { formatMoney } from './money'

interface CancelledMoney {
  paid: number
  /** Owed for services that the customer already used. Can't be collected after the cancellation. */
  lost: number
  format?: (amount: number) => string
}

/** Shown before a cancellation: the program pays nothing back by itself. */
export const cancelledMoneyText = ({ paid, lost, format = formatMoney }: CancelledMoney) =>
  [
    paid > 0 &&
      `${format(paid)} alınmıştı. Geri verirseniz ya da yeni rezervasyona aktarırsanız gider olarak kaydedin.`,
    lost > 0 && `Kalan ${format(lost)} artık tahsil edilemez.`,
  ]
    .filter(Boolean)
    .join('\n')
