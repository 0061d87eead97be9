/*
 * Shows the progress of one bulk send until its final state and lets the user ask the server to
 * stop it. The job comes from a query, and each new result redraws the title, the bar and the
 * counts. Once the job is over, the channel's send logs are invalidated, so a history list on the
 * page fetches them again, and the cancel button goes away. Cancelling first passes through a
 * confirmation.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { X } from 'lucide-react'
import { useEffect, useState } from 'react'
import {
  type BulkOutreachJob,
  bulkOutreachApi,
  isJobOver,
  type OutreachChannel,
  outreachJobQuery,
  outreachLogsQuery,
} from '@/services/api/bulkOutreach'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { ShareBar } from '@/ui/ShareBar'
import { Spinner } from '@/ui/Spinner'
import { percentOf } from '@/utils/numbers'

/**
 * Holds the final statuses only. A status without an entry shows the spinner and the sending text,
 * so a further final status needs a title here, or its card looks as if it were still running.
 */
const TITLES: Partial<Record<BulkOutreachJob['status'], string>> = {
  completed: '✅ Gönderim Tamamlandı',
  failed: '⚠️ Gönderim Başarısız',
  cancelled: '⛔ Gönderim Durduruldu',
}

interface JobCardProps {
  jobId: string
  channel: OutreachChannel
  onClose: () => void
}

/** Follows a campaign that the server is sending. Closing the card leaves the campaign alone. */
export function JobCard({ jobId, channel, onClose }: JobCardProps) {
  const client = useQueryClient()
  const { data: job } = useQuery(outreachJobQuery(jobId))
  // Says only that the question is open. Whether the job really was cancelled is known from its
  // status in a later query result.
  const [isCancelling, setCancelling] = useState(false)
  // False while the job is still loading, so the effect below waits for a known final state.
  const isOver = job !== undefined && isJobOver(job)
  // Runs when isOver turns true, and on mount if the cached job has already ended. Depending on
  // the boolean instead of the job keeps further results of an ended job from invalidating the
  // logs again.
  useEffect(() => {
    if (isOver) client.invalidateQueries({ queryKey: outreachLogsQuery(channel).queryKey })
  }, [client, isOver, channel])
  // Must stay below the hooks, as React needs the same hooks in the same order in each render.
  if (!job) return null
  // Counts that the job lacks read as zero. Failed messages count as progress too: 40 sent and 10
  // failed of 200 recipients give the bar 50 of 200.
  const { status, sentCount = 0, failedCount = 0, recipientCount = 0, suppressedCount = 0, error } = job
  return (
    <section aria-label="Gönderim durumu" className="rounded-lg border border-line bg-surface p-4">
      <div className="flex items-center gap-2">
        <h2 role="status" className="mr-auto flex items-center gap-2 font-semibold text-lg">
          {TITLES[status] ?? (
            <>
              <Spinner size="sm" />
              Gönderiliyor…
            </>
          )}
        </h2>
        <IconButton icon={X} label="Kapat" onClick={onClose} />
      </div>
      <ShareBar
        percent={percentOf(sentCount + failedCount, recipientCount)}
        tone={status === 'failed' ? 'bg-red' : undefined}
      />
      <p className="mt-2">
        Gönderildi <strong>{sentCount}</strong> / {recipientCount} · Hatalı <strong>{failedCount}</strong>
        {suppressedCount > 0 && ` · ${suppressedCount} engelli`} · Durum: <strong>{status}</strong>
      </p>
      {error && <p className="text-red-ink">{error}</p>}
      {!isOver && (
        <div className="mt-2 flex flex-wrap items-center gap-3">
          <p className="mr-auto text-muted text-sm">
            Bu işlem sunucuda arka planda devam eder. Bu sayfadan ayrılabilirsiniz.
          </p>
          <Button size="sm" look="secondary" onClick={() => setCancelling(true)}>
            Gönderimi İptal Et
          </Button>
        </div>
      )}
      {isCancelling && (
        <ConfirmWrite
          type="warning"
          title="Gönderimi İptal Et"
          message="Gönderim iptal edilsin mi? O ana kadar gönderilen mesajlar geri alınamaz."
          confirmText="Gönderimi İptal Et"
          send={() => bulkOutreachApi.cancelJob(jobId)}
          changes={['messages']}
          done="Gönderim iptal edildi. Devam eden gönderim birkaç saniye içinde durur."
          failed="Gönderim iptal edilemedi"
          closesOnFailure
          onClose={() => setCancelling(false)}
        />
      )}
    </section>
  )
}
