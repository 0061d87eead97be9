/*
 * Defines how the lines and totals of orders, invoices and quotes are displayed. `lineColumns`
 * puts the columns together: product, quantity, lira prices, then the foreign prices from
 * `foreignPriceColumns`. Each cell takes a whole line, so it can combine fields, such as a rate
 * with its amount. An amount missing from the line is computed by `lineAmounts`, whereas
 * `DocumentTotals` computes no sums and shows those it is given.
 */
import { formatStock } from '@/features/products/stockTexts'
import type { StockDocumentLine } from '@/services/api/stock'
import type { Column } from '@/ui/DataTable'
import { lineAmounts } from '@/utils/lineAmounts'
import { formatMoney } from '@/utils/money'
import { formatNumber, formatPercent } from '@/utils/numbers'

/** Parts that the tables of a document and of its invoice share. */

export const Numbered = ({ no, children }: { no: number; children: string }) => (
  <>
    <span className="text-faint">{no}.</span> {children}
  </>
)

/**
 * The SKU is optional on top of the stock line, so lines that lack it fit the same columns.
 */
type Line = StockDocumentLine & { productSku?: string | null }

export const productColumn: Column<Line> = {
  header: 'Ürün',
  // The barcode wins over the SKU. An empty string counts as missing, and with neither of them the
  // second row is left out.
  cell: ({ lineNo, productName, productBarcode, productSku }) => (
    <>
      <Numbered no={lineNo}>{productName}</Numbered>
      {(productBarcode || productSku) && (
        <span className="block text-faint text-xs">{productBarcode || productSku}</span>
      )}
    </>
  ),
}

/**
 * Price and rate are shown independently: a missing or zero price becomes a dash, with the rate
 * still below it if there is one. Four decimals match the precision to which foreign prices are
 * rounded when they are computed.
 */
function ForeignPrice({ sign, price, rate = 0 }: { sign: string; price?: number; rate?: number }) {
  return (
    <>
      {price ? sign + formatNumber(price, 4) : '-'}
      {rate > 0 && <span className="block text-faint text-xs">Kur: {formatNumber(rate, [2, 3])}</span>}
    </>
  )
}

/**
 * `valuesOf` picks the price and rate of one currency from the line, so both currencies share the
 * same cell.
 */
const foreignPriceColumn = (
  header: string,
  sign: string,
  valuesOf: (line: Line) => [price?: number, rate?: number],
): Column<Line> => ({
  header,
  from: 'lg',
  className: 'money',
  // With neither a price nor a rate, the cell is a single dash.
  cell(line) {
    const [price, rate] = valuesOf(line)
    return price || rate ? <ForeignPrice sign={sign} price={price} rate={rate} /> : '-'
  },
})

/**
 * Callers can change the headers only; the signs stay tied to the fields they are read from. Both
 * columns are returned even if no line has a foreign price.
 */
export const foreignPriceColumns = (eur = 'EUR B.F.', usd = 'USD B.F.'): Column<Line>[] => [
  foreignPriceColumn(eur, '€', line => [line.eurUnitPrice, line.eurExchangeRate]),
  foreignPriceColumn(usd, '$', line => [line.usdUnitPrice, line.usdExchangeRate]),
]

/**
 * Without a positive rate the amount is dropped too, even a stored one. `signedMoney` is declared
 * further down, which works because this function runs only when cells are rendered, after the
 * module has loaded.
 */
const rateWithAmount = (rate = 0, sign: '+' | '-', lira: number) =>
  rate > 0 ? `${formatPercent(rate)} (${signedMoney(sign, lira)})` : '%0'

interface LineHeaders {
  unitPrice?: string
  discount?: string
  vat?: string
  eur?: string
  usd?: string
}

/** The lines of an order, an invoice or a quote. Amounts stored by the server take precedence over computed ones. */
export const lineColumns = ({
  unitPrice = 'Birim Fiyat',
  discount = 'İskonto',
  vat = 'KDV',
  eur = 'EUR',
  usd = 'USD',
}: LineHeaders = {}): Column<Line>[] => [
  productColumn,
  {
    header: 'Miktar',
    className: 'money',
    cell: ({ quantity, productUnit }) => formatStock(quantity, productUnit ?? ''),
  },
  { header: unitPrice, className: 'money', cell: line => formatMoney(line.unitPrice) },
  {
    header: discount,
    from: 'md',
    className: 'money',
    // `??` lets a stored discount of 0 stand and computes only a missing one. The line total below
    // uses `||` instead, so a stored 0 is computed anew there.
    cell: line => rateWithAmount(line.discountRate, '-', line.discountAmount ?? lineAmounts(line).discount),
  },
  {
    header: vat,
    from: 'md',
    className: 'money',
    cell: line => rateWithAmount(line.vatRate, '+', line.vatAmount ?? lineAmounts(line).vat),
  },
  { header: 'Toplam', className: 'money', cell: line => formatMoney(line.lineTotal || lineAmounts(line).total) },
  ...foreignPriceColumns(eur, usd),
]

/** An amount that is added to a sum or subtracted from it. 0 gets no sign. */
export const signedMoney = (sign: '+' | '-', lira = 0) => `${lira > 0 ? sign : ''}${formatMoney(lira)}`

/**
 * The value arrives as finished text, so currency, sign and placeholder are chosen by the caller.
 */
interface TotalRowProps {
  label: string
  value: string
  isSum?: boolean
}

/**
 * Renders a `dt` and a `dd`, so it has to be placed inside a `dl`, as in `DocumentTotals`.
 */
export const TotalRow = ({ label, value, isSum = false }: TotalRowProps) => (
  <div className={`flex justify-between gap-4 ${isSum ? 'border-line border-t pt-2 font-semibold text-lg' : ''}`}>
    <dt className={isSum ? '' : 'text-muted'}>{label}:</dt>
    <dd className="tabular-nums">{value}</dd>
  </div>
)

/**
 * Only the grand total is required. A missing subtotal becomes a dash, and a discount row appears
 * only above 0. Shipping distinguishes 0, shown as free of charge, from null or undefined, which
 * hide the row.
 */
interface Totals {
  subTotal?: number
  totalDiscount?: number
  totalVat?: number
  totalAmount: number
  /** Included in `totalAmount`. */
  shippingAmount?: number | null
  /**
   * Null, undefined and 0 all hide the row of a foreign total.
   */
  eurTotalAmount?: number | null
  usdTotalAmount?: number | null
}

/** Totals below the lines. Amounts are in lira unless the name says otherwise. */
export const DocumentTotals = ({ totals, sumLabel = 'Genel Toplam' }: { totals: Totals; sumLabel?: string }) => (
  <dl className="ml-auto w-full max-w-xs space-y-1">
    <TotalRow label="Ara Toplam" value={formatMoney(totals.subTotal, { missing: '-' })} />
    {(totals.totalDiscount ?? 0) > 0 && <TotalRow label="İskonto" value={signedMoney('-', totals.totalDiscount)} />}
    <TotalRow label="KDV" value={signedMoney('+', totals.totalVat)} />
    <TotalRow isSum label={sumLabel} value={formatMoney(totals.totalAmount)} />
    {typeof totals.shippingAmount === 'number' && (
      <TotalRow
        label="Kargo (genel toplama dahil)"
        value={totals.shippingAmount > 0 ? formatMoney(totals.shippingAmount) : 'Ücretsiz'}
      />
    )}
    {(totals.eurTotalAmount ?? 0) > 0 && (
      <TotalRow label="EUR Toplam" value={`€${formatNumber(totals.eurTotalAmount, 4)}`} />
    )}
    {(totals.usdTotalAmount ?? 0) > 0 && (
      <TotalRow label="USD Toplam" value={`$${formatNumber(totals.usdTotalAmount, 4)}`} />
    )}
  </dl>
)
