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
  /** As how many SMS each recipient gets the text. */
  smsParts: number
  isReady: boolean
  onQueued: (jobId: string) => void
  /** A chosen business is in somebody else's charge by now. Gets the ids of those that are left. */
  onScopeChanged: (known: ReadonlySet<string>) => void
}

/**
 * Asks, and hands the campaign over to the server. The write stands here and not in the question, which closes after a
 * failure: sent again, the campaign must keep its key, or everybody gets it twice.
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
