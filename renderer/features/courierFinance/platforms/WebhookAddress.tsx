/*
 * Shows a connection's masked webhook address, lets the user replace it after a confirmation, and
 * provides the dialog for a complete address. Confirming runs the rotation on the server, whose
 * answer carries the full URL; that goes straight to the parent through onNewAddress and isn't
 * kept in state here. The dialog takes the URL as a prop, so whoever renders it must hold the
 * address until the dialog is closed.
 */
import { RefreshCw } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import {
  courierConnectionsQuery,
  courierIntegrationsApi,
  type PlatformConnection,
} from '@/services/api/courierIntegrations'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { CopyIconButton } from '@/ui/CopyIconButton'
import { DialogClose, Modal } from '@/ui/Modal'
import { factsIn } from '@/ui/seenFacts'

const WEBHOOK_HINT =
  'Güvenlik nedeniyle tam adres yalnız oluşturulduğunda bir kez gösterilir. Adresi kaybettiyseniz yeni adres üretip platformun satıcı paneline girin. Girmeseniz de siparişler otomatik çekilir.'
const RENEW_QUESTION =
  'Webhook adresi yeniden üretilecek. Eski adres hemen geçersiz olur; platform panelindeki adresi yenisiyle değiştirmeniz gerekir. Devam edilsin mi?'

interface WebhookAddressProps {
  connection: PlatformConnection
  /**
   * Receives the unmasked address right after a successful rotation. The connection itself only
   * offers the masked one, so a caller that drops this value can't get it back from there.
   */
  onNewAddress: (url: string) => void
}

/** Masked address to which the platform sends new orders. */
export function WebhookAddress({ connection, onNewAddress }: WebhookAddressProps) {
  // ConfirmWrite is mounted only while this is true. Closing it discards its state, so the next
  // renewal starts with a fresh confirmation.
  const [isRenewing, setRenewing] = useState(false)
  const { id, webhookUrlMasked } = connection
  // The key comes from ConfirmWrite and is passed on unchanged; one made up here would differ on
  // each attempt and couldn't mark a repeat as the same request. Errors aren't caught, so a failed
  // rotation rejects the promise that ConfirmWrite was given.
  const renew = async (idempotencyKey: string) => {
    const { webhookUrl } = await courierIntegrationsApi.rotateWebhook(id, idempotencyKey)
    // An answer without an address doesn't call the parent, which therefore never receives an
    // empty URL.
    if (webhookUrl) onNewAddress(webhookUrl)
  }
  // A connection without a masked address shows a dash and gets no tooltip; an empty string is
  // treated like a missing one.
  return (
    <div className="space-y-1 text-sm">
      <div className="flex items-center justify-between gap-2">
        <p>
          Anlık sipariş için webhook adresi <span className="text-faint">(opsiyonel)</span>
        </p>
        <Button
          look="secondary"
          size="sm"
          icon={RefreshCw}
          title="Yeni webhook adresi üret"
          onClick={() => setRenewing(true)}
        >
          Yeni Adres Üret
        </Button>
      </div>
      <code className="block truncate rounded-md bg-sunken px-2 py-1.5 text-xs" title={webhookUrlMasked || undefined}>
        {webhookUrlMasked || '—'}
      </code>
      <p className="text-faint text-xs">{WEBHOOK_HINT}</p>
      {isRenewing && (
        <ConfirmWrite
          type="warning"
          title="Yeni Adres Üret"
          message={RENEW_QUESTION}
          confirmText="Devam Et"
          send={({ idempotencyKey }) => renew(idempotencyKey)}
          // A colleague may just be giving a newer address to the platform.
          seen={factsIn(courierConnectionsQuery(), all => all.find(one => one.id === id)?.webhookUrlMasked)}
          changes={['settings']}
          failed="Webhook adresi yeniden üretilemedi"
          onClose={() => setRenewing(false)}
        />
      )}
    </div>
  )
}

/** The only place that ever shows the whole address. */
export const WebhookAddressDialog = ({ url, onClose }: { url: string; onClose: () => void }) => (
  <Modal title="Webhook Adresi" size="lg" dismissible={false} onClose={onClose}>
    <p>
      Bu adresi şimdi kopyalayıp platformun satıcı paneline girin.{' '}
      <strong>Güvenlik nedeniyle tam adres yalnız bu pencerede bir kez gösterilir.</strong> Adres tahmin edilemez gizli
      bir anahtar içerir — herkese açık paylaşmayın.
    </p>
    <div className="mt-4 flex items-start gap-2">
      <code className="min-w-0 flex-1 rounded-md bg-sunken px-3 py-2 text-sm wrap-anywhere">{url}</code>
      <CopyIconButton
        text={url}
        onCopied={() => toast.success('Webhook adresi kopyalandı')}
        onRefused={() => toast.error('Kopyalanamadı')}
      />
    </div>
    <DialogClose label="Tamam" onClose={onClose} />
  </Modal>
)
