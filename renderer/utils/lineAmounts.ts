interface PricedLine {
  quantity: number
  /** In lira, without VAT. Null, while no price is typed, counts as 0. */
  unitPrice: number | null
  /** In percent, like `vatRate`. */
  discountRate?: number
  vatRate?: number
}

/** In lira and unrounded. For a stored document, show the server's amounts instead. */
export function lineAmounts({ quantity, unitPrice, discountRate = 0, vatRate = 0 }: PricedLine) {
  const gross = quantity * (unitPrice ?? 0)
  const discount = (gross * discountRate) / 100
  const vat = ((gross - discount) * vatRate) / 100
  return { gross, discount, vat, total: gross - discount + vat }
}

export function documentAmounts(lines: readonly PricedLine[]) {
  const sum = { gross: 0, discount: 0, vat: 0, total: 0 }
  for (const line of lines) {
    const amounts = lineAmounts(line)
    sum.gross += amounts.gross
    sum.discount += amounts.discount
    sum.vat += amounts.vat
    sum.total += amounts.total
  }
  return sum
}
