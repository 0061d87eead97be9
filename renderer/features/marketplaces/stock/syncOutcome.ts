import type { StockSyncFailure, StockSyncPreviewItem } from '@/services/api/marketplace'

export interface SyncTally {
  succeeded: number
  failed: number
  failures: readonly StockSyncFailure[]
  /** What the finished groups held; "all" while a run over everything goes on: the server doesn't name it. */
  sent: 'all' | ReadonlySet<string>
}

export const NOTHING_SENT: SyncTally = { succeeded: 0, failed: 0, failures: [], sent: new Set() }

type RowOutcome = 'sent' | 'failed' | 'unknown'

/** What became of a product, once a run has ended. Of a run over everything that broke off, nobody can say. */
export function rowOutcome(
  { productId }: Pick<StockSyncPreviewItem, 'productId'>,
  { sent, failures }: Pick<SyncTally, 'sent' | 'failures'>,
  endedAs: 'completed' | 'stopped' | 'failed' | null,
): RowOutcome {
  if (failures.some(failure => failure.productId === productId)) return 'failed'
  const isSent = sent === 'all' ? endedAs === 'completed' : sent.has(productId)
  return isSent ? 'sent' : 'unknown'
}
