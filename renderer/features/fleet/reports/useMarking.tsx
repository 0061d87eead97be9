import { type QueryKey, type UseQueryOptions, useQueryClient } from '@tanstack/react-query'
import { toast } from 'react-hot-toast'
import { refreshSubjects } from '@/services/subjects'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { useWrite } from '@/ui/useWrite'
import { showApiErrorToast } from '@/utils/apiErrors'

interface MarkingOptions<Row, Key extends QueryKey> {
  report: UseQueryOptions<Row[], Error, Row[], Key>
  idOf: (row: Row) => string
  send: (id: string, idempotencyKey: string) => Promise<{ affected?: number } | undefined>
  /** Before the number of deliveries. */
  done: string
}

const FAILED = 'İşaretleme başarısız'

/**
 * Closes the account of one row. The server marks all that was delivered by then, so the row is read again first: what came
 * since it was drawn is shown, and waits for a second press.
 */
export function useMarking<Row, Key extends QueryKey>({ report, idOf, send, done }: MarkingOptions<Row, Key>) {
  const queryClient = useQueryClient()
  const check = useSingleFlight()
  const mark = useWrite({
    // With its figures and its period: after a lost answer, what came since must not pass for marked.
    send: ({ row }: { row: Row; of: Key }, { idempotencyKey }) => send(idOf(row), idempotencyKey),
    changes: ['deliveries'],
    done: answer => `${done} (${answer?.affected ?? 0} teslimat)`,
    failed: FAILED,
  })
  const press = (shown: Row) =>
    check.run(async () => {
      try {
        const rows = await queryClient.fetchQuery({ queryKey: report.queryKey, queryFn: report.queryFn, staleTime: 0 })
        const current = rows.find(row => idOf(row) === idOf(shown))
        if (JSON.stringify(current) === JSON.stringify(shown)) return mark.run({ row: shown, of: report.queryKey })
        refreshSubjects(queryClient, ['deliveries'])
        toast('Rapor bu arada değişti. Yeni tutarları kontrol edip tekrar basın.')
      } catch (error) {
        showApiErrorToast(error, FAILED)
      }
    })
  return { isBusy: check.busy || mark.isPending, press }
}
