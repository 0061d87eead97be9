/*
 * Builds a new supplier offer from the lines of a quote request. The form copies those lines into
 * its own state, each with an empty draft of prices, and the rows report edits and removals back
 * to that state by line key. Saving needs a supplier and at least one line; the lines are then
 * converted and sent in one request. A failed save leaves the form open with its message above the
 * button, so the typed values remain.
 */
import { Trash2 } from 'lucide-react'
import { memo, useState } from 'react'
import { SupplierChoice } from '@/features/supplierChoice/SupplierChoice'
import { type NewSupplierQuote, type QuoteRequest, quoteRequestsApi } from '@/services/api/quoteRequests'
import { Button, IconButton } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { LineTable } from '@/ui/LineTable'
import { useUnsavedSinceOpening } from '@/ui/unsavedChanges'
import { useLineChanges } from '@/ui/useLineChanges'
import { useWrite } from '@/ui/useWrite'
import { formatNumber } from '@/utils/numbers'
import { OFFER_FIELD_HEADERS, OfferLineFields } from './OfferLineFields'
import { NEW_OFFER, type NewOfferLine, toNewLines, toOfferDraft } from './offerLines'

interface NewOfferFormProps {
  request: QuoteRequest
  onClose: () => void
}

/**
 * The key is the line's position in the request and never changes afterwards, unlike the row
 * number. With keys 0, 1 and 2, removing key 1 leaves 0 and 2, which are shown as rows 1 and 2. A
 * request without lines gives an empty list, and saving stays disabled.
 */
const linesOf = ({ lines = [] }: QuoteRequest): readonly NewOfferLine[] =>
  lines.map(({ productId, productName, quantity, unit }, key) => ({
    key,
    productId,
    productName,
    quantity,
    unit,
    draft: toOfferDraft({}),
  }))

/** An offer that a supplier made by word or on paper. */
export function NewOfferForm({ request, onClose }: NewOfferFormProps) {
  const [supplierId, setSupplierId] = useState('')
  // The function runs on the first render alone, so a request that is reloaded later does not
  // overwrite what has been typed.
  const [lines, setLines] = useState(() => linesOf(request))
  useUnsavedSinceOpening([lines, supplierId])
  // The idempotency key comes from the write hook and is passed on with the offer. Such a key lets
  // a server recognise a repeated send as the same creation.
  const create = useWrite({
    send: (offer: NewSupplierQuote, { idempotencyKey }) =>
      quoteRequestsApi.createManualQuote(request.id, offer, idempotencyKey),
    changes: ['documents'],
    done: 'Tedarikçi teklifi oluşturuldu',
    failed: 'Teklif oluşturulamadı',
    showsFailure: true,
    onClose,
  })
  // Both functions go to the memoised rows unwrapped; an inline arrow in the table would be new in
  // each render and defeat the memo.
  const { change, remove } = useLineChanges(setLines)
  return (
    <section>
      <div className="mb-4 flex items-center gap-3">
        <h3 className="mr-auto font-semibold text-lg">Yeni Tedarikçi Teklifi Oluştur</h3>
        <Button look="quiet" disabled={create.isPending} onClick={onClose}>
          Vazgeç
        </Button>
      </div>
      <div className="mb-4 max-w-md">
        <SupplierChoice withPassive value={supplierId} onValueChange={setSupplierId} placeholder="Tedarikçi ara..." />
      </div>
      <LineTable label="Yeni teklifin kalemleri" headers={['#', 'Ürün', 'Miktar', 'Birim', ...OFFER_FIELD_HEADERS, '']}>
        <tbody>
          {lines.map((line, index) => (
            <NewOfferRow key={line.key} no={index + 1} line={line} onChange={change} onRemove={remove} />
          ))}
        </tbody>
      </LineTable>
      {create.failure && <ErrorState variant="inline" message={create.failure} />}
      <div className="mt-4 flex justify-end">
        <Button
          disabled={!supplierId || lines.length === 0}
          busy={create.isPending && 'Kaydediliyor...'}
          onClick={() => create.run({ supplierId, lines: toNewLines(lines) })}
        >
          Kaydet
        </Button>
      </div>
    </section>
  )
}

interface NewOfferRowProps {
  /**
   * Position counted from 1. It shifts for the rows after a removed line, so those rows render
   * again.
   */
  no: number
  line: NewOfferLine
  /** The callbacks must be stable functions: otherwise each typed letter renders every row. */
  onChange: (key: number, change: Partial<NewOfferLine>) => void
  /**
   * Takes the line's key, not its row number: the two differ from the start, as keys count from 0.
   */
  onRemove: (key: number) => void
}

/**
 * Memoised because the whole table renders on each typed letter; a row is skipped when its number,
 * line object and callbacks are the same as before.
 */
const NewOfferRow = memo(function NewOfferRow({ no, line, onChange, onRemove }: NewOfferRowProps) {
  // The fields report just the changed part of the draft, and the row spreads it over this draft
  // before passing it up. A change of { notes: 'x' } thus keeps the prices, rates and delivery
  // days.
  const { key, productName, quantity, unit, draft } = line
  return (
    <tr className="border-line border-t align-top">
      <td className="py-3 pr-2 text-faint tabular-nums">{no}</td>
      <td className="min-w-32 py-3 pr-2">{productName}</td>
      <td className="py-3 pr-2 tabular-nums">{formatNumber(quantity, [0, 3])}</td>
      <td className="py-3 pr-2">{unit}</td>
      <OfferLineFields
        productName={productName}
        draft={draft}
        rules={NEW_OFFER}
        onChange={change => onChange(key, { draft: { ...draft, ...change } })}
      />
      <td className="py-2">
        <IconButton icon={Trash2} label="Kalemi Sil" onClick={() => onRemove(key)} />
      </td>
    </tr>
  )
})
