import type { ExchangeRates } from '@/features/documentParts/documentLines'
import { DocumentTotals } from '@/features/documentParts/documentTable'
import { documentAmounts } from '@/utils/lineAmounts'

interface DraftTotalsProps {
  lines: Parameters<typeof documentAmounts>[0]
  rates: ExchangeRates
}

/** The totals of a form's lines, also in the currencies that have an exchange rate. */
export function DraftTotals({ lines, rates: { eur, usd } }: DraftTotalsProps) {
  const { gross, discount, vat, total } = documentAmounts(lines)
  return (
    <DocumentTotals
      totals={{
        subTotal: gross,
        totalDiscount: discount,
        totalVat: vat,
        totalAmount: total,
        eurTotalAmount: eur > 0 ? total / eur : 0,
        usdTotalAmount: usd > 0 ? total / usd : 0,
      }}
    />
  )
}
