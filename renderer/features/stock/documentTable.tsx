import type { StockDocumentLine } from '@/services/api/stock'
import type { Column } from '@/ui/DataTable'
import { formatMoney } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'

/** What the tables of a document and of its invoice share. */

export const Numbered = ({ no, children }: { no: number; children: string }) => (
  <>
    <span className="text-faint">{no}.</span> {children}
  </>
)

export const productColumn: Column<StockDocumentLine> = {
  header: 'Ürün',
  cell: ({ lineNo, productName, productBarcode }) => (
    <>
      <Numbered no={lineNo}>{productName}</Numbered>
      {productBarcode && <span className="block text-faint text-xs">{productBarcode}</span>}
    </>
  ),
}

function ForeignPrice({ sign, price, rate }: { sign: string; price: number; rate?: number }) {
  return (
    <>
      {sign}
      {formatNumber(price, 4)}
      {rate ? <span className="block text-faint text-xs">Kur: {formatNumber(rate, [2, 3])}</span> : null}
    </>
  )
}

export const foreignPriceColumns: Column<StockDocumentLine>[] = [
  {
    header: 'EUR B.F.',
    from: 'lg',
    className: 'money',
    cell: line =>
      line.eurUnitPrice ? <ForeignPrice sign="€" price={line.eurUnitPrice} rate={line.eurExchangeRate} /> : '-',
  },
  {
    header: 'USD B.F.',
    from: 'lg',
    className: 'money',
    cell: line =>
      line.usdUnitPrice ? <ForeignPrice sign="$" price={line.usdUnitPrice} rate={line.usdExchangeRate} /> : '-',
  },
]

/** What is taken off a sum or added to it. */
export const signedMoney = (sign: '+' | '-', lira = 0) => `${lira > 0 ? sign : ''}${formatMoney(lira)}`

interface TotalRowProps {
  label: string
  value: string
  isSum?: boolean
}

export const TotalRow = ({ label, value, isSum = false }: TotalRowProps) => (
  <div className={`flex justify-between gap-4 ${isSum ? 'border-line border-t pt-2 font-semibold text-lg' : ''}`}>
    <dt className={isSum ? '' : 'text-muted'}>{label}:</dt>
    <dd className="tabular-nums">{value}</dd>
  </div>
)
