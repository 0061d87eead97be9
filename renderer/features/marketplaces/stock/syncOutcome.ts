import type { StockSyncFailure, StockSyncPreviewItem } from '@/services/api/marketplace'

export interface SyncTally {
  succeeded: number
  failed: number
  failures: readonly StockSyncFailure[]
  /** Product ids of the finished groups. "all" for a run over all products, because the server doesn't name them. */
  sent: 'all' | ReadonlySet<string>
}

export const NOTHING_SENT: SyncTally = { succeeded: 0, failed: 0, failures: [], sent: new Set() }

type RowOutcome = 'sent' | 'failed' | 'unknown'

/** Outcome for a product after a run. If a run over all products broke off, it is unknown which ones were sent. */
export function rowOutcome(
  { productId }: Pick<StockSyncPreviewItem, 'productId'>,
  { sent, failures }: Pick<SyncTally, 'sent' | 'failures'>,
  endedAs: 'completed' | 'stopped' | 'failed' | null,
): RowOutcome {
  if (failures.some(failure => failure.productId === productId)) return 'failed'
  const isSent = sent === 'all' ? endedAs === 'completed' : sent.has(productId)
  return isSent ? 'sent' : 'unknown'
}
