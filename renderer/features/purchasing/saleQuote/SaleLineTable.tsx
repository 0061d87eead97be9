/*
 * Draws the lines of a sale quote with inputs for quantity, margin, price and VAT, and lets a row
 * unfold to show the suppliers behind its average cost. The lines themselves live in the parent; a
 * row keeps only whether it is open. An edit travels up as a key and a function that gives the new
 * line, with `withMargin` and `withSalePrice` keeping margin and price in step. The total of a
 * line is price times quantity, without VAT.
 */
import { ChevronDown, ChevronRight } from 'lucide-react'
import { memo, useState } from 'react'
import { LineTable } from '@/ui/LineTable'
import { MoneyInput } from '@/ui/MoneyInput'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { ForeignPrices } from '../comparison/ComparisonMatrix'
import { type SaleLine, withMargin, withSalePrice } from './saleQuote'

/**
 * Nine columns. A supplier's row fills them with four cells and one that spans five, so adding a
 * column means changing that span too.
 */
const HEADERS = [
  '#',
  'Ürün',
  'Toplam Adet',
  'Ort. Maliyet ₺',
  'Satış Adet',
  'Kar %',
  'Satış Fiyatı ₺',
  'KDV %',
  'Satır Toplam',
]

/** Must be a stable function: otherwise each typed letter renders every row. */
type ChangeLine = (key: number, changed: (line: SaleLine) => SaleLine) => void

/**
 * Each line brings its own `tbody`, since an open line consists of several table rows that belong
 * together.
 */
export const SaleLineTable = ({ lines, onChange }: { lines: readonly SaleLine[]; onChange: ChangeLine }) => (
  <LineTable label="Satış teklifinin kalemleri" headers={HEADERS} figuresFrom={4}>
    {lines.map((line, index) => (
      <SaleLineRow key={line.key} no={index + 1} line={line} onChange={onChange} />
    ))}
  </LineTable>
)

/**
 * Memoized, so an edit renders just the row whose `line` object changed, as long as the parent
 * keeps the other objects and `onChange` the same.
 */
const SaleLineRow = memo(function SaleLineRow({
  no,
  line,
  onChange,
}: {
  no: number
  line: SaleLine
  onChange: ChangeLine
}) {
  // Survives edits, because the row is keyed by the line's `key`, which they don't change.
  const [isOpen, setOpen] = useState(false)
  const { key, productName, unit, suppliers, totalQuantity, averageCost, quantity, margin, salePrice, vatRate } = line
  // Builds the props that the four inputs share. The product's name is part of the label, so a
  // screen reader can tell the same column apart in different rows.
  const field = (label: string, value: number, changed: (typed: number) => SaleLine) => ({
    'aria-label': `${label}: ${productName}`,
    className: 'text-right',
    value,
    // The new line is built from the `line` of this render; the one handed to the updater isn't
    // used. An emptied field counts as 0: without a margin the price falls to the cost, and
    // without a price the margin becomes -100 if there is a cost.
    onValueChange: (typed: number | null) => onChange(key, () => changed(typed ?? 0)),
  })
  // Needs a capital letter, because JSX takes a lowercase name for an HTML tag.
  const Chevron = isOpen ? ChevronDown : ChevronRight
  const cell = 'py-2 pr-2'
  return (
    <tbody className="border-line border-t align-top">
      <tr>
        <td className={`${cell} text-faint tabular-nums`}>{no}</td>
        <td className={`${cell} min-w-40`}>{productName}</td>
        <td className={`${cell} whitespace-nowrap tabular-nums`}>
          {formatNumber(totalQuantity, [0, 3])} {unit}
        </td>
        <td className={`${cell} tabular-nums`}>
          {suppliers.length > 0 ? (
            <button
              type="button"
              aria-expanded={isOpen}
              title="Tedarikçi dağılımını görmek için tıklayın"
              className="inline-flex items-center gap-1 text-accent-ink hover:underline"
              onClick={() => setOpen(!isOpen)}
            >
              <Chevron size={14} aria-hidden /> {formatNumber(averageCost, [2, 3])}
            </button>
          ) : (
            formatNumber(averageCost, [2, 3])
          )}
        </td>
        <td className={`${cell} w-28`}>
          <MoneyInput decimals={3} {...field('Satış Adet', quantity, typed => ({ ...line, quantity: typed }))} />
        </td>
        <td className={`${cell} w-24`}>
          <MoneyInput allowsMinus {...field('Kar %', margin, typed => withMargin(line, typed))} />
        </td>
        <td className={`${cell} w-28`}>
          <MoneyInput {...field('Satış Fiyatı', salePrice, typed => withSalePrice(line, typed))} />
        </td>
        <td className={`${cell} w-20`}>
          <MoneyInput {...field('KDV %', vatRate, typed => ({ ...line, vatRate: typed }))} />
        </td>
        <td className={`${cell} money whitespace-nowrap font-medium`}>{formatMoney(salePrice * quantity)}</td>
      </tr>
      {isOpen &&
        suppliers.map(offer => (
          <tr key={offer.supplierQuoteLineId} className="text-muted text-sm">
            <td />
            <td className={cell}>{offer.supplierName}</td>
            <td className={`${cell} tabular-nums`}>
              {formatNumber(offer.bought, [0, 3])} {unit}
            </td>
            <td className={`${cell} tabular-nums`}>
              {formatMoney(offer.unitPrice)}
              <ForeignPrices offer={offer} />
            </td>
            <td colSpan={5} className={`${cell} money`}>
              Toplam: {formatMoney(offer.bought * offer.unitPrice)}
            </td>
          </tr>
        ))}
    </tbody>
  )
})
