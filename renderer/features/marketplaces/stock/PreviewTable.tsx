/*
 * Shows one page of the stock preview with tick boxes and, once a run has ended, what became of
 * each row. The ticks belong to the parent and span all pages: this table works out a new list of
 * ids and hands it to `onSelect`. While a run is going on, the ticks can't be changed.
 */
import { Check } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { formatStock } from '@/features/products/stockTexts'
import type { StockSyncPreview, StockSyncPreviewItem } from '@/services/api/marketplace'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { toggleChoice } from '@/utils/lists'
import { NOTHING_SENT, rowOutcome } from './syncOutcome'
import type { StockRun } from './useStockRun'

/**
 * The keys are the outcomes that `rowOutcome` returns.
 */
const OUTCOME_TEXTS = { sent: 'edildi', failed: 'Başarısız', unknown: '—' }

interface PreviewTableProps extends Pick<StockRun, 'run'> {
  preview: StockSyncPreview | undefined
  /** Product ids of all pages, in the order in which they were ticked. */
  selected: readonly string[]
  onSelect: (productIds: readonly string[]) => void
}

export function PreviewTable({ preview, run, selected, onSelect }: PreviewTableProps) {
  const { items = [], changeCount = 0 } = preview ?? {}
  if (items.length === 0) return <p className="py-8 text-center">Bu bağlantı için aktif ürün eşleştirmesi yok.</p>
  // Counts the ticked rows of this page only, so it can be compared with `items.length`. Rows are
  // keyed by mapping but ticked by product, so two rows of one product are ticked and counted
  // together.
  const here = items.filter(({ productId }) => selected.includes(productId)).length
  // The set drops products that are already ticked and keeps the order of ticking: a and b, with
  // rows b and c added, give a, b, c.
  const add = (rows: readonly StockSyncPreviewItem[]) =>
    onSelect([...new Set([...selected, ...rows.map(({ productId }) => productId)])])
  // Clears the page only if all of its rows are ticked; otherwise it ticks the rest. Ticks on
  // other pages stay in both cases.
  const toggleAll = () =>
    here === items.length
      ? onSelect(selected.filter(id => !items.some(({ productId }) => productId === id)))
      : add(items)
  const { tally, endedAs } = run
  const columns: Column<StockSyncPreviewItem>[] = [
    {
      header: 'Seç',
      cell: ({ productId, productName }) => (
        <input
          type="checkbox"
          aria-label={`Seç: ${productName}`}
          className="size-4 accent-accent"
          disabled={run.isRunning}
          checked={selected.includes(productId)}
          onChange={() => onSelect(toggleChoice(selected, productId))}
        />
      ),
    },
    {
      header: 'Ürün',
      isMain: true,
      cell: ({ productName, identifier }) => (
        <>
          {productName}
          {identifier && <span className="block text-faint text-xs">{identifier}</span>}
        </>
      ),
    },
    { header: 'Bizdeki Stok', from: 'sm', className: 'money', cell: ({ ourStock }) => formatStock(ourStock) },
    {
      header: 'Pazaryeri Stok',
      from: 'sm',
      className: 'money',
      // A stock of 0 is a real value and is shown; the dash is only for null or undefined.
      cell: ({ marketplaceStock }) => (marketplaceStock == null ? '—' : formatStock(marketplaceStock)),
    },
    { header: 'Gönderilecek', className: 'money font-bold', cell: ({ willSend }) => willSend },
    {
      header: 'Değişecek mi?',
      cell: ({ willChange }) =>
        willChange ? (
          <span className="inline-flex items-center gap-1 text-green-ink">
            <Check size={14} aria-hidden /> Evet
          </span>
        ) : (
          'Hayır'
        ),
    },
  ]
  // The outcome depends on how the run ended, so the column is added only then. Without a tally,
  // `NOTHING_SENT` makes each row's outcome unknown.
  if (endedAs)
    columns.push({ header: 'Durum', cell: row => OUTCOME_TEXTS[rowOutcome(row, tally ?? NOTHING_SENT, endedAs)] })
  return (
    <>
      <div className="flex flex-wrap items-center gap-3 text-sm tabular-nums">
        <AllBox isChecked={here === items.length} isPartly={here > 0} disabled={run.isRunning} onToggle={toggleAll} />
        <span className="text-muted">
          Seçili (toplam): {selected.length} · Bu sayfa: {here}/{items.length}
        </span>
        <Button
          look="secondary"
          size="sm"
          title="Bu sayfada 'Değişecek=Evet' satırları seçime ekle"
          disabled={run.isRunning || changeCount === 0}
          onClick={() => add(items.filter(({ willChange }) => willChange))}
        >
          Sadece değişecekleri seç
        </Button>
        {selected.length > 0 && (
          <Button look="quiet" size="sm" disabled={run.isRunning} onClick={() => onSelect([])}>
            Seçimi temizle
          </Button>
        )}
      </div>
      <DataTable label="Stok önizlemesi" rows={items} rowKey={({ mappingId }) => mappingId} columns={columns} />
    </>
  )
}

interface AllBoxProps {
  isChecked: boolean
  /**
   * Also true when all rows are ticked, because the parent passes `here > 0`. That is why the
   * effect below checks `isChecked` too.
   */
  isPartly: boolean
  disabled: boolean
  onToggle: () => void
}

function AllBox({ isChecked, isPartly, disabled, onToggle }: AllBoxProps) {
  const box = useRef<HTMLInputElement>(null)
  // Has to be an effect, because the property can be set only once the element exists. It runs
  // again when either flag changes.
  useEffect(() => {
    // There is no HTML attribute for this state.
    if (box.current) box.current.indeterminate = isPartly && !isChecked
  }, [isPartly, isChecked])
  return (
    <label className="flex items-center gap-2">
      <input
        ref={box}
        type="checkbox"
        className="size-4 accent-accent"
        disabled={disabled}
        checked={isChecked}
        onChange={onToggle}
      />
      Tümünü seç
    </label>
  )
}
