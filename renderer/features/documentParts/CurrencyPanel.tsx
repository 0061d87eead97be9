import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { formatNumber } from '@/utils/numbers'
import type { ExchangeRates } from './documentLines'
import type { Currency } from './entryPrices'

const CURRENCIES = [
  { key: 'eur', rate: 'EUR Kur (1€ = ? ₺)', price: 'EUR B. Fiyat (€)', total: 'EUR Toplam: €' },
  { key: 'usd', rate: 'USD Kur (1$ = ? ₺)', price: 'USD B. Fiyat ($)', total: 'USD Toplam: $' },
] as const

interface CurrencyPanelProps {
  rates: ExchangeRates
  onRate: (currency: Currency, rate: number) => void
  /** Unit prices of the line that is being entered. */
  prices: ExchangeRates
  onPrice: (currency: Currency, price: number) => void
  /** In lira. Left out if the totals are shown below the lines. */
  total?: number
}

export const CurrencyPanel = ({ rates, onRate, prices, onPrice, total = 0 }: CurrencyPanelProps) => (
  <details className="rounded-md border border-line px-3 py-2">
    <summary className="font-medium text-sm">Döviz Bilgileri</summary>
    <div className="grid gap-4 py-3 cw-xs:grid-cols-2 cw-md:grid-cols-4">
      {CURRENCIES.map(({ key, rate }) => (
        <AmountField
          key={key}
          label={rate}
          grouping={false}
          value={rates[key]}
          onChange={typed => onRate(key, typed)}
        />
      ))}
      {CURRENCIES.map(({ key, price }) => (
        <AmountField key={key} label={price} value={prices[key]} onChange={typed => onPrice(key, typed)} />
      ))}
    </div>
    <p className="flex flex-wrap gap-6 tabular-nums">
      {CURRENCIES.filter(({ key }) => rates[key] > 0 && total > 0).map(({ key, total: label }) => (
        <span key={key}>
          {label}
          {formatNumber(total / rates[key], 4)}
        </span>
      ))}
    </p>
  </details>
)

interface AmountFieldProps {
  label: string
  grouping?: boolean
  value: number
  onChange: (typed: number) => void
}

const AmountField = ({ label, grouping, value, onChange }: AmountFieldProps) => (
  <FormField label={label}>
    <MoneyInput
      emptyWhenZero
      decimals={4}
      grouping={grouping}
      placeholder="0,0000"
      value={value}
      onValueChange={typed => onChange(typed ?? 0)}
    />
  </FormField>
)
