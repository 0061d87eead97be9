/*
 * Draws one platform connection as a list item: heading, sync state, store switch and a row of
 * actions. The card itself keeps no state. Tests and pulls run through the writes passed in, with
 * the connection's id as their argument, while the other buttons only tell the parent which dialog
 * to show.
 */
import { SyncState } from '@/features/marketplaces/SyncState'
import type { ConnectionWrite } from '@/features/marketplaces/useConnectionTest'
import type { PlatformConnection } from '@/services/api/courierIntegrations'
import { Button } from '@/ui/Button'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { ToneBadge } from '@/ui/ToneBadge'
import { PlatformBadge } from './platformBadges'
import { StoreSwitch } from './StoreSwitch'
import { WebhookAddress } from './WebhookAddress'

interface ConnectionCardProps {
  connection: PlatformConnection
  /**
   * The test button depends on `isPending` alone, so an inactive connection can still be tested.
   */
  test: ConnectionWrite
  /**
   * Pulling is stricter than testing: the button is also disabled while the connection is
   * inactive.
   */
  pull: ConnectionWrite
  /**
   * Names the dialog only. The parent adds the connection, so the card never passes itself along.
   */
  onOpen: (what: 'edit' | 'delete' | 'menu' | 'logs') => void
  /**
   * Handed on to `WebhookAddress`, which is drawn only for a connection with `hasWebhook`.
   */
  onNewAddress: (url: string) => void
}

/** One account with a platform: its state and its actions. */
export const ConnectionCard = ({ connection, test, pull, onOpen, onNewAddress }: ConnectionCardProps) => (
  <li className="flex min-w-0 flex-col gap-3 rounded-lg border border-line bg-surface p-4 shadow-card">
    <Heading connection={connection} />
    <SyncState account={connection} />
    <StoreSwitch connection={connection} />
    {connection.hasWebhook && <WebhookAddress connection={connection} onNewAddress={onNewAddress} />}
    <div className="mt-auto flex flex-wrap items-center gap-2 border-t border-line pt-3">
      <Button
        look="secondary"
        size="sm"
        title="Bağlantıyı test et"
        disabled={test.isPending}
        onClick={() => test.run(connection.id)}
      >
        Test
      </Button>
      <Button
        look="secondary"
        size="sm"
        title="Platform siparişlerini çek"
        disabled={!connection.isActive || pull.isPending}
        onClick={() => pull.run(connection.id)}
      >
        Siparişleri Çek
      </Button>
      <Button look="quiet" size="sm" title="Platform menüsünü görüntüle" onClick={() => onOpen('menu')}>
        Menüyü Görüntüle
      </Button>
      <Button look="quiet" size="sm" title="Loglar" onClick={() => onOpen('logs')}>
        Loglar
      </Button>
      <EditAndDelete className="ml-auto" onEdit={() => onOpen('edit')} onDelete={() => onOpen('delete')} />
    </div>
  </li>
)

/**
 * Badges mark the exceptions: an active connection outside the sandbox shows its platform badge
 * alone. The title uses `||`, so an empty display name falls back to the platform name just as a
 * missing one does.
 */
const Heading = ({ connection }: { connection: PlatformConnection }) => (
  <div>
    <p className="flex flex-wrap items-center gap-2">
      <PlatformBadge platform={connection.platform} name={connection.platformName} />
      {connection.isSandbox && <ToneBadge tone="indigo">Sandbox</ToneBadge>}
      {!connection.isActive && (
        <ToneBadge tone="gray" className="ml-auto">
          Pasif
        </ToneBadge>
      )}
    </p>
    <h2 className="mt-2 font-semibold text-lg wrap-anywhere">{connection.displayName || connection.platformName}</h2>
  </div>
)
