/*
 * Lists the platform connections as cards and decides which dialog is open over them. A single
 * `open` state drives all dialogs: cards and buttons set it, closing sets it to null, and the
 * value carries what the dialog needs. Test and pull are the exceptions, as they run from the
 * cards without a dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { Plug, Plus } from 'lucide-react'
import { useState } from 'react'
import { ownTextOnly } from '@/features/marketplaces/ownTextOnly'
import { SyncHistory } from '@/features/marketplaces/SyncHistory'
import { useConnectionTest } from '@/features/marketplaces/useConnectionTest'
import {
  courierConnectionsQuery,
  courierIntegrationsApi,
  type PlatformConnection,
  platformLogsQuery,
} from '@/services/api/courierIntegrations'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { ConnectionCard } from './ConnectionCard'
import { EditConnection, NewConnectionDialog } from './ConnectionForm'
import { PlatformMenuPanel } from './PlatformMenuPanel'
import { syncTypeLabel } from './platformBadges'
import { WebhookAddressDialog } from './WebhookAddress'

/**
 * One value for all dialogs, so two can't be open at once. `what` tells which other fields exist:
 * checking it for 'edit' gives access to `connection`, and for 'address' to `url`. The connection
 * is the one the card had when it was clicked.
 */
type Open =
  | { what: 'create' }
  | { what: 'edit' | 'delete' | 'menu' | 'logs'; connection: PlatformConnection }
  // The whole address is kept nowhere else: it is lost when its dialog closes.
  | { what: 'address'; url: string }

/** The accounts with food platforms, each on its card. */
export function ConnectionsTab() {
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  const create = () => setOpen({ what: 'create' })
  // Replaces whatever is open. Both the creation dialog and the webhook part of a card end here,
  // so the address is shown the same way for each.
  const showAddress = (url: string) => setOpen({ what: 'address', url })
  return (
    <>
      <div className="mb-4 flex justify-end">
        <Button icon={Plus} onClick={create}>
          Yeni Bağlantı
        </Button>
      </div>
      <QueryView
        query={useQuery(courierConnectionsQuery())}
        loading={<PageLoader />}
        errorText="Bağlantılar yüklenemedi."
        empty={
          <EmptyState
            icon={Plug}
            title="Henüz bir kurye entegrasyonunuz yok"
            description="Trendyol Go, Getir, Yemeksepeti veya Migros hesabınızı bağlayarak siparişleri otomatik çekin."
            action={{ label: 'İlk Bağlantınızı Ekleyin', onClick: create }}
          />
        }
      >
        {connections => (
          <Cards
            connections={connections}
            onOpen={(what, connection) => setOpen({ what, connection })}
            onNewAddress={showAddress}
          />
        )}
      </QueryView>
      {open?.what === 'create' && <NewConnectionDialog onAddress={showAddress} onClose={close} />}
      {open?.what === 'edit' && <EditConnection connection={open.connection} onClose={close} />}
      {open?.what === 'delete' && <DeleteConnection connection={open.connection} onClose={close} />}
      {open?.what === 'menu' && <PlatformMenuPanel connectionId={open.connection.id} onClose={close} />}
      {open?.what === 'logs' && (
        <SyncHistory query={platformLogsQuery(open.connection.id)} typeLabel={syncTypeLabel} onClose={close} />
      )}
      {open?.what === 'address' && <WebhookAddressDialog url={open.url} onClose={close} />}
    </>
  )
}

interface CardsProps {
  connections: PlatformConnection[]
  /**
   * The kinds match those in `Open` that need a connection. `Cards` fills in the connection, since
   * a card reports only the kind.
   */
  onOpen: (what: 'edit' | 'delete' | 'menu' | 'logs', connection: PlatformConnection) => void
  onNewAddress: (url: string) => void
}

/** All cards share these writes, so that only one test and one pull run at a time. */
function Cards({ connections, onOpen, onNewAddress }: CardsProps) {
  const test = useConnectionTest({ send: courierIntegrationsApi.testConnection, changes: ['settings'] })
  // Since the write is shared, a pull on one card disables the pull button on the others until it
  // ends. Tests have their own write and aren't held up by it.
  const pull = useWrite({
    // Each pull carries an idempotency key, so that sending the same pull again can be told apart
    // from a new one.
    send: (id: string, { idempotencyKey }) => courierIntegrationsApi.pullOrders(id, idempotencyKey),
    changes: ['settings', 'couriers', 'deliveries'],
    // Errors are mentioned only if there are some. With 5 created, 2 skipped and 0 failed the text
    // ends at "2 atlandı"; with 1 failed, ", 1 hata" follows. A pull with failed orders is
    // therefore still reported here, as done, and not through `failed`.
    done: ({ created, skipped, failed }) =>
      `Siparişler çekildi: ${created} yeni, ${skipped} atlandı${failed > 0 ? `, ${failed} hata` : ''}`,
    failed: 'Sipariş çekme başarısız',
  })
  return (
    <ul className="card-grid">
      {connections.map(connection => (
        <ConnectionCard
          key={connection.id}
          connection={connection}
          test={test}
          pull={pull}
          onOpen={what => onOpen(what, connection)}
          onNewAddress={onNewAddress}
        />
      ))}
    </ul>
  )
}

/**
 * Confirms and sends the deletion. The facts in `seen` come from the connections query and not
 * from the `connection` prop, which stays as it was when the dialog opened.
 */
const DeleteConnection = ({ connection, onClose }: { connection: PlatformConnection; onClose: () => void }) => (
  <ConfirmWrite
    title="Bağlantıyı Sil"
    message={`"${connection.displayName ?? connection.platformName}" bağlantısı silinsin mi?`}
    confirmText="Sil"
    send={() => courierIntegrationsApi.deleteConnection(connection.id)}
    seen={factsIn(courierConnectionsQuery(), all => {
      // The query holds all connections, so this picks out the one to delete, and changes to the
      // others don't alter the facts. If it is no longer in the list, `now` is undefined and all
      // three facts become undefined instead of throwing.
      const now = all.find(({ id }) => id === connection.id)
      return [now?.displayName, now?.isActive, now?.maskedCredentials]
    })}
    changes={['settings']}
    done="Bağlantı silindi"
    failed="Silme işlemi başarısız"
    errorText={ownTextOnly}
    onClose={onClose}
  />
)
