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
  /** The question's campaign. A file of recipients that arrives later belongs to the next one. */
  const [asked, setAsked] = useState<Pick<SendCampaignProps, 'request' | 'onQueued'>>()
  const send = useWrite({
    send: (campaign: BulkSendRequest, { idempotencyKey }) => bulkOutreachApi.send(campaign, idempotencyKey),
    about,
    changes: ['messages'],
    done: ({ recipientCount, suppressedCount }) =>
      `Gönderim kuyruğa alındı: ${recipientCount} alıcı${suppressedCount ? `, ${suppressedCount} engelli atlandı` : ''}. Arka planda gönderiliyor.`,
    failed: 'Gönderim başlatılamadı',
    errorText: outreachChatErrorMessage,
    onDone({ jobId }) {
      setAsked(undefined)
      asked?.onQueued(jobId)
    },
    async onFailed(error) {
      setAsked(undefined)
      if (readResponseErrorCode(error) !== 'TENANT_OUT_OF_SCOPE') return
      try {
        const offered = await client.fetchQuery({ ...tenantRecipientsQuery, staleTime: 0 })
        onScopeChanged(new Set(offered.map(({ tenantId }) => tenantId)))
      } catch {}
    },
  })
  const { channel, recipients, tenantIds = [], maxCount } = asked?.request ?? request
  const total = tenantIds.length + recipients.length
  const isSms = channel === 'sms'
  return (
    <div className="flex justify-end">
      <Button
        size="lg"
        icon={Send}
        disabled={!isReady || total === 0}
        busy={send.isPending && 'Gönder'}
        onClick={() => setAsked({ request, onQueued })}
      >
        Gönder
      </Button>
      {asked && (
        <ConfirmDialog
          type="warning"
          title="Gönderimi Onayla"
          message={
            <>
              <strong className="text-ink">{Math.min(total, maxCount ?? total)}</strong>{' '}
              {isSms ? 'alıcıya SMS' : 'alıcıya e-posta'} gönderilecek.
              {`\nSeçili işletme: ${tenantIds.length} · Dosyadan: ${recipients.length}`}
              {isSms && smsParts > 0 && `\nAlıcı başına ${smsParts} SMS (otomatik çıkış satırı dahil).`}
              {'\n\nEngel listesindeki hedefler otomatik atlanacaktır. Bu işlem geri alınamaz.'}
            </>
          }
          confirmText="Onayla ve Gönder"
          cancelText="İptal"
          lockWhileLoading
          isLoading={send.isPending}
          onConfirm={() => send.run(asked.request)}
          onClose={() => setAsked(undefined)}
        />
      )}
    </div>
  )
}
