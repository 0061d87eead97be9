import { Cloud, Server } from 'lucide-react'
import { useState } from 'react'
import { buildApiBaseUrl, type ConnectionSettings, loadConnectionSettings } from '@/services/connection'
import { ServerForm } from '@/shell/auth/ServerForm'
import { BackLink } from '@/ui/BackLink'
import { ToneBadge } from '@/ui/ToneBadge'
import { SETTINGS_HUB_PATH } from '@/utils/paths'
import { OfflineSyncPanel } from './OfflineSyncPanel'

/** The server that this computer works with, and the writes that still wait to be sent there. */
export default function NetworkSettingsPage() {
  const [saved, setSaved] = useState(loadConnectionSettings)
  return (
    <div className="mx-auto grid max-w-3xl gap-6">
      <header>
        <BackLink to={SETTINGS_HUB_PATH}>Ayarlar</BackLink>
        <h1 className="font-semibold text-2xl">Ağ Ayarları</h1>
        <p className="mt-1 text-muted">Backend sunucu adresini yapılandırın (Cloud veya yerel ağ / LAN)</p>
      </header>
      <ActiveServer settings={saved} />
      <OfflineSyncPanel />
      <div className="rounded-lg border border-line bg-surface p-5 shadow-card">
        <ServerForm saved={saved} onSaved={setSaved} />
      </div>
    </div>
  )
}

function ActiveServer({ settings }: { settings: ConnectionSettings }) {
  const isCloud = settings.mode === 'cloud'
  const Icon = isCloud ? Cloud : Server
  return (
    <section className="flex items-center gap-4 rounded-lg border border-line bg-surface p-5 shadow-card">
      <span aria-hidden className="flex size-10 shrink-0 items-center justify-center rounded-full bg-accent-soft">
        <Icon size={20} className="text-accent-ink" />
      </span>
      <div className="min-w-0 flex-1">
        <h2 className="text-muted text-sm">Aktif sunucu</h2>
        <p className="font-medium wrap-anywhere">{buildApiBaseUrl(settings)}</p>
      </div>
      <ToneBadge tone={isCloud ? 'blue' : 'green'}>{isCloud ? 'Bulut' : 'Yerel'}</ToneBadge>
    </section>
  )
}
