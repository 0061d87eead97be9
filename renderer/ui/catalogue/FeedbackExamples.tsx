/*
 * Shows loading, empty and error states, the pagers and a simulated group run. `LongRun` and
 * `Pagers` keep their own state, so a step in one of them doesn't render the rest of the section
 * again. `Broken` fails on purpose, inside the boundary that is to catch it.
 */
import { Users } from 'lucide-react'
import { useState } from 'react'
import { wait } from '@/utils/wait'
import { Button } from '../Button'
import { EmptyState } from '../EmptyState'
import { ErrorState } from '../ErrorState'
import { GroupRunPanel, GroupRunProgress } from '../GroupRunProgress'
import { ListSkeleton, LoadingState } from '../loading'
import { PageErrorBoundary } from '../PageErrorBoundary'
import { CompactPager, PagerFooter, Pagination, StepPager } from '../Pagination'
import { Spinner } from '../Spinner'
import { useGroupRun } from '../useGroupRun'
import { Example, Section } from './Example'

const retry = () => {}

export const FeedbackExamples = () => (
  <Section title="Durumlar ve listeler">
    <Example name="LoadingState, Spinner">
      <LoadingState />
      <div className="flex justify-center gap-4">
        <Spinner size="sm" />
        <Spinner />
        <Spinner size="lg" />
      </div>
    </Example>
    <Example name="ListSkeleton">
      <ListSkeleton rows={3} />
    </Example>
    <Example name="EmptyState">
      <EmptyState
        icon={Users}
        title="Henüz müşteri yok"
        description="İlk müşterinizi ekleyin; randevu ve satışlarda seçebilirsiniz."
        action={{ label: 'Müşteri Ekle', onClick: retry }}
      />
    </Example>
    <Example name="ErrorState">
      <ErrorState onRetry={retry} />
      <div className="space-y-3">
        <ErrorState variant="inline" message="Liste yüklenemedi." onRetry={retry} />
        <ErrorState variant="toast" />
      </div>
    </Example>
    <Example name="Pagination, CompactPager, PagerFooter, StepPager" wide>
      <Pagers />
    </Example>
    <Example name="useGroupRun, GroupRunProgress, GroupRunPanel" wide>
      <LongRun />
    </Example>
    <Example name="PageErrorBoundary" wide>
      <PageErrorBoundary label="KitCatalogue">
        <Broken />
      </PageErrorBoundary>
    </Example>
  </Section>
)

function LongRun() {
  const run = useGroupRun()
  const start = () => {
    // Belongs to one press of the button: renders during the run leave it alone, and the next run
    // counts from 0 again.
    let processed = 0
    run.start({
      request: () => wait(700),
      onAnswer() {
        processed += 100
        // The failed row is listed only in the answer in which it occurs, while `failed` is a
        // running total. The second answer has 200 processed, 199 succeeded, 1 failed and the row;
        // the third has 300, 299, 1 and no row. `hasMore` turns false with the fifth, at 500.
        const failures = processed === 200 ? [{ productName: 'Defter', sku: 'D-5', reason: 'Fiyat eksik' }] : []
        const failed = processed < 200 ? 0 : 1
        return { total: 500, processed, succeeded: processed - failed, failed, failures, hasMore: processed < 500 }
      },
      changes: [],
      failed: 'Aktarım durdu',
    })
  }
  return (
    <div className="space-y-3">
      <Button look="secondary" onClick={run.isRunning ? run.stop : start}>
        {run.isRunning ? 'Durdur' : 'Başlat'}
      </Button>
      <GroupRunProgress run={run} failuresTitle="Aktarılamayan" />
      <GroupRunPanel run={run} running="Aktarılıyor…" done="Aktarım tamamlandı" counts={`Hata: ${run.failed}`} />
    </div>
  )
}

/**
 * Throws while rendering, because error boundaries don't catch errors from event handlers. Without
 * a boundary around it, React would unmount the whole root. The `never` type lets it pass as a
 * component, which an inferred `void` would not.
 */
function Broken(): never {
  throw new Error('Örnek hata')
}

/**
 * All the pagers share one page, so a step in one moves the others too.
 */
function Pagers() {
  const [page, setPage] = useState(5)
  const [pageSize, setPageSize] = useState(20)
  // Rounded up for the last, partly filled page: 195 / 20 = 9.75 gives 10 pages.
  const totalPages = Math.ceil(195 / pageSize)
  return (
    <>
      <Pagination
        page={page}
        totalPages={totalPages}
        totalCount={195}
        pageSize={pageSize}
        onPageChange={setPage}
        onPageSizeChange={size => {
          // Goes back to the first page, because the current one may no longer exist: with 100
          // records a page there are only 2 pages, and page 5 would be past the end.
          setPageSize(size)
          setPage(1)
        }}
      />
      <CompactPager
        page={page}
        totalPages={totalPages}
        totalCount={1950}
        hasNextPage={page < totalPages}
        onPageChange={setPage}
      />
      <PagerFooter page={page} totalPages={totalPages} totalCount={195} unit="ödeme" onPageChange={setPage} />
      <StepPager page={page} totalPages={totalPages} totalCount={195} onPageChange={setPage} />
    </>
  )
}
