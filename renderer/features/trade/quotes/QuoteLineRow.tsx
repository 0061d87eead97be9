/*
 * Renders the lines of a quote form as a table in which each line is editable in place. The table
 * maps the draft lines to memoized rows and hands both callbacks down unchanged. A row keeps no
 * state of its own: its inputs show values from the line, and each edit goes up as the line's key
 * plus an object with just the changed field. The new value appears once the parent passes in a
 * new line object.
 */
import { Trash2 } from 'lucide-react'
import { memo } from 'react'
import { VatRateSelect } from '@/features/products/VatRateSelect'
import { IconButton } from '@/ui/Button'
import { LineTable } from '@/ui/LineTable'
import { MoneyInput } from '@/ui/MoneyInput'
import { TextInput } from '@/ui/TextInput'
import { lineAmounts } from '@/utils/lineAmounts'
import { formatMoney } from '@/utils/money'
import { formatNumber, roundTo } from '@/utils/numbers'
import type { QuoteDraftLine } from './quoteLines'

/**
 * The callbacks take the line's key instead of being bound to a line, so one function serves all
 * rows.
 */
interface LineActions {
  /** Must be a stable function, as must `onRemove`: otherwise each key renders every line. */
  onChange: (key: string, change: Partial<QuoteDraftLine>) => void
  onRemove: (key: string) => void
}

/**
 * One header for each of the eight cells in a row's first line; the blank one stands over the
 * delete button. A change here also affects the second line of the row, whose empty cell and
 * colSpan of 7 add up to the same eight.
 */
const HEADERS = ['#', 'Ürün', 'Miktar', 'B. Fiyat', 'İsk. %', 'KDV %', 'Toplam', '']

export const QuoteLineTable = ({ lines, ...actions }: LineActions & { lines: readonly QuoteDraftLine[] }) => (
  <LineTable label="Teklif kalemleri" headers={HEADERS} figuresFrom={2}>
    {lines.map((line, index) => (
      <QuoteLineRow key={line.key} no={index + 1} line={line} {...actions} />
    ))}
  </LineTable>
)

/**
 * These are the props that memo compares, so a new one must also keep its identity between
 * renders.
 */
interface QuoteLineRowProps extends LineActions {
  /** From 1. */
  no: number
  line: QuoteDraftLine
}

/**
 * Renders again only if the number, the line object or a callback changes. A line must therefore
 * be replaced, not mutated, for an edit to show. Removing a line also renders those after it,
 * since their numbers shift.
 */
const QuoteLineRow = memo(function QuoteLineRow({ no, line, onChange, onRemove }: QuoteLineRowProps) {
  const { key, productName, vatRate, description } = line
  // Builds the props shared by the three number inputs. The name both picks the value shown and
  // becomes the key of the change, so field('quantity', ...) reports { quantity: 3 } when 3 is
  // typed.
  const field = (name: 'quantity' | 'unitPrice' | 'discountRate', label: string) => ({
    'aria-label': `${label}: ${productName}`,
    className: 'text-right',
    value: line[name],
    // An emptied input reports null, which is stored as 0 because these fields of a draft line are
    // plain numbers.
    onValueChange: (value: number | null) => onChange(key, { [name]: value ?? 0 }),
  })
  return (
    <tbody className="border-line border-t">
      <tr>
        <td className="py-2 pr-2 text-faint tabular-nums">{no}</td>
        <td className="min-w-40 py-2 pr-2">{productName}</td>
        <td className="w-24 py-2 pr-2">
          <MoneyInput decimals={3} {...field('quantity', 'Miktar')} />
        </td>
        <td className="w-28 py-2 pr-2">
          <MoneyInput emptyWhenZero {...field('unitPrice', 'Birim fiyat')} />
        </td>
        <td className="w-20 py-2 pr-2">
          <MoneyInput {...field('discountRate', 'İskonto %')} />
        </td>
        <td className="w-24 py-2 pr-2">
          <VatRateSelect
            aria-label={`KDV %: ${productName}`}
            value={vatRate}
            onValueChange={percent => onChange(key, { vatRate: percent })}
          />
        </td>
        <td className="money whitespace-nowrap py-2 pr-2 font-medium">{formatMoney(lineAmounts(line).total)}</td>
        <td className="py-2">
          <IconButton icon={Trash2} label="Satırı Sil" onClick={() => onRemove(key)} />
        </td>
      </tr>
      <tr>
        <td />
        <td colSpan={7} className="pb-3">
          <div className="flex flex-wrap items-start gap-4 text-sm">
            <ForeignPrice
              label="EUR B.F."
              price={line.eurUnitPrice}
              rate={line.eurExchangeRate}
              line={line}
              onChange={eurUnitPrice => onChange(key, { eurUnitPrice })}
            />
            <ForeignPrice
              label="USD B.F."
              price={line.usdUnitPrice}
              rate={line.usdExchangeRate}
              line={line}
              onChange={usdUnitPrice => onChange(key, { usdUnitPrice })}
            />
            <div className="flex min-w-48 flex-1 items-center gap-2 text-faint">
              Açıklama
              <TextInput
                aria-label={`Açıklama: ${productName}`}
                placeholder="Opsiyonel"
                value={description}
                onChange={event => onChange(key, { description: event.target.value })}
              />
            </div>
          </div>
        </td>
      </tr>
    </tbody>
  )
})

interface ForeignPriceProps {
  label: string
  /**
   * Undefined means that no price is stored in this currency, which differs from a stored 0: only
   * the former is worked out from the lira price.
   */
  price: number | undefined
  /** Fixed when the line was added. */
  rate: number | undefined
  line: QuoteDraftLine
  onChange: (price: number) => void
}

/**
 * Shows the stored price or, without one, the lira price divided by the rate: 100 lira at a rate
 * of 35 shows 2.8571. Without a rate it shows 0 and hides the rate text, but the input can still
 * be used. The derived value is for display only and reaches the line when the user types.
 */
const ForeignPrice = ({ label, price, rate = 0, line, onChange }: ForeignPriceProps) => (
  <div className="flex items-center gap-2 text-faint">
    {label}
    <MoneyInput
      emptyWhenZero
      decimals={4}
      placeholder="0,0000"
      aria-label={`${label}: ${line.productName}`}
      className="w-28! text-right"
      value={price ?? (rate > 0 ? roundTo(line.unitPrice / rate, 4) : 0)}
      onValueChange={typed => onChange(typed ?? 0)}
    />
    {rate > 0 && <span>Kur: {formatNumber(rate, [2, 3])}</span>}
  </div>
)
