/*
 * Turns the selected offers of a quote request into a sale quote that the user can adjust and
 * save. The comparison is loaded first, and the form then makes its lines from it once, when it
 * mounts. From there the lines are state of the form: single edits, the bulk margin, the figures
 * and the submitted quote all work on them. The date and the description are kept apart from them,
 * in `useForm`, and both come together in `toSaleQuote` on submit.
 */
import { useCallback, useState } from 'react'
import { type QuoteComparison, type QuoteRequest, quoteComparisonQuery } from '@/services/api/quoteRequests'
import { type NewQuote, quotesApi } from '@/services/api/quotes'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { NewFromRecord } from '@/ui/EditedRecord'
import { FigureCard } from '@/ui/FigureCard'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useUnsavedSinceOpening } from '@/ui/unsavedChanges'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'
import { SaleLineTable } from './SaleLineTable'
import {
  FIRST_MARGIN,
  firstValidUntil,
  type SaleLine,
  saleFigures,
  saleLinesOf,
  soldLines,
  standardDescription,
  toSaleQuote,
  withMargin,
} from './saleQuote'

const TITLE = 'Satış Teklifi Oluştur'

interface SaleQuoteFromOffersModalProps {
  request: QuoteRequest
  onClose: () => void
}

/** A quote to the customer, made of the offers that are chosen now. */
export function SaleQuoteFromOffersModal({ request, onClose }: SaleQuoteFromOffersModalProps) {
  // The form is rendered with a loaded comparison, so it can derive its first state without
  // handling a missing one.
  return (
    <NewFromRecord
      query={quoteComparisonQuery(request.id)}
      title={TITLE}
      errorText="Karşılaştırma verisi yüklenemedi"
      onClose={onClose}
    >
      {comparison => <SaleQuoteForm request={request} comparison={comparison} onClose={onClose} />}
    </NewFromRecord>
  )
}

function SaleQuoteForm({
  request,
  comparison,
  onClose,
}: SaleQuoteFromOffersModalProps & { comparison: QuoteComparison }) {
  // Computed on the first render only. A comparison that is fetched again later doesn't overwrite
  // what the user has typed.
  const [lines, setLines] = useState(() => saleLinesOf(comparison))
  // Belongs to the bulk field alone and touches no line until its button is pressed. The button
  // then replaces the margin and price of every line, including those set by hand; an emptied
  // field applies 0.
  const [margin, setMargin] = useState<number | null>(FIRST_MARGIN)
  // The lines aren't part of `useForm`, so they are watched for unsaved changes separately.
  useUnsavedSinceOpening(lines)
  // The idempotency key goes along with the quote, so that a repeated request can be recognized as
  // the same one.
  const create = useWrite({
    send: (quote: NewQuote, { idempotencyKey }) => quotesApi.create(quote, idempotencyKey),
    changes: ['documents'],
    done: 'Satış teklifi oluşturuldu!',
    failed: 'Satış teklifi oluşturulamadı',
    onClose,
  })
  // Held in state to keep one object for the life of the form; the date isn't computed again on
  // later renders.
  const [initialValues] = useState(() => ({ validUntil: firstValidUntil(), description: '' }))
  const form = useForm({ initialValues, onSubmit: values => create.run(toSaleQuote(request, lines, values)) })
  // Needs no dependencies, since it reads the lines from `before` and React keeps `setLines`
  // stable. That gives `SaleLineTable` the stable function it requires, and lines with another key
  // keep their identity.
  const change = useCallback(
    (key: number, changed: (line: SaleLine) => SaleLine) =>
      setLines(before => before.map(line => (line.key === key ? changed(line) : line))),
    [],
  )
  // Submitting takes at least one line with a quantity above 0, the same filter that `toSaleQuote`
  // applies, so a quote without lines isn't sent from here.
  return (
    <RecordDialog
      isFinal
      title={TITLE}
      subtitle={`Talep: ${request.requestNo} • Müşteri: ${request.customerName || '-'}`}
      size="6xl"
      submitLabel={TITLE}
      savingLabel="Oluşturuluyor..."
      cancelLabel="Kapat"
      canSubmit={soldLines(lines).length > 0}
      form={form}
      save={create}
      noValidate
      onClose={onClose}
    >
      <Figures lines={lines} />
      <div className="my-5 flex flex-wrap items-end gap-3">
        <FormField label="Toplu Kar Marjı (%)" className="w-36">
          <MoneyInput allowsMinus value={margin} onValueChange={setMargin} />
        </FormField>
        <Button look="secondary" onClick={() => setLines(lines.map(line => withMargin(line, margin ?? 0)))}>
          Tümüne Uygula
        </Button>
      </div>
      <SaleLineTable lines={lines} onChange={change} />
      <div className="mt-5 grid gap-4 cw-sm:grid-cols-[14rem_1fr]">
        <FormField label="Geçerlilik Tarihi">
          <DateInput {...form.control('validUntil')} />
        </FormField>
        <FormField label="Açıklama">
          <TextInput placeholder={standardDescription(request)} {...form.field('description')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}

/**
 * Sums the current lines on each render, so the cards follow every edit. A profit of exactly 0
 * counts as green.
 */
function Figures({ lines }: { lines: readonly SaleLine[] }) {
  // `percent` is null when there is no cost to compare with, and the card then shows the amount
  // alone.
  const { cost, sale, profit, percent } = saleFigures(lines)
  return (
    <div className="grid gap-4 cw-xs:grid-cols-3">
      <FigureCard label="Toplam Maliyet" value={formatMoney(cost)} />
      <FigureCard label="Toplam Teklif" value={formatMoney(sale)} />
      <FigureCard
        label="Toplam Kar"
        tone={profit < 0 ? 'red' : 'green'}
        value={percent === null ? formatMoney(profit) : `${formatMoney(profit)} (${formatPercent(percent, 1)})`}
      />
    </div>
  )
}
