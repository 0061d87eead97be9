/*
 * Shows the suppliers' offers for one request in a wide table, with price, VAT, total and delivery
 * side by side, and has the user choose by radio button. The modal calls `useOfferSelection`
 * itself, so the selection lives only as long as the modal. The hook's data flows down through the
 * table to memoized rows, and a choice returns through `change` as a function that replaces the
 * product's earlier one. Once the purchase quote is made, the hook calls `onClose` by way of
 * `onBought`.
 */
import { memo } from 'react'
import type { ComparisonOffer } from '@/services/api/quoteRequests'
import { Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { formatMoney } from '@/utils/money'
import { formatNumber, formatPercent } from '@/utils/numbers'
import { ForeignPrices } from './ComparisonMatrix'
import { SelectionActions } from './SelectionActions'
import {
  chooseOnly,
  isOffered,
  isSameRow,
  type OfferTableProps,
  type ProductRowProps,
  priceRange,
  summarizeSelection,
} from './selection'
import { useOfferSelection } from './useOfferSelection'

interface OfferComparisonModalProps {
  requestId: string
  onClose: () => void
}

/** Compares all details of the offers. Each product is bought from one supplier only. */
export function OfferComparisonModal({ requestId, onClose }: OfferComparisonModalProps) {
  // `enabled` is left out, so fetching starts when the modal mounts. The hook withholds cached
  // offers until a fetch has finished after mounting, so old prices aren't shown first.
  const offers = useOfferSelection(requestId, {
    done: quoteNo => (quoteNo ? `Alış teklifi oluşturuldu: ${quoteNo}` : 'Alış teklifi oluşturuldu'),
    onBought: onClose,
  })
  const { comparison, selection, change, isSaving, isBuying } = offers
  const requestNo = comparison.data?.requestNo
  return (
    <Modal
      title={`Teklif Karşılaştırma${requestNo ? ` - ${requestNo}` : ''}`}
      size="6xl"
      isLocked={isSaving || isBuying}
      onClose={onClose}
    >
      <QueryView query={comparison} errorText="Karşılaştırma verisi yüklenemedi">
        {loaded =>
          loaded.products.length === 0 ? (
            <p className="py-10 text-center text-muted">Karşılaştırma verisi bulunamadı</p>
          ) : (
            <OfferTable comparison={loaded} selection={selection} onChange={change} />
          )
        }
      </QueryView>
      <SelectionActions offers={offers} saveLabel="Seçimi Tamamla" onClose={onClose} />
    </Modal>
  )
}

/**
 * The columns below each supplier's name. The header and footer spans follow this list's length,
 * but `ProductRow` writes out its cells by hand, so a column added or moved here must be changed
 * there too.
 */
const OFFER_HEADERS = ['Seç', 'Fiyat', 'KDV', 'Toplam', 'Teslimat']
const CELL = 'border-line border-b px-3 py-2 align-top'
/**
 * The sticky cell needs its own background, or the cells that scroll beneath it would show
 * through.
 */
const FIXED = `${CELL} sticky left-0 z-10 bg-raised`

/**
 * The header has two rows: the first four cells span both, and each supplier's name spans its own
 * columns. In the footer, the empty cell with a span of 3 stands below SKU, Miktar and Birim to
 * keep the sums under their suppliers.
 */
function OfferTable({ comparison, selection, onChange }: OfferTableProps) {
  const { suppliers, products } = comparison
  // Contains only suppliers from whom something is selected. A subtotal adds up unit price times
  // chosen quantity and applies no VAT rate: 2 pieces at 50 add 100, whatever `total` the offer
  // itself states.
  const chosen = summarizeSelection(comparison, selection).groups
  return (
    <div className="max-h-[60vh] overflow-auto rounded-lg border border-line">
      <table aria-label="Teklif Karşılaştırma" className="w-full border-separate border-spacing-0 text-left">
        <thead className="sticky top-0 z-20 bg-raised text-sm">
          <tr>
            <th scope="col" rowSpan={2} className={FIXED}>
              Ürün Adı
            </th>
            {['SKU', 'Miktar', 'Birim'].map(header => (
              <th key={header} scope="col" rowSpan={2} className={CELL}>
                {header}
              </th>
            ))}
            {suppliers.map(({ supplierId, supplierName }) => (
              <th key={supplierId} scope="colgroup" colSpan={OFFER_HEADERS.length} className={CELL}>
                {supplierName}
              </th>
            ))}
          </tr>
          <tr>
            {suppliers.flatMap(({ supplierId }) =>
              OFFER_HEADERS.map(header => (
                <th key={supplierId + header} scope="col" className={`${CELL} font-normal text-faint`}>
                  {header}
                </th>
              )),
            )}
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
        <tfoot>
          <tr className="font-semibold">
            <th scope="row" className={FIXED}>
              Toplam
            </th>
            <td colSpan={3} className={CELL} />
            {suppliers.map(({ supplierId, supplierName }) => (
              <td key={supplierId} colSpan={OFFER_HEADERS.length} className={`${CELL} money`}>
                {formatMoney(chosen.find(group => group.supplierName === supplierName)?.subtotal, { unit: 'TL' })}
              </td>
            ))}
          </tr>
        </tfoot>
      </table>
    </div>
  )
}

/**
 * Each supplier contributes an array of cells to the same table row, so the keys combine the
 * supplier's id with the column. As `isSameRow` ignores `onChange`, that callback has to remain
 * valid across skipped renders.
 */
const ProductRow = memo(function ProductRow({ product, suppliers, selection, onChange }: ProductRowProps) {
  const { productName, sku, quantity, unit, offers } = product
  const range = priceRange(product)
  // Picks the background for a supplier's cells. Prices of 80, 100 and 120 become green, plain and
  // red.
  const toneOf = ({ unitPrice }: ComparisonOffer) => {
    // With one priced offer, or with equal prices, lowest and highest coincide and a color would
    // say nothing. An offer without a price stays plain too, as it isn't part of the range.
    if (!range || range.lowest === range.highest || unitPrice <= 0) return ''
    if (unitPrice === range.lowest) return 'bg-green-soft'
    return unitPrice === range.highest ? 'bg-red-soft' : ''
  }
  return (
    <tr>
      <th scope="row" className={`${FIXED} min-w-40 font-medium`}>
        {productName}
      </th>
      <td className={`${CELL} whitespace-nowrap`}>{sku || '-'}</td>
      <td className={`${CELL} tabular-nums`}>{formatNumber(quantity, [0, 3])}</td>
      <td className={CELL}>{unit}</td>
      {suppliers.map(({ supplierId, supplierName }) => {
        const offer = offers.find(known => known.supplierId === supplierId)
        // One dash for each column. With fewer cells, the offers of the suppliers to the right
        // would slide under the wrong headers.
        if (!offer)
          return OFFER_HEADERS.map(header => (
            <td key={supplierId + header} className={CELL}>
              -
            </td>
          ))
        const cell = `${CELL} ${toneOf(offer)}`
        const { supplierQuoteLineId, unitPrice, vatRate, total, deliveryDays } = offer
        // The radio buttons have no `name`, so the browser doesn't group them. `chooseOnly` makes
        // the choice exclusive: it removes the product's other lines and then sets this one to the
        // requested quantity. An offer without a price gets a dash in place of the button, but its
        // other cells still show what is known.
        return [
          <td key={`${supplierId}Seç`} className={cell}>
            {isOffered(offer) ? (
              <input
                type="radio"
                className="size-5 accent-accent"
                aria-label={`${productName}: ${supplierName}`}
                checked={selection.has(supplierQuoteLineId)}
                onChange={() => onChange(before => chooseOnly(before, product, supplierQuoteLineId))}
              />
            ) : (
              '-'
            )}
          </td>,
          <td key={`${supplierId}Fiyat`} className={`${cell} money`}>
            {unitPrice > 0 ? formatMoney(unitPrice) : '-'}
            <ForeignPrices offer={offer} />
          </td>,
          <td key={`${supplierId}KDV`} className={cell}>
            {(vatRate ?? 0) > 0 ? formatPercent(vatRate) : '-'}
          </td>,
          <td key={`${supplierId}Toplam`} className={`${cell} money`}>
            {total > 0 ? formatMoney(total) : '-'}
          </td>,
          <td key={`${supplierId}Teslimat`} className={`${cell} whitespace-nowrap`}>
            {(deliveryDays ?? 0) > 0 ? `${deliveryDays} gün` : '-'}
          </td>,
        ]
      })}
    </tr>
  )
}, isSameRow)
