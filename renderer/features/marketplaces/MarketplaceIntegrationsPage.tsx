import { useQuery } from '@tanstack/react-query'
import { Plug, Plus } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { connectionsQuery, type MarketplaceOrderPullResult, marketplaceApi } from '@/services/api/marketplace'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { useWrite } from '@/ui/useWrite'
import { ConnectionCard } from './ConnectionCard'
import { ConnectionForm } from './ConnectionForm'
import { PulledOrdersDialog } from './PulledOrdersDialog'
import { useConnectionTest } from './useConnectionTest'

/** The business's accounts on outside marketplaces, and the actions for each of them. */
export default function MarketplaceIntegrationsPage() {
  const connections = useQuery(connectionsQuery())
  const [isAdding, setAdding] = useState(false)
  const [pulled, setPulled] = useState<MarketplaceOrderPullResult | null>(null)
  const test = useConnectionTest({ send: marketplaceApi.testConnection, changes: ['store'] })
  const pull = useWrite({
    send: (connectionId: string, { idempotencyKey }) => marketplaceApi.syncOrders(connectionId, idempotencyKey),
    changes: ['store', 'documents', 'stock'],
    failed: 'Sipariş çekme başarısız',
    onDone(result) {
      const { newOrders, log } = result
      setPulled(result)
      if (newOrders.length > 0) toast.success(`${newOrders.length} yeni sipariş çekildi`)
      else toast(`Yeni sipariş yok (Güncellenen: ${log.recordsProcessed})`)
    },
  })
  const add = () => setAdding(true)
  return (
    <>
      <PageHeader
        title="Pazaryeri Entegrasyonları"
        subtitle="Trendyol, N11, Hepsiburada, Çiçeksepeti, Amazon TR ve Shopify mağazalarınıza ürün stok verilerini otomatik olarak senkronize edin."
      >
        <Button icon={Plus} onClick={add}>
          Yeni Bağlantı
        </Button>
      </PageHeader>
      <QueryView
        query={connections}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Pazaryeri bağlantıları yüklenemedi."
        empty={
          <EmptyState
            icon={Plug}
            title="Henüz bir pazaryeri bağlantınız yok."
            action={{ label: 'İlk Bağlantınızı Ekleyin', onClick: add }}
          />
        }
      >
        {list => (
          <ul className="card-grid">
            {list.map(connection => (
              <ConnectionCard key={connection.id} connection={connection} test={test} pull={pull} />
            ))}
          </ul>
        )}
      </QueryView>
      {isAdding && <ConnectionForm onClose={() => setAdding(false)} />}
      {pulled && <PulledOrdersDialog result={pulled} onClose={() => setPulled(null)} />}
    </>
  )
}
