/*
 * Lets the user tick products that only the marketplace has and creates them in the business,
 * together with their mappings. The ticks are kept as product ids apart from the search, which
 * narrows only the table, so hidden rows keep their ticks and are sent too. On submit the ticked
 * ids are turned back into rows and sent in one request. When that is over, the dialog closes
 * first and the caller is told afterwards, so that it can fetch its page again.
 */
import { memo, useCallback, useState } from 'react'
import { toast } from 'react-hot-toast'
import { type MarketplaceImportItem, marketplaceApi, type NewMarketplaceProduct } from '@/services/api/marketplace'
import { Button } from '@/ui/Button'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextInput } from '@/ui/TextInput'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { useWrite } from '@/ui/useWrite'
import { toggleChoice } from '@/utils/lists'
import { normalizeSearchText } from '@/utils/text'

/**
 * Missing codes are sent as null and a missing stock as 0, so a product whose stock the
 * marketplace doesn't tell starts with none.
 */
const toNewProduct = (item: MarketplaceImportItem): NewMarketplaceProduct => ({
  platformProductId: item.marketplaceProductId,
  platformBarcode: item.marketplaceBarcode ?? null,
  platformStockCode: item.marketplaceStockCode ?? null,
  marketplaceTitle: item.marketplaceTitle,
  initialStock: item.marketplaceStock ?? 0,
})

/**
 * The line break keeps the end of one field from being glued to the start of the next: a barcode
 * ending in 12 and a stock code starting with 34 are not joined into 1234. A missing field only
 * adds an empty line.
 */
const searchedText = (item: MarketplaceImportItem) =>
  normalizeSearchText(
    [item.marketplaceTitle, item.marketplaceBarcode, item.marketplaceStockCode, item.marketplaceProductId].join('\n'),
  )

interface CreateProductsDialogProps {
  connectionId: string
  /** Products that the business doesn't have yet. */
  items: readonly MarketplaceImportItem[]
  /**
   * Called after onClose, once the request is over.
   */
  onCreated: () => void
  onClose: () => void
}

/** Creates products of the marketplace in the business. */
export function CreateProductsDialog({ connectionId, items, onCreated, onClose }: CreateProductsDialogProps) {
  // Everything is ticked at the start. The initialiser runs only on the first render, so a later
  // change of the items ticks nothing by itself.
  const [selected, setSelected] = useState<readonly string[]>(() => items.map(item => item.marketplaceProductId))
  const [typed, setTyped] = useState('')
  // Filtering waits for a pause of 200 ms in typing. The text is normalised in the same way as the
  // rows, as otherwise the two could not be compared. An empty search is contained in every text
  // and so shows all rows.
  const search = normalizeSearchText(useDebouncedValue(typed, 200))
  const shown = items.filter(item => searchedText(item).includes(search))
  // The updater form needs no current selection from outside, so the function stays the same
  // between renders. The memoised rows depend on that.
  const toggle = useCallback((id: string) => setSelected(before => toggleChoice(before, id)), [])
  const create = useWrite({
    send: (products: readonly NewMarketplaceProduct[], { idempotencyKey }) =>
      marketplaceApi.bulkCreateProductsFromMarketplace(connectionId, products, idempotencyKey),
    changes: ['store', 'products', 'stock'],
    failed: 'Oluşturma başarısız',
    // A request can succeed in part. With 3 products created, 1 skipped and 1 failed, the user
    // sees three toasts, and the details of the failure go to the console.
    onDone({ productsCreated, mappingsCreated, skipped, errors }) {
      toast.success(`${productsCreated} ürün oluşturuldu, ${mappingsCreated} eşleştirme yapıldı`)
      if (skipped > 0) toast(`${skipped} satır atlandı (mevcut barkod/stok kodu).`)
      if (!errors?.length) return
      toast.error(`${errors.length} satırda sorun oluştu — detaylar logda`)
      console.warn('Unmatched create errors:', errors)
    },
    // The inner call reaches the dialog's prop and not this method, because a shorthand method
    // doesn't bind its own name.
    onClose() {
      onClose()
      onCreated()
    },
  })
  // The two buttons differ in reach. Selecting all adds just the rows that the search shows to
  // those already ticked, so two searches with 3 and 2 different hits give 5 after a clear.
  // Clearing also unticks rows that the search hides.
  return (
    <RecordDialog
      title="Eşleşmeyen Ürünleri Yeni Olarak Oluştur"
      subtitle="Seçtiğiniz ürünler ürünlerinize eklenecek ve pazaryeri eşleştirmesi otomatik oluşturulacaktır."
      size="4xl"
      save={create}
      canSubmit={selected.length > 0}
      submitLabel={`Yeni Ürün Olarak Oluştur (${selected.length})`}
      savingLabel="Oluşturuluyor..."
      onSubmit={() =>
        // Selected products are created even if the search hides them.
        create.run(items.filter(item => selected.includes(item.marketplaceProductId)).map(toNewProduct))
      }
      onClose={onClose}
    >
      <div className="mb-3 flex flex-wrap items-center gap-2">
        <TextInput
          type="search"
          aria-label="Ara"
          className="max-w-72"
          placeholder="Ürün adı, barkod, stok kodu…"
          value={typed}
          onChange={event => setTyped(event.target.value)}
        />
        <Button
          look="secondary"
          onClick={() => setSelected([...new Set([...selected, ...shown.map(item => item.marketplaceProductId)])])}
        >
          Tümünü Seç
        </Button>
        <Button look="secondary" onClick={() => setSelected([])}>
          Tümünü Kaldır
        </Button>
        <span className="ml-auto text-muted text-sm tabular-nums">
          {selected.length} / {items.length} seçili
        </span>
      </div>
      {shown.length === 0 ? (
        <p className="py-8 text-center text-muted">
          {search ? 'Aramaya uygun satır bulunamadı.' : 'Eşleşmeyen ürün yok.'}
        </p>
      ) : (
        <table aria-label="Eşleşmeyen ürünler" className="w-full text-left">
          <thead className="text-faint text-sm">
            <tr>
              {['Seç', 'Pazaryeri Adı', 'Barkod', 'Stok Kodu', 'Stok'].map(header => (
                <th key={header} scope="col" className="px-3 py-2 font-normal">
                  {header}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            {shown.map(item => (
              <MarketplaceProductRow
                key={item.marketplaceProductId}
                item={item}
                isSelected={selected.includes(item.marketplaceProductId)}
                onToggle={toggle}
              />
            ))}
          </tbody>
        </table>
      )}
    </RecordDialog>
  )
}

interface MarketplaceProductRowProps {
  item: MarketplaceImportItem
  isSelected: boolean
  /**
   * Takes the id, so that all rows can share one function.
   */
  onToggle: (marketplaceProductId: string) => void
}

/**
 * Memoised so that ticking one product renders its row alone: the other rows get the same item,
 * the same tick and the same function as before.
 */
const MarketplaceProductRow = memo(function MarketplaceProductRow({
  item,
  isSelected,
  onToggle,
}: MarketplaceProductRowProps) {
  const { marketplaceProductId: id, marketplaceTitle } = item
  // An empty code is shown as a dash like a missing one, whereas a stock of 0 stays visible as 0.
  return (
    <tr className="border-line border-t">
      <td className="px-3 py-2">
        <input
          type="checkbox"
          aria-label={`Seç: ${marketplaceTitle}`}
          className="size-4 accent-accent"
          checked={isSelected}
          onChange={() => onToggle(id)}
        />
      </td>
      <td className="px-3 py-2 wrap-anywhere">
        {marketplaceTitle}
        <span className="block text-faint text-xs">ID: {id}</span>
      </td>
      <td className="px-3 py-2 text-sm">{item.marketplaceBarcode || '—'}</td>
      <td className="px-3 py-2 text-sm">{item.marketplaceStockCode || '—'}</td>
      <td className="px-3 py-2 tabular-nums">{item.marketplaceStock ?? '—'}</td>
    </tr>
  )
})
