/*
 * Renders the price, rate, tax, delivery and note cells that the tables for new and stored offers
 * share. It holds no state: values come from the draft, and an edit goes out through onChange as a
 * partial draft. Edits of prices and exchange rates first pass through the offer line functions
 * with the full draft and the rules, while the remaining fields report their value directly. It
 * returns bare cells, so the caller must place it inside a table row.
 */
import { MoneyInput } from '@/ui/MoneyInput'
import { TextInput } from '@/ui/TextInput'
import { NEW_OFFER, type OfferDraft, withOfferPrice, withOfferRate } from './offerLines'

/**
 * Must keep the order and number of the cells below, as both tables spread these headers between
 * their own columns.
 */
export const OFFER_FIELD_HEADERS = [
  'B.Fiyat',
  'EUR Kur',
  'USD Kur',
  'EUR B.F.',
  'USD B.F.',
  'KDV %',
  'Teslimat',
  'Notlar',
]

interface OfferLineFieldsProps {
  /** Names the line for screen readers. */
  productName: string
  draft: OfferDraft
  /**
   * Sets the decimals of the lira price and takes part in each price and rate edit. It is compared
   * by identity for the tax placeholder, so pass the shared constant itself: a copy of NEW_OFFER
   * would show 0 instead of 20.
   */
  rules: typeof NEW_OFFER
  /**
   * Carries changed fields only; merging them into the draft is the caller's part.
   */
  onChange: (change: Partial<OfferDraft>) => void
}

/** The cells in which a supplier's prices for one line are typed. */
export function OfferLineFields({ productName, draft, rules, onChange }: OfferLineFieldsProps) {
  const { prices, rates, vatRate, deliveryDays, notes } = draft
  // Shared props of the three price inputs. The spread supplies the value and the handler, while
  // decimals are set per input because lira follows the rules and the others use 4.
  const price = (field: 'lira' | 'eur' | 'usd') => ({
    emptyWhenZero: true,
    value: prices[field],
    // The full draft goes along, not just the new number, so that the change can be worked out
    // from the other prices and rates.
    onValueChange: (value: number | null) => onChange(withOfferPrice(draft, field, value, rules)),
  })
  // Rates are typed with four decimals and without digit grouping.
  const rate = (currency: 'eur' | 'usd') => ({
    emptyWhenZero: true,
    decimals: 4,
    grouping: false,
    value: rates[currency],
    onValueChange: (value: number | null) => onChange(withOfferRate(draft, currency, value, rules)),
  })
  // Adds the product name to the column name, since the same inputs repeat in each row: 'EUR Kur'
  // for a product X is read as 'EUR Kur: X'. The note input sets its own label because its text is
  // not right-aligned.
  const label = (name: string, width = 'min-w-19') => ({
    'aria-label': `${name}: ${productName}`,
    className: `px-2! text-right ${width}`,
  })
  const cell = 'py-2 pr-2'
  return (
    <>
      <td className={cell}>
        <MoneyInput
          placeholder="0,00"
          decimals={rules.liraDecimals}
          {...label('B.Fiyat', 'min-w-22')}
          {...price('lira')}
        />
      </td>
      <td className={cell}>
        <MoneyInput placeholder="EUR kur" {...label('EUR Kur')} {...rate('eur')} />
      </td>
      <td className={cell}>
        <MoneyInput placeholder="USD kur" {...label('USD Kur')} {...rate('usd')} />
      </td>
      <td className={cell}>
        <MoneyInput placeholder="EUR fiyat" decimals={4} {...label('EUR B.F.')} {...price('eur')} />
      </td>
      <td className={cell}>
        <MoneyInput placeholder="USD fiyat" decimals={4} {...label('USD B.F.')} {...price('usd')} />
      </td>
      <td className={cell}>
        <MoneyInput
          placeholder={rules === NEW_OFFER ? '20' : '0'}
          {...label('KDV %', 'min-w-13')}
          value={vatRate}
          onValueChange={value => onChange({ vatRate: value })}
        />
      </td>
      <td className={cell}>
        <MoneyInput
          placeholder="Gün"
          decimals={0}
          {...label('Teslimat', 'min-w-13')}
          value={deliveryDays}
          onValueChange={value => onChange({ deliveryDays: value })}
        />
      </td>
      <td className={cell}>
        <TextInput
          placeholder="Not"
          aria-label={`Notlar: ${productName}`}
          className="min-w-24 px-2!"
          value={notes}
          onChange={event => onChange({ notes: event.target.value })}
        />
      </td>
    </>
  )
}
