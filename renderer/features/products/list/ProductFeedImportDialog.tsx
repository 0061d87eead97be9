import { useState } from 'react'
import toast from 'react-hot-toast'
import {
  FEED_CHUNK_SIZE,
  type FeedAnalysis,
  type FeedImportOptions,
  type FeedImportTotals,
  type FeedMapping,
  productsApi,
} from '@/services/api/products'
import { Modal } from '@/ui/Modal'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useGroupRun } from '@/ui/useGroupRun'
import { useWrite } from '@/ui/useWrite'
import { showApiErrorToast } from '@/utils/apiErrors'
import { FeedPreview } from './FeedPreview'
import { FeedSourceForm, type TypedFeedSource } from './FeedSourceForm'
import { ImportResult } from './ImportResult'

const MOST_FAILURES = 200

/**
 * Imports a supplier's product feed in three steps: choose it, check the meaning of its fields, import it in chunks.
 */
export function ProductFeedImportDialog({ onClose }: { onClose: () => void }) {
  const [source, setSource] = useState<TypedFeedSource>({ feedUrl: '', fileName: '', fileContent: '' })
  const [analysis, setAnalysis] = useState<FeedAnalysis | null>(null)
  const [totals, setTotals] = useState<FeedImportTotals | null>(null)
  const run = useGroupRun()
  useUnsavedChanges(analysis !== null && !run.hasRun)
  const feed = { feedUrl: source.feedUrl.trim() || undefined, fileContent: source.fileContent || undefined }

  const analyze = useWrite({
    send: productsApi.analyzeXml,
    changes: [],
    failed: 'Analiz başarısız oldu.',
    onDone(data) {
      setAnalysis(data)
      run.reset()
      toast.success(data.fromCache ? 'Önceki eşleştirme kullanıldı (AI çağrılmadı).' : 'Feed AI ile analiz edildi.')
    },
  })

  const importFeed = async (mapping: FeedMapping, options: FeedImportOptions) => {
    const mappingId = analysis?.mappingId ?? ''
    let jobId = ''
    let offset = 0
    let total = 0
    const sums = { added: 0, updated: 0, skipped: 0, failed: 0 }
    const outcome = await run.start({
      async begin() {
        try {
          const data = await productsApi.startXmlImport({ ...feed, ...options, mappingId, mappingOverride: mapping })
          if (data.total === 0) toast.error('Feed boş — içe aktarılacak ürün bulunamadı.')
          else if (data.warning) toast(data.warning, { icon: '⚠️' })
          jobId = data.jobId
          total = data.total
        } catch (error) {
          showApiErrorToast(error, 'İçe aktarım başlatılamadı.')
        }
        return total
      },
      request: () => productsApi.processXmlImportChunk(jobId, offset),
      onAnswer(data) {
        total = data.total || total
        sums.added += data.added
        sums.updated += data.updated
        sums.skipped += data.skipped
        sums.failed += data.failed
        offset += FEED_CHUNK_SIZE
        return {
          total,
          processed: Math.min(data.totalProcessed, total),
          succeeded: sums.added + sums.updated,
          failed: sums.failed,
          failures: data.failedItems,
          hasMore: data.hasMore,
        }
      },
      async finish() {
        try {
          const data = await productsApi.finalizeXmlImport(jobId)
          setTotals(data)
          toast.success(
            `İçe aktarım tamam: Eklenen ${data.added} · Güncellenen ${data.updated} · Atlanan ${data.skipped} · Hata ${data.failed}`,
          )
        } catch (error) {
          // All products are imported by now; only closing the job failed.
          showApiErrorToast(error, 'İçe aktarım tamamlanırken hata oluştu.')
          setTotals({ ...sums, totalProcessed: sums.added + sums.updated + sums.skipped + sums.failed })
        }
      },
      changes: ['products', 'stock'],
      failed: 'Bir grup 3 denemede de işlenemedi, içe aktarım durduruldu.',
      mostFailures: MOST_FAILURES,
    })
    if (outcome.kind === 'stopped') toast('İçe aktarım iptal edildi.', { icon: 'ℹ️' })
  }

  return (
    <Modal
      title="XML İçe Aktar (AI Destekli)"
      size="3xl"
      closesAtOnce={run.hasRun}
      dismissible={!run.hasRun}
      onClose={run.isRunning ? run.stop : onClose}
    >
      {totals ? (
        <ImportResult totals={totals} run={run} onClose={onClose} />
      ) : analysis ? (
        <FeedPreview
          key={analysis.mappingId}
          analysis={analysis}
          run={run}
          onStart={importFeed}
          onBack={() => setAnalysis(null)}
        />
      ) : (
        <FeedSourceForm
          source={source}
          onChange={setSource}
          isAnalyzing={analyze.isPending}
          onAnalyze={() => analyze.run({ ...feed, displayName: source.fileName || feed.feedUrl })}
        />
      )}
    </Modal>
  )
}
