import { formatDayShortMonth } from '@/utils/days'
import { sumMoney } from '@/utils/money'

interface DayAmount {
  date?: string | null
  amount?: number | null
}

/** A chart's row for each day on which something was sold or bought. Timestamps aren't converted to local time. */
export function mergeDailySalesPurchases(sales: readonly DayAmount[], purchases: readonly DayAmount[]) {
  const dayOf = ({ date }: DayAmount) => date?.slice(0, 10) ?? ''
  const totalOn = (day: string, rows: readonly DayAmount[]) =>
    sumMoney(rows.filter(row => dayOf(row) === day).map(({ amount }) => amount))
  const days = new Set([...sales, ...purchases].map(dayOf).filter(Boolean))
  return [...days].sort().map(date => {
    const [sold, bought] = [totalOn(date, sales), totalOn(date, purchases)]
    return {
      date,
      label: formatDayShortMonth(date),
      sales: sold,
      purchases: bought,
      difference: sumMoney([sold, -bought]),
    }
  })
}
