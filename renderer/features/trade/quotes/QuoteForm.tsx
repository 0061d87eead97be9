/*
 * Creates a quote or edits an existing one. The values to be saved, lines included, live in the
 * form, whereas the exchange rates and the entry for the next line are separate state. A line
 * starts in the entry panel, gets its prices in lira and foreign currency there, and joins the
 * form's lines on "Ekle", which empties the entry. Saving needs at least one added line, a party
 * and no half-entered line, and sends the lines through toQuoteLines.
 */
import { useCallback, useMemo, useState } from 'react'
import { CustomerChoice } from '@/features/customers/CustomerChoice'
import { CurrencyPanel } from '@/features/documentParts/CurrencyPanel'
import { EMPTY_LINE, isLineBegun, withForeign, withRate } from '@/features/documentParts/entryPrices'
import { useProductChoice } from '@/features/products/useProductChoice'
import { SupplierChoice } from '@/features/supplierChoice/SupplierChoice'
import type { Product } from '@/services/api/products'
import { type Quote, type QuoteInput, quoteQuery, quotesApi } from '@/services/api/quotes'
import { QuoteType } from '@/services/enums/documents'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useForm, useListChange } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { DraftTotals } from '../DraftTotals'
import { QuoteEntryPanel } from './QuoteEntryPanel'
import { QuoteLineTable } from './QuoteLineRow'
import {
  addEntry,
  changeLine,
  type QuoteDraftLine,
  ratesOf,
  toDraftLine,
  toQuoteLines,
  withEntryProduct,
  withPrice,
} from './quoteLines'
import { QUOTE_KINDS, quoteErrorText } from './quoteRules'

/** Edits a quote only after reading it again: an outdated form would undo a colleague's changes. */
export function EditQuote({ quoteId, onClose }: { quoteId: string; onClose: () => void }) {
  return (
    <EditedRecord
      query={quoteQuery(quoteId)}
      title="Teklifi Düzenle"
      errorText="Teklif bilgileri yüklenemedi."
      onClose={onClose}
    >
      {quote => <QuoteForm quote={quote} quoteType={quote.quoteType} onClose={onClose} />}
    </EditedRecord>
  )
}

interface QuoteFormProps {
  /**
   * Decides the wording, the party field and the price that a product brings. It is sent only on
   * creation, as the type of an existing quote is fixed.
   */
  quoteType: QuoteType
  /** Undefined for a new record. */
  quote?: Quote
  onClose: () => void
}

/**
 * Proposed for new quotes only: one dated 10 March is valid until 9 April.
 */
const VALID_DAYS = 30

/**
 * A product without a barcode, or with an empty one, gets no second line in the list.
 */
const withBarcode = ({ id, name, barcode }: Product) => ({
  value: id,
  label: name,
  subLabel: barcode ? `Barkod: ${barcode}` : undefined,
})

/**
 * Stored dates are cut to their first ten characters, the day without the time. For a new quote
 * both dates come from the same moment, so they can't be a day off when midnight passes in
 * between. Whichever party the quote has goes into the one partyId field.
 */
function firstValues(quote: Quote | undefined) {
  const today = new Date()
  const lines: readonly QuoteDraftLine[] = (quote?.lines ?? []).map(toDraftLine)
  return {
    quoteDate: quote?.quoteDate.slice(0, 10) ?? toLocalIsoDate(today),
    validUntil: quote?.validUntil.slice(0, 10) ?? toLocalIsoDate(addLocalDays(today, VALID_DAYS)),
    partyId: quote?.supplierId ?? quote?.customerId ?? '',
    referenceNo: quote?.referenceNo ?? '',
    description: quote?.description ?? '',
    lines,
  }
}

export function QuoteForm({ quoteType, quote, onClose }: QuoteFormProps) {
  const { adjective, party, priceField } = QUOTE_KINDS[quoteType]
  // Without the memo, each render would map the lines again and hand the form a different object.
  const initialValues = useMemo(() => firstValues(quote), [quote])
  // Read from the saved lines on the first render only; from then on the rates change through the
  // currency panel.
  const [rates, setRates] = useState(() => ratesOf(initialValues.lines))
  const [entry, setEntry] = useState(EMPTY_LINE)
  const products = useProductChoice(entry.productId, withBarcode)
  // The entry isn't among the form's values, so a line begun there has to be reported as unsaved
  // separately.
  useUnsavedChanges(isLineBegun(entry))
  // Having a quote decides between update and create. Only create gets the idempotency key, since
  // a repeated create could otherwise leave two quotes, while a repeated update writes the same
  // values again.
  const save = useWrite({
    send: (input: QuoteInput, { idempotencyKey }) =>
      quote ? quotesApi.update(quote.id, input) : quotesApi.create({ ...input, quoteType }, idempotencyKey),
    changes: ['documents'],
    done: quote ? 'Teklif güncellendi' : 'Teklif oluşturuldu',
    failed: quote ? 'Teklif güncellenemedi' : 'Teklif oluşturulamadı',
    errorText: quoteErrorText,
    toastsFailure: true,
    onClose,
  })
  const form = useForm({
    initialValues,
    rowNames: { lines: 'productId' },
    units: ['partyId'],
    // A returned text is the reason for not saving; reaching the end returns undefined and lets
    // the save go on. The party is checked first, so only that is named when both checks would
    // fail.
    refuse({ partyId }) {
      if (!partyId) return `${party} seçin`
      // A line that was entered but not added would be missing in the quote.
      if (isLineBegun(entry))
        return `${products.find(entry.productId)?.name ?? 'Girilen satır'} henüz teklife eklenmedi. "Ekle"ye basın veya satırı boşaltın.`
    },
    // What is left in dates is quoteDate and validUntil. The single partyId goes out as customerId
    // for a sale and as supplierId otherwise, and empty optional texts are sent as undefined.
    onSubmit: ({ partyId, referenceNo, description, lines, ...dates }) =>
      save.run({
        ...dates,
        [quoteType === QuoteType.Sale ? 'customerId' : 'supplierId']: partyId,
        referenceNo: referenceNo || undefined,
        description: description || undefined,
        lines: toQuoteLines(lines),
      }),
  })
  const { lines } = form.values
  const setLines = useListChange(form, 'lines')
  // Works on the lines handed to the updater, so the callback needn't depend on them and keeps its
  // identity while the user types. Lines with another key stay the same objects.
  const change = useCallback(
    (key: string, changed: Partial<QuoteDraftLine>) =>
      setLines(before => before.map(line => (line.key === key ? changeLine(line, changed) : line))),
    [setLines],
  )
  const remove = useCallback((key: string) => setLines(before => before.filter(line => line.key !== key)), [setLines])
  const PartyChoice = quoteType === QuoteType.Sale ? CustomerChoice : SupplierChoice
  return (
    <RecordDialog
      title={quote ? `Teklifi Düzenle - ${quote.quoteNo}` : `Yeni ${adjective} Teklifi`}
      subtitle={quote && `${quote.quoteTypeName} · Teklif türü değiştirilemez`}
      size="5xl"
      submitLabel={quote ? 'Güncelle' : 'Teklifi Kaydet'}
      savingLabel={quote ? 'Güncelleniyor...' : 'Kaydediliyor...'}
      canSubmit={lines.length > 0}
      form={form}
      save={save}
      noValidate
      onClose={onClose}
    >
      <div className="space-y-5">
        <div className="grid gap-4 cw-sm:grid-cols-2 cw-lg:grid-cols-4">
          <FormField label="Teklif Tarihi">
            <DateInput {...form.control('quoteDate')} />
          </FormField>
          <FormField label="Geçerlilik Tarihi">
            <DateInput {...form.control('validUntil')} />
          </FormField>
          <PartyChoice required {...form.control('partyId')} placeholder={`${party} seçin...`} />
          <FormField label="Referans No">
            <TextInput placeholder="Opsiyonel" {...form.field('referenceNo')} />
          </FormField>
          <FormField label="Açıklama" className="col-span-full">
            <TextArea rows={2} placeholder="Opsiyonel" {...form.field('description')} />
          </FormField>
        </div>
        <CurrencyPanel
          rates={rates}
          onRate={(currency, rate) => {
            // Built first and used twice, because rates still holds the old values until the next
            // render. The entry's prices would otherwise be worked out with the rate just
            // replaced.
            const changed = { ...rates, [currency]: rate }
            setRates(changed)
            setEntry({ ...entry, prices: withRate(entry.prices, currency, changed) })
          }}
          prices={entry.prices}
          onPrice={(currency, price) =>
            setEntry({ ...entry, prices: withForeign(entry.prices, currency, price, rates) })
          }
        />
        <QuoteEntryPanel
          entry={entry}
          rates={rates}
          products={products}
          onChange={setEntry}
          onChoose={product => setEntry(withEntryProduct(entry, product, priceField, rates))}
          onAdd={product => {
            // The updater may run after the entry is emptied below, yet it still reads the entry
            // of this render, so the added line keeps its values.
            setLines(before => addEntry(before, withPrice(entry, product, priceField, rates), product.name, rates))
            // The rates are separate state and stay for the next product.
            setEntry(EMPTY_LINE)
          }}
        />
        {lines.length > 0 && (
          <>
            <QuoteLineTable lines={lines} onChange={change} onRemove={remove} />
            <DraftTotals lines={lines} rates={rates} />
          </>
        )}
      </div>
    </RecordDialog>
  )
}
