/*
 * Reads a price file that was chosen or dropped, matches it against the offer's lines and sends
 * the accepted prices to the server. Both ways of giving a file end in the same read function.
 * What the parser had to leave out is reported in toasts, and a refusal stops the import before
 * anything is sent. After a successful write the sent items go to the caller, which can then show
 * them.
 */
import { FileUp } from 'lucide-react'
import toast from 'react-hot-toast'
import { type OfferLinePrices, type SupplierQuote, supplierQuotesApi } from '@/services/api/quoteRequests'
import { Button } from '@/ui/Button'
import { FileInput } from '@/ui/FileInput'
import { useWrite } from '@/ui/useWrite'
import { readTextFile } from '@/utils/files'
import { firstNames } from '@/utils/text'
import { spoiledNumbersText } from '../requests/pastedLines'
import { parseOfferFile } from './offerFile'

interface ImportPanelProps {
  offer: SupplierQuote
  /**
   * Receives the prices that were sent, not the server's answer.
   */
  onImported: (items: readonly OfferLinePrices[]) => void
  onClose: () => void
}

/** Imports the prices from the file that the supplier sent back. */
export function ImportPanel({ offer, onImported, onClose }: ImportPanelProps) {
  const send = useWrite({
    send: (items: OfferLinePrices[]) => supplierQuotesApi.importPrices(offer.id, items),
    changes: ['documents'],
    done: 'Fiyatlar aktarıldı',
    failed: 'Aktarım başarısız',
    // The first argument is the result of the request and is ignored; the second is the list given
    // to run.
    onDone: (_, items) => onImported(items),
    onClose,
  })
  // Takes the first file of the list; further files are ignored.
  const read = async ([file]: readonly File[]) => {
    // Without a file this stays undefined and the function ends quietly. An empty text is not
    // undefined, so it still reaches the parser.
    const text = file && (await readTextFile(file))
    if (text === undefined) return
    const { items, unmatched, spoiled, foreign, refusal } = parseOfferFile(text, offer.lines ?? [])
    // This warning and the two after it do not end the function: the remaining items are still
    // sent unless there is a refusal.
    if (unmatched.length > 0)
      toast(`Eşleşmeyen ürünler aktarılmadı: ${firstNames(unmatched, 'ürün')}`, { icon: '⚠️', duration: 10_000 })
    if (spoiled.length > 0) toast(spoiledNumbersText(spoiled), { icon: '⚠️', duration: 10_000 })
    if (foreign.length > 0)
      toast(`Fiyatı TL olmayan ürünler aktarılmadı: ${firstNames(foreign, 'ürün')}`, { icon: '⚠️', duration: 10_000 })
    if (refusal) toast.error(refusal, { duration: 10_000 })
    else send.run(items)
  }
  return (
    <div className="mb-4 flex flex-wrap items-center gap-3 rounded-md border border-line-strong border-dashed bg-sunken p-4">
      <label
        className="flex min-w-0 flex-1 cursor-pointer items-center gap-3"
        onDragOver={event => event.preventDefault()}
        onDrop={event => {
          // Keeps the browser from opening the dropped file in place of the app. The drag-over
          // handler must cancel its event too, or the drop would not be delivered here.
          event.preventDefault()
          read([...event.dataTransfer.files])
        }}
      >
        <FileUp size={24} aria-hidden className="shrink-0 text-faint" />
        <span>
          {send.isPending ? 'Aktarılıyor...' : 'Excel dosyası seçin veya sürükleyip bırakın'}
          <span className="block text-faint text-sm">Export edilen şablon formatında .csv / .tsv dosyası</span>
        </span>
        <FileInput accept=".csv,.tsv,.txt" disabled={send.isPending} onChoose={read} />
      </label>
      <Button look="secondary" size="sm" disabled={send.isPending} onClick={onClose}>
        İptal
      </Button>
    </div>
  )
}
