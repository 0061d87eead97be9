/*
 * Holds the user's choices for one fetched page and derives from them which rows can be saved and
 * which are still unmatched. A choice overrides the server's suggestion for its row, and both the
 * buttons and the creation dialog work on the result. When the same products are fetched again,
 * the choices are carried over to the new rows; a save clears them. Saving, matching all and
 * creating are reported to the parent, which decides what is fetched next.
 */
import { useCallback, useMemo, useState } from 'react'
import { toast } from 'react-hot-toast'
import {
  type MappingUpsert,
  type MarketplaceImportItem,
  type MarketplaceImportPage,
  marketplaceApi,
} from '@/services/api/marketplace'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { SentFields } from '@/ui/SentFields'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { isSame } from '@/utils/mergeEdits'
import { CreateProductsDialog } from './CreateProductsDialog'
import { ImportRow } from './ImportRow'
import { useProductOptions } from './productOptions'
import { isSaveable, isUnmatched, keptPicks, type Picks, type RowPick, suggestedPick, toUpsert } from './rowPicks'

interface ImportRowsProps {
  connectionId: string
  data: MarketplaceImportPage
  /** True while another action changes the same mappings. */
  isBusy: boolean
  /**
   * Starts the run over all products of the marketplace, not just this page.
   */
  onMatchAll: () => void
  onSaved: () => void
  onCreated: () => void
}

/** One page of the marketplace's products, to be ticked, corrected and saved. */
export function ImportRows({ connectionId, data, isBusy, onMatchAll, onSaved, onCreated }: ImportRowsProps) {
  const { items, totalElements } = data
  // Kept until new items arrive, so an untouched row gets the identical pick on each render and
  // its memoised component can skip rendering.
  const suggested = useMemo(() => new Map(items.map(item => [item.marketplaceProductId, suggestedPick(item)])), [items])
  // Contains only rows that the user has changed. The others follow their suggestion.
  const [chosen, setChosen] = useState<Picks>(new Map())
  const [chosenFrom, setChosenFrom] = useState(items)
  // Adjusted while rendering and not in an effect, so that no row is shown with choices meant for
  // the former items. Storing the new items ends the condition and with it the repeated render.
  if (items !== chosenFrom) {
    setChosenFrom(items)
    setChosen(keptPicks(chosen, chosenFrom, items))
  }
  // A choice that was set back to its suggestion doesn't count as unsaved.
  useUnsavedChanges([...chosen].some(([id, pick]) => !isSame(pick, suggested.get(id))))
  const [isCreating, setCreating] = useState(false)
  // Read once here and handed to the rows, so that they share one list of options.
  const products = useProductOptions()
  // The Map is copied because React would ignore a change inside the same object. The updater form
  // lets the function stay the same for the memoised rows.
  const change = useCallback((id: string, pick: RowPick) => setChosen(before => new Map(before).set(id, pick)), [])
  const save = useWrite({
    send: (pairs: readonly MappingUpsert[], { idempotencyKey }) =>
      marketplaceApi.bulkUpsertMappings(connectionId, pairs, idempotencyKey),
    changes: ['store'],
    failed: 'Kayıt başarısız',
    // With the choices cleared, nothing counts as unsaved any more when the parent drops the page.
    // Rows with errors are reported after the success toast, because one answer can hold both.
    onDone({ createdCount, updatedCount, errors }) {
      setChosen(new Map())
      toast.success(`Kaydedildi: ${createdCount} yeni, ${updatedCount} güncellendi`)
      if (!errors?.length) return
      toast.error(`${errors.length} satırda sorun oluştu — detaylar logda`)
      console.warn('Mapping bulk-upsert errors:', errors)
    },
    onClose: onSaved,
  })
  // The user's choice comes before the suggestion. Suggestions are built from the same items, so
  // the empty pick is only a fallback for a lookup that finds nothing.
  const pickOf = ({ marketplaceProductId: id }: MarketplaceImportItem) =>
    chosen.get(id) ?? suggested.get(id) ?? { isSelected: false, productId: '' }
  // Includes suggested rows that nobody touched, not only those changed by hand. The count on the
  // screen and the rows sent come from this one list.
  const saveable = items.filter(item => isSaveable(pickOf(item)))
  // Judged by the current pick and not by the saved state: once a product is chosen by hand, its
  // row leaves this list and can't be created a second time as new.
  const unmatched = items.filter(item => isUnmatched(item, pickOf(item)))
  // Matching all is disabled during a save, and saving during a run, because both write the same
  // mappings.
  return (
    <>
      <div className="flex flex-wrap items-center gap-3">
        <span className="mr-auto text-muted text-sm tabular-nums">
          {totalElements != null && `Toplam ${totalElements} ürün · `}
          Bu sayfada {items.length} · {saveable.length} satır seçili
        </span>
        <Button
          look="secondary"
          title="Tüm pazaryeri ürünlerini otomatik eşleştirip kaydet"
          disabled={isBusy || save.isPending}
          onClick={onMatchAll}
        >
          Tümünü Eşleştir
        </Button>
        <Button
          disabled={isBusy || saveable.length === 0}
          busy={save.isPending && 'Kaydediliyor...'}
          onClick={() => save.run(saveable.map(item => toUpsert(item, pickOf(item))))}
        >
          Seçilenleri Kaydet
        </Button>
      </div>
      {items.length === 0 ? (
        <p className="py-8 text-center text-muted">Bu sayfada ürün bulunamadı.</p>
      ) : (
        <SentFields isSending={save.isPending} className="min-w-0 overflow-x-auto rounded-lg border border-line">
          <table aria-label="Pazaryeri ürünleri" className="w-full text-left">
            <thead className="text-faint text-sm">
              <tr>
                {['Seç', 'Platform Ürünü', 'Eşleşme', 'Eşleşen Ürünümüz'].map(header => (
                  <th key={header} scope="col" className="px-3 py-3 font-normal">
                    {header}
                  </th>
                ))}
              </tr>
            </thead>
            <tbody>
              {items.map(item => (
                <ImportRow
                  key={item.marketplaceProductId}
                  item={item}
                  pick={pickOf(item)}
                  options={products.options}
                  isLoading={products.isLoading}
                  onChange={change}
                />
              ))}
            </tbody>
          </table>
        </SentFields>
      )}
      {unmatched.length > 0 && (
        <Notice tone="amber" className="flex flex-wrap items-center gap-3">
          <span className="mr-auto">
            Toplam {unmatched.length} ürün ürünlerinizle eşleşmedi. Tek tıkla yeni ürün olarak ekleyebilirsiniz.
          </span>
          <Button look="secondary" disabled={isBusy} onClick={() => setCreating(true)}>
            {unmatched.length} Eşleşmeyen Ürünü Yeni Olarak Oluştur
          </Button>
        </Notice>
      )}
      {isCreating && (
        <CreateProductsDialog
          connectionId={connectionId}
          items={unmatched}
          onCreated={onCreated}
          onClose={() => setCreating(false)}
        />
      )}
    </>
  )
}
