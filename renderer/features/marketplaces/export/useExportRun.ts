/*
 * Sends the ready products to the marketplace group by group and adds up the answers. The start
 * function checks the carrier, asks the user, then hands useGroupRun one function that requests a
 * group and one that digests its answer. Offset, total and tally live in the closure of a single
 * start, so a new run begins at zero.
 */
import { toast } from 'react-hot-toast'
import { marketplaceApi } from '@/services/api/marketplace'
import type { ExportBatchResult, ExportItemResult } from '@/services/api/marketplaceExport'
import { useGroupRun } from '@/ui/useGroupRun'
import { exportCargoChoices } from './cargoChoices'

export const EXPORT_GROUP_SIZE = 25
const MOST_SHOWN_ROWS = 300

interface ExportTally {
  created: number
  updated: number
  skipped: number
  failed: number
  unverified: number
  rows: readonly ExportItemResult[]
}

const NOTHING: ExportTally = { created: 0, updated: 0, skipped: 0, failed: 0, unverified: 0, rows: [] }

/**
 * Sort key: 1 for skipped, failed or unverified, 0 for finished. With 290 finished rows and 20
 * others, rowsToShow first puts the finished ones in front, cuts the 10 oldest of them to keep the
 * last 300, then moves the 20 to the top. The sorts are stable, so rows of equal key keep their
 * order.
 */
const needsWork = ({ status }: ExportItemResult) => Number(status !== 'created' && status !== 'updated')

/**
 * Products that still need work come first. Beyond the limit, finished products are left out first, and then the oldest
 * ones.
 */
export const rowsToShow = (rows: readonly ExportItemResult[]) =>
  rows
    .toSorted((a, b) => needsWork(a) - needsWork(b))
    .slice(-MOST_SHOWN_ROWS)
    .sort((a, b) => needsWork(b) - needsWork(a))

/**
 * Returns a new tally, so NOTHING can start each run unchanged. The counts cover all answers while
 * the rows are cut, so they can add up to more than the table shows.
 */
const addUp = (tally: ExportTally, answer: ExportBatchResult): ExportTally => ({
  created: tally.created + answer.created,
  updated: tally.updated + answer.updated,
  skipped: tally.skipped + answer.skippedNotReady,
  failed: tally.failed + answer.failed,
  unverified: tally.unverified + answer.unverified,
  rows: rowsToShow([...tally.rows, ...(answer.items ?? [])]),
})

/** Lists our products on a marketplace, 25 at a time. */
export function useExportRun(connectionId: string) {
  const run = useGroupRun<ExportTally>()
  const start = async () => {
    // Read once before the question; the same carrier and days go with every group of this run.
    const cargo = exportCargoChoices.get(connectionId)
    if (!cargo) return toast.error('Önce kargo firması seçin.')
    const question = 'Hazır ürünler pazaryerine (Trendyol) oluştur/güncelle olarak gönderilecek. Devam edilsin mi?'
    if (!window.confirm(question)) return
    let [offset, total, tally] = [0, 0, NOTHING]
    const { kind } = await run.start({
      request: () =>
        marketplaceApi.createOrUpdateProducts(connectionId, { offset, limit: EXPORT_GROUP_SIZE, ...cargo }),
      onAnswer(answer) {
        total = answer.total || total
        tally = addUp(tally, answer)
        // With offset 50, 10 processed and a total of 60, reached is 60 while the offset moves on
        // to 75. The offset moves only after an answer, so a repeated request asks for the same
        // group.
        const reached = offset + Math.max(0, answer.processed)
        offset += EXPORT_GROUP_SIZE
        return { total, processed: Math.min(reached, total || offset), tally, hasMore: answer.hasMore }
      },
      changes: ['store'],
      failed: 'Bir grup 3 denemede de aktarılamadı, işlem durduruldu.',
    })
    const { created, updated, skipped, failed } = tally
    if (kind === 'completed')
      toast.success(
        `Aktarım tamam: ${created} oluşturuldu, ${updated} güncellendi, ${skipped} atlandı, ${failed} hata.`,
      )
  }
  return { run, start }
}

export type Sending = ReturnType<typeof useExportRun>
