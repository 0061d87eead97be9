/*
 * Sends stock to a marketplace in groups, either all mapped products by offset or the ticked ones
 * by id. Both ways ask for confirmation, let `useGroupRun` drive the requests, and build the same
 * kind of tally, from which the preview table reads each row's outcome.
 */
import { toast } from 'react-hot-toast'
import { marketplaceApi, type StockSyncFailure } from '@/services/api/marketplace'
import { useGroupRun } from '@/ui/useGroupRun'
import { NOTHING_SENT, type SyncTally } from './syncOutcome'

const GROUP_SIZE = 100

interface GroupResult {
  succeeded: number
  failed: number
  failedItems?: readonly StockSyncFailure[] | null
}

/**
 * Builds a new tally, so the shared `NOTHING_SENT` stays empty for the next run. `sent` is carried
 * over as it is; missing or null `failedItems` add nothing.
 */
const addUp = (tally: SyncTally, { succeeded, failed, failedItems }: GroupResult): SyncTally => ({
  ...tally,
  succeeded: tally.succeeded + succeeded,
  failed: tally.failed + failed,
  failures: [...tally.failures, ...(failedItems ?? [])],
})

const ask = (goods: string) => window.confirm(`${goods} ürün pazaryerine senkronize edilecek, emin misiniz?`)

/** Sends our stock to a marketplace, a hundred products at a time. */
export function useStockRun(connectionId: string) {
  const run = useGroupRun<SyncTally>()
  const common = {
    // A run updates the account's last synchronisation, its log and the saved mappings, but not our own stock.
    changes: ['store'],
    failed: 'Bir grup 3 denemede de senkronize edilemedi, işlem durduruldu.',
  } as const
  const notifyEnd = (kind: string, { succeeded, failed }: SyncTally) => {
    if (kind === 'completed') toast.success(`Senkronizasyon tamam: Başarılı ${succeeded}, Hata ${failed}`)
  }

  const sendAll = async (totalMappings: number) => {
    if (!ask(`Tüm ${totalMappings}`)) return
    let [offset, total, tally]: [number, number, SyncTally] = [0, totalMappings, { ...NOTHING_SENT, sent: 'all' }]
    const { kind } = await run.start({
      ...common,
      total,
      request: () => marketplaceApi.syncStock(connectionId, offset, GROUP_SIZE),
      onAnswer(answer) {
        total = answer.total || total
        tally = addUp(tally, answer)
        // Must be worked out before the offset moves on. With 250 products, the third group starts
        // at 200 and its 50 make 250.
        const processed = Math.min(offset + answer.processed, total)
        offset += GROUP_SIZE
        return { total, processed, tally, hasMore: answer.hasMore }
      },
    })
    notifyEnd(kind, tally)
  }

  const sendSelected = async (productIds: readonly string[]) => {
    if (productIds.length === 0 || !ask(String(productIds.length))) return
    let [processed, tally] = [0, NOTHING_SENT]
    const { kind } = await run.start({
      ...common,
      total: productIds.length,
      request: () =>
        marketplaceApi.syncStockSelected(connectionId, productIds.slice(processed, processed + GROUP_SIZE)),
      onAnswer(answer) {
        // Serves both as the progress and as the start of the next slice: 250 ids go out as 0–100,
        // 100–200 and 200–250.
        processed = Math.min(processed + GROUP_SIZE, productIds.length)
        // Names only the groups that were answered. If the third of those fails, its 50 products
        // keep an unknown outcome, while the first 200 count as sent unless listed as failures.
        tally = { ...addUp(tally, answer), sent: new Set(productIds.slice(0, processed)) }
        return { total: productIds.length, processed, tally, hasMore: processed < productIds.length }
      },
    })
    notifyEnd(kind, tally)
  }

  return { run, sendAll, sendSelected }
}

export type StockRun = ReturnType<typeof useStockRun>
