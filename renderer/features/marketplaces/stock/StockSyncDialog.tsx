/*
 * Lets the user page through a stock preview, fetch the marketplace's live stock for a page, tick
 * products and start a run. The preview query and the live answers merge into `shown`, which feeds
 * the counts, the pager and the table. The run itself comes from outside through `stock`; this
 * dialog starts it, follows it and refuses to close while it is going on.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import {
  type MarketplaceConnection,
  marketplaceApi,
  type StockSyncPreview,
  syncPreviewQuery,
} from '@/services/api/marketplace'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { Spinner } from '@/ui/Spinner'
import { useWrite } from '@/ui/useWrite'
import { PreviewTable } from './PreviewTable'
import { StockRunPanel } from './StockRunPanel'
import type { StockRun } from './useStockRun'

interface StockSyncDialogProps {
  connection: MarketplaceConnection
  stock: StockRun
  onClose: () => void
}

/**
 * Previews the stock that a synchronisation sends to a marketplace, and sends all of it or only the ticked products.
 */
export function StockSyncDialog({ connection: { id, displayName }, stock, onClose }: StockSyncDialogProps) {
  const { run, sendAll, sendSelected } = stock
  const [page, setPage] = useState(1)
  // Kept here rather than in the table, so that ticks survive a change of page. "Seçilenleri
  // Senkronize Et" therefore also sends products that are not on the page shown.
  const [selected, setSelected] = useState<readonly string[]>([])
  // Live answers by page number. Going back to a page shows its live stock again without another
  // request.
  const [livePages, setLivePages] = useState<ReadonlyMap<number, StockSyncPreview>>(new Map())
  // While another page loads, the rows of the previous one stay visible, marked by
  // `isPlaceholderData`. The pager is locked for that time.
  const preview = useQuery({ ...syncPreviewQuery(id, page), placeholderData: keepPreviousData })
  // Uses the write hook for a read, because it is started by a button instead of by rendering. It
  // changes no stored data, so `changes` is empty.
  const live = useWrite({
    send: (wanted: number) => marketplaceApi.getSyncPreviewMarketplaceStock(id, wanted),
    changes: [],
    failed: 'Pazaryeri stoğu çekilemedi.',
    showsFailure: true,
    // Files the answer under the page that was asked for, not the one now shown: if the user moves
    // to page 2 while page 1 is being fetched, page 2 is unaffected. The map is copied because
    // React ignores an update that returns the same object.
    onDone: (answer, wanted) => setLivePages(before => new Map(before).set(wanted, answer)),
  })
  const livePage = livePages.get(page)
  // A live page wins over the preview of the same page. It belongs to the current page, so the
  // view below doesn't treat it as placeholder data even if the preview still is.
  const shown = livePage ?? preview.data
  // Before the first answer the total is 0, which keeps "Tümünü Senkronize Et" disabled.
  const { totalMappings = 0, totalPages } = shown ?? {}
  // Used by the button and the modal alike. The button is disabled during a run, so the message is
  // for attempts to close the modal in another way.
  const close = () => {
    if (run.isRunning) toast.error('İşlem sürüyor, lütfen bekleyin.')
    else onClose()
  }
  return (
    <Modal
      title={`Senkronizasyon Önizleme — ${displayName}`}
      size="5xl"
      isLocked={run.isRunning}
      closesAtOnce
      dismissible={!run.hasRun}
      onClose={close}
    >
      <QueryView
        query={{ ...preview, data: shown, isPlaceholderData: !livePage && preview.isPlaceholderData }}
        loading={<LoadingState message="Önizleme hazırlanıyor…" />}
        errorText="Önizleme yüklenemedi."
      >
        {({ changeCount }) => (
          <div className="space-y-4">
            <div className="flex flex-wrap items-center gap-x-6 gap-y-2">
              <span>
                Toplam eşleşme: <strong className="tabular-nums">{totalMappings}</strong>
              </span>
              <span>
                Değişecek: <strong className="tabular-nums">{changeCount}</strong>
              </span>
              <Button
                look="secondary"
                size="sm"
                icon={RefreshCw}
                title="Pazaryeri canlı stoğunu çekip karşılaştır"
                disabled={totalMappings === 0}
                busy={live.isPending && 'Çekiliyor…'}
                onClick={() => live.run(page)}
              >
                {livePage ? 'Pazaryeri Stoğunu Yenile' : 'Pazaryeri Stoğunu Çek'}
              </Button>
              {live.failure ? (
                <span role="alert" className="text-red-ink text-sm">
                  {live.failure}
                </span>
              ) : (
                !live.isPending && <LiveNote livePage={livePage} />
              )}
            </div>
            {totalMappings > 0 && (
              <Pager
                page={page}
                totalPages={totalPages ?? 1}
                totalMappings={totalMappings}
                isLoading={preview.isFetching}
                isLocked={run.isRunning || preview.isPlaceholderData}
                onChange={setPage}
              />
            )}
            <PreviewTable preview={shown} run={run} selected={selected} onSelect={setSelected} />
          </div>
        )}
      </QueryView>
      <StockRunPanel run={run} />
      <DialogActions>
        {run.isRunning && (
          <p className="mr-auto self-center text-amber-ink text-sm">İşlem sürüyor, lütfen pencereyi kapatmayın.</p>
        )}
        <Button look="secondary" disabled={run.isRunning} onClick={close}>
          {run.endedAs ? 'Kapat' : 'İptal'}
        </Button>
        <Button
          look="secondary"
          disabled={run.isRunning || !shown || selected.length === 0}
          onClick={() => sendSelected(selected)}
        >
          Seçilenleri Senkronize Et{selected.length > 0 && ` (${selected.length})`}
        </Button>
        <Button disabled={run.isRunning || totalMappings === 0} onClick={() => sendAll(totalMappings)}>
          Tümünü Senkronize Et
        </Button>
      </DialogActions>
    </Modal>
  )
}

const ONLY_OURS = '(yalnızca gönderilecek değerler gösteriliyor)'

/**
 * Says nothing once live stock is available. Otherwise two words that differ by one letter tell
 * the cases apart: "çekilmedi" if it hasn't been fetched for this page, "çekilemedi" if there was
 * an answer but without the marketplace's stock.
 */
function LiveNote({ livePage }: { livePage: StockSyncPreview | undefined }) {
  if (livePage?.marketplaceStockAvailable) return null
  return (
    <span className="text-faint text-sm">
      Pazaryeri stoğu {livePage ? 'çekilemedi' : 'çekilmedi'} {ONLY_OURS}
    </span>
  )
}

interface PagerProps {
  page: number
  totalPages: number
  totalMappings: number
  /**
   * Only shows the spinner. Refetching the same page doesn't block paging; `isLocked` does that.
   */
  isLoading: boolean
  isLocked: boolean
  onChange: (page: number) => void
}

/**
 * Pages count from 1. "Sonraki" is also disabled when there are 0 pages, because the page is then
 * already past the end.
 */
const Pager = ({ page, totalPages, totalMappings, isLoading, isLocked, onChange }: PagerProps) => (
  <div className="flex flex-wrap items-center gap-2 text-muted text-sm tabular-nums">
    <span className="mr-auto flex items-center gap-2">
      Toplam {totalMappings} eşleşme {isLoading && <Spinner size="sm" />}
    </span>
    <Button look="secondary" size="sm" disabled={isLocked || page <= 1} onClick={() => onChange(page - 1)}>
      ‹ Önceki
    </Button>
    Sayfa {page} / {totalPages}
    <Button look="secondary" size="sm" disabled={isLocked || page >= totalPages} onClick={() => onChange(page + 1)}>
      Sonraki ›
    </Button>
  </div>
)
