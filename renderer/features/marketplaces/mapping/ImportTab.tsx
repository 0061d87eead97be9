/*
 * Fetches one page of the marketplace's products at a time and shows it with a pager and the
 * progress of the run that matches all of them. The page lives in this component's state and is
 * fetched again when a run completes, when the tab is shown again and after products are created.
 * Those refetches keep the user's choices, while moving to another page first passes a guard for
 * unsaved ones. After a save the page is discarded and the parent takes over.
 */
import { ChevronLeft, ChevronRight, Download } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { type MarketplaceImportPage, marketplaceApi } from '@/services/api/marketplace'
import { Button, IconButton } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { GroupRunPanel } from '@/ui/GroupRunProgress'
import { useReplaceGuard } from '@/ui/leaving'
import { SentFields } from '@/ui/SentFields'
import { Spinner } from '@/ui/Spinner'
import { useIsTabActive } from '@/ui/TabActive'
import { UnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { ImportRows } from './ImportRows'
import type { Matching } from './useMatchRun'

interface ImportTabProps {
  connectionId: string
  /**
   * Handed in from outside, so the state of the run doesn't belong to this tab.
   */
  matching: Matching
  onSaved: () => void
}

/** Fetches the marketplace's products page by page. For each, the server suggests the matching product of ours. */
export function ImportTab({ connectionId, matching, onSaved }: ImportTabProps) {
  // Null before the first fetch and after a save.
  const [data, setData] = useState<MarketplaceImportPage | null>(null)
  // The page last asked for. It differs from the shown one while another page is on its way, and
  // that difference locks the rows.
  const [openedPage, setOpenedPage] = useState(0)
  // Pages count from 0.
  const load = useWrite({
    send: (page: number) => marketplaceApi.importProducts(connectionId, page),
    changes: [],
    failed: 'Ürünler çekilemedi',
    showsFailure: true,
    onDone: setData,
  })
  // Uses the page that is shown, not the one last asked for: if opening page 3 failed while page 2
  // is visible, page 2 is fetched again. Without a page it does nothing.
  const loadAgain = () => data && load.run(data.page)
  // Lets the effects read the latest page without depending on it. As a dependency, each answer
  // would start the next fetch.
  const refresh = useEffectEvent(loadAgain)
  const { endedAs } = matching.run
  // Only a completed run triggers the refetch. On mounting there is no page yet, so nothing is
  // fetched.
  useEffect(() => {
    if (endedAs === 'completed') refresh()
  }, [endedAs])
  // Saving sends all ticked rows, and would undo a mapping that was corrected in the other tab meanwhile.
  const isActive = useIsTabActive()
  useEffect(() => {
    if (isActive) refresh()
  }, [isActive])
  const { place, leave, question } = useReplaceGuard()
  // The same page is fetched again without a question, because its choices are kept. Another page
  // would replace them, so the request waits inside leave.
  const open = (page: number) => {
    if (page === data?.page) return loadAgain()
    leave(() => {
      setOpenedPage(page)
      load.run(page)
    })
  }
  return (
    <div className="space-y-4">
      <div className="flex flex-wrap items-center gap-3">
        <Button look="secondary" icon={Download} disabled={load.isPending} onClick={() => open(0)}>
          Pazaryerinden Ürünleri Çek
        </Button>
        {data && <Pager data={data} isLoading={load.isPending} onChange={open} />}
        {load.isPending && <Spinner size="sm" />}
      </div>
      {load.failure && <ErrorState variant="inline" message={load.failure} />}
      <MatchPanel run={matching.run} />
      {data ? (
        <UnsavedChanges value={place}>
          {/* Choices stay when their own page is fetched again, but not when another page replaces it. */}
          <SentFields isSending={load.isPending && openedPage !== data.page} className="min-w-0 space-y-4">
            <ImportRows
              connectionId={connectionId}
              data={data}
              isBusy={matching.run.isRunning || load.isPending}
              onMatchAll={() => matching.start(data.totalElements ?? 0)}
              onSaved={() => {
                // Dropped before the tab changes, so that coming back shows the empty start and
                // not rows from before the save.
                setData(null)
                onSaved()
              }}
              onCreated={loadAgain}
            />
          </SentFields>
        </UnsavedChanges>
      ) : (
        <p className="py-8 text-center text-muted">Pazaryerinden ürünleri çekmek için yukarıdaki butonu kullanın.</p>
      )}
      {question}
    </div>
  )
}

interface PagerProps {
  data: MarketplaceImportPage
  isLoading: boolean
  /**
   * Expects a page counted from 0, although the label shows it counted from 1.
   */
  onChange: (page: number) => void
}

function Pager({ data: { page, hasMore, totalPages }, isLoading, onChange }: PagerProps) {
  // Without a total, the last page is estimated. On page 2, the third one, it is 4 if more follow
  // and otherwise 3. A total of 0 is treated like a missing one.
  const last = totalPages || page + (hasMore ? 2 : 1)
  return (
    <div className="flex items-center gap-1 text-sm tabular-nums">
      <IconButton
        icon={ChevronLeft}
        label="Önceki sayfa"
        disabled={isLoading || page === 0}
        onClick={() => onChange(page - 1)}
      />
      Sayfa {page + 1} / {last}
      <IconButton
        icon={ChevronRight}
        label="Sonraki sayfa"
        disabled={isLoading || page + 1 >= last}
        onClick={() => onChange(page + 1)}
      />
    </div>
  )
}

function MatchPanel({ run }: Pick<Matching, 'run'>) {
  // A run without a tally yet shows zeros.
  const { saved = 0, unmatched = 0, processed = 0 } = run.tally ?? {}
  return (
    <GroupRunPanel
      run={run}
      running="Eşleştiriliyor ve kaydediliyor…"
      done="Eşleştirme tamamlandı"
      isOpenEnded
      counts={`Eşleşti/Kaydedildi: ${saved} · Eşleşmedi: ${unmatched}`}
      summary={`Özet: ${saved} eşleşti ve kaydedildi, ${unmatched} eşleşmedi (toplam işlenen ${processed}).`}
    >
      {run.isRunning && <p className="text-amber-ink">İşlem sürüyor, lütfen pencereyi kapatmayın veya yenilemeyin.</p>}
    </GroupRunPanel>
  )
}
