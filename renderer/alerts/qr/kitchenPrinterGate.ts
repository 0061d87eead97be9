import { queryOptions } from '@tanstack/react-query'
import { hasDedicatedKitchenPrinterOrThrow } from '@/print/printerList'
import { isPermanentClientError, pollUntilLoadedInterval } from '@/utils/polling'

const FRESH_MS = 5 * 60_000
const RETRIES = 2

/** Whether this computer may ask for guests' kitchen tickets at all. */
export const hasKitchenPrinterQuery = (tenantId: string | null) =>
  queryOptions({
    queryKey: ['table-qr-has-kitchen-printer', tenantId],
    queryFn: hasDedicatedKitchenPrinterOrThrow,
    meta: { shows: ['settings'] },
    retry: (failures, error) => failures < RETRIES && !isPermanentClientError(error),
    // Random, so that a business's computers don't all retry at once.
    retryDelay: failures => Math.min(15_000, 2000 * 2 ** failures) * (0.5 + Math.random() / 2),
    staleTime: FRESH_MS,
    refetchInterval: pollUntilLoadedInterval(FRESH_MS),
    refetchIntervalInBackground: true,
  })
