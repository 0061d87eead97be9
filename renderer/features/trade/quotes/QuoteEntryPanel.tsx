/*
 * Collects the product, quantity, price, discount and VAT of a quote's next line. The panel holds
 * no state: each edit gives the parent a complete new entry, which comes back as a prop. Choosing
 * and adding also pass the product itself, looked up by id among the current choices, so that the
 * parent can use its data.
 */
import { Plus } from 'lucide-react'
import { toast } from 'react-hot-toast'
import type { ExchangeRates } from '@/features/documentParts/documentLines'
import { type EnteredLine, NO_PRODUCT, withLira } from '@/features/documentParts/entryPrices'
import type { ProductChoice } from '@/features/products/useProductChoice'
import { VatRateSelect } from '@/features/products/VatRateSelect'
import type { Product } from '@/services/api/products'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { SearchableSelect } from '@/ui/SearchableSelect'

interface QuoteEntryPanelProps {
  entry: EnteredLine
  rates: ExchangeRates
  products: ProductChoice
  /**
   * Gets the whole entry rather than the changed field, so a caller can store it as it is.
   */
  onChange: (entry: EnteredLine) => void
  onChoose: (product: Product) => void
  /**
   * Called only with a quantity above 0.
   */
  onAdd: (product: Product) => void
}

/** The fields for the next product of the quote. */
export function QuoteEntryPanel({ entry, rates, products, onChange, onChoose, onAdd }: QuoteEntryPanelProps) {
  const product = products.find(entry.productId)
  // A price of 0 doesn't stop the adding, but a missing product or a quantity of 0 does: then only
  // the message appears and the entry stays as typed.
  const add = () => (product && entry.quantity > 0 ? onAdd(product) : toast.error('Ürün ve miktar seçin'))
  return (
    <section className="rounded-md bg-sunken p-4">
      <h3 className="mb-3 font-medium">Ürün Ekle</h3>
      <fieldset
        aria-label="Ürün Ekle"
        className="grid items-end gap-3 cw-xs:grid-cols-2 cw-sm:grid-cols-[1fr_1fr_1fr_1fr_auto] cw-lg:grid-cols-[minmax(0,1fr)_7rem_8rem_6rem_6rem_auto]"
        onKeyDown={event => {
          // Enter adds the product here. Without this handler, it would save the quote without the product.
          if (event.key !== 'Enter' || event.defaultPrevented || !(event.target instanceof HTMLInputElement)) return
          // Only an Enter pressed in an input and not yet handled by an inner control gets here.
          // On the button, the browser itself turns Enter into a click. The button is found by its
          // data-sends attribute, which must therefore stay on it.
          event.preventDefault()
          // As a click, it is held back too while another product is being searched.
          event.currentTarget.querySelector<HTMLElement>('[data-sends]')?.click()
        }}
      >
        <FormField label="Ürün" className="col-span-full cw-lg:col-span-1">
          <SearchableSelect
            {...products.list}
            options={products.options}
            onChange={id => {
              // A known product goes to onChoose, because its price has to be brought in too.
              // Clearing the choice resets just the fields named in NO_PRODUCT and keeps the
              // others as typed.
              const chosen = products.find(id)
              if (chosen) onChoose(chosen)
              else onChange({ ...entry, ...NO_PRODUCT })
            }}
            placeholder="Ürün seçin..."
            emptyMessage="Ürün bulunamadı"
          />
        </FormField>
        <FormField label="Miktar">
          <MoneyInput
            decimals={3}
            placeholder="Miktar"
            value={entry.quantity}
            onValueChange={quantity => onChange({ ...entry, quantity: quantity ?? 0 })}
          />
        </FormField>
        <FormField label="B. Fiyat (₺)">
          <MoneyInput
            emptyWhenZero
            placeholder="0,00"
            value={entry.prices.lira}
            onValueChange={lira => onChange({ ...entry, prices: withLira(entry.prices, lira ?? 0, rates) })}
          />
        </FormField>
        <FormField label="İskonto %">
          <MoneyInput
            placeholder="0"
            value={entry.discountRate}
            onValueChange={discountRate => onChange({ ...entry, discountRate: discountRate ?? 0 })}
          />
        </FormField>
        <FormField label="KDV">
          <VatRateSelect value={entry.vatRate} onValueChange={vatRate => onChange({ ...entry, vatRate })} />
        </FormField>
        <Button data-sends look="secondary" icon={Plus} onClick={add}>
          Ekle
        </Button>
      </fieldset>
    </section>
  )
}
