/**
 * Stands after a price without VAT: the cart adds the VAT. A function, not a component: a search renders it for each of a
 * hundred tiles.
 */
export const plusVat = (price: number | null | undefined, vatRate: number | null | undefined) =>
  Boolean(price && vatRate) && <span className="font-normal text-muted text-xs"> +&nbsp;KDV</span>
