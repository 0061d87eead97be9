import { type QueryKey, type UseQueryOptions, useQueryClient } from '@tanstack/react-query'
import { CheckCheck } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { refreshSubjects } from '@/services/subjects'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { useWrite } from '@/ui/useWrite'
import { showApiErrorToast } from '@/utils/apiErrors'

interface MarkingOptions<Row, Key extends QueryKey> {
  report: UseQueryOptions<Row[], Error, Row[], Key>
  idOf: (row: Row) => string
  send: (id: string, idempotencyKey: string) => Promise<{ affected?: number } | undefined>
  /** Before the number of deliveries. */
  done: string
  /** The button's name. */
  step: string
  questionAbout: (row: Row) => string
}

const FAILED = 'İşaretleme başarısız'

/**
 * Closes the account of one row, after a question. The server marks all that was delivered by then, so the row is read
 * again first: what came since it was drawn is shown, and waits for another press.
 */
export function useMarking<Row, Key extends QueryKey>({
  report,
  idOf,
  send,
  done,
  step,
  questionAbout,
}: MarkingOptions<Row, Key>) {
  const [asked, setAsked] = useState<Row | null>(null)
  const queryClient = useQueryClient()
  const check = useSingleFlight()
  const mark = useWrite({
    // With its figures and its period: after a lost answer, what came since must not pass for marked.
    send: ({ row }: { row: Row; of: Key }, { idempotencyKey }) => send(idOf(row), idempotencyKey),
    changes: ['deliveries'],
    done: answer => `${done} (${answer?.affected ?? 0} teslimat)`,
    failed: FAILED,
  })
  const confirm = (shown: Row) => {
    setAsked(null)
    void check.run(async () => {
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
  }
  const question = asked && (
    <ConfirmDialog
      type="info"
      icon={CheckCheck}
      title="Dönem Kapatma"
      message={questionAbout(asked)}
      confirmText={step}
      onConfirm={() => confirm(asked)}
      onClose={() => setAsked(null)}
    />
  )
  return { isBusy: check.busy || mark.isPending, ask: setAsked, question }
}
