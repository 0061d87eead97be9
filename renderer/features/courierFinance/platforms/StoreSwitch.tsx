/*
 * Shows a shop's status on a platform and lets the user refresh or change it. The status itself
 * comes from the `connection` prop, not from local state, so the badge and button change only when
 * the parent passes a newer connection. Local state covers just two things: whether the platform
 * has turned out to support this, and whether the question before closing is open.
 */
import { CircleHelp, DoorClosed, DoorOpen, RefreshCw } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { ownTextOnly } from '@/features/marketplaces/ownTextOnly'
import { courierIntegrationsApi, type PlatformConnection } from '@/services/api/courierIntegrations'
import { StoreOpenStatus } from '@/services/enums/courierFinance'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { relativeCheckTime } from './storeStatus'

const UNSUPPORTED = 'Bu platform mağaza aç/kapa işlemini desteklemiyor'

/** Shows whether the shop takes orders on the platform, and opens or closes it there. */
export function StoreSwitch({ connection }: { connection: PlatformConnection }) {
  const { id, storeStatus, storeStatusCheckedAt } = connection
  // Only a status of Open counts. For Closed, Unknown or a missing status the button offers to
  // open the shop.
  const isOpen = storeStatus === StoreOpenStatus.Open
  // Assumed until an answer says otherwise, as the connection isn't asked about it here. This
  // lasts only as long as the component is mounted.
  const [isSupported, setSupported] = useState(true)
  // Closing the shop asks first, whereas opening it is sent at once. While the question is open,
  // the dialog shows the progress and the button doesn't.
  const [isAsking, setAsking] = useState(false)
  const toggle = useWrite({
    send: (open: boolean) => courierIntegrationsApi.setStoreStatus(id, open),
    changes: ['settings'],
    failed: 'Mağaza durumu değiştirilemedi',
    // An answer isn't yet a success. It can say that the platform lacks the feature, that the
    // change was made, or that it was refused with a message. The question is closed first, in all
    // three cases. The success text follows `answer.isOpen`, the state reported back, not the one
    // asked for.
    onDone(answer) {
      setAsking(false)
      if (!answer.supported) {
        setSupported(false)
        toast.error(UNSUPPORTED)
      } else if (answer.success) toast.success(answer.isOpen ? 'Mağaza açıldı' : 'Mağaza kapatıldı')
      else toast.error(`İşlem başarısız: ${answer.message || 'Bilinmeyen hata'}`)
    },
  })
  // The `void` input type allows `refresh.run()` without an argument. The answer's type is then
  // given too, since TypeScript doesn't infer the rest once one type argument is written out.
  const refresh = useWrite<void, Awaited<ReturnType<typeof courierIntegrationsApi.getStoreStatus>>>({
    send: () => courierIntegrationsApi.getStoreStatus(id, true),
    changes: ['settings'],
    failed: 'Mağaza durumu alınamadı',
    errorText: ownTextOnly,
    // Sets support both ways, so a refresh can also enable the button again after an earlier
    // answer had disabled it.
    onDone({ supported }) {
      setSupported(supported)
      if (supported) toast.success('Mağaza durumu güncellendi')
      else toast('Bu platform mağaza durumunu desteklemiyor', { icon: 'ℹ️' })
    },
  })
  return (
    <div>
      <div className="flex flex-wrap items-center gap-2">
        <StoreStatusBadge status={storeStatus} checkedAt={storeStatusCheckedAt} />
        <Button
          look="secondary"
          size="sm"
          className={`ml-auto ${isOpen ? 'text-red-ink' : 'text-green-ink'}`}
          title={isSupported ? (isOpen ? 'Mağazayı kapat' : 'Mağazayı aç') : UNSUPPORTED}
          disabled={!isSupported}
          busy={toggle.isPending && !isAsking && '...'}
          onClick={() => (isOpen ? setAsking(true) : toggle.run(true))}
        >
          {isOpen ? 'Mağazayı Kapat' : 'Mağazayı Aç'}
        </Button>
        <IconButton
          icon={RefreshCw}
          label="Durumu yenile"
          className={refresh.isPending ? 'animate-spin' : ''}
          disabled={refresh.isPending}
          onClick={() => refresh.run()}
        />
      </div>
      {!isSupported && <p className="mt-1 text-faint text-xs">{UNSUPPORTED}.</p>}
      {isAsking && (
        <ConfirmDialog
          type="warning"
          title="Mağazayı Kapat"
          message={`"${connection.displayName || connection.platformName}" mağazası kapatılsın mı? Kapalıyken yeni sipariş alınamaz.`}
          confirmText="Kapat"
          lockWhileLoading
          isLoading={toggle.isPending}
          onConfirm={() => toggle.run(false)}
          onClose={() => setAsking(false)}
        />
      )}
    </div>
  )
}

const STATES = {
  [StoreOpenStatus.Unknown]: { tone: 'gray', label: 'Bilinmiyor', icon: CircleHelp },
  [StoreOpenStatus.Open]: { tone: 'green', label: 'Açık', icon: DoorOpen },
  [StoreOpenStatus.Closed]: { tone: 'red', label: 'Kapalı', icon: DoorClosed },
} as const

interface StoreStatusBadgeProps {
  status?: StoreOpenStatus | null
  checkedAt?: string | null
}

/**
 * Draws the status with its icon, and the time of the last check if there is one.
 */
function StoreStatusBadge({ status, checkedAt }: StoreStatusBadgeProps) {
  // Falls back twice: `??` inside the brackets turns a missing status into Unknown, and the one
  // outside catches a status that has no entry in `STATES`. Without the second, such a value would
  // make the destructuring throw.
  const { tone, label, icon: Icon } = STATES[status ?? StoreOpenStatus.Unknown] ?? STATES[StoreOpenStatus.Unknown]
  // If this is empty, both the tooltip and the time after the label are left out.
  const checked = relativeCheckTime(checkedAt)
  return (
    <ToneBadge tone={tone} title={checked && `Son kontrol: ${checked}`}>
      <Icon size={12} aria-hidden />
      {label}
      {checked && <span className="font-normal">· {checked}</span>}
    </ToneBadge>
  )
}
