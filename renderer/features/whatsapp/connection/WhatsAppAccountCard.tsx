/*
 * Shows the connected WhatsApp account with its state, its key facts and its last error, and lets
 * the owner disconnect it. The card holds no account data itself: it draws what it is given and
 * reports refreshing, resubscribing and disconnecting through callbacks. Only the disconnect
 * request is sent from here, after a confirmation. The connection status and the webhook
 * subscription are separate facts, so an account can be connected and still lack its
 * notifications.
 */
import { RefreshCw, Unplug } from 'lucide-react'
import { useState } from 'react'
import { type WhatsAppAccount, whatsAppAccountQuery, whatsAppApi } from '@/services/api/whatsApp'
import { whatsAppErrorText } from '@/services/api/whatsAppErrors'
import {
  WhatsAppConnectionStatus as Status,
  WHATSAPP_TOKEN_TYPE_LABELS,
  WhatsAppTokenType,
} from '@/services/enums/whatsapp'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { FactBox } from '@/ui/FactBox'
import { Notice } from '@/ui/Notice'
import { factsIn } from '@/ui/seenFacts'
import { type BadgeTone, ToneBadge } from '@/ui/ToneBadge'
import { formatTime } from '@/utils/dates'
import { formatPhoneDisplay } from '@/utils/phones'
import { messagingTierLabel, qualityRatingLabel } from './accountTexts'

/**
 * A status without an entry falls back to a gray badge, while its text still comes from the
 * account's statusName.
 */
const TONES: Partial<Record<Status, BadgeTone>> = {
  [Status.Pending]: 'amber',
  [Status.Connected]: 'green',
  [Status.Error]: 'red',
}

/**
 * The parent owns the account query and the renewal state, so the card can't start a renewal by
 * itself; it can only ask for one.
 */
interface WhatsAppAccountCardProps {
  account: WhatsAppAccount
  /**
   * Gates the disconnect button and the notice about the missing subscription. Refreshing and all
   * the facts are open to everyone.
   */
  isOwner: boolean
  onRefresh: () => void
  /** Undefined while the connection is being renewed. */
  onResubscribe: (() => void) | undefined
  /**
   * Handed to the confirmation as its onDone. The connection page uses it to reload the
   * conversations, which the card knows nothing about.
   */
  onDisconnected: () => void
}

/**
 * Someone who isn't the owner still learns of a missing subscription from the amber badge, but
 * gets no notice with a retry button, as they couldn't run the connection again.
 */
export function WhatsAppAccountCard(props: WhatsAppAccountCardProps) {
  const { account, isOwner, onRefresh, onResubscribe, onDisconnected } = props
  // Mounts the confirmation while true. That dialog is given the account's phoneNumberId and
  // connectedAt as the facts the user has seen. The time matters beside the id, because the same
  // number connected again keeps its id.
  const [isDisconnecting, setDisconnecting] = useState(false)
  // The two badges are drawn from different fields: status Connected with webhookSubscribed false
  // gives a green badge beside an amber one, and the owner also sees the notice.
  const { status, statusName, webhookSubscribed, lastErrorMessage } = account
  return (
    <section className="space-y-4 rounded-lg border border-line bg-surface p-4">
      <header className="flex flex-wrap items-center gap-2">
        <div className="mr-auto min-w-0">
          <div className="flex flex-wrap items-center gap-2">
            <h2 className="font-semibold text-lg wrap-anywhere">{account.verifiedName || 'WhatsApp Business'}</h2>
            <ToneBadge tone={TONES[status] ?? 'gray'}>{statusName}</ToneBadge>
            <ToneBadge tone={webhookSubscribed ? 'green' : 'amber'}>
              {webhookSubscribed ? 'Bildirimler açık' : 'Bildirim aboneliği yok'}
            </ToneBadge>
          </div>
          <p className="text-muted tabular-nums">{formatPhoneDisplay(account.displayPhoneNumber)}</p>
        </div>
        <IconButton icon={RefreshCw} label="Yenile" onClick={onRefresh} />
        {isOwner && (
          <Button look="secondary" icon={Unplug} onClick={() => setDisconnecting(true)}>
            Bağlantıyı Kes
          </Button>
        )}
      </header>
      <Facts account={account} />
      {lastErrorMessage && (
        <Notice tone="red">
          <p className="font-semibold">Son hata</p>
          <p>{lastErrorMessage}</p>
        </Notice>
      )}
      {!webhookSubscribed && isOwner && (
        <Notice tone="amber" className="flex flex-wrap items-center gap-3">
          <p className="min-w-60 flex-1">
            Hesap kaydedildi ancak Meta bildirim aboneliği kurulamadı — gelen mesajlar panele düşmeyebilir. Bağlantı
            akışını yeniden çalıştırarak aboneliği yenileyebilirsiniz.
          </p>
          <Button look="secondary" disabled={!onResubscribe} onClick={onResubscribe}>
            Aboneliği Tekrar Dene
          </Button>
        </Notice>
      )}
      {isDisconnecting && (
        <ConfirmWrite
          title="WhatsApp Bağlantısını Kes"
          message="Bağlantıyı kesmek istediğinize emin misiniz? Saklanan erişim anahtarı silinir; yeni mesajlar alınamaz ve panelden mesaj gönderilemez. Geçmiş sohbetleriniz korunur."
          confirmText="Evet, Bağlantıyı Kes"
          send={() => whatsAppApi.disconnect()}
          seen={factsIn(whatsAppAccountQuery(), now => [now.phoneNumberId, now.connectedAt])}
          changes={['settings']}
          done="WhatsApp bağlantısı kesildi"
          failed="Bağlantı kesilemedi"
          errorText={whatsAppErrorText}
          onDone={onDisconnected}
          onClose={() => setDisconnecting(false)}
        />
      )}
    </section>
  )
}

/**
 * The connection type falls back in two steps: an absent tokenType is read as SystemUser, and a
 * type without a label shows the SystemUser label as well, so the box isn't left empty. Quality
 * and limit go through label functions that give '-' for an absent word.
 */
const Facts = ({ account }: { account: WhatsAppAccount }) => (
  <dl className="grid gap-3 cw-sm:grid-cols-2 cw-lg:grid-cols-3">
    <FactBox label="Kalite Puanı" value={qualityRatingLabel(account.qualityRating)} />
    <FactBox label="Mesajlaşma Limiti" value={messagingTierLabel(account.messagingLimitTier)} />
    <FactBox
      label="Bağlantı Türü"
      value={
        WHATSAPP_TOKEN_TYPE_LABELS[account.tokenType ?? WhatsAppTokenType.SystemUser] ??
        WHATSAPP_TOKEN_TYPE_LABELS[WhatsAppTokenType.SystemUser]
      }
    />
    <FactBox label="Bağlanma Tarihi" value={formatTime(account.connectedAt, 'dd.MM.yyyy HH:mm')} />
    <FactBox mono label="WABA Id" value={account.wabaId} />
    <FactBox mono label="Telefon Numarası Id" value={account.phoneNumberId} />
  </dl>
)
