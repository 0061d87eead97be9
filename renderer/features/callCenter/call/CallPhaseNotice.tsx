/*
 * Tells the agent where a call stands and offers the buttons that fit. `callPhase` derives the
 * phase from the call's record, and the switch chooses colour, text and actions for it. No state
 * is kept here: syncing and calling by phone are left to the owner through callbacks, while
 * reopening the telephone link and copying the number happen directly.
 */
import { Copy, Phone, PhoneCall, RefreshCw } from 'lucide-react'
import type { ReactNode } from 'react'
import { CallStatus } from '@/services/enums/calls'
import { Button } from '@/ui/Button'
import { type BadgeTone, toneClass } from '@/ui/ToneBadge'
import { copyNumber } from '../copyNumber'
import { formatCallDuration } from '../duration'
import type { CallSession } from './CallResultDialog'
import { callPhase, canSyncCall } from './dialRules'
import { openTelLink } from './openCallLinks'

interface CallPhaseNoticeProps {
  session: CallSession
  isDialing: boolean
  isSyncing: boolean
  onSync: () => void
  onCallByPhone: () => void
}

/** The state of a call, and the agent's possible next steps. */
export function CallPhaseNotice({ session, isDialing, isSyncing, onSync, onCallByPhone }: CallPhaseNoticeProps) {
  const { call, telUri, providerMessage } = session
  // Shared by the `ringing` and `open` phases. It is false if the call can't be synced, and React
  // then renders nothing in its place.
  const syncButton = canSyncCall(call) && (
    <Button size="sm" look="secondary" icon={RefreshCw} busy={isSyncing && 'Senkronize et'} onClick={onSync}>
      Senkronize et
    </Button>
  )
  switch (callPhase(call)) {
    case 'ringing':
      return (
        <Notice tone="blue" title="Dahiliniz çalıyor…" isPulsing actions={syncButton}>
          Telefonunuzu açınca müşteri aranacak. Görüşme bittikten sonra sonucu girin; süre ve kayıt santralden otomatik
          gelir.
        </Notice>
      )
    // An open call gets no notice, just the button, or nothing at all if it can't be synced.
    case 'open':
      return syncButton
    case 'recorded': {
      // Only `Answered` is worded as a conversation that took place; any other status in this
      // phase reads as one that did not.
      const end = call.status === CallStatus.Answered ? 'görüşme gerçekleşti' : 'görüşme gerçekleşmedi'
      // A missing duration and a duration of 0 are both left out together with their brackets, so
      // the title then ends right after the wording.
      const duration = call.durationSeconds ? ` (${formatCallDuration(call.durationSeconds)})` : ''
      return <Notice tone="green" title={`Santral kaydı alındı: ${end}${duration}.`} />
    }
    // The button asks the owner to try by telephone, whereas the `tel` phase below just reopens a
    // link that the session already has. Without a message from the provider the notice consists
    // of title and button.
    case 'failed':
      return (
        <Notice
          tone="red"
          title="Santral araması başlatılamadı."
          actions={
            <Button size="sm" look="secondary" icon={Phone} busy={isDialing && 'Telefonla ara'} onClick={onCallByPhone}>
              Telefonla ara
            </Button>
          }
        >
          {providerMessage && `Santral yanıtı: ${providerMessage}`}
        </Notice>
      )
    // `telUri` can be absent. Copying the number is then the one step offered, so that button
    // doesn't depend on it.
    case 'tel':
      return (
        <Notice
          tone="amber"
          title="Telefon uygulamasıyla arayın"
          actions={
            <>
              {telUri && (
                <Button size="sm" look="secondary" icon={Phone} onClick={() => openTelLink(telUri)}>
                  Tekrar aç
                </Button>
              )}
              <Button size="sm" look="secondary" icon={Copy} onClick={() => copyNumber(call.phoneNumber)}>
                Numarayı kopyala
              </Button>
            </>
          }
        >
          Arama uygulaması açılmadıysa numarayı kopyalayıp telefonunuzdan arayın; görüşmeden sonra sonucu ve süreyi
          girin.
        </Notice>
      )
    // Has no actions, because the call was made outside the system and there is nothing to dial or
    // sync.
    case 'manual':
      return <Notice tone="gray" title="Sistem dışında yapılmış bir aramanın kaydı. Sonucu ve süreyi girin." />
  }
}

interface NoticeProps {
  tone: BadgeTone
  title: string
  isPulsing?: boolean
  actions?: ReactNode
  children?: ReactNode
}

/**
 * The `status` role makes this a live region, so that screen readers can announce a change of
 * phase without taking the focus. Falsy children leave out the second paragraph. The text has a
 * base width, so on a narrow dialog the buttons wrap below it instead of squeezing it.
 */
const Notice = ({ tone, title, isPulsing = false, actions, children }: NoticeProps) => (
  <div role="status" className={`flex flex-wrap items-center gap-3 rounded-md px-4 py-3 ${toneClass(tone)}`}>
    {isPulsing && <PhoneCall size={20} aria-hidden className="shrink-0 animate-pulse" />}
    <div className="min-w-0 flex-1 basis-64">
      <p className="font-medium">{title}</p>
      {children && <p className="text-sm">{children}</p>}
    </div>
    {actions}
  </div>
)
