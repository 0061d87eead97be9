interface PlusVatProps {
  /** Without VAT. */
  price: number | null | undefined
  vatRate: number | null | undefined
}

/** Stands after the price of a product: the cart adds the VAT. */
export const PlusVat = ({ price, vatRate }: PlusVatProps) =>
  Boolean(price && vatRate) && <span className="font-normal text-muted text-xs"> + KDV</span>
