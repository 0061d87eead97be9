import { CloudOff, RefreshCw, Wifi } from 'lucide-react'
import { useOfflineSyncStatus } from '@/services/offline/useOfflineSyncStatus'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { ToneBadge } from '@/ui/ToneBadge'
import { HeldWrites } from './HeldWrites'
import { QuarantinedWrites } from './QuarantinedWrites'

/** The state of the writes that were accepted without a server. */
export function OfflineSyncPanel() {
  const { online, pendingCount, syncing, lastSyncAt, lastError, syncNow } = useOfflineSyncStatus()
  const Icon = online ? Wifi : CloudOff
  return (
    <section className="grid gap-4 rounded-lg border border-line bg-surface p-5 shadow-card">
      <div className="flex items-center gap-3">
        <Icon size={20} aria-hidden className={online ? 'text-green-ink' : 'text-red-ink'} />
        <h2 className="flex-1 font-semibold text-lg">Çevrimdışı Senkronizasyon</h2>
        <ToneBadge tone={online ? 'green' : 'red'}>{online ? 'Çevrimiçi' : 'Çevrimdışı'}</ToneBadge>
      </div>
      <dl className="grid grid-cols-2 gap-4">
        <Figure label="Bekleyen işlem" value={pendingCount} />
        <Figure
          label="Son senkronizasyon"
          value={lastSyncAt === null ? '—' : new Date(lastSyncAt).toLocaleTimeString('tr-TR')}
        />
      </dl>
      {lastError && <Notice tone="red">{lastError}</Notice>}
      <HeldWrites />
      <QuarantinedWrites />
      <p className="text-muted text-sm">
        Bekleyen işlemler sunucu onaylayana kadar şifreli olarak cihazda saklanır ve internet gelince otomatik
        gönderilir. Sunucu bir işlemi kalıcı olarak reddederse (ör. geçersiz veri) ya da işlem başka bir cihazdaki
        değişiklikle çakışırsa işlem kuyruktan çıkarılır ve bildirilir; bağlı işletme oturumunun sona ermesi gibi
        durumlarda silinmez, karantinaya alınır. Her işlem, kaydedildiği kullanıcı ve işletme oturumuyla gönderilir.
      </p>
      <Button
        className="justify-self-start"
        icon={RefreshCw}
        busy={syncing && 'Senkronize ediliyor…'}
        onClick={syncNow}
      >
        Şimdi Senkronize Et
      </Button>
    </section>
  )
}

const Figure = ({ label, value }: { label: string; value: string | number }) => (
  <div className="rounded-md bg-sunken px-4 py-3">
    <dt className="text-muted text-sm">{label}</dt>
    <dd className="mt-1 font-semibold text-xl tabular-nums">{value}</dd>
  </div>
)
