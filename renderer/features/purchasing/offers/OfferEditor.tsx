/*
 * Shows one supplier's stored offer with its prices open for typing, and offers export, import and
 * marking as sent. Typed values are kept apart from the stored lines: the caller owns them, and
 * each row lays them over its stored line when it renders. Typing and importing both go through
 * onType with a function of the previous values. Imported prices are merged in first and then
 * compared with the stored lines, so those already stored are not kept as typed. Saving is the
 * caller's task too, started from the button below the table.
 */
import { useQuery } from '@tanstack/react-query'
import { FileDown, FileUp, Send } from 'lucide-react'
import { memo, useCallback, useEffect, useState } from 'react'
import toast from 'react-hot-toast'
import {
  type SupplierQuote,
  type SupplierQuoteLine,
  supplierQuoteQuery,
  supplierQuotesApi,
} from '@/services/api/quoteRequests'
import { SupplierQuoteStatus } from '@/services/enums/purchasing'
import { Button } from '@/ui/Button'
import { LineTable } from '@/ui/LineTable'
import { useWrite } from '@/ui/useWrite'
import { errorSummary } from '@/utils/errorSummary'
import { downloadBlob } from '@/utils/files'
import { formatNumber } from '@/utils/numbers'
import { ImportPanel } from './ImportPanel'
import { OFFER_FIELD_HEADERS, OfferLineFields } from './OfferLineFields'
import { OfferStatusBadge } from './OfferStatusBadge'
import { offerFileName, offerFileText } from './offerFile'
import {
  type OfferDraft,
  STORED_OFFER,
  shownLine,
  type TypedLine,
  withImported,
  withoutStored,
  withTyped,
} from './offerLines'
import type { TypedPrices } from './useTypedPrices'

interface OfferEditorProps {
  /** The offer from the list, shown until the whole offer is loaded. */
  listed: SupplierQuote
  /**
   * Owned by the caller, so typed values do not vanish merely because this component unmounts.
   */
  prices: TypedPrices
}

/** One supplier's offer: its prices are typed here, or come from a file. */
export function OfferEditor({ listed, prices }: OfferEditorProps) {
  const { typed, onType, isSaving } = prices
  // The listed offer stands in just while data is undefined; once the query has a result, that one
  // is used for the header, the lines and the export.
  const { data: offer = listed } = useQuery(supplierQuoteQuery(listed.id))
  const [isImporting, setImporting] = useState(false)
  // If the offer has no lines, this default is a new array in each render. The effect below
  // therefore depends on the offer instead: with this array as a dependency it would run after
  // every render.
  const { id, supplierName, status, lines = [] } = offer
  // Forgets typed values that are stored by now: otherwise they would hide a colleague's next price.
  useEffect(() => onType(before => withoutStored(before, offer.lines ?? [])), [offer, onType])
  // The button that runs this is rendered while the status is Waiting, so it goes away once the
  // refreshed offer carries the new status.
  const markSent = useWrite({
    send: () => supplierQuotesApi.updateStatus(id, SupplierQuoteStatus.Sent),
    changes: ['documents'],
    done: 'Durum güncellendi',
    failed: 'Güncelleme başarısız',
  })
  const download = () => {
    // Covers building the text as well as the download, so a failure in either ends in the same
    // error toast and the success toast is skipped.
    try {
      downloadBlob(new Blob([offerFileText(offer)], { type: 'text/csv;charset=utf-8' }), offerFileName(offer))
      toast.success('Excel dosyası indirildi')
    } catch (error) {
      console.error('Export error:', errorSummary(error))
      toast.error('Excel dosyası indirilemedi')
    }
  }
  return (
    <section className="min-w-0">
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <h3 className="font-semibold text-lg">{supplierName}</h3>
        <OfferStatusBadge value={status} />
        <span className="mr-auto" />
        <Button look="secondary" size="sm" icon={FileDown} onClick={download}>
          Excel Export
        </Button>
        <Button look="secondary" size="sm" icon={FileUp} onClick={() => setImporting(!isImporting)}>
          Excel Import
        </Button>
        {status === SupplierQuoteStatus.Waiting && (
          <Button size="sm" icon={Send} disabled={markSent.isPending} onClick={() => markSent.run(undefined)}>
            Gönderildi
          </Button>
        )}
      </div>
      {isImporting && (
        <ImportPanel
          offer={offer}
          onImported={items => onType(before => withoutStored(withImported(before, items), lines))}
          onClose={() => setImporting(false)}
        />
      )}
      {lines.length === 0 ? (
        <p className="py-8 text-center text-muted">Bu tedarikçi için henüz kalem verisi yok</p>
      ) : (
        <>
          <OfferLineTable offerId={id} lines={lines} typed={typed} onType={onType} />
          <div className="mt-4 flex justify-end">
            <Button busy={isSaving && 'Kaydediliyor...'} onClick={() => prices.save(listed)}>
              Fiyatları Kaydet
            </Button>
          </div>
        </>
      )}
    </section>
  )
}

/**
 * Takes just the two members it needs; saving stays with the editor.
 */
interface OfferLineTableProps extends Pick<TypedPrices, 'typed' | 'onType'> {
  /**
   * Accompanies each typed change, because the typed values are looked up by line id alone and a
   * line is passed without its offer.
   */
  offerId: string
  lines: readonly SupplierQuoteLine[]
}

function OfferLineTable({ offerId, lines, typed, onType }: OfferLineTableProps) {
  // Works on the previous values passed in by onType rather than on the typed prop. Typed is
  // therefore no dependency, and the function stays the same while the user types, which the
  // memoised rows rely on.
  const change = useCallback(
    (line: SupplierQuoteLine, changed: Partial<OfferDraft>) =>
      onType(before => withTyped(before, offerId, line, changed)),
    [offerId, onType],
  )
  return (
    <LineTable label="Teklif kalemleri" headers={['#', 'Ürün', 'Miktar', ...OFFER_FIELD_HEADERS]}>
      <tbody>
        {lines.map((line, index) => (
          <OfferLineRow
            key={line.id}
            no={line.lineNo ?? index + 1}
            line={line}
            typed={typed.get(line.id)}
            onChange={change}
          />
        ))}
      </tbody>
    </LineTable>
  )
}

interface OfferLineRowProps {
  /**
   * The stored line number, or the position counted from 1 if there is none: a second line without
   * a number shows 2.
   */
  no: number
  line: SupplierQuoteLine
  /**
   * Undefined as long as nothing is typed for this line; the stored values are then shown alone.
   */
  typed?: TypedLine
  /** Must be a stable function: otherwise each typed letter renders every row. */
  onChange: (line: SupplierQuoteLine, change: Partial<OfferDraft>) => void
}

/**
 * Gets its own entry of the typed values instead of the whole map, so a letter typed in one line
 * does not hand new props to the others.
 */
const OfferLineRow = memo(function OfferLineRow({ no, line, typed, onChange }: OfferLineRowProps) {
  // Unlike the row of a new offer, this one does not merge the change into a draft. It passes the
  // line and the changed part up, and the table combines them with earlier typed values.
  const { productName, quantity, unit } = line
  return (
    <tr className="border-line border-t align-top">
      <td className="py-3 pr-2 text-faint tabular-nums">{no}</td>
      <td className="min-w-32 py-3 pr-2">{productName}</td>
      <td className="whitespace-nowrap py-3 pr-2 tabular-nums">
        {formatNumber(quantity, [0, 3])} {unit}
      </td>
      <OfferLineFields
        productName={productName}
        draft={shownLine(line, typed)}
        rules={STORED_OFFER}
        onChange={change => onChange(line, change)}
      />
    </tr>
  )
})
