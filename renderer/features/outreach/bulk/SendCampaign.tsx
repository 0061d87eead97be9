import { useQueryClient } from '@tanstack/react-query'
import { Send } from 'lucide-react'
import { useState } from 'react'
import { type BulkSendRequest, bulkOutreachApi, tenantRecipientsQuery } from '@/services/api/bulkOutreach'
import { outreachChatErrorMessage } from '@/services/api/outreachChat'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import type { TryStore } from '@/ui/tries'
import { useWrite } from '@/ui/useWrite'
import { readResponseErrorCode } from '@/utils/apiErrors'

interface SendCampaignProps {
  about: TryStore
  request: BulkSendRequest
  /** Number of SMS that each recipient gets, as a long text is cut into parts. */
  smsParts: number
  isReady: boolean
  onQueued: (jobId: string) => void
  /** Called when a selected business no longer belongs to the sender. Gets the ids of the businesses that still do. */
  onScopeChanged: (known: ReadonlySet<string>) => void
}

/**
 * Asks for confirmation, then hands the campaign over to the server. The write belongs here, not into the dialog, which
 * closes after a failure: a retry must keep its idempotency key, or every recipient gets the message twice.
 */
export function SendCampaign({ about, request, smsParts, isReady, onQueued, onScopeChanged }: SendCampaignProps) {
  const client = useQueryClient()
  const [isAsking, setAsking] = useState(false)
  const send = useWrite({
    send: (campaign: BulkSendRequest, { idempotencyKey }) => bulkOutreachApi.send(campaign, idempotencyKey),
    about,
    changes: ['messages'],
    done: ({ recipientCount, suppressedCount }) =>
      `Gönderim kuyruğa alındı: ${recipientCount} alıcı${suppressedCount ? `, ${suppressedCount} engelli atlandı` : ''}. Arka planda gönderiliyor.`,
    failed: 'Gönderim başlatılamadı',
    errorText: outreachChatErrorMessage,
    onDone({ jobId }) {
      setAsking(false)
      onQueued(jobId)
    },
    async onFailed(error) {
      setAsking(false)
      if (readResponseErrorCode(error) !== 'TENANT_OUT_OF_SCOPE') return
      try {
        const offered = await client.fetchQuery({ ...tenantRecipientsQuery, staleTime: 0 })
        onScopeChanged(new Set(offered.map(({ tenantId }) => tenantId)))
      } catch {}
    },
  })
  const businessCount = request.tenantIds?.length ?? 0
  const fileCount = request.recipients.length
  const total = businessCount + fileCount
  const isSms = request.channel === 'sms'
  const canSend = isReady && total > 0
  return (
    <div className="flex justify-end">
      <Button
        size="lg"
        icon={Send}
        disabled={!canSend}
        busy={send.isPending && 'Gönder'}
        onClick={() => setAsking(true)}
      >
        Gönder
      </Button>
      {isAsking && (
        <ConfirmDialog
          type="warning"
          title="Gönderimi Onayla"
          message={
            <>
              <strong className="text-ink">{Math.min(total, request.maxCount ?? total)}</strong>{' '}
              {isSms ? 'alıcıya SMS' : 'alıcıya e-posta'} gönderilecek.
              {`\nSeçili işletme: ${businessCount} · Dosyadan: ${fileCount}`}
              {isSms && smsParts > 0 && `\nAlıcı başına ${smsParts} SMS (otomatik çıkış satırı dahil).`}
              {'\n\nEngel listesindeki hedefler otomatik atlanacaktır. Bu işlem geri alınamaz.'}
            </>
          }
          confirmText="Onayla ve Gönder"
          cancelText="İptal"
          lockWhileLoading
          isLoading={send.isPending}
          onConfirm={() => canSend && send.run(request)}
          onClose={() => setAsking(false)}
        />
      )}
    </div>
  )
}
