/*
 * Renders the offers as a grid in which several suppliers may be chosen for the same product.
 * Clicks and typed quantities don't alter the selection that was passed in: each calls `onChange`
 * with a function that makes a new selection from the previous one, and the owner passes the
 * result back down. Rows are memoized, so a click renders only the rows whose own offers are
 * affected. The rules for prices and toggling come from `selection`.
 */
import { Check } from 'lucide-react'
import { memo } from 'react'
import type { ComparisonOffer } from '@/services/api/quoteRequests'
import { MoneyInput } from '@/ui/MoneyInput'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { isOffered, isSameRow, type OfferTableProps, type ProductRowProps, priceRange, toggleOffer } from './selection'

/** The offers, with a row for each product and a column for each supplier. A click selects an offer to buy. */
export function ComparisonMatrix({ comparison: { suppliers, products }, selection, onChange }: OfferTableProps) {
  // The header and the first column both stay in place while the box scrolls. The header has the
  // higher z-index (20 against 10), so that product names pass beneath it. Borders are separate
  // with no spacing, because collapsed borders wouldn't move along with sticky cells.
  return (
    <div className="max-h-[55vh] overflow-auto rounded-lg border border-line">
      <table aria-label="Teklif Karşılaştırma" className="w-full border-separate border-spacing-0 text-left">
        <thead className="sticky top-0 z-20 bg-raised text-sm">
          <tr>
            <th scope="col" className={`${HEAD} sticky left-0 z-10 bg-raised`}>
              Ürün
            </th>
            <th scope="col" className={HEAD}>
              Miktar
            </th>
            {suppliers.map(({ supplierId, supplierName, totalAmount = 0 }) => (
              <th key={supplierId} scope="col" className={HEAD}>
                {supplierName}
                {totalAmount > 0 && (
                  <span className="block font-normal text-faint tabular-nums">Toplam: {formatMoney(totalAmount)}</span>
                )}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {products.map((product, index) => (
            <ProductRow
              // A product may be requested twice.
              key={index}
              product={product}
              suppliers={suppliers}
              selection={selection}
              onChange={onChange}
            />
          ))}
        </tbody>
      </table>
    </div>
  )
}

const HEAD = 'border-line border-b px-3 py-2 font-medium align-top'

/**
 * `isSameRow` doesn't compare `onChange`. A skipped row keeps the callback of its last render, so
 * `onChange` must not depend on values that change between renders.
 */
const ProductRow = memo(function ProductRow({ product, suppliers, selection, onChange }: ProductRowProps) {
  const { productName, quantity, unit, offers } = product
  // Offers without a price don't count: prices of 30, 25 and 0 give 25. Undefined if no offer has
  // a price, but then the row has only dashes and nothing to mark.
  const lowest = priceRange(product)?.lowest
  return (
    <tr>
      <th scope="row" className="sticky left-0 z-10 min-w-40 border-line border-b bg-raised px-3 py-2 font-medium">
        {productName}
      </th>
      <td className="whitespace-nowrap border-line border-b px-3 py-2 tabular-nums">
        {formatNumber(quantity, [0, 3])} {unit}
      </td>
      {suppliers.map(({ supplierId }) => {
        // Looked up by supplier id, since the order and number of a product's offers needn't match
        // the columns. A supplier without an offer gets a dash, as does one whose price isn't
        // above 0.
        const offer = offers.find(known => known.supplierId === supplierId)
        return (
          <td key={supplierId} className="border-line border-b p-1 align-top">
            {offer && isOffered(offer) ? (
              <OfferCell
                offer={offer}
                productName={productName}
                requested={quantity}
                isLowest={offer.unitPrice === lowest}
                chosen={selection.get(offer.supplierQuoteLineId)}
                onChange={onChange}
              />
            ) : (
              <span className="px-2 text-faint">-</span>
            )}
          </td>
        )
      })}
    </tr>
  )
}, isSameRow)

interface OfferCellProps extends Pick<OfferTableProps, 'onChange'> {
  offer: ComparisonOffer
  productName: string
  requested: number
  /**
   * True for each offer that shares the lowest price, and for a product's only priced offer.
   */
  isLowest: boolean
  /** The quantity to buy from this offer. Null while its field is empty, undefined if the offer isn't selected. */
  chosen: number | null | undefined
}

/**
 * The quantity field is a sibling of the button, not its child: inside it, a click into the field
 * would toggle the offer. Selecting starts with the requested quantity. If 10 are requested and
 * the user types 4, deselecting and selecting again gives 10, not 4.
 */
function OfferCell({ offer, productName, requested, isLowest, chosen, onChange }: OfferCellProps) {
  const { supplierQuoteLineId: lineId, supplierName, unitPrice, total, deliveryDays } = offer
  // Null counts as chosen. Emptying the field stores null, and with a check for a truthy value the
  // field would vanish before a new quantity could be typed. The same goes for a typed 0.
  const isChosen = chosen !== undefined
  // Being chosen takes precedence over being the lowest, so a chosen lowest offer is green and
  // loses its "En Düşük" label.
  const frame = isChosen ? 'border-green bg-green-soft' : isLowest ? 'border-amber' : 'border-line hover:bg-sunken'
  return (
    <div className={`min-w-36 rounded-md border-2 ${frame}`}>
      <button
        type="button"
        aria-pressed={isChosen}
        aria-label={`${productName}, ${supplierName}: ${formatMoney(unitPrice)}`}
        className="block w-full px-2 py-1 text-left tabular-nums"
        onClick={() => onChange(before => toggleOffer(before, lineId, requested))}
      >
        <strong className="block">{formatMoney(unitPrice)}</strong>
        <ForeignPrices offer={offer} />
        {total > 0 && <span className="block text-faint text-sm">Toplam: {formatMoney(total)}</span>}
        {(deliveryDays ?? 0) > 0 && <span className="block text-faint text-sm">{deliveryDays} gün</span>}
        {isChosen && (
          <span className="flex items-center gap-1 font-semibold text-green-ink text-sm">
            <Check size={14} aria-hidden /> SEÇİLDİ
          </span>
        )}
        {!isChosen && isLowest && <span className="block text-amber-ink text-sm">En Düşük</span>}
      </button>
      {isChosen && (
        <div className="px-2 pb-2">
          <MoneyInput
            title="Miktar"
            aria-label={`Miktar: ${productName}, ${supplierName}`}
            decimals={3}
            value={chosen}
            onValueChange={quantity => onChange(before => new Map(before).set(lineId, quantity))}
          />
        </div>
      )}
    </div>
  )
}

/**
 * A missing price and a price of 0 are treated alike: neither gets a line. Shared with the table
 * of `OfferComparisonModal`.
 */
export const ForeignPrices = ({ offer: { eurUnitPrice, usdUnitPrice } }: { offer: ComparisonOffer }) => (
  <>
    {(eurUnitPrice ?? 0) > 0 && <span className="block text-faint text-sm">€{formatNumber(eurUnitPrice, 4)}</span>}
    {(usdUnitPrice ?? 0) > 0 && <span className="block text-faint text-sm">${formatNumber(usdUnitPrice, 4)}</span>}
  </>
)
